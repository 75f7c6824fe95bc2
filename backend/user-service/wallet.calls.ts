import { applyWithdrawal, getMyWalletInfo, getUserTransactionRecordList } from '@/api/user-service'
import { toYuan } from '@/lib/money'
import { backstage } from '../backstage'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { goodsOrders } from '../order-service/goodsOrders'
import { figuresOf, ledger } from '../pay-service/ledger'
import { merchantStatuses } from '../pay-service/merchants'
import { pushToUser } from '../pushes'
import { page, Refusal } from '../reply'
import { dateTime } from '../time'
import { now } from '../world'
import { userWithPhone } from './users'

answerUser(getMyWalletInfo, (_, user) => {
  const statuses = merchantStatuses(user)
  const bankNum = Object.values(statuses).filter((status) => status === 2).length
  return { ...figuresOf(user), ...statuses, bankNum, vipLevel: user.vipLevel }
})

const states = { pending: 0, credited: 1, void: 3 } as const
const tabs = [undefined, 'credited', 'pending']

answerUser(getUserTransactionRecordList, ({ type, toPage }, user) => {
  const wanted = tabs[Number(type)]
  const own = ledger.rows
    .filter(({ userId }) => userId === user.id)
    .filter(({ state, kind }) => !wanted || (state === wanted && kind !== 'withdrawal'))
    .reverse()
  return page(own, toPage, ({ title, orderNum, state, kind, amount, time }) => ({
    ...{ mark: title, freeze: states[state], createTime: dateTime(time), transactionBalance: toYuan(amount) },
    identity: `${isGroupBuy(orderNum) ? 'GA' : ''}${orderNum}`,
    type: kind === 'withdrawal' ? 1 : 2,
  }))
})

const isGroupBuy = (orderNum: string) =>
  Boolean(orderNum && goodsOrders.rows.find((order) => order.orderNum === orderNum)?.assemble)

answerUser(applyWithdrawal, (fields, user) => {
  const { account, amount } = checked(fields, { account: is.oneOf([2, 3]), amount: is.amount('提现金额') })
  const { personalStatus, companyStatus } = merchantStatuses(user)
  if (account === 2 && !user.vipLevel) throw new Refusal('黄金会员才能开启企业提现')
  if ((account === 3 ? personalStatus : companyStatus) !== 2) throw new Refusal('请先完成商户认证')
  if (amount < 200) throw new Refusal('最少提现2元')
  if (toYuan(amount) > figuresOf(user).totalAmount) throw new Refusal('可提现金额不足')
  const withdrawal = { userId: user.id, kind: 'withdrawal', title: '提现', orderNum: '' } as const
  ledger.add({ ...withdrawal, amount: -amount, state: 'credited', time: now() })
})

backstage('withdrawalRefused', '提现打款失败', { phone: '手机号', reason: '原因' }, ({ phone, reason }) => {
  const user = userWithPhone(phone)!
  const latest = ledger.rows
    .filter(({ userId, kind, state }) => userId === user.id && kind === 'withdrawal' && state === 'credited')
    .at(-1)
  if (!latest) throw new Refusal('没有提现记录')
  latest.state = 'void'
  pushToUser(user.id, { jumpType: 14, title: '提现失败，金额已退回', body: reason })
})
