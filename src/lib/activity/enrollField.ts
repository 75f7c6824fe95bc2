import type { EnrollField } from '@/api/records/activity'
import { isMobile } from '../phoneNumber'

/** A question of an enrollment form, without an answer. */
export const newField = (title: string, type: EnrollField['type'], more: Partial<EnrollField> = {}): EnrollField => ({
  title,
  type,
  required: false,
  disabled: false,
  checkArr: [],
  photoNum: 0,
  value: '',
  radioValue: '',
  checkValue: [],
  url: [],
  ...more,
})

/** Whether a question asks for a phone number, however its field was made. One with options asks for something else. */
export const asksPhone = ({ type, title }: Pick<EnrollField, 'type' | 'title'>) =>
  type === '5' || (type === '1' && title === '手机')

/** What is missing in an answer, in the words for whoever gives it. */
export function missingIn(field: EnrollField) {
  const { type, title, required, value, url, radioValue, checkValue } = field
  if (required) {
    if ((type === '0' || type === '1') && !value.trim()) return `请输入${title}的内容`
    if (type === '2' && !url.length) return `请选择${title}上传图片`
    if ((type === '3' && !radioValue.trim()) || (type === '4' && !checkValue.length)) return `请选择${title}选项`
  }
  if (asksPhone(field) && !isMobile(value)) return `请选择${title}选项,正确的手机号码格式`
}

/** Questions as they are now, with the answers that were given to the same ones before. */
export function withAnswers(asked: EnrollField[], given: EnrollField[]) {
  const left = [...given]
  return asked.map((field) => {
    const place = left.findIndex(({ type, title }) => type === field.type && title === field.title)
    if (place < 0) return field
    // Two questions may have the same words: each answer goes to one of them.
    const [former] = left.splice(place, 1)
    const isOffered = (option: string) => field.checkArr.some(({ title }) => title === option)
    return {
      ...field,
      value: former.value,
      url: former.url.slice(0, field.photoNum),
      radioValue: isOffered(former.radioValue) ? former.radioValue : '',
      checkValue: former.checkValue.filter(isOffered),
    }
  })
}
