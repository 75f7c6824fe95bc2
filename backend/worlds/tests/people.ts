import { hashPassword, newUser } from '../../user-service/users'

/** A member with all that a card can have, a second user, and one who has nothing yet. Their ids count from 1001. */
export default function () {
  const account = { passwordHash: hashPassword('orlimo123'), registerState: 1 } as const
  newUser({
    ...account,
    phone: '13800000001',
    vipLevel: 3,
    isVipExpire: 0,
    name: '林晓岚',
    job: '创始人',
    company: '岚山茶业',
    personalSignature: '把一座山的春天，装进一只茶罐。',
    email: 'xiaolan@lanshan.example',
    address: '浙江省杭州市西湖区龙井路 88 号',
    face: 'bucket://demo/people/1.png',
    cardBackgroundId: 25,
    cardBackgroundUrl: 'bucket://vrn-images/cardBg/8.jpg',
    videoVos: [{ type: 0, url: 'bucket://demo/videos/tea.mp4', cover: 'bucket://demo/videos/tea.jpg' }],
  })
  newUser({
    ...account,
    phone: '13800000002',
    face: 'bucket://demo/people/19.png',
    name: '周明远',
    job: '摄影师',
    company: '远方影像工作室',
  })
  newUser({ ...account, phone: '13800000003', name: '陈小满', job: '游客' })
}
