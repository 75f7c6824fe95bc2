import type { EnrollField } from '@/api/records/activity'
import { missingIn } from '@/lib/activity/enrollField'
import { checked, is, type Check } from '../checks'
import { Refusal } from '../reply'
import { table } from '../world'
import type { StoredActivity } from './activities'

type Question = Omit<EnrollField, 'value' | 'radioValue' | 'checkValue' | 'url'>
/** Of pictures and several options, a list. */
export type Answer = string | string[]

/** Each version of an activity's questions, once for all who have answered it. */
const versions = table<{ id: number; fields: Question[] }>('activityQuestions')

const basics: Question[] = [
  { title: '姓名', type: '0', required: true, disabled: true, checkArr: [], photoNum: 0 },
  { title: '手机', type: '5', required: true, disabled: true, checkArr: [], photoNum: 0 },
]

const flag: Check<boolean> = (value) => value === true

const question = is.record<Question>({
  title: is.text('报名信息的标题', 100),
  type: is.oneOf(['0', '1', '2', '3', '4', '5']),
  required: flag,
  disabled: flag,
  checkArr: is.optional(is.list(is.record({ title: is.text('选项内容', 100) })), []),
  photoNum: is.optional(is.whole('图片数量', 0, 3), 0),
})

/** The questions that a form brings; name and phone number head them. */
export function questionsIn(form: { userEnrollInfo: EnrollField[] }) {
  const { userEnrollInfo } = checked(form, { userEnrollInfo: is.list(question) })
  const [name, phone] = userEnrollInfo
  if (name?.type !== '0' || phone?.type !== '5') throw new Refusal('请选择报名信息')
  const fixed = { required: true, disabled: true }
  return [{ ...name, ...fixed }, { ...phone, ...fixed }, ...userEnrollInfo.slice(2)]
}

export const questionsWith = (id: number) => versions.get(id)?.fields ?? basics

/** The version with these questions: the activity's own, unless something has changed. */
export const versionWith = (fields: Question[], known = 0) =>
  JSON.stringify(fields) === JSON.stringify(questionsWith(known)) ? known : versions.add({ fields }).id

const slots = { 0: 'value', 1: 'value', 2: 'url', 3: 'radioValue', 4: 'checkValue', 5: 'value' } as const

/** Questions with the answers that somebody has given, or with none. */
export const filled = (questionsId: number, answers: readonly Answer[] = []): EnrollField[] =>
  questionsWith(questionsId).map((field, place) => ({
    ...field,
    value: '',
    radioValue: '',
    checkValue: [],
    url: [],
    ...(answers[place] && { [slots[field.type]]: answers[place] }),
  }))

function answerIn(field: EnrollField, asked: Question): Answer {
  const options = asked.checkArr.map(({ title }) => title)
  const answers = {
    value: is.optional(is.text(asked.title, 500)),
    url: is.optional(is.list(is.file, asked.photoNum), []),
    radioValue: is.optional(is.oneOf(options)),
    checkValue: is.optional(is.list(is.oneOf(options)), []),
  }
  const slot = slots[asked.type]
  return answers[slot](field[slot])
}

/** The answers to an activity's questions, clean and whole, or refused. */
export function answersIn({ questionsId }: StoredActivity, sent: EnrollField[]) {
  const asked = questionsWith(questionsId)
  if (JSON.stringify(is.list(question)(sent)) !== JSON.stringify(asked))
    throw new Refusal('报名信息已变化，请核对后重新提交')
  const answers = asked.map((field, place) => answerIn(sent[place], field))
  const missing = filled(questionsId, answers).map(missingIn).find(Boolean)
  if (missing) throw new Refusal(missing)
  return answers
}
