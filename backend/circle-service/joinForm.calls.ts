/*
 * Keeps the form that a community puts to newcomers, and their answers. The owner replaces the
 * form as a whole; the answers are checked against the questions as they stand at that moment and
 * stored by the question's text. The form can be read and filled in without being a member, while
 * answers are shown to those who manage the community.
 */
import {
  addJoinAttributeInfo,
  addJoinAttributeList,
  editJoinAttributeList,
  getJoinAttributeInfo,
  getJoinAttributeList,
} from '@/api/circle-service'
import { presetFields } from '@/lib/association/joinForm'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { joinAnswers } from './applications'
import { circleFor, circles, type StoredCircle } from './circles'

answerUser(getJoinAttributeList, ({ circleId }) => circles.existing(circleId).joinAttributes)

// Both replace the form.
for (const call of [addJoinAttributeList, editJoinAttributeList]) {
  answerUser(call, (fields, user) => {
    const circle = circleFor(user, fields.circleId, 'owner')
    const { items } = checked(fields, { items: is.json(is.list(is.text('进群信息', 50), 16)) })
    // Answers are told apart by their questions.
    circle.joinAttributes = [...new Set(items)].map((attributeName, place) => {
      // Preset questions keep their known id. Others are numbered after the presets by their place
      // in the form: with five presets, one at place 2 gets 5 + 1 + 2 = 8, which no preset has.
      const preset = presetFields.find((field) => field.attributeName === attributeName)
      return preset ?? { id: presetFields.length + 1 + place, attributeName }
    })
  })
}

const answersOf = (circle: StoredCircle, respondentId: number) =>
  joinAnswers.where('circleId', circle.id).find(({ userId }) => userId === respondentId)

answerUser(addJoinAttributeInfo, (fields, user) => {
  // No membership is asked for here, since people fill in the form on their way in.
  const circle = circles.existing(fields.circleId)
  const { items } = checked(fields, { items: is.json(is.record<Record<string, string>>(answersTo(circle))) })
  const answers = Object.entries(items).map(([attributeName, attributeValue]) => ({ attributeName, attributeValue }))
  // Each person has one set of answers per community; sending the form again replaces the earlier
  // set.
  const given = answersOf(circle, user.id)
  if (given) given.answers = answers
  else joinAnswers.add({ circleId: circle.id, userId: user.id, answers })
})

const answersTo = ({ joinAttributes }: StoredCircle) =>
  Object.fromEntries(
    joinAttributes.map(({ attributeName }) => [attributeName, is.encoded(is.text(attributeName, 200))]),
  )

answerUser(getJoinAttributeInfo, ({ circleId, respondentId }, user) => {
  const circle = circleFor(user, circleId, 'managers')
  // Somebody who hasn't filled in the form gets an empty list, not a refusal.
  return answersOf(circle, is.id(respondentId))?.answers ?? []
})
