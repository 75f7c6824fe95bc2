/*
 * Draws the picture by which a user invites others to a running live. The call finds the live,
 * `livePoster` arranges it on 600 by 800 units, and `drawnPoster` gets the scale 1.25, which makes
 * 750 by 1000. The order of the layers matters: the red label and its text come after the cover on
 * which they lie.
 */
import { generatePosterImg } from '@/api/live-service'
import { codeText } from '@/lib/sharing/codePicture'
import type { PosterLayout } from '@/lib/poster/poster'
import { answerUser } from '../call'
import { drawnPoster } from '../posters'
import { users, type User } from '../user-service/users'
import { runningLive, type StoredLive } from './lives'

answerUser(generatePosterImg, ({ liveId }, user) => {
  // The layout is made at once and only the drawing is put off, so a live that isn't found fails
  // before any drawing begins.
  const layout = livePoster(runningLive(liveId), user)
  return () => drawnPoster(layout, 1.25)
})

/** A live with its anchor, whoever invites to it, and the code that leads in. */
function livePoster({ id, title, cover, anchorUserId }: StoredLive, sharer: User): PosterLayout {
  const anchor = users.existing(anchorUserId)
  // For the lines beside the portrait, which ends at 32 + 96 = 128, leaving a gap of 20. It is
  // spread first, so a layer can override it, as the name does with size 30.
  const line = { left: 148, size: 26, lines: 1 }
  return {
    width: 600,
    height: 800,
    background: '#ffffff',
    layers: [
      { picture: cover, left: 0, top: 0, width: 600, height: 440, fill: '#1b2130' },
      { left: 24, top: 24, width: 116, height: 44, radius: 22, fill: '#c9281e' },
      { text: '直播中', left: 24, top: 24, width: 116, height: 44, size: 24, color: '#ffffff', align: 'center' },
      { picture: anchor.face, left: 32, top: 468, width: 96, height: 96, radius: 48 },
      { ...line, text: anchor.name, top: 474, width: 420, size: 30, weight: 'bold' },
      { ...line, text: '邀请你来看直播', top: 522, width: 420, color: '#5f6b7e' },
      { text: title, left: 32, top: 594, width: 336, size: 30, lines: 3, weight: 'bold', color: '#1b2130' },
      { text: `${sharer.name} 分享`, left: 32, top: 736, width: 336, size: 22, lines: 1, color: '#5f6b7e' },
      { qrCode: codeText('index', 24, sharer.id, id, anchorUserId, sharer.id), left: 404, top: 584, size: 164 },
      { text: '长按识别观看', left: 404, top: 756, width: 164, size: 20, align: 'center', color: '#5f6b7e' },
    ],
  }
}
