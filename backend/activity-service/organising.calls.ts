/*
 * Gives organisers the figures, participants, seat numbers, notes, spreadsheet and display
 * settings of an activity, and everybody a short list of who takes part. The organisers' calls go
 * through activityFor, enrollmentFor or activityForMembers, which refuse others before anything is
 * changed; the last also asks for the creator's membership.
 */
import {
  editEnrollNotes,
  editEnrollSeatNumber,
  exportEnrollTable,
  getActivityDisplaySetInfo,
  getActivityEnrollList,
  getActivityEnrollNumEnrollList,
  getEnrollAnalysisInfo,
  setActivityDisplaySetInfo,
} from '@/api/activity-service'
import { answer, answerUser } from '../call'
import { checked, checkedChanges, is } from '../checks'
import { only, page } from '../reply'
import { dateTime } from '../time'
import { users } from '../user-service/users'
import { activities, activityFor, activityForMembers, isHidden } from './activities'
import { enrolledIn, enrollmentFor } from './enrollments'
import { newTable } from './enrollTable'
import { analysisOf } from './figures'
import { filled } from './questions'

answerUser(getEnrollAnalysisInfo, ({ activityId }, user) => analysisOf(activityFor(user, activityId)))

answerUser(getActivityEnrollList, ({ activityId, toPage }, user) =>
  page(enrolledIn(activityFor(user, activityId)), toPage, (enrollment) => ({
    ...only(enrollment, 'id', 'userId', 'notes', 'seatNumber', 'isInspectTicket'),
    enroll: JSON.stringify(filled(enrollment.questionsId, enrollment.answers)),
    enrollTime: dateTime(enrollment.payTime),
  })),
)

answerUser(editEnrollSeatNumber, (fields, user) => {
  // Checked before the place is looked up: a whole number from 1, then stored as text, since a
  // place without a seat holds an empty string.
  const { seatNumber } = checked(fields, { seatNumber: is.whole('座位号', 1) })
  enrollmentFor(user, fields.id).seatNumber = String(seatNumber)
})

answerUser(editEnrollNotes, (fields, user) => {
  Object.assign(enrollmentFor(user, fields.id), checked(fields, { notes: is.text('备注内容', 500) }))
})

answerUser(exportEnrollTable, ({ activityId }, user) => newTable(activityForMembers(user, activityId, '导出表格')))

/** Everybody sees who takes part, but for what the display settings hide. */
answer(getActivityEnrollNumEnrollList, ({ activityId, toPage }, viewer) => {
  const activity = activities.existing(activityId)
  // Hidden numbers give an empty list instead of a refusal; the full list would give the number
  // away by its length.
  const shown = isHidden(activity, 'isEnrollNumAndViewNum', viewer) ? [] : enrolledIn(activity)
  return page(shown, toPage, ({ userId, payTime }) => ({
    name: users.existing(userId).name,
    enrollTime: dateTime(payTime),
  }))
})

answerUser(getActivityDisplaySetInfo, ({ activityId }, user) =>
  only(activityFor(user, activityId), 'isEnrollNumAndViewNum', 'isDisplayPrice', 'isPromotionRanking'),
)

answerUser(setActivityDisplaySetInfo, (fields, user) => {
  // In isEnrollNumAndViewNum, 1 hides the numbers, although the name could suggest the opposite.
  const hidden = is.oneOf([0, 1])
  const changes = checkedChanges(fields, {
    isEnrollNumAndViewNum: hidden,
    isDisplayPrice: hidden,
    isPromotionRanking: hidden,
  })
  // Reading these settings takes an organiser; changing them takes the creator's membership as
  // well.
  Object.assign(activityForMembers(user, fields.activityId, '显示设置'), changes)
})
