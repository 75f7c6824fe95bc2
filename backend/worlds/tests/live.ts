import { merchants } from '../../pay-service/merchants'
import { now } from '../../world'
import communities from './communities'
import shop from './shop'

/** The owner of the communities has a shop and may go live. */
export default function () {
  communities()
  shop()
  const account = { openBank: '', settleAccountNo: '', contactPhone: '', holder: '', certNo: '', company: '' }
  merchants.add({ ...account, userId: 1001, merchantType: 3, status: 2, papers: {}, openTime: now() })
}
