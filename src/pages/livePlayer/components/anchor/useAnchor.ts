/*
 * Holds the whole state of a running live for its anchor and joins the parts that steer it: goods,
 * pause, co-hosts, messages and ending. The page's query fills the state once on load, and after
 * that signals from the room and the anchor's own taps change it. Both write to the same reactive
 * objects, which are also handed to the parts, so they have to be changed in place and not
 * replaced. What is returned is one reactive object for the panels to read and call.
 */
import { onLoad } from '@dcloudio/uni-app'
import { computed, reactive } from 'vue'
import { accepted } from '@/api/accepted'
import {
  editLiveIsComeditLiveTitlement,
  editLiveIsComment,
  editLiveIsMute,
  editLiveVideotape,
} from '@/api/live-service'
import { Signal } from '@/api/records/liveRoom'
import { need, useAction } from '@/composables/useAction'
import { parsed } from '@/lib/outside'
import { showTipsModel, withLoading } from '@/lib/tips'
import type { CameraTrouble } from '@/platform/liveCamera'
import { firstLevels, firstSwitches, keptLive, type LiveLevels, type LiveSwitches } from '../room/onAir'
import { useLiveGoods } from '../room/useLiveGoods'
import { useMessages } from '../room/useMessages'
import { useOnAir } from '../room/useOnAir'
import { runningTime, useNow } from './useClock'
import { useCoHosts } from './useCoHosts'
import { useEnding } from './useEnding'
import { usePause } from './usePause'

/** A live as its anchor steers it. What a panel does with it stands beside that panel. */
export function useAnchor() {
  const live = reactive({ liveId: 0, circleId: '', title: '', cover: '', pushUrl: '' })
  // Spread into a new object, so that turning a switch leaves the shared first values as they are.
  const switches = reactive<LiveSwitches>({ ...firstSwitches, muted: false })
  const levels = reactive<LiveLevels>({ ...firstLevels })
  const counters = reactive({ totalAudienceNum: 0, onlineMemberNum: 0, praiseNum: 0, areKnown: false })
  const { goods, ...stall } = useLiveGoods()
  const now = useNow()
  // A plain variable is enough: the running time is computed again with each tick of now and then
  // reads the latest value.
  let begun = now.value
  // A function, because liveId is still 0 while the parts are set up and is known only after
  // onLoad.
  const id = () => ({ liveId: live.liveId })
  const ending = useEnding(id)
  const { hears: hearsOfPause, restore: restorePause, ...pausing } = usePause(id, now, ending)
  const coHosts = useCoHosts(id, switches)

  // Uses talk and turnCamera, which are declared further down. That works because the page loads
  // after this setup has run through.
  onLoad((query = {}) => {
    Object.assign(live, {
      circleId: query.circleId,
      title: query.title,
      cover: query.cover,
      liveId: Number(query.liveId),
    })
    // Object.assign skips undefined and null, so a missing setting leaves the first values in
    // place.
    Object.assign(switches, parsed(query.setterInfo))
    Object.assign(levels, parsed(query.showMakeUp))
    stall.add(parsed(query.goodsList) ?? [])
    // Needs the liveId set above. What was kept gives the address to push to and the true start,
    // so a page loaded anew doesn't count from zero.
    const kept = keptLive(live.liveId)
    live.pushUrl = kept?.pushUrl ?? ''
    begun = kept?.begunAt ?? begun
    restorePause()
    // With nothing kept there is no address to push to, and the anchor is told to end this live
    // and start another.
    if (!kept) tellTrouble()
    // Joined last: signals then change the state taken from the query, and can't be overwritten by
    // it.
    void talk.join(live.liveId)
  })
  useOnAir({ tellsChanges: true })

  /** A camera or a microphone that doesn't open counts as switched off: viewers read why they see or hear nothing. */
  function tellTrouble(trouble?: CameraTrouble) {
    showTipsModel(trouble?.what === 'line' ? '网络断开连接' : '网络出错，请结束直播，重新开启！')
    // turnCamera flips the switch, so it may run only while the camera counts as on; otherwise the
    // trouble would turn it on.
    if (trouble?.what === 'camera' && switches.enableCamera) void turnCamera()
    if (trouble?.what === 'microphone' && switches.muted) void turnSound()
  }

  const talk = useMessages(
    {
      ...coHosts.hears,
      ...hearsOfPause,
      // Counts of 0 are dropped and leave the former number: after 5 likes, a message with
      // praiseNum 0 and onlineMemberNum 12 changes only the latter. areKnown is set even if
      // nothing else is.
      [Signal.counters]: ({ message }) =>
        Object.assign(counters, Object.fromEntries(Object.entries(message).filter(([, count]) => count > 0)), {
          areKnown: true,
        }),
      [Signal.comments]: ({ message }) => (switches.isComment = message === 1),
      // Here 0 sets the flag, whereas for comments and co-hosting 1 does.
      [Signal.camera]: ({ message }) => (switches.enableCamera = message === 0),
      [Signal.sound]: ({ message }) => (switches.muted = message === 0),
      // A room that was loaded anew has missed these.
      [Signal.title]: ({ message }) => (live.title = message),
      [Signal.goods]: ({ message }) => stall.add(message),
      [Signal.explained]: ({ message }) => stall.explain(message),
      [Signal.coHosting]: ({ message }) => (switches.isConnectMicrophone = message === 1),
      [Signal.banned]: () =>
        ending.stopped(
          '您的直播涉嫌违规，直播间已被管理员封禁。请您遵守法律法规和直播守则，否则您的账号将会有封号的风险',
          '确定',
        ),
      [Signal.ended]: ending.heard,
    },
    true,
  )

  /** The backend turns these over by itself; a signal may come before its answer. */
  const turning = (call: typeof editLiveIsMute, name: 'muted' | 'enableCamera' | 'isComment') =>
    useAction(async () => {
      // Worked out before the call. If the camera is on, next is false; a signal may set false
      // meanwhile, and writing false again does no harm, while negating afterwards would turn it
      // back on.
      const next = !switches[name]
      await accepted(call(id()))
      switches[name] = next
    }).run
  const turnSound = turning(editLiveIsMute, 'muted')
  const turnCamera = turning(editLiveVideotape, 'enableCamera')

  async function rename(title: string) {
    need(title, '请输入主题')
    // The title shown changes only once this has gone through. There is no useAction around it, so
    // a failure reaches whoever called rename.
    await withLoading(accepted(editLiveIsComeditLiveTitlement({ ...id(), title })), '修改中。。')
    live.title = title
    showTipsModel('修改主题成功')
  }

  // reactive unwraps the refs, so panels read isOver or isPaused without .value, while the code in
  // here still needs it.
  return reactive({
    live,
    switches,
    levels,
    counters,
    coHosts,
    talk,
    goods,
    addGoods: stall.add,
    explain: stall.explain,
    isOver: ending.isOver,
    ...pausing,
    /** How long it has run. */
    time: computed(() => runningTime(now.value - begun)),
    tellTrouble,
    turnSound,
    turnCamera,
    turnComments: turning(editLiveIsComment, 'isComment'),
    turnLens: () => (switches.devicePosition = switches.devicePosition === 'front' ? 'back' : 'front'),
    rename,
    askToEnd: ending.ask,
    /** For whatever can't be done during a pause. */
    unlessPaused: (act: () => unknown) =>
      void (pausing.isPaused.value ? showTipsModel('请先恢复直播再进行操作！') : act()),
  })
}

export type Anchor = ReturnType<typeof useAnchor>
