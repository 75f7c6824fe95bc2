import type { JoinAttribute } from '@/api/records/circle'

/** The fields that a join form can have without the owner's wording. Their ids say how an answer is checked. */
export const presetFields: JoinAttribute[] = ['姓名', '联系电话', '公司/学校名称', '职位', '邮箱', '签名'].map(
  (attributeName, place) => ({ id: place + 1, attributeName }),
)

/** The owner's own come with ids above the presets'. */
export const isPreset = ({ id }: JoinAttribute) => id <= presetFields.length
