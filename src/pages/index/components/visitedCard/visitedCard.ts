/*
 * Turns a visitor's taps on somebody's card into backend calls and brings the shown card in line
 * with the outcome. The holder owns the card: actions read it when they run and write back through
 * change or refresh. Like, collect, exchange and call pass the sign-in gate first, while saving
 * the contact doesn't. A call that rejects ends its action before the card is changed.
 */
import { accepted } from '@/api/accepted'
import type { UserCard } from '@/api/records/people'
import { applyCardExchange, editCollectionUserCard, editPraiseUserCard } from '@/api/user-service'
import { signInFirst } from '@/lib/account/signInFirst'
import { askPermission } from '@/lib/phone/permission'
import { permissions } from '@/lib/phone/permissionTexts'
import { saveContact } from '@/lib/phone/saveContact'
import { useAction } from '@/composables/useAction'
import { isNumberClosed } from '@/lib/card/contactGates'
import { showTipsModel } from '@/lib/tips'
import { callPhone } from '@/platform/phoneCall'

interface Holder {
  data: UserCard | undefined
  change(card: UserCard, change: Partial<UserCard>): void
  refresh(): unknown
}

/** What a visitor does with somebody's card. */
export function useVisitedCard(card: Holder) {
  /** An action for whoever is signed in. Guests come back to the card once they are. */
  const signedIn = (act: (owner: UserCard) => Promise<unknown>) =>
    useAction(async () => {
      // A card that hasn't loaded yet makes the action do nothing, so act can rely on an owner.
      if (!signInFirst('/pages/login/login', '请先登录！') && card.data) await act(card.data)
    })

  const like = signedIn(async (owner) => {
    const { id, isPraise, praiseNum } = owner
    // The type sent is the present state, not the wished one: a liked card sends 1, and its 12
    // likes become 11.
    await accepted(editPraiseUserCard({ type: isPraise, beLikedUserId: id }))
    // The new values come from what was read before the call, and change is told which card they
    // belong to.
    card.change(owner, { isPraise: isPraise ? 0 : 1, praiseNum: praiseNum + (isPraise ? -1 : 1) })
    showTipsModel(isPraise ? '取消成功' : '点赞成功')
  })

  const collect = signedIn(async (owner) => {
    const { id, isCollection, collectNum } = owner
    await accepted(editCollectionUserCard({ type: isCollection, collectedUserId: id }))
    card.change(owner, { isCollection: isCollection ? 0 : 1, collectNum: collectNum + (isCollection ? -1 : 1) })
    showTipsModel(isCollection ? '取消成功' : '收藏成功')
  })

  const exchange = signedIn(async (owner) => {
    const { id, isCardExchangeState } = owner
    // 1 means exchanged and 0 means that the owner still has to agree. Neither may apply again;
    // any other state goes on to the request.
    if (isCardExchangeState === 1) return showTipsModel('名片已交换')
    if (isCardExchangeState === 0) return showTipsModel('名片正在交换中，等待对方同意')
    const state = await accepted(applyCardExchange({ exchangeUserId: id }))
    card.change(owner, { isCardExchangeState: state })
    // The owner had asked for the same: now the card is open.
    if (state === 1) card.refresh()
    showTipsModel(state === 1 ? '名片已交换' : '名片正在交换中', 'success')
  })

  const call = signedIn(async (owner) => {
    // The order matters: for a closed number the phone's permission isn't even asked for.
    if (!isNumberClosed(owner) && (await askPermission(permissions.call))) callPhone(owner.phone)
  })

  const save = useAction(async () => {
    // Nothing here checks for a loaded card as signedIn does, so save may run only once data is
    // there.
    const owner = card.data!
    const { name, phone, company } = owner
    if (!isNumberClosed(owner)) await saveContact({ name, phone, company })
  })

  return { like: like.run, collect: collect.run, exchange: exchange.run, call: call.run, save: save.run }
}
