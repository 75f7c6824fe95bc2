/*
 * Builds what the order hall and a single demand look like outside the app: title, image and path
 * for a share, and layouts for posters with a QR code. Share paths and codes use the same numbers,
 * 31 for a demand and 32 for the hall, so both have to change together. A poster is plain data:
 * layers placed by coordinates on a board of fixed size. The signed-in user is read from the store
 * when a poster is made and may be missing.
 */
import type { DispatchDemand } from '@/api/records/dispatch'
import { picture } from '@/app/config'
import { sharePaths } from '@/app/shareRoutes'
import type { PosterLayout, TextLayer } from '@/lib/poster/poster'
import { codeText } from '@/lib/sharing/codePicture'
import { useMe } from '@/store/me'
import { budgetOf, stateOf } from './states'

/** The order hall, or one demand, as it leaves the app. */
export const sharedDispatch = (demand?: DispatchDemand) =>
  demand
    ? {
        title: demand.title,
        imageUrl: picture('dispatch/shareDemand.png'),
        path: sharePaths(31, { id: demand.id }).path,
      }
    : {
        title: '招商策划，活动策划，活动拍摄，私域运营，来这里派单快速对接',
        imageUrl: picture('dispatch/shareHall.png'),
        path: sharePaths(32).path,
      }

const board = { width: 642, height: 1023, radius: 24 }
/**
 * Covers the whole board, so its size has to follow that of the board, and it stands first among
 * the layers.
 */
const ground = (name: string) => ({ picture: picture(`dispatch/${name}`), left: 0, top: 0, width: 642, height: 1023 })

/** Its code leads to the order hall. */
export const hallPoster = (): PosterLayout => ({
  ...board,
  layers: [
    ground('hallPoster.jpg'),
    { qrCode: codeText('index', 32, 1, useMe().id ?? ''), left: 150, top: 656, size: 196 },
    { text: '扫码开始派单~', left: 150, top: 870, size: 24, color: '#474747' },
  ],
})

/** Its code leads to the demand. */
export function demandPoster(demand: DispatchDemand): PosterLayout {
  // A demand may come without its publisher: the poster then has an empty picture address and the
  // name 游客.
  const { id, title, describeContent, dispatchUserInfo: publisher } = demand
  // Without a user both are empty texts, so the headline reads 推荐你来接单 and doesn't begin with
  // "undefined".
  const { id: sharerId = '', name = '' } = useMe().user ?? {}
  // What is passed in more comes last and wins over the single line, as the description does with
  // lines: 2.
  const line = (text: string, left: number, top: number, size: number, more: Partial<TextLayer>): TextLayer => ({
    text,
    left,
    top,
    size,
    lines: 1,
    ...more,
  })
  // Title and budget share a row: the title ends at 76 + 290 = 366, the budget runs from 382 to
  // 576. Widening one means moving the other.
  return {
    ...board,
    background: '#ffffff',
    layers: [
      ground('demandPoster.jpg'),
      line(`${name}推荐你来接单`, 60, 126, 28, { width: 430, color: '#00469c', weight: 500 }),
      { picture: picture('dispatch/demandPanel.png'), left: 30, top: 208, width: 590, height: 757 },
      { picture: publisher?.face ?? '', left: 75, top: 280, width: 88, height: 88, radius: 44 },
      line(publisher?.name || '游客', 192, 300, 32, { width: 200, color: '#333333', weight: 500 }),
      line(stateOf(demand).name, 470, 306, 28, { color: '#2ea1ff', weight: 500 }),
      { left: 70, top: 394, width: 504, height: 0, border: { width: 1, color: '#a6b7c6', dashed: true } },
      line(title, 76, 432, 30, { width: 290, smallest: 24, color: '#333333', weight: 500 }),
      line(budgetOf(demand), 382, 432, 30, { width: 194, smallest: 18, color: '#ff6902' }),
      line(describeContent, 75, 498, 26, { width: 500, lines: 2, color: '#666666' }),
      { qrCode: codeText('index', 31, 1, id, sharerId), left: 223, top: 633, size: 196 },
      line('扫描二维码可快速接单哦', 183, 850, 24, { color: '#999999' }),
    ],
  }
}
