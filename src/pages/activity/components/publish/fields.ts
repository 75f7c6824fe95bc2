import type { EnrollField } from '@/api/records/activity'
import { newField } from '@/lib/activity/enrollField'

/** What everybody is asked for. */
export const fixedFields = () => [
  newField('姓名', '0', { required: true, disabled: true }),
  newField('手机', '5', { required: true, disabled: true }),
]

/** What the question at this place, counted from 1, still lacks. */
function faultIn({ type, title, checkArr }: EnrollField, place: number) {
  if (type === '0' || type === '5') return
  if (!title.trim()) return `请填写第${place}${type === '1' ? '自定义文本内容' : '文本内容'}`
  if (type !== '3' && type !== '4') return
  if (checkArr.length < 2) return `第${place}${type === '3' ? '单选项' : '多选项'}至少要有两项`
  if (checkArr.some((option) => !option.title.trim())) return `第${place}选项内容不能为空`
}

/** What the first unfinished question lacks, in the words for the organiser. */
export const faultInFields = (fields: EnrollField[]) =>
  fields.map((field, place) => faultIn(field, place + 1)).find(Boolean)
