/*
 * Gathers what a live needs before it begins, then starts it and hands over to the room. The
 * page's query fills the form first, and the form, goods and camera change the shared state until
 * `start` reads it. `start` goes through permissions, agreement, cover and title in that order, so
 * that nothing is sent to the backend before they hold. Then it begins the live, stores its keys
 * and replaces the page.
 */
import { onLoad } from '@dcloudio/uni-app'
import { reactive, ref } from 'vue'
import { accepted, quietly } from '@/api/accepted'
import { editCircle, getCircleDetails } from '@/api/circle-service'
import { endLive, startLive } from '@/api/live-service'
import type { LiveGoodsItem } from '@/api/records/live'
import { isInFront } from '@/app/actingPage'
import { replacePage } from '@/app/navigation'
import { goShop } from '@/lib/member/gates'
import { leave, need, useAction } from '@/composables/useAction'
import { useKeptForm } from '@/composables/useKeptForm'
import { usePageChoice } from '@/composables/usePageChoice'
import { askSystem } from '@/lib/phone/permission'
import { storage } from '@/lib/storage'
import { isConfirmed, showTipsModel, withLoading } from '@/lib/tips'
import type { CameraTrouble } from '@/platform/liveCamera'
import { openAppSettings } from '@/platform/permission'
import { useMe } from '@/store/me'
import { firstLevels, firstSwitches } from '../room/onAir'

/** A live before it begins: what it is called, how it looks, what it sells. */
export function useSetup() {
  const me = useMe()
  const live = reactive({ circleId: '', title: '', cover: '', goodsList: [] as LiveGoodsItem[] })
  /** The notice that this live fulfils, if any. */
  const notice = reactive({ id: '', startTime: '' })
  // Copied, so that changes here don't reach the defaults of the next live.
  const switches = reactive({ ...firstSwitches })
  const levels = reactive({ ...firstLevels })
  const hasAgreed = ref(false)
  /** The camera is closed: the room opens it next. */
  const isLeaving = ref(false)
  /** The community sends its newcomers through a WeChat account, which a live can't do. */
  let isWechatSubscription = 0
  let isRefused = false

  onLoad(async (query = {}) => {
    live.circleId = query.circleId ?? ''
    live.title = query.title ?? ''
    notice.id = query.id ?? ''
    notice.startTime = query.startTime ?? ''
    isWechatSubscription = Number(query.isWechatSubscription ?? 0)
    // A query that brings the flag, even as '0', spares the request, and without a community there
    // is nothing to ask about.
    if (query.isWechatSubscription !== undefined || !live.circleId) return
    const circle = await quietly(getCircleDetails({ circleId: live.circleId }))
    isWechatSubscription = circle?.isWechatSubscription ?? 0
  })

  useKeptForm(live)

  // The answer replaces the whole list, so the page is handed what is chosen already.
  const chooseGoods = usePageChoice('sureCheckedShop', ({ list }) => (live.goodsList = list))
  async function openGoods() {
    if (me.user?.shopId) return chooseGoods('/pages/livePlayer/product', { goodsList: live.goodsList })
    const isWanted = await isConfirmed('你还没有开通店铺，先去开通店铺！', '提示', { yes: '立即去开通' })
    if (isWanted) await goShop()
  }

  function hearTrouble(trouble: CameraTrouble) {
    isRefused = Boolean(trouble.isRefused)
    if (!isRefused) showTipsModel('相机打不开，请检查后重试')
    // Any trouble turns the camera off, not just a refusal; `begin` would then send `isVideotape`
    // 1.
    switches.enableCamera = false
  }

  /** Android is asked by the app; everywhere else the camera's own refusal counts. */
  async function needPermission(permission: string, message: string, isLacking = false) {
    const isGranted = !isLacking && (await askSystem(permission))
    // Set before `need`, so that the settings open even though the start goes no further.
    if (!isGranted) setTimeout(openAppSettings, 100)
    need(isGranted, message)
  }

  const start = useAction(async () => {
    // Read before the reset below: after a refusal this attempt still stops at the camera and
    // opens the settings. The next one gets past it unless `hearTrouble` has set the flag again by
    // then.
    const wasRefused = isRefused
    if (wasRefused) {
      // Opened anew, it tells whether it still is.
      isRefused = false
      switches.enableCamera = true
    }
    await needPermission('CAMERA', '请先开启相机权限', wasRefused)
    await needPermission('RECORD_AUDIO', '请先开启麦克风权限')
    need(hasAgreed.value, '请先同意协议！')
    need(live.cover, '请先上传封面图')
    need(live.title, '请输入直播的主题内容')
    if (isWechatSubscription) {
      const question = '开启直播需要群主关闭本群微信公众号流程'
      if (!(await isConfirmed(question, '提示', { yes: '确认关闭' }))) return
      await accepted(editCircle({ circleId: live.circleId, isWechatSubscription: 0 }))
      // Should the start fail after this, another attempt doesn't ask again.
      isWechatSubscription = 0
    }
    const { liveId, ...keys } = await withLoading(begin(), '加载直播间中。。')
    // Whoever has left meanwhile gives no live.
    if (!isInFront()) return void quietly(endLive({ liveId }))
    // Stored before the page is replaced, so that `keptLive` finds it under this `liveId` when the
    // room needs it.
    storage.set('liveOnAir', { liveId, pushUrl: keys.pushUrl, userSign: keys.userSign, begunAt: Date.now() })
    isLeaving.value = true
    // `id` is the notice's here, while the live's own is `liveId`.
    const room = { ...live, liveId, setterInfo: switches, showMakeUp: levels, id: notice.id }
    await leave('', { to: () => replacePage('/pages/livePlayer/wxLivePush', room) })
  })

  // Switches go out as 1 or 0, two of them turned round: `enableCamera` true gives `isVideotape`
  // 0, and `muted` true gives `isMuted` 0. Goods travel as JSON text; an empty list or notice id
  // becomes undefined.
  function begin() {
    const { goodsList, ...about } = live
    return accepted(
      startLive({
        ...about,
        isComment: switches.isComment ? 1 : 0,
        isRecording: 0,
        isRecordVideo: switches.isRecordVideo ? 1 : 0,
        isConnectMicrophone: switches.isConnectMicrophone ? 1 : 0,
        isVideotape: switches.enableCamera ? 0 : 1,
        isMuted: switches.muted ? 0 : 1,
        liveNoticeId: notice.id || undefined,
        goodsList: goodsList.length ? JSON.stringify(goodsList) : undefined,
      }),
    )
  }

  return reactive({ live, notice, switches, levels, hasAgreed, isLeaving, openGoods, hearTrouble, start })
}
