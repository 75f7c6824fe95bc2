import type { CircleFeedItem } from '@/api/records/circle'
import type { Id } from '@/api/records/user'
import type { ApiResponse } from '@/api/service'
import { useList } from '@/composables/useList'

/** A place in the list that invites to advertise there. */
interface Slot {
  dataType: 2
}
export type FeedRow = (CircleFeedItem | Slot) & { key: Id }

/** Without an advert of its own, the first page has a slot in front. */
export const slotInFront = (page: CircleFeedItem[], known: number) =>
  known === 0 && page.length && !page.some(isAdvert) ? [{ dataType: 2 as const }, ...page] : page

/**
 * Behind the last advert or slot each tenth row is a slot, but never the last row. `since`: rows since the latest one,
 * before this page.
 */
export function slotEveryTen(page: CircleFeedItem[], _: number, since: number) {
  const advert = page.map(isAdvert).lastIndexOf(true)
  let passed = advert < 0 ? since : -advert - 1
  return page.flatMap((row): (CircleFeedItem | Slot)[] => {
    const isDue = passed === 9
    passed = isDue ? 1 : passed + 1
    return isDue ? [{ dataType: 2 }, row] : [row]
  })
}

const isAdvert = ({ dataType }: { dataType: number }) => dataType === 1

/** Communities with the adverts among them; slots are placed with each page that arrives, and then stay. */
export function useFeed(
  load: (toPage: number, lastAdvertId?: number) => Promise<ApiResponse<CircleFeedItem[]>>,
  place: (page: CircleFeedItem[], known: number, since: number) => (CircleFeedItem | Slot)[],
) {
  let lastAdvertId: number | undefined
  let slots = 0
  return useList<FeedRow>(
    async (toPage, before) => {
      const { data, ...answer } = await load(toPage, lastAdvertId)
      const found = data ?? []
      const since = [...before].reverse().findIndex(({ dataType }) => dataType !== 0)
      const rows = place(found, before.length, since < 0 ? before.length : since).map((row): FeedRow => {
        if (row.dataType === 2) return { ...row, key: ++slots }
        return row.dataType === 1 ? { ...row, key: row.advertId + toPage * 1e6 } : { ...row, key: row.id }
      })
      const adverts = found.filter(isAdvert) as Extract<CircleFeedItem, { dataType: 1 }>[]
      lastAdvertId = adverts.length ? adverts[adverts.length - 1].advertId : lastAdvertId
      return { ...answer, data: rows }
    },
    { key: ({ dataType, key }) => `${dataType} ${key}`, isCounted: ({ dataType }) => dataType === 0 },
  )
}
