import { accepted } from '@/api/accepted'
import type { PersonRow } from '@/api/records/people'
import { applyCardExchange, editCollectionUserCard, getUserCardInfo } from '@/api/user-service'
import { openChat } from '@/app/openById'
import { askPermission } from '@/lib/phone/permission'
import { permissions } from '@/lib/phone/permissionTexts'
import { useAction } from '@/composables/useAction'
import { isNumberMissing } from '@/lib/card/contactGates'
import { isConfirmed, showTipsModel } from '@/lib/tips'
import { callPhone } from '@/platform/phoneCall'

/** What one does with the people of a list. `changed` hears what has become of them. */
export function useContacts(changed: (person: PersonRow, change: Partial<PersonRow>) => unknown) {
  const collect = useAction(async (person: PersonRow) => {
    if (!(await isConfirmed('是否确认收藏名片？'))) return
    await accepted(editCollectionUserCard({ type: 0, collectedUserId: person.userId }))
    showTipsModel('收藏成功', 'success')
    changed(person, { collectionStatus: 1 })
  })

  const exchange = useAction(async (person: PersonRow, question?: string, done?: string) => {
    if (!(await isConfirmed(question ?? '是否确认申请交换名片？'))) return
    const cardExchangeStatus = await accepted(applyCardExchange({ exchangeUserId: person.userId }))
    showTipsModel(done ?? '申请交换名片成功')
    changed(person, { cardExchangeStatus })
    if (cardExchangeStatus !== 1) return
    // They had asked for the same: now their card is open.
    const { phone, personalSignature } = await accepted(getUserCardInfo({ seeUserId: person.userId }))
    changed(person, { phone, personalSignature })
  })

  return { collect: collect.run, exchange: exchange.run }
}

/** Calls somebody, with the phone's permission. */
export async function callPerson(person: PersonRow) {
  if (!isNumberMissing(person) && (await askPermission(permissions.callFriend))) callPhone(person.phone)
}

/** Copies somebody's number, to look them up in WeChat. */
export async function copyWeChat(person: PersonRow) {
  if (isNumberMissing(person)) return
  await uni.setClipboardData({ data: person.phone, showToast: false })
  showTipsModel('复制微信成功')
}

/** Opens the private chat with somebody in a list. */
export const chatWith = ({ userId }: PersonRow) => openChat(userId)
