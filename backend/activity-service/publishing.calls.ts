/*
 * Publishes, changes, deletes and copies activities, and lists the themes and music to choose
 * from. A form goes through newActivity or changesIn before it is stored, and savedActivity leads
 * the other way, from the stored activity back to a form. People are told only after the activity
 * has been stored, because the messages are built from its new state. Copying stores nothing: it
 * gives back values for a new form.
 */
import {
  delActivity,
  getActivityMusicList,
  getActivityThemeStyleList,
  getCopyActivityInfo,
  getUpdateActivityInfo,
  releaseActivity,
  updateActivity,
} from '@/api/activity-service'
import { placeOfType } from '@/lib/activity/activityTypes'
import { answer, answerUser } from '../call'
import { circles, memberIn } from '../circle-service/circles'
import { tellUser } from '../common-service/systemMessages'
import { soldBy } from '../goods-service/linkedGoods'
import { only, Refusal } from '../reply'
import type { User } from '../user-service/users'
import { activities, activityFor, chargedFee, free, isClosed, typedFee, type StoredActivity } from './activities'
import { changesIn, newActivity } from './activityForm'
import { awaitEnd, deleteActivity, pageOf, tellPeople } from './enrollments'
import { filled, questionsWith } from './questions'
import { countdownOf, savedActivity } from './shownActivity'
import { mayUseTheme, themes } from './themes'

answer(getActivityThemeStyleList, () => themes)
answer(getActivityMusicList, () => [1, 2, 3, 4, 5].map((id) => ({ id })))

/** What tells two of somebody's activities apart: versions of the same questions have numbers of their own. */
const contentOf = ({ questionsId, ...told }: ReturnType<typeof newActivity>) =>
  JSON.stringify([questionsWith(questionsId), ...Object.entries(told).sort()])

answerUser(releaseActivity, (fields, user) => {
  const fresh = newActivity(fields, user)
  // A stored activity has more than a fresh one, at least its id, so only the fresh one's fields
  // are compared.
  const names = Object.keys(fresh) as (keyof typeof fresh)[]
  // Somebody whose answer was lost publishes once more: it stays one activity.
  const content = contentOf(fresh)
  // Titles are compared first, which spares building the whole content of the user's other
  // activities.
  const sent = activities
    .where('userId', user.id)
    .find((activity) => activity.title === fresh.title && contentOf(only(activity, ...names)) === content)
  // The earlier id is the answer, and the contact persons aren't told a second time.
  if (sent) return sent.id
  const activity = activities.add(fresh)
  tellContacts(activity, [], user)
  return activity.id
})

/** Contact persons see who takes part, and let them in: they hear when that begins and ends. */
function tellContacts({ id, title, contacts }: StoredActivity, former: number[], decider: User) {
  for (const userId of new Set([...contacts, ...former])) {
    // Being in both lists means that nothing has changed. With contacts 3 and 5 and former
    // contacts 5 and 8, person 3 hears of joining, 8 of leaving, and 5 nothing.
    if (userId === decider.id || contacts.includes(userId) === former.includes(userId)) continue
    const message = `您${contacts.includes(userId) ? '已成为' : '不再是'}“${title}”的联系人`
    tellUser(userId, { title: '活动通知', message, jumpUrl: pageOf(id) })
  }
}

answerUser(updateActivity, (fields, user) => {
  const activity = activityFor(user, fields.id)
  if (isClosed(activity)) throw new Refusal('该活动已报名截止，不可以修改，您可以重新创建活动')
  // Kept as text before Object.assign overwrites the activity in place; afterwards the old values
  // are gone.
  const before = whenAndWhere(activity)
  // A copy, so that it stays as it was even if the activity's own list is changed in place.
  const formerContacts = [...activity.contacts]
  Object.assign(activity, changesIn(fields, user, activity))
  awaitEnd(activity)
  // Each fact is a whole phrase: a new end alone brings the phrase with both times, and an
  // unchanged place is left out. Only the first 16 characters of a time count, so a difference
  // after them is no news.
  const news = whenAndWhere(activity).filter((fact) => !before.includes(fact))
  // Those who were contacts before and still are. New ones are not in this list; tellContacts
  // tells them of their role.
  const helpers = activity.contacts.filter((id) => formerContacts.includes(id))
  if (news.length) tellPeople(activity, user, news.join('，'), helpers)
  tellContacts(activity, formerContacts, user)
})

/** What people have to know of a change. */
const whenAndWhere = ({ startTime, endTime, address, activityLocation }: StoredActivity) => [
  `时间改为 ${startTime.slice(0, 16)} 至 ${endTime.slice(0, 16)}`,
  `地点改为 ${address} ${activityLocation}`,
]

answerUser(delActivity, ({ activityId }, user) => deleteActivity(activityFor(user, activityId, 'creator'), user))

/** Nobody sets a fee without a membership: whoever takes this one up without one starts out free. */
const startingFee = ({ fee }: StoredActivity, { vipLevel }: User) => (vipLevel ? fee : free)

answerUser(getUpdateActivityInfo, ({ activityId }, user) => {
  const activity = activityFor(user, activityId)
  // This form and the one for a copy want different shapes: the questions are JSON text here and a
  // list there, and no limit is -1 here and empty text there.
  return {
    ...savedActivity(activity),
    userEnrollInfo: JSON.stringify(filled(activity.questionsId)),
    enrollNumberNum: activity.limit || -1,
    currentEnrollCostInfo: typedFee(activity.fee),
    circleName: circles.get(activity.circleId)?.title,
    countdownTime: countdownOf(activity),
  }
})

answerUser(getCopyActivityInfo, ({ activityId }, user) => {
  const activity = activityFor(user, activityId, 'creator')
  const { contactsUserInfoList, goodsInfoList, ...saved } = savedActivity(activity)
  // This fee, not the stored one, also decides about refunds below: without a type there is
  // nothing to refund, and the switch goes out as 0.
  const fee = startingFee(activity, user)
  // Only what can be linked again: the form has no way to take a community out.
  const known = circles.get(activity.circleId)
  const circle = known && memberIn(known, user) ? known : undefined
  // The ids that come back only serve as a filter further down, so the goods keep the order they
  // have in the activity.
  const goodsIds = soldBy(
    user,
    goodsInfoList.map(({ id: objId }) => ({ objId })),
  )
  // No times are handed on, so the new activity needs its own. A theme that this user may not take
  // is replaced by theme 1.
  return {
    ...only(saved, 'title', 'organizer', 'activityIntroduction', 'activityInfoContent', 'activityMusicId'),
    ...only(saved, 'address', 'longitude', 'latitude', 'activityLocation'),
    posterImg: [...activity.posterImg],
    activityType: placeOfType(activity.activityType),
    activityThemeStyleId: mayUseTheme(user, activity.themeId) ? activity.themeId : 1,
    contactsUserInfoList,
    userEnrollInfo: filled(activity.questionsId),
    enrollNumberNum: activity.limit ? String(activity.limit) : '',
    enrollCostInfo: JSON.stringify(chargedFee(fee)),
    isSupportRefund: fee.type ? activity.isSupportRefund : 0,
    isJoinCard: circle ? activity.isJoinCard : 0,
    circleId: circle?.id ?? '',
    circleName: circle?.title ?? '',
    goodsJoinJson: goodsInfoList.filter(({ id }) => goodsIds.includes(id)).map((item) => only(item, 'id', 'title')),
  }
})
