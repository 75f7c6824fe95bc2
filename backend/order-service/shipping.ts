import type { ReturnParcel } from '@/api/records/order'
import type { Id } from '@/api/records/user'
import { checked, is } from '../checks'
import { Refusal } from '../reply'
import { dateTime } from '../time'
import { hour, now } from '../world'

/** Who carries parcels. */
export const carriers = [
  ...['顺丰速运', '中通快递', '圆通速递', '申通快递', '韵达快递', '极兔速递', '京东物流', '邮政快递包裹', 'EMS'],
  ...['德邦快递', '百世快递', '天天快递', '宅急送', '优速快递', '丹鸟快递', '安能物流', '壹米滴答', '跨越速运'],
  ...['中通快运', '顺丰快运', '速尔快递', '国通快递', '苏宁物流', '盛丰物流', '九曳供应链'],
].map((expressName, index) => ({ id: index + 1, expressName }))

/** A parcel as somebody has entered it, or a refusal. */
export function parcelOf(fields: { expressCollectionId: Id; expressNum: string }): ReturnParcel {
  const carrier = carriers.find(({ id }) => id === Number(fields.expressCollectionId))
  if (!carrier) throw new Refusal('请选择物流公司')
  const { expressNum } = checked(fields, { expressNum: is.text('物流单号', 50) })
  return { expressName: carrier.expressName, expressCollectionId: carrier.id, expressNum }
}

/** What each parcel passes, with the hours that it takes until then. */
const stations: [hours: number, context: string][] = [
  [0, '包裹已发出，等待快递揽收'],
  [3, '快件已由快递员揽收'],
  [9, '快件已到达始发地分拨中心'],
  [14, '快件已发出，正在运往目的地'],
  [30, '快件已到达目的地分拨中心'],
  [38, '快递员正在派送，请保持电话畅通'],
  [42, '快件已签收，感谢使用'],
]

/** Where a parcel is, by the time since it was sent. */
export function tracking({ expressName, expressNum }: ReturnParcel, since: number) {
  const info = stations
    .map(([hours, context]) => ({ context, at: since + hours * hour }))
    .filter(({ at }) => at <= now())
    .map(({ context, at }) => ({ context, time: dateTime(at) }))
  return { expressName, expressNum, info: info.reverse() }
}
