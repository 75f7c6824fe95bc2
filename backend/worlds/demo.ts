import { hashPassword, newUser } from '../user-service/users'

/** The password of every demo account. */
export const demoPassword = 'orlimo123'

export function demoWorld() {
  const passwordHash = hashPassword(demoPassword)
  newUser({
    id: 1001,
    phone: '13800000001',
    passwordHash,
    registerState: 1,
    name: '林晓岚',
    face: 'bucket://demo/people/1.png',
    job: '创始人',
    company: '岚山茶业',
    vipLevel: 3,
    isVipExpire: 0,
  })
  newUser({
    id: 1002,
    phone: '13800000002',
    passwordHash,
    registerState: 1,
    name: '周明远',
    face: 'bucket://demo/people/19.png',
    job: '摄影师',
    company: '远方影像工作室',
  })
}
