/*
 * Answers the app's wallet calls and gives staff a list of withdrawals to pay out and a form to
 * decide on each. The ledger holds amounts in cents, a withdrawal as a negative one; they become
 * yuan on their way out. An accepted request is booked as 'leaving', and the staff's answer later
 * turns that same entry into 'credited' or 'void'.
 */
import { JumpType } from '@/api/records/push'
import { applyWithdrawal, getMyWalletInfo, getUserTransactionRecordList } from '@/api/user-service'
import { toYuan } from '@/lib/money'
import { backstage } from '../backstage'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { tellUser } from '../common-service/systemMessages'
import { goodsOrders } from '../order-service/goodsOrders'
import { book, figuresOf, ledger } from '../pay-service/ledger'
import { merchantOf, merchantStatuses, settlementsOf } from '../pay-service/merchants'
import { page, Refusal } from '../reply'
import { dateTime } from '../time'
import { users, type User } from './users'

/**
 * The owner is compared too, so a key that somebody else has used matches nothing here. Without a
 * key there is no earlier request to recognise.
 */
const withdrawalWith = (key: string | undefined, { id }: User) =>
  key ? ledger.where('key', key).find(({ userId }) => userId === id) : undefined

answerUser(getMyWalletInfo, (fields, user) => ({
  ...figuresOf(user),
  ...merchantStatuses(user),
  bankNum: settlementsOf(user).length,
  vipLevel: user.vipLevel,
  isWithdrawn: Boolean(withdrawalWith(fields?.key, user)),
}))

const states = { pending: 0, credited: 1, leaving: 2, void: 3 } as const
/**
 * By the app's `type`: 0 lists everything, and so does a number without a tab. The other two leave
 * withdrawals out, whatever their state.
 */
const tabs = [undefined, 'credited', 'pending']

answerUser(getUserTransactionRecordList, ({ type, toPage }, user) => {
  const wanted = tabs[Number(type)]
  const own = ledger
    .where('userId', user.id)
    .filter(({ state, kind }) => !wanted || (state === wanted && kind !== 'withdrawal'))
    .sort((one, other) => other.time - one.time || other.id - one.id)
  return page(own, toPage, ({ id, title, orderNum, state, kind, amount, time }) => ({
    mark: title,
    freeze: states[state],
    createTime: dateTime(time),
    transactionBalance: toYuan(amount),
    // One order brings several people money, and one of them several times.
    identity: `${isGroupBuy(orderNum) ? 'GA' : ''}${id}`,
    type: kind === 'withdrawal' ? 1 : 2,
  }))
})

/**
 * A withdrawal has an empty order number and is never looked up.
 */
const isGroupBuy = (orderNum: string) => Boolean(orderNum && goodsOrders.where('orderNum', orderNum).at(0)?.assemble)

answerUser(applyWithdrawal, (fields, user) => {
  const { account, amount, key } = checked(fields, {
    account: is.oneOf([2, 3]),
    amount: is.amount('提现金额'),
    key: is.optional(is.text('编号', 50), undefined),
  })
  // Looked up before the other checks: the first request has already lowered the balance, so
  // repeating a withdrawal of everything would be refused as too much.
  const sent = withdrawalWith(key, user)
  // The answer that told so was lost.
  if (sent && sent.amount === -amount) return
  // The same key with another amount is a different wish, not a repeat, and must not pass for
  // done.
  if (sent) throw new Refusal('刚才的提现已提交，请返回钱包查看')
  const { personalStatus, companyStatus } = merchantStatuses(user)
  if (account === 2 && !user.vipLevel) throw new Refusal('黄金会员才能开启企业提现')
  if ((account === 3 ? personalStatus : companyStatus) !== 2) throw new Refusal('请先完成商户认证')
  if (amount < 200) throw new Refusal('最少提现2元')
  if (toYuan(amount) > figuresOf(user).totalAmount) throw new Refusal('可提现金额不足')
  const { holder, openBank, settleAccountNo } = merchantOf(user, account)!
  // Copied into the entry, so that it can still be paid once the merchant's record is gone.
  const payee = { holder, openBank, settleAccountNo }
  book({ userId: user.id, kind: 'withdrawal', title: '提现', orderNum: '', amount: -amount, payee, key }, 'leaving')
})

/**
 * In cents, taken out of the withdrawn amount: 12345 leaves the wallet and 122.45 yuan arrives.
 * The minimum of 200 leaves at least 1 yuan to pay.
 */
const fee = 100

backstage('withdrawals', '待打款的提现', {}, () =>
  ledger.where('state', 'leaving').map(({ id: withdrawalId, userId, amount, time, payee }) => ({
    withdrawalId,
    phone: users.existing(userId).phone,
    ...payee,
    time: dateTime(time),
    amount: toYuan(-amount),
    payout: toYuan(-amount - fee),
  })),
)

const decision = { withdrawalId: '提现编号', answer: '同意，或驳回的原因' }
// By its number: whoever has closed their account meanwhile has no phone, but still gets the money.
backstage('withdrawal', '审核提现', decision, ({ withdrawalId, answer }) => {
  if (!answer) throw new Refusal('请填写“同意”或驳回的原因')
  const withdrawal = ledger.existing(withdrawalId)
  // Each withdrawal is decided once; a second answer can't turn a paid one into a refund.
  if (withdrawal.state !== 'leaving') throw new Refusal('该提现已处理')
  // Whatever else staff type is a rejection, and the user gets to read it as the reason.
  const isAgreed = answer === '同意'
  withdrawal.state = isAgreed ? 'credited' : 'void'
  const [amount, payout] = [-withdrawal.amount, -withdrawal.amount - fee].map(toYuan)
  const news = isAgreed
    ? { title: '提现已打款', message: `您提现的 ${amount} 元已打款，扣除手续费后到账 ${payout} 元。` }
    : { title: '提现失败，金额已退回', message: `您提现的 ${amount} 元已退回钱包。原因：${answer}` }
  tellUser(withdrawal.userId, { ...news, jumpUrl: '/pages/wallet/wallet' }, { jumpType: JumpType.wallet })
})
