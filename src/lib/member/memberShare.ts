/*
 * Builds an invitation from a user's name, face and id: a title with its cover and paths, a small
 * card, and a tall poster. Card and poster are described as layers with fixed positions, the
 * background first. Only the poster carries a code, and the user's id goes into it.
 */
import type { UserInfo } from '@/api/records/user'
import { picture } from '@/app/config'
import { sharePaths } from '@/app/shareRoutes'
import { codeText } from '@/lib/sharing/codePicture'
import type { Shareable } from '@/lib/sharing/shareable'

/** Invites friends to the membership centre. */
export function memberShare({ id, name, face }: UserInfo): Shareable {
  // A radius of half the width makes the face round: 30 of 60 here, 55 of 110 on the poster.
  return {
    title: `${name}邀请您零成本开店啦！限时免费，快来申请吧`,
    coverImage: picture('image/vipShareBg2.png'),
    ...sharePaths(3),
    card: {
      width: 250,
      height: 200,
      enlarged: 3,
      layers: [
        { picture: picture('image/vipShareBg2.png'), left: 0, top: 0, width: 250, height: 200 },
        { picture: face, left: 99, top: 20, width: 60, height: 60, radius: 30 },
      ],
    },
    poster: {
      code: codeText('index', 3, id),
      // A function, because the code's picture is handed in from outside. It sits in the middle:
      // 180 + 260 / 2 is 310, half of 620.
      layout: (qrCode) => ({
        width: 620,
        height: 868,
        layers: [
          { picture: picture('image/vipShareBg.png'), left: 0, top: 0, width: 620, height: 868, radius: 8 },
          { picture: face, left: 254, top: 40, width: 110, height: 110, radius: 55 },
          {
            text: name,
            left: 50,
            top: 168,
            width: 530,
            size: 32,
            color: '#333333',
            weight: 'bold',
            align: 'center',
            lines: 1,
          },
          { picture: qrCode, required: true, left: 180, top: 450, width: 260, height: 260 },
        ],
      }),
    },
  }
}
