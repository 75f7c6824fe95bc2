import type { Journal } from '@/api/records/journal'
import { picture } from '@/app/config'
import { sharePaths } from '@/app/shareRoutes'
import type { Shareable } from '@/lib/sharing/shareable'

/** A post as its link travels: its card says whose it is. */
export const journalShare = ({ id: journalId, userId: seeUserId, cover, name }: Journal): Shareable => ({
  title: '这是我的日志',
  ...sharePaths(7, { journalId, seeUserId }),
  card: {
    width: 390,
    height: 316,
    background: '#ffffff',
    layers: [
      { picture: picture('journal/journalImg.png'), left: 0, top: 0, width: 390, height: 316, radius: 8 },
      { picture: cover, left: 145, top: 35, width: 100, height: 100, radius: 50 },
      {
        text: name,
        left: -5,
        top: 150,
        width: 400,
        lines: 1,
        align: 'center',
        size: 32,
        color: '#ffffff',
        weight: 600,
      },
    ],
  },
})
