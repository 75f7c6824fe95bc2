/*
 * Turns a card's fields into a flat list of layers, placed by fixed coordinates on a white sheet
 * of 250 by 200. The inks come first, from the card's background; they colour the texts and choose
 * the icon files. Coordinates count from the top of the card, and only the last step moves
 * everything down for the centred form. Missing fields never stop the drawing: they become empty
 * text, a notice or a zero.
 */
import { colors } from '@/app/colors'
import type { UserInfo } from '@/api/records/user'
import { picture } from '@/app/config'
import { cardInk } from './cardInk'
import type { Layer, PosterLayout } from '@/lib/poster/poster'

export type SharedCard = Partial<
  Pick<
    UserInfo,
    | 'cardBackgroundId'
    | 'cardBackgroundUrl'
    | 'face'
    | 'name'
    | 'job'
    | 'company'
    | 'phone'
    | 'email'
    | 'personalSignature'
    | 'vipLevel'
    | 'praiseNum'
    | 'collectNum'
    | 'forwardNum'
  >
>

/**
 * The small picture of a business card that travels with its link. Its counters stand below the card; with `isCentred`,
 * which has white above as below, two of them stand on it.
 */
export function cardPoster(card: SharedCard, isCentred = false): PosterLayout {
  const name = card.name ?? ''
  const signature = card.personalSignature ?? ''
  const { isNameWhite, isContactWhite } = cardInk(card.cardBackgroundId)
  // Shared by name, job and company, which start 10 to the right of the face (10 + 42.5 + 10).
  const upper = { left: 62.5, width: 169, color: isNameWhite ? '#ffffff' : '#333333' }
  const lower = { left: 25, width: 205, height: 11.5, size: 10, color: isContactWhite ? '#ffffff' : '#333333' }
  // Decides the name's size and the badge's place together: the badge allows 13 for each character
  // at size 12.5, and 10 at size 9.5. Change one and the badge no longer follows the name.
  const isLong = name.length > 8
  const icon = (drawing: string, left: number, top: number, width: number, height: number): Layer => ({
    picture: picture(`image/${drawing}.png`),
    whole: true,
    left,
    top,
    width,
    height,
  })
  const shade = isContactWhite ? 'w' : 'b'
  /** A large number pushes the next counter on. */
  let end = 0
  // Reads and moves `end`, so counters have to be made from left to right. The `name` here is the
  // counter's label, not the card's name.
  const counter = (drawing: string, place: number, name: string, count?: number): Layer[] => {
    const text = `${name}${count ?? 0}`
    const left = Math.max(place, end)
    // The icon's width of 12, 5 for each character and a gap of 8. With 123456 likes the text has
    // 8 characters, so this is 10 + 20 + 40 = 70, and the collections start there instead of at
    // 60.
    end = left + 20 + 5 * text.length
    return [icon(drawing, left, 160.5, 12, 12), { text, left: left + 12, top: 159, size: 9, lineHeight: 15 }]
  }

  const counters = [
    ...counter('dz', 10, '点赞', card.praiseNum),
    ...counter('sc', 60, '收藏', card.collectNum),
    ...counter('fx', 120, '分享', card.forwardNum),
  ]
  // Drawn over the card's background, so the numbers take the same ink as the name.
  const onCard = (drawing: string, top: number, count = 0): Layer[] => [
    icon(drawing, 203, top, 9.5, 9.5),
    { text: String(count), left: 215.5, top, width: 31.5, height: 11.5, size: 9, color: upper.color },
  ]
  const countersOnCard = [...onCard('dz', 15, card.praiseNum), ...onCard('sc', 30.5, card.collectNum)]

  const layout: PosterLayout = {
    width: 250,
    height: 200,
    background: '#ffffff',
    // Chats show it larger than this, and take no large files.
    enlarged: 2,
    fileType: 'jpg',
    layers: [
      {
        picture: card.cardBackgroundUrl ?? '',
        left: 1,
        top: 0,
        width: 250,
        height: 139,
        radius: 5,
        fill: isNameWhite ? colors.accent : colors.accentSoft,
        border: { width: 1, color: '#eeeeee' },
      },
      { picture: card.face ?? '', left: 10, top: 10, width: 42.5, height: 42.5, radius: 3 },
      { ...upper, text: name, top: 11.5, height: 14, size: isLong ? 9.5 : 12.5, weight: 'bold' },
      { ...upper, text: card.job ?? '', top: 27.5, height: 10, size: 8.75 },
      { ...upper, text: card.company ?? '', top: 40, height: 10, size: 9 },
      icon(`p-${shade}`, 10, 65, 11.5, 11.5),
      icon(`e-${shade}`, 10, 85, 11.5, 8),
      icon(`s-${shade}`, 10, 102.5, 11.5, 11.5),
      { ...lower, text: card.phone || '未填写', top: 65 },
      { ...lower, text: card.email || '未填写', top: 83.5 },
      // Forty characters need a third line where a comma can't begin the second.
      { ...lower, text: signature.length > 40 ? `${signature.slice(0, 39)}...` : signature, top: 102.5, lines: 3 },
      ...(isCentred ? countersOnCard : counters),
      ...(card.vipLevel
        ? [
            {
              picture: picture(`vipSet/viplogo${card.vipLevel}.png`),
              whole: true,
              left: isLong ? 62.5 + 10 * name.length : 66 + 13 * name.length,
              top: isLong ? 11.5 : 13.5,
              width: 16,
              height: 12,
            },
          ]
        : []),
    ],
  }
  // The card, 139 high, then reaches from 29 to 168. Each layer is copied with its new top, so one
  // added to the list above needs no shift of its own.
  return isCentred ? { ...layout, layers: layout.layers.map((layer) => ({ ...layer, top: layer.top + 29 })) } : layout
}
