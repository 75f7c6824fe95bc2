export interface WeChatShare {
  launchMiniProgram(target: { id: string; path: string; type: number }): void
}

export const weChatShare = () =>
  new Promise<WeChatShare | undefined>((resolve, reject) =>
    plus.share.getServices(
      (services) => resolve(services.find(({ id }) => String(id) === 'weixin') as WeChatShare | undefined),
      reject,
    ),
  )
