import { config, picture as appPicture } from '@/app/config'
import { devLog } from '@/lib/log'
import { tellFailure } from '@/lib/tips'
import { showTipsModel } from '@/lib/tips'
import { compressPicture } from '@/platform/compressPicture'
import { localPicture } from '@/platform/localPicture'
import { share } from '@/platform/share'
import type { CompressOptions } from '@/platform/types'

const receivers = {
  friend: { provider: 'weixin', scene: 'WXSceneSession' },
  moments: { provider: 'weixin', scene: 'WXSceneTimeline' },
  qq: { provider: 'qq' },
  weibo: { provider: 'sinaweibo' },
} as const
type Receiver = keyof typeof receivers

/** What became of it: the other app took it or refused it, or the picture that belongs to it was not to be had. */
export type Sent = 'sent' | 'refused' | 'no picture'

async function send(to: Receiver, message: UniApp.ShareOptions): Promise<Sent> {
  try {
    await share({ ...receivers[to], ...message })
    return 'sent'
  } catch (failure) {
    devLog('分享失败', failure)
    if (!(failure instanceof Error)) tellFailure(failure)
    return 'refused'
  }
}

/** A page of the share site, by its path in the app. */
export const sharedPage = (path = '') => `${config().h5SharePath}#${path}`

interface Shared {
  title?: string
  /** An address or a file, as a poster's. */
  picture?: string
}

/** Phones share neither a link nor a card without a picture. */
const logo = () => appPicture('image/logo152x152.png')

/** Sends a WeChat friend a card that opens a page of the mini program; too old a WeChat opens the link instead. */
export const sendCard = ({
  title,
  picture,
  path,
  link = sharedPage(path),
}: Shared & { path?: string; link?: string }) =>
  send('friend', {
    type: 5,
    title,
    imageUrl: picture || logo(),
    miniProgram: {
      id: import.meta.env.VITE_MINI_PROGRAM_ID,
      path,
      type: config().miniProgram_type,
      webUrl: link,
    },
  })

/** These take small pictures only, and only from the phone itself. */
const smallPictures: { [To in Receiver]?: CompressOptions } = {
  moments: { compressedWidth: 100, compressedHeight: 100 },
  weibo: {},
}
let isShrinking = false

/** Sends the link of a web page. */
export async function sendLink(
  to: Receiver,
  { title, summary = title, picture, link }: Shared & { summary?: string; link: string },
): Promise<Sent> {
  const size = smallPictures[to]
  let imageUrl = picture || logo()
  if (size) {
    // A second tap, while the first one's picture is still on its way.
    if (isShrinking) return 'no picture'
    isShrinking = true
    try {
      imageUrl = await compressPicture((await localPicture(imageUrl)).path, size)
    } catch {
      devLog('压缩分享图片失败')
      return 'no picture'
    } finally {
      isShrinking = false
    }
  }
  return send(to, { type: 0, title, summary, imageUrl, href: link })
}

/** Sends a picture by itself, as a poster. */
export const sendPicture = (
  to: Receiver,
  picture?: string,
  words: { title?: string; summary?: string; href?: string } = {},
) => send(to, { type: 2, imageUrl: picture, ...words })

/** Copies a link and says so. */
export const copyLink = (link: string) =>
  uni.setClipboardData({
    data: link,
    showToast: false,
    success: () => showTipsModel('复制成功', 'none', 1000),
    fail: () => {},
  })
