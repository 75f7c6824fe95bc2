import { computed, reactive, ref } from 'vue'
import { accepted, expecting } from '@/api/accepted'
import {
  anchorAcceptAudienceConnectMicrophone,
  anchorExitAudienceCommonMixStream,
  anchorSetCommonMixStreamMute,
  editConnectMicrophoneDesign,
  editLiveConnectMicrophone,
} from '@/api/live-service'
import type { CoHost, CoHostLayout } from '@/api/records/live'
import { Signal } from '@/api/records/liveRoom'
import { useAction } from '@/composables/useAction'
import { isConfirmed, showTipsModel, told } from '@/lib/tips'
import { useMe } from '@/store/me'
import { coHostsAfter } from '../room/coHostsAfter'
import { keptLive, type LiveSwitches } from '../room/onAir'
import { playAddress } from '../room/playAddress'
import { useDelays } from '../room/useDelays'
import type { SignalHandlers } from '../room/useMessages'

interface CoHostRow {
  userId: number
  face: string
  userName: string
  /** Their phone hasn't sent anything yet. */
  isAccepted: boolean
}

/** So long an accepted viewer may take until they are in the picture. */
const patience = 15_000

const conditions = [
  '开启连麦功能需达成以下条件：',
  `1、会员等级为钻石及以上${'\t'.repeat(7)}`,
  '2、人脉邀请数大于等于1000人',
].join('\r\n')

/** Who wants to come on the anchor's screen, and who is there. */
export function useCoHosts(live: () => { liveId: number }, switches: LiveSwitches) {
  const me = useMe()
  const later = useDelays()
  /** Those on the screen, as the backend has told it last. */
  const people = ref<CoHost[]>([])
  /** They and those who ask, the latest first. */
  const rows = ref<CoHostRow[]>([])
  const layout = ref<CoHostLayout>(0)
  const player = computed(() => ({ userId: me.id!, userSign: keptLive(live().liveId)?.userSign ?? '' }))
  const isThere = (userId: number) => people.value.some((one) => one.userId === userId)
  const drop = (userId?: number) => (rows.value = rows.value.filter((row) => row.userId !== userId))
  const add = ({ userId, face, userName }: Omit<CoHostRow, 'isAccepted'>) =>
    rows.value.some((row) => row.userId === userId) || rows.value.unshift({ userId, face, userName, isAccepted: false })

  const hears: SignalHandlers = {
    [Signal.coHostRequest]: add,
    [Signal.coHosts](news) {
      const before = people.value
      people.value = coHostsAfter(before, news).filter(({ userId }) => userId !== me.id)
      before.forEach(({ userId }) => isThere(userId) || drop(userId))
      drop(news.outUserId)
      people.value.forEach(add)
    },
    [Signal.coHostLayout]: ({ connectMicrophoneDesign }) => (layout.value = connectMicrophoneDesign),
  }

  const accept = useAction(async (row: CoHostRow) => {
    const { userId } = row
    const { code, message } = await expecting(
      anchorAcceptAudienceConnectMicrophone({ ...live(), objUserId: userId }),
      2222,
    )
    if (code) {
      showTipsModel(message)
      if (!isThere(userId)) drop(userId)
      return
    }
    row.isAccepted = true
    later(`accepted ${userId}`, patience, () => {
      // They may have left and asked again by now.
      if (isThere(userId) || !rows.value.includes(row)) return
      drop(userId)
      showTipsModel('连接超时')
    })
  })

  const mute = useAction(async ({ userId, muted }: CoHost) => {
    const question = muted ? '是解除该用户静音' : '是否将该用户进行静音'
    if (!(await isConfirmed(question, '提示', { yes: muted ? '取消静音' : '立即静音' }))) return
    await accepted(anchorSetCommonMixStreamMute({ ...live(), objUserId: userId, status: muted ? 0 : 1 }))
    showTipsModel('设置成功')
    const person = people.value.find((one) => one.userId === userId)
    if (person) person.muted = !muted
  })

  const end = useAction(async ({ userId }: { userId: number }) => {
    if (!(await isConfirmed('确认要结束当前连麦吗？', '提示'))) return
    await accepted(anchorExitAudienceCommonMixStream({ ...live(), objUserId: userId }))
    drop(userId)
    people.value = people.value.filter((one) => one.userId !== userId)
    showTipsModel('已关闭当前连麦')
  })

  const arrange = useAction(async (next: CoHostLayout) => {
    await accepted(editConnectMicrophoneDesign({ ...live(), connectMicrophoneDesign: next }))
    layout.value = next
    showTipsModel('修改布局成功')
  })

  const allow = useAction(async () => {
    const isAllowed = !switches.isConnectMicrophone
    if (!(await isConfirmed(isAllowed ? '确认开启连麦' : '确认关闭连麦', '提示'))) return
    const { code } = await expecting(editLiveConnectMicrophone(live()), 2222)
    if (code) return told(conditions, '提示')
    switches.isConnectMicrophone = isAllowed
    showTipsModel('操作成功！')
  })

  return reactive({
    hears,
    people,
    rows,
    layout,
    isThere,
    addressOf: (person: CoHost) => playAddress(person, player.value),
    waiting: computed(() => rows.value.filter(({ userId }) => !isThere(userId)).length),
    accept: accept.run,
    /** Their phone stops waiting by itself. */
    ignore: drop,
    mute: mute.run,
    end: end.run,
    arrange: arrange.run,
    allow: allow.run,
  })
}
