import { virtualPhone } from './virtualPhone'

/** WeChat as the phone's share services offer it. */
export interface WeChatShare {
  launchMiniProgram(target: { id: string; path: string; type: number }): void
}

export const weChatShare = async (): Promise<WeChatShare | undefined> =>
  virtualPhone.settings.hasWeChat
    ? { launchMiniProgram: (target) => virtualPhone.did('mini program', target) }
    : undefined
