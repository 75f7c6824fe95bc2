import { liveOf } from './anchor'
import { entry, make, section } from './elements'
import { restart } from './phones'

/** One record of each area in the demo world, and what people do there. */
const places = [
  ['名片', '递出自己，交换联系方式', 'index/otherIndex?userId=1004'],
  ['社群', '聊天、圈子、课程，入群可以收费', 'association/associationInviteJoin?circleId=3003'],
  ['直播', '边聊边卖，成员可以连麦', 'livePlayer/wxLivePlayer?liveId='],
  ['相册', '活动现场的照片，刷脸找到自己', 'album/albumIndex?id=1001'],
  ['店铺', '上架、发货、售后，都在手机上', 'shop/otherIndex?shopId=2002'],
  ['拼团', '两人成团，分享的人有返现', 'assemble/otherGoodsDetail?assembleMetaId=1012'],
  ['活动', '报名、售票、现场验票', 'activity/activityDetail?activityId=1006'],
  ['约单', '找人拍照、修图、办活动', 'dispatchOrder/dispatch'],
  ['商学院', '做社群和开店的经验', 'personal/personalSchool'],
]

export function tourSection() {
  async function open(path: string) {
    // Somebody has to be in front of the camera.
    const live = path.endsWith('=') ? (await liveOf('3003')).liveId : ''
    restart('', `#/pages/${path}${live}`)
  }
  const entries = places.map(([title, note, path]) => entry(title, note, () => open(path)))
  section('看看里面有什么', true, make('div', { className: 'guide' }, ...entries))
}
