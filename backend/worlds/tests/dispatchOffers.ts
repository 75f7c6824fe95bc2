import { offers } from '../../bespoke-service/offers'
import publish from './dispatches'

/** The second person has an offer for live photos besides. */
export default function () {
  publish()
  offers.add({
    userId: 1002,
    demandType: 3,
    great: '会议跟拍',
    caseContent: '两百人发布会',
    caseImg: [],
    quotationAmount: 80000,
    recommendReason: '当晚交付',
  })
}
