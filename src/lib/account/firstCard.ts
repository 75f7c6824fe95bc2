import type { UserInfo } from '@/api/records/user'
import { editUserInfo } from '@/api/user-service'
import { picture } from '@/app/config'
import { storage } from '@/lib/storage'
import { useMe } from '@/store/me'

/** A text of the card, as it is asked for. */
export interface CardText<Field = 'name' | 'personalSignature' | 'company' | 'job'> {
  field: Field
  title: string
  placeholder: string
  limit: number
}

/** The texts of a first card, as its form asks for them. */
export const cardTexts: CardText[] = [
  { field: 'name', title: '姓名', placeholder: '请输入姓名', limit: 10 },
  { field: 'personalSignature', title: '签名', placeholder: '请输入你的签名/一句话介绍自己', limit: 100 },
  { field: 'company', title: '公司/学校', placeholder: '请输入公司名称/学校名称', limit: 20 },
  { field: 'job', title: '职位', placeholder: '请输入职位', limit: 8 },
]

/** Where the phone keeps each part of a first card until the whole is saved. */
const drafts = {
  name: 'registerName',
  personalSignature: 'registerSignature',
  company: 'registerCompany',
  job: 'registerJob',
  face: 'registerFace',
  cardBackgroundUrl: 'registerBg',
  cardBackgroundId: 'registerBgId',
} as const

type FirstCard = Pick<UserInfo, keyof typeof drafts>

/** Keeps what is typed until the card is saved. */
export const keepDraft = <Field extends keyof FirstCard>(field: Field, value: FirstCard[Field]) =>
  storage.set(drafts[field], value as never)

/** Once the card is saved. */
export const forgetDrafts = () => Object.values(drafts).forEach(storage.remove)

/** The background of a card for which none was chosen. */
export const defaultBackground = () => ({ cardBackgroundId: 21, cardBackgroundUrl: picture('cardBg/7.jpg') })

/** The unsaved card: what has been filled in, on top of what the new account came with. */
export function firstCard(): UserInfo {
  const filledIn = Object.entries(drafts).map(([field, key]) => [field, storage.get(key)])
  const known = [...Object.entries(useMe().user ?? {}), ...filledIn].filter(([, value]) => value)
  return { face: picture('image/avatar.png'), ...defaultBackground(), ...Object.fromEntries(known) }
}

/** Saves the card as its form shows it. */
export const saveFirstCard = ({ face, name, cardBackgroundId, personalSignature, company, job }: FirstCard) =>
  editUserInfo({
    face,
    cardBackgroundId,
    company,
    job,
    name: encodeURI(name),
    personalSignature: encodeURI(personalSignature),
  })
