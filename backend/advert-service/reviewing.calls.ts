/*
 * Gives staff their part in the life of an advert: they list what waits, agree or reject with a
 * reason, and report how many more people saw one that runs. The status moves from 0 to 1 or 2
 * here, and exposures are accepted only at 1.
 */
import { backstage } from '../backstage'
import { checked, is } from '../checks'
import { tellUser } from '../common-service/systemMessages'
import { Refusal } from '../reply'
import { users } from '../user-service/users'
import { adverts, exposeToStrangers, goodsIn } from './adverts'

backstage('adverts', '待审核的广告', {}, () =>
  adverts.where('examineStatus', 0).map((advert) => {
    const { id: advertId, userId, content, goodsId, image } = advert
    const { phone, name } = users.existing(userId)
    const subject = goodsId ? { goodsId, ...goodsIn(advert) } : { picture: image }
    return { advertId, phone, name, content, ...subject }
  }),
)

const decided = { advertId: '广告编号', answer: '同意，或驳回的原因' }
backstage('advert', '审核广告', decided, ({ advertId, answer }) => {
  // An empty answer would otherwise count as a rejection without a reason.
  if (!answer) throw new Refusal('请填写“同意”或驳回的原因')
  const advert = adverts.existing(advertId)
  // Each waiting advert is decided once, so its advertiser isn't told two different things.
  if (advert.examineStatus !== 0) throw new Refusal('该广告已审核')
  const isAgreed = answer === '同意'
  // Only the exact word agrees; any other text rejects and becomes the reason shown.
  Object.assign(advert, { examineStatus: isAgreed ? 1 : 2, examineRefuseContent: isAgreed ? '' : answer })
  tellUser(advert.userId, {
    title: `广告审核${isAgreed ? '已通过' : '未通过'}`,
    message: isAgreed ? '您的广告即将开始投放' : `修改后可重新提交，不再收费。原因：${answer}`,
    jumpUrl: '/pages/advert/advertList',
  })
})

backstage('exposures', '广告曝光', { advertId: '广告编号', people: '还有多少人看到' }, (fields) => {
  const { people } = checked(fields, { people: is.whole('人数', 1) })
  const advert = adverts.existing(fields.advertId)
  if (advert.examineStatus !== 1) throw new Refusal('该广告尚未通过审核')
  exposeToStrangers(advert, people)
})
