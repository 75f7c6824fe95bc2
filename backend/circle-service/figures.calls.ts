/*
 * Gives a community's owner its statistics: today beside yesterday, a chart over a span of days,
 * and the regions where members live. The first two read the daily records kept in `figures`, one
 * day at a time by its date text, and a day without a record gives zeros. The ranking is worked
 * out afresh from the members' present addresses.
 */
import { getChartData, getLatelyTwoDaysTatolData, getRegionPeopleNumRanking } from '@/api/circle-service'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { regionIn } from '../regions'
import { Refusal } from '../reply'
import { counted } from '../sorted'
import { dayOf } from '../time'
import { users } from '../user-service/users'
import { day, now } from '../world'
import { circleFor, membersOf } from './circles'
import { figures, figuresOf } from './figures'

answerUser(getLatelyTwoDaysTatolData, ({ circleId }, user) => {
  const circle = circleFor(user, circleId, 'owner')
  return { daysData: figuresOf(circle, dayOf(now())), yesterday: figuresOf(circle, dayOf(now() - day)) }
})

answerUser(getChartData, (fields, user) => {
  const circle = circleFor(user, fields.circleId, 'owner')
  const { dataType, timeType } = checked(fields, {
    dataType: is.oneOf([1, 2, 3, 4, 5]),
    timeType: is.oneOf([1, 2, 3]),
  })
  const { startTime, endTime } =
    timeType === 3
      ? checked(fields, { startTime: is.time('开始日期'), endTime: is.time('结束日期') })
      : { startTime: now() - (timeType === 1 ? 6 : 29) * day, endTime: now() }
  // Both ends count. Six days back gives 6 + 1 = 7 days, and a range from midnight on the 1st to
  // 23:59:59 on the 2nd gives 1 + 1 = 2.
  const length = Math.floor((endTime - startTime) / day) + 1
  // An end a day or more before the start gives a length below 1. The upper limit also bounds the
  // work, as each day is looked up on its own.
  if (length < 1 || length > 366) throw new Refusal('请选择一年以内的日期')
  const days = Array.from({ length }, (_, place) => dayOf(startTime + place * day))
  // `dataType` starts at 1 and the list at 0, so 2 picks `quitCircleUserNum`.
  const figure = figures[dataType - 1]
  return {
    categories: days.map((text) => text.slice(5)),
    series: [{ name: '', data: days.map((text) => figuresOf(circle, text)[figure]) }],
  }
})

answerUser(getRegionPeopleNumRanking, (fields, user) => {
  const circle = circleFor(user, fields.circleId, 'owner')
  const { dataType } = checked(fields, { dataType: is.oneOf([1, 2, 3]) })
  // Members whose address names no region drop out here, so the percentages refer to the others:
  // two of three known places make 66.7%.
  const places = membersOf(circle).flatMap(({ userId }) => regionIn(users.existing(userId).address, dataType) ?? [])
  return counted(places)
    .slice(0, 10)
    .map(([{ label: title }, peopleNum]) => ({
      title,
      peopleNum,
      percentage: `${((peopleNum / places.length) * 100).toFixed(1)}%`,
    }))
})
