import { askPerson } from './askPerson'
import type { PermissionAnswer } from './types'
import { virtualPhone } from './virtualPhone'

const answers = { granted: 1, refused: 0, 'refused for good': -1 } as const

/** Asks for one of the phone's permissions; pages use `askPermission`. */
export async function requestPermission(permission: string): Promise<PermissionAnswer> {
  const answer = virtualPhone.settings.permission
  if (answer === 'fails') throw new Error('The phone is set to fail permission requests')
  if (answer !== 'ask me') return answers[answer]
  const said = await askPerson('系统权限', permission, ['允许', '拒绝', '拒绝且不再询问'])
  return said === '允许' ? 1 : said === '拒绝' ? 0 : -1
}

/** Opens the phone's settings for the app. */
export const openAppSettings = () => void askPerson('系统设置', '“Orlimo”的权限在这里打开或关闭', ['返回'])
