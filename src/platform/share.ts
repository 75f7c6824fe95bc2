import { askPerson } from './askPerson'
import { lacking } from './otherApps'
import type { WeChatShare } from './types'
import { openMiniProgram } from './virtualMiniProgram'
import { virtualPhone } from './virtualPhone'

/** WeChat's service for sharing, if the phone has it. */
export const weChatShare = async (): Promise<WeChatShare | undefined> =>
  virtualPhone.settings.hasWeChat ? { launchMiniProgram } : undefined

function launchMiniProgram(target: { path: string }) {
  virtualPhone.did('mini program', target)
  if (target.path.startsWith('pages/wallet/appPay')) openMiniProgram(target.path)
  else askPerson('微信小程序', `这里会打开 ${target.path}`, ['返回'])
}

type SharingPage = { $vm: { $: { onShareAppMessage?: (() => unknown)[] } } }

/** Browsers have no page menu: a button beside the phone frame asks the page in front what it would share. */
virtualPhone.on('menuShare', () => {
  const page = getCurrentPages().pop() as unknown as SharingPage
  const [answer] = page.$vm.$.onShareAppMessage ?? []
  virtualPhone.did('shared', answer?.() ?? '这个页面没有可分享的内容')
})

const apps = { weixin: '微信', qq: 'QQ', sinaweibo: '新浪微博' }

/** Hands something to WeChat, QQ or Weibo; fails when it isn't sent there, with a `message` where the app is missing. */
export async function share(message: UniApp.ShareOptions) {
  const { provider = 'weixin', scene, title, summary, href, miniProgram, imageUrl } = message
  const { sharing, hasWeChat } = virtualPhone.settings
  if (provider === 'weixin' && !hasWeChat) throw lacking('weixin')
  if (sharing === 'fails') throw new Error('The phone is set to fail to share')
  if (sharing === 'ask me') {
    const place = scene === 'WXSceneTimeline' ? '朋友圈' : apps[provider]
    const text = [...new Set([title, summary, href ?? miniProgram?.path])].filter(Boolean).join('\n')
    const pictures = imageUrl ? [Object.assign(new Image(), { src: imageUrl })] : []
    const said = await askPerson(`分享到${place}`, text, ['发送', '取消', '分享失败'], ...pictures)
    if (said !== '发送') throw new Error(said)
  }
  virtualPhone.did('shared', message)
}
