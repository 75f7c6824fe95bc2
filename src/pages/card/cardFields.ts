/*
 * Describes the fields of a user's card as data, in a fixed order, each with its texts, its check
 * and the warning for a text that fails. Four entries take their basic texts from cardTexts, the
 * other three are written out here. The checks only judge a text: they return a boolean and hand
 * back no trimmed version.
 */
import type { UserInfo } from '@/api/records/user'
import { cardTexts, type CardText } from '@/lib/account/firstCard'
import { isEmail } from '@/lib/isEmail'
import { isTelephone } from '@/lib/phoneNumber'

type CardField = keyof Pick<
  UserInfo,
  'name' | 'personalSignature' | 'email' | 'personalUrl' | 'company' | 'job' | 'otherConnection'
>

interface Field extends CardText<CardField> {
  /** What its row says as long as the card lacks it. */
  empty: string
  isValid(text: string): boolean
  /** Said of a text that isn't. */
  warning: string
  /** It travels URI-encoded. */
  isEncoded?: boolean
}

/**
 * Taken by position: cardTexts has to start with name, signature, company and job in this order,
 * or the checks and warnings below land on the wrong fields.
 */
const [name, signature, company, job] = cardTexts
/**
 * Blanks alone don't count: '  ' is refused, ' Lin ' passes.
 */
const isFilled = (text: string) => text.trim() !== ''

export const cardFields: Field[] = [
  { ...name, empty: '请输入姓名', isValid: isFilled, warning: '请输入姓名', isEncoded: true },
  { ...signature, empty: '请输入你的签名', isValid: isFilled, warning: '请输入签名', isEncoded: true },
  {
    field: 'email',
    title: '邮箱',
    placeholder: '请输入你的邮箱地址',
    limit: 100,
    empty: '请输入你的邮箱',
    isValid: isEmail,
    warning: '请输入有效的邮箱',
  },
  {
    field: 'personalUrl',
    title: 'URL',
    placeholder: '请输入你的URL',
    limit: 100,
    empty: '请输入你的URL',
    isValid: Boolean,
    warning: '请输入有效的url',
  },
  { ...company, empty: '请输入公司/学校', isValid: isFilled, warning: '请输入公司/学校' },
  { ...job, empty: '请输入职位', isValid: isFilled, warning: '请输入职业' },
  {
    field: 'otherConnection',
    title: '其他联系方式',
    placeholder: '请输入其他联系方式',
    limit: 100,
    empty: '请输入其他联系方式',
    isValid: isTelephone,
    warning: '请输入有效的电话/座机号',
  },
]
