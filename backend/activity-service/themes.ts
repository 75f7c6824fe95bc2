import styles from '../bucket/activityStyle.json'
import { Refusal } from '../reply'
import { users, type User } from '../user-service/users'
import type { StoredActivity } from './activities'

/** All themes in the chooser's order, each with the membership that it needs. */
export const themes = styles.map(({ id, useLevel }) => ({ id, useLevel: useLevel as 0 | 1 | 2 | 3 }))

/** Members may take every theme for their own activities; contact persons go by the creator's level. */
export function mayUseTheme(user: User, themeId: number, { userId } = { userId: user.id }) {
  const { useLevel } = themes.find(({ id }) => id === themeId) ?? {}
  if (useLevel === undefined) return false
  const { vipLevel } = users.existing(userId)
  return useLevel === 0 || (userId === user.id ? vipLevel > 0 : vipLevel >= useLevel)
}

export function refuseTheme(user: User, themeId: number, activity?: StoredActivity) {
  if (themeId === activity?.themeId || mayUseTheme(user, themeId, activity)) return
  throw new Refusal('当前会员等级不能使用该主题样式，请选择其他主题')
}
