/** The pages that read the app's codes, by what follows the host. */
const pages: Record<string, string> = {
  index: 'index/index',
  otherIndex: 'index/otherIndex',
  saoCircle: 'associationManger/associationMangerScanCode',
  joinCircle: 'association/associationInviteJoin',
  otherGoodsDetail: 'shop/otherGoodsDetail',
  assembleGoodsDetail: 'assemble/otherGoodsDetail',
  memberGoodsDetail: 'member/goodsDetail',
  member: 'member/index',
  applyDetail: 'staff/applyDetail',
  photographerRecommend: 'album/photographerRecommend',
  scanSignIn: 'activity/scanSignIn',
}

/** Where the app opens when the phone's own scanner has read this text. */
export function scannedHash(text: string) {
  // Links to a page stand for themselves, as a copied one does.
  const link = /\/pages\/.+/.exec(text)
  if (link) return `#${link[0]}`
  const [, prefix = ''] = /^https:\/\/[^/]+\/(\w+)\//.exec(text) ?? []
  return `#/pages/${pages[prefix] ?? pages.index}?q=${encodeURIComponent(text)}`
}

/** What the QR code in a picture says. */
export async function readCode(picture: Blob) {
  const { default: jsQR } = await import('jsqr')
  const bitmap = await createImageBitmap(picture)
  const { width, height } = bitmap
  const context = new OffscreenCanvas(width, height).getContext('2d')!
  context.drawImage(bitmap, 0, 0)
  return jsQR(context.getImageData(0, 0, width, height).data, width, height)?.data
}
