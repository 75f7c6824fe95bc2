/*
 * Gives a demand's card and its page the same set of actions. An action sends its request first
 * and then tells the `Holder`, which owns the displayed data, what has changed; nothing here edits
 * a demand itself. The three settings that can be switched on and off share `turn`, which differs
 * only in how the state is read, which calls are made and what is said.
 */
import { accepted } from '@/api/accepted'
import {
  broadcastTopicToOfficial,
  canceDemandJoinOvert,
  cancelDemandFixedTop,
  cancelTopDemand,
  delDemand,
  editPraiseDemand,
  setDemandFixedTop,
  setDemandJoinOvert,
  setTopDemand,
} from '@/api/circle-service'
import type { Demand } from '@/api/records/demand'
import { editCollectionUserCard } from '@/api/user-service'
import { useAction } from '@/composables/useAction'
import { useMark } from '@/composables/useMark'
import { isConfirmed, showTipsModel, withLoading } from '@/lib/tips'
import { useMe } from '@/store/me'

/**
 * What the surrounding list or page supplies. Only `change` is required; a missing optional
 * callback is skipped, and the rest of the action still runs.
 */
interface Holder {
  change(demand: Demand, change: Partial<Demand>): void
  /** The demand was deleted. */
  removed?(demand: Demand): void
  /** It stands elsewhere now, or is shown elsewhere. */
  moved?(): void
  /** A membership is needed, which `MemberPrompt` offers. */
  offer?(tips: string): void
  /** What putting a demand on top and taking it off are both answered with, unless each has its own words. */
  pinned?: string
}

/** What the taps on a demand do, in its card as on its own page. */
export function useDemandActions(holder: Holder) {
  const named = ({ id, circleId }: Demand) => ({ demandId: id, circleId })

  // The last two arguments name the fields of the demand that hold the mark and its count.
  const like = useMark<Demand>(
    holder,
    ({ id }, type) => withLoading(editPraiseDemand({ demandId: id, type })),
    'isPraise',
    'praiseNum',
  )

  const collect = useAction(async (demand: Demand) => {
    // Both values are taken out before the request, so the later steps use the state at the tap
    // even if `change` alters the demand.
    const { userId, cardCollectionStatus } = demand
    // `type` carries the present status, not the wanted one: with 0 the call sends 0, the holder
    // is then given 1, and the toast tells of a collected card.
    await accepted(editCollectionUserCard({ collectedUserId: userId, type: cardCollectionStatus }))
    holder.change(demand, { cardCollectionStatus: cardCollectionStatus ? 0 : 1 })
    showTipsModel(cardCollectionStatus ? '取消收藏成功' : '收藏成功')
  })

  const remove = useAction(async (demand: Demand) => {
    if (!(await isConfirmed('是否删除需求'))) return
    await withLoading(accepted(delDemand(named(demand))))
    holder.removed?.(demand)
    showTipsModel('删除成功')
  })

  /** Asks, turns the setting over and says so. */
  const turn = (
    isOn: (demand: Demand) => boolean,
    [on, off]: [typeof setTopDemand, typeof setTopDemand],
    question: (isOn: boolean) => string,
    said: (isOn: boolean) => string,
  ) =>
    useAction(async (demand: Demand) => {
      // Read once, before the question: the wording, the choice of call and the final message then
      // agree even if the demand changes while the user decides.
      const wasOn = isOn(demand)
      if (!(await isConfirmed(question(wasOn)))) return
      // A failure here throws, so neither the success message nor `moved` follows.
      await withLoading(accepted((wasOn ? off : on)(named(demand))))
      showTipsModel(said(wasOn))
      holder.moved?.()
    })

  const top = turn(
    ({ sort }) => sort > 0,
    [setTopDemand, cancelTopDemand],
    (isOn) => `是否${isOn ? '取消' : '置顶'}该需求`,
    (isOn) => holder.pinned ?? (isOn ? '取消置顶成功' : '置顶成功'),
  )
  const fixedTop = turn(
    ({ isFixedTop }) => isFixedTop > 0,
    [setDemandFixedTop, cancelDemandFixedTop],
    (isOn) => `是否${isOn ? '取消长置顶' : '长置顶'}该需求`,
    (isOn) => (isOn ? '取消长置顶成功' : '置顶成功'),
  )
  const overtWord = (isOn: boolean) => `${isOn ? '取消' : ''}展示需求到首页`
  const overt = turn(
    ({ joinOvertStatus }) => joinOvertStatus === 1,
    [setDemandJoinOvert, canceDemandJoinOvert],
    (isOn) => `是否${overtWord(isOn)}?`,
    (isOn) => `${overtWord(isOn)}成功`,
  )

  const broadcast = useAction(async (demand: Demand) => {
    if (useMe().vipLevel <= 2) return holder.offer?.('成为钻石会员即可使用社群广播')
    await withLoading(accepted(broadcastTopicToOfficial(named(demand))))
    showTipsModel('广播成功')
  })

  return {
    like: like.run,
    collect: collect.run,
    remove: remove.run,
    top: top.run,
    fixedTop: fixedTop.run,
    overt: overt.run,
    broadcast: broadcast.run,
  }
}
