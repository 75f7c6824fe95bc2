import { saveUpgradeOrRenewVipOrder, saveVipOrderNew } from '@/api/order-service'
import type { PaidLevel } from '@/api/records/user'
import { tell } from '@/app/events'
import { usePayment } from '@/composables/payment/usePayment'
import { need } from '@/composables/useAction'
import { setUserInfo } from '@/lib/account/session'
import { lastLevel } from '@/lib/member/levels'
import type { Yuan } from '@/lib/money'
import { isConfirmed, showTipsModel } from '@/lib/tips'
import { useMe } from '@/store/me'

/** Shop staff leave their team when they become members. `word` is what the user is about to do. */
export async function leavesTeam(word: '购买' | '续费' | '开通会员') {
  const role = { 0: '', 1: '店员', 2: '店长' }[useMe().user?.staffLevel ?? 0]
  return !role || isConfirmed(`已经有团队，身份为《${role}》，${word}后将退出原来团队，是否确认${word}？`)
}

interface Offer {
  word: '购买' | '续费'
  /** As the page shows them. They are the user's own, and change with the membership that they have. */
  plans: { data?: { level: PaidLevel; amount: Yuan }[]; failure: string; refresh(): Promise<void> }
  paid(): unknown
}

/** Buys a level outright, renews it or moves up to it, whichever the member's record asks for. */
export function useMembership({ word, plans, paid }: Offer) {
  const me = useMe()
  const payment = usePayment({
    name: 'membership',
    terms: {
      shown: () => JSON.stringify(plans.data),
      async renew() {
        await plans.refresh()
        need(!plans.failure, plans.failure)
      },
    },
    async ended(how) {
      if (how !== 'paid') return
      await setUserInfo()
      tell('vipSetRefresh')
      paid()
    },
  })

  async function buy(level: PaidLevel) {
    // Not every backend sells every level.
    if (!plans.data?.some((plan) => plan.level === level)) return void showTipsModel('请选择会员等级')
    if (!(await leavesTeam(word))) return
    const isFirst = me.isGuest || me.membership === 'never'
    const type = level === lastLevel(me.user) ? 2 : 1
    await payment.buy({
      token: isFirst ? 0 : 1,
      save: (order) =>
        isFirst
          ? saveVipOrderNew({ ...order, level })
          : saveUpgradeOrRenewVipOrder({ ...order, type, vipLevel: level }),
    })
  }

  return { buy, isPaying: payment.isPaying }
}
