/*
 * Fills the demo ledger with income for users 1001 and 1002 and one withdrawal, then adds four
 * merchant registrations. Entry times count back from now(), and the loop adds its entries oldest
 * first. A registration copies name, phone and company from its user, so the people must exist
 * beforehand.
 */
import { ledger } from '../../pay-service/ledger'
import { merchants, type Merchant } from '../../pay-service/merchants'
import { users } from '../../user-service/users'
import { day, now } from '../../world'

export const after = ['assembles', 'memberships']

/** Somebody's registration as a person (3) or as a company (2). */
export function register(userId: number, merchantType: 2 | 3, status: Merchant['status']) {
  const { name: holder, phone: contactPhone, company } = users.existing(userId)
  merchants.add({
    userId,
    merchantType,
    status,
    holder,
    company,
    contactPhone,
    certNo: '330106199003074521',
    papers: {},
    openBank: '招商银行',
    settleAccountNo: '6225880157739026',
    openTime: now() - 90 * day,
  })
}

/** Months of income for the owner of a shop, some tips for the photographer, and somebody for each other state. */
export default function () {
  const months: [string, 'shop' | 'agent' | 'other', number][] = [
    ['商品销售收入', 'shop', 36800],
    ['人脉开通会员', 'agent', 19600],
    ['付费入群收入', 'other', 9900],
    ['赞赏收入', 'other', 2000],
    ['二级人脉开通会员', 'agent', 3650],
  ]
  // Places divisible by 6 go to 1002 as the fourth kind of income, the others to 1001 by place %
  // 5. Place 7 becomes 9900 + 700 = 10600 and is void; place 30 lies 123 days back, place 1 only
  // 7.
  for (let place = 30; place > 0; place--) {
    const isOwner = place % 6 > 0
    const [title, kind, amount] = months[isOwner ? place % months.length : 3]
    const entry = { userId: isOwner ? 1001 : 1002, kind, title, amount: amount + place * 100 }
    ledger.add({
      ...entry,
      orderNum: '',
      state: place === 7 ? 'void' : 'credited',
      time: now() - (place * 4 + 3) * day,
    })
  }
  // The loop credits 1001 with 386650 in all, so this withdrawal leaves the sum positive.
  ledger.add({
    userId: 1001,
    kind: 'withdrawal',
    title: '提现',
    amount: -120000,
    orderNum: '',
    state: 'credited',
    time: now() - 9 * day,
  })

  register(1001, 3, 2)
  register(1009, 3, 1)
  register(1004, 3, 3)
  register(1010, 2, 2)
}
