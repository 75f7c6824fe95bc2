import { payInMiniProgram } from './virtualPayment'
import { virtualPhone } from './virtualPhone'

/** WeChat as the phone's share services offer it. */
export interface WeChatShare {
  launchMiniProgram(target: { id: string; path: string; type: number }): void
}

export const weChatShare = async (): Promise<WeChatShare | undefined> =>
  virtualPhone.settings.hasWeChat ? { launchMiniProgram } : undefined

function launchMiniProgram(target: { path: string }) {
  virtualPhone.did('mini program', target)
  const orderNum = /orderNum=(\d+)/.exec(target.path)?.[1]
  if (orderNum) payInMiniProgram(orderNum)
}
