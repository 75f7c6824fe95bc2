/*
 * Turns the form of an activity into the fields that are stored, or refuses it with a message for
 * the user. The form is read in two halves: what any organiser may change, and what belongs to the
 * creator. A new activity takes both, while an edit takes the second only from its creator. Some
 * rules compare with the stored activity, so that what was allowed once may stay as it is.
 */
import { isDeepStrictEqual } from 'node:util'
import type { ActivityDetailBlock, ActivityForm } from '@/api/records/activity'
import { checked, is, type Check } from '../checks'
import { circles, memberIn } from '../circle-service/circles'
import { soldBy } from '../goods-service/linkedGoods'
import { Refusal } from '../reply'
import { dateTime } from '../time'
import { users, type User } from '../user-service/users'
import { now } from '../world'
import { free, isPaidFee, type Fee, type StoredActivity } from './activities'
import { questionsIn, versionWith } from './questions'
import { refuseTheme } from './themes'

/**
 * Fields that a kind of block doesn't use are set to an empty text whatever was sent, so blocks of
 * all kinds have the same basic shape.
 */
const blocks: Record<ActivityDetailBlock['type'], Check<Omit<ActivityDetailBlock, 'type'>>> = {
  text: is.record({ text: is.words('活动详情内容', 20_000), url: () => '' }),
  image: is.record({
    text: () => '',
    url: is.file,
    width: is.whole('图片宽度', 1, 100_000),
    height: is.whole('图片高度', 1, 100_000),
  }),
  video: is.record({ text: () => '', url: is.video }),
}

function block(value: unknown): ActivityDetailBlock {
  // The type is checked first because it selects the check for the rest.
  const { type } = is.record({ type: is.oneOf(['text', 'image', 'video']) })(value)
  return { type, ...blocks[type](value) }
}

/** What all organisers may change. */
function described(fields: ActivityForm, user: User, activity?: StoredActivity) {
  const { activityThemeStyleId, goodsJoinJson, ...texts } = checked(fields, {
    title: is.text('活动主题', 20),
    organizer: is.text('主办方名称', 50),
    activityType: is.oneOf([1, 2, 3, 4, 5, 6, 7, 100]),
    activityIntroduction: is.text('活动简介', 150),
    activityInfoContent: is.list(block, 500),
    address: is.text('导航地址', 200),
    longitude: coordinate(180),
    latitude: coordinate(90),
    activityLocation: is.text('活动地点', 200),
    activityThemeStyleId: is.id,
    goodsJoinJson: is.optional(is.list(is.record({ objId: is.id })), []),
  })
  // The stored activity goes along so that a theme already in use can stay without a membership.
  refuseTheme(user, activityThemeStyleId, activity)
  // Another organiser's goods stay linked; new ones come from one's own shop.
  const own = soldBy(user, goodsJoinJson)
  // Goods that are neither one's own nor already linked are dropped without a refusal.
  const goodsIds = goodsJoinJson
    .map(({ objId }) => objId)
    .filter((id) => own.includes(id) || activity?.goodsIds.includes(id))
  return { ...texts, themeId: activityThemeStyleId, goodsIds: [...new Set(goodsIds)] }
}

/**
 * The range is checked as a number, but the form's field is a text.
 */
function coordinate(most: 90 | 180): Check<string> {
  const degrees = is.degrees(most)
  return (value) => String(degrees(value))
}

/** What a free activity still holds of prices was never checked. */
const ifReadable =
  <Value>(check: Check<Value>, otherwise: Value): Check<Value> =>
  (value) => {
    try {
      return check(value)
    } catch {
      return otherwise
    }
  }

const onOrOff = is.oneOf([0, 1])
const dayText: Check<string> = (value) => dateTime(is.time('折扣截止时间')(value))

function fee(value: unknown): Fee {
  const { type } = is.record({ type: onOrOff })(value)
  // Read leniently for either type: an unreadable price becomes 0 and an unreadable date an empty
  // text. The stricter checks below then apply to what is really charged.
  const kept = is.record({
    price: ifReadable(is.amount('费用价格', 0), 0),
    isDiscount: ifReadable(onOrOff, 0),
    discountPrice: ifReadable(is.amount('折扣后价格', 0), 0),
    discountEndTime: ifReadable(dayText, ''),
  })(value)
  if (type === 0) return { ...free, ...kept }
  const paid = is.record({ costTitle: is.text('费用名称', 50), price: is.amount('费用价格', 0) })(value)
  // Without a discount its leftover price and date are kept but can't cause a refusal.
  if (!kept.isDiscount) return { type, ...kept, ...paid }
  const discount = is.record({ discountPrice: is.amount('折扣后价格'), discountEndTime: dayText })(value)
  if (discount.discountPrice > paid.price) throw new Refusal('折扣后价格必须小于原价')
  return { type, isDiscount: 1, ...paid, ...discount }
}

function times(fields: ActivityForm) {
  const { startTime, endTime, endEnrollTime } = checked(fields, {
    startTime: is.time('开始时间'),
    endTime: is.time('结束时间'),
    endEnrollTime: is.time('报名截止时间'),
  })
  // Exactly five minutes ahead is still too soon: at 10:00, a start at 10:05:00 is refused.
  if (startTime <= now() + 300_000) throw new Refusal('开始时间必须大于当前时间5分钟')
  if (endTime <= startTime) throw new Refusal('结束时间必须大于开始时间')
  // Enrolling may go on after the start, as long as it closes before the end.
  if (endEnrollTime >= endTime) throw new Refusal('报名截止时间应当小于结束时间')
  return { startTime: dateTime(startTime), endTime: dateTime(endTime), endEnrollTime: dateTime(endEnrollTime) }
}

/** A number above 0, or no limit. */
const limit: Check<number> = (value) => (Number(value) > 0 ? is.whole('限制人数', 1)(value) : 0)

/** What belongs to the creator alone. */
function arranged(fields: ActivityForm, user: User, activity?: StoredActivity) {
  const { contactsUserId, enrollNumberNum, enrollCostInfo, activityMusicId, ...rest } = checked(fields, {
    posterImg: is.joined(is.file, 5),
    contactsUserId: is.optional(is.joined(is.id), []),
    enrollNumberNum: limit,
    enrollCostInfo: fee,
    isSupportRefund: is.oneOf([0, 1]),
    isJoinCard: is.oneOf([0, 1]),
    circleId: is.optional(is.id, 0),
    activityMusicId: is.optional(is.id, 0),
  })
  const { isSupportRefund, isJoinCard, circleId, posterImg } = rest
  if (!posterImg.length) throw new Refusal('请选择活动海报')
  const isPaid = isPaidFee(enrollCostInfo)
  // A new activity has no fee to compare with, so any paid fee needs a membership there. An
  // unchanged one passes after the membership has ended.
  if (isPaid && !user.vipLevel && !isDeepStrictEqual(enrollCostInfo, activity?.fee))
    throw new Refusal('开通黄金及以上会员即可设置活动收费价格')
  if (isJoinCard && !circleId) throw new Refusal('请先选择要关联的社群')
  // An unchanged community isn't looked up, so one that is gone or left doesn't block an edit.
  if (circleId && circleId !== activity?.circleId && !memberIn(circles.existing(circleId), user))
    throw new Refusal('您还不是该社群成员')
  // The creator is always added, and the Set keeps them from counting twice. The limit applies
  // before people without a phone are left out.
  const contacts = [...new Set([...contactsUserId, user.id])]
  // Each of them is written to.
  if (contacts.length > 20) throw new Refusal('联系人最多20人')
  // The later `isSupportRefund` must follow `rest` to override it: a free activity has nothing to
  // refund.
  return {
    ...times(fields),
    ...rest,
    contacts: contacts.filter((id) => users.get(id)?.phone),
    limit: enrollNumberNum,
    fee: enrollCostInfo,
    isSupportRefund: isPaid ? isSupportRefund : (0 as const),
    musicId: activityMusicId,
    questionsId: versionWith(questionsIn(fields), activity?.questionsId),
  }
}

/** What a form changes for whoever has sent it: what else a contact person's form says isn't heard. */
export const changesIn = (fields: ActivityForm, user: User, activity: StoredActivity) => ({
  ...described(fields, user, activity),
  ...(activity.userId === user.id && arranged(fields, user, activity)),
})

/** A new activity as its form has it. */
export const newActivity = (fields: ActivityForm, user: User) => ({
  ...described(fields, user),
  ...arranged(fields, user),
  userId: user.id,
})
