import type { AnchoredLiveNotice } from '@/api/records/live'
import type { PosterLayout } from '@/lib/poster/poster'
import { monthAndDay } from '@/lib/time'

/** As 3月5日 9:5. */
function startText(startTime: string) {
  const [hour, minute] = startTime.slice(11).split(':').map(Number)
  return `${monthAndDay(startTime)} ${hour}:${minute}`
}

/** An announced live as a picture; `qrCode` leads to where it can be booked. */
export const noticePoster = (notice: AnchoredLiveNotice, qrCode: string): PosterLayout => ({
  width: 564,
  height: 799,
  radius: 8,
  background: { from: '#5BCFFF', to: '#2EA1FF' },
  layers: [
    { left: 25, top: 25, width: 515, height: 740, radius: 8, fill: '#ffffff' },
    { text: 'Orlimo直播', left: 64, top: 70, size: 28, color: '#666666' },
    { picture: notice.anchorFace, left: 64, top: 150, width: 88, height: 88, radius: 10 },
    { text: notice.anchorUserName ?? '', left: 174, top: 172, width: 326, size: 32, lines: 1 },
    { text: `${startText(notice.startTime)}直播预告`, left: 64, top: 286, width: 460, size: 34, lines: 1 },
    { text: notice.title, left: 64, top: 346, width: 460, size: 28, lines: 3, color: '#666666' },
    { qrCode, left: 192, top: 470, size: 180 },
    { text: '微信扫一扫预约', left: 192, top: 673, width: 180, size: 20, align: 'center', color: '#666666' },
  ],
})
