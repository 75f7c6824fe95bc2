import { reactive, ref } from 'vue'
import { getActivityList } from '@/api/activity-service'
import { getMyAlbumList } from '@/api/album-service'
import { getIndexGoods, getShopGoodsList } from '@/api/goods-service'
import type { CardShop } from '@/api/records/shop'
import type { UserInfo } from '@/api/records/user'
import { getJournalList } from '@/api/user-service'
import { useList } from '@/composables/useList'

export enum Tab {
  goods,
  journals,
  albums,
  activities,
}

/** What lies under a user's own card. The lists stay while the home tab does, so that changing tabs is instant. */
export function contentTabs(user: UserInfo) {
  const current = ref(defaultTab(user))
  /** The user has opened a list since the home tab came up: a record that comes late doesn't lead away from it. */
  const isChosen = ref(false)
  const shop = ref<CardShop | null>()
  let shopId = 0
  const goods = useList(
    (toPage) => {
      if (toPage === 1) loadShop()
      return getShopGoodsList({ shopId, type: 0, toPage })
    },
    { key: 'goodsId' },
  )
  const journals = useList((toPage) => getJournalList({ seeUserId: user.id, toPage }))
  const { albums, space } = albumList()
  const activities = ([0, 1, 2] as const).map((type) => useList((toPage) => getActivityList({ type, toPage })))
  /** 0 all, 1 created by the user, 2 joined. */
  const activityIndex = ref(0)

  function choose(tab: Tab) {
    isChosen.value = true
    select(tab)
  }

  function select(tab: Tab) {
    current.value = tab
    if (tab === Tab.albums) albums.refresh()
    if (tab === Tab.activities) filterActivities(0)
  }

  function filterActivities(index: number) {
    activityIndex.value = index
    activities[index].refresh()
  }

  /** Every show of the home tab leads back to the tab that the user has set. */
  function refresh(latest: UserInfo) {
    const tab = defaultTab(latest)
    const mayHaveNewAlbums = latest.isVipExpire !== -1 && latest.vipLevel >= 2
    if (!isChosen.value) {
      if (tab === Tab.albums && albums.state !== 'new' && !mayHaveNewAlbums) current.value = tab
      else select(tab)
    }

    journals.refresh()
    shopId = shownShop(latest)
    if (shopId) goods.refresh()
  }

  /** Without the latest record, lists that were never loaded go by the stored one: they can then be tried again. */
  function start() {
    if (journals.state === 'new') refresh(user)
  }

  async function loadShop() {
    const answer = await getIndexGoods({ shopId }).catch(() => undefined)
    if (answer?.code === 0) shop.value = answer.data
  }

  const more = () => [goods, journals, albums, activities[activityIndex.value]][current.value].more()

  return reactive({
    current,
    isChosen,
    shop,
    goods,
    journals,
    albums,
    space,
    activities,
    activityIndex,
    choose,
    filterActivities,
    refresh,
    start,
    more,
  })
}

function albumList() {
  const space = ref<{ usedCapacity?: string; maxCapacity?: string }>()
  const albums = useList(async (toPage) => {
    const { data, ...answer } = await getMyAlbumList({ toPage })
    if (data && toPage === 1) space.value = data
    return { ...answer, data: data?.list }
  })
  return { albums, space }
}

function defaultTab({ isDefaultDisplayLog, isDefaultAlbum, isDefaultActivity }: UserInfo) {
  if (isDefaultDisplayLog) return Tab.journals
  if (isDefaultAlbum) return Tab.albums
  return isDefaultActivity ? Tab.activities : Tab.goods
}

/** The user's own shop, also when the membership has lapsed, else the one that they work for. 0: none. */
function shownShop({ shopId, vipLevel, vipExpireLevel, staffLevel, subjectionShopId }: UserInfo) {
  if (shopId && (vipLevel > 0 || vipExpireLevel > 0)) return shopId
  return staffLevel > 0 ? subjectionShopId : 0
}
