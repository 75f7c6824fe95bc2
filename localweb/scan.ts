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
