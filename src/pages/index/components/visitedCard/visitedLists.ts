/*
 * Makes paged lists of another user's albums and activities, reading the owner's id anew with each
 * page that is loaded.
 */
import type { Ref } from 'vue'
import { getOthersActivityList } from '@/api/activity-service'
import { getOthersAlbumList } from '@/api/album-service'
import { useList } from '@/composables/useList'
import { useMe } from '@/store/me'

/** Lists of somebody whom the user visits. */

export const albumsOf = (ownerId: Ref<string>) =>
  useList(async (toPage) => {
    const { data, ...answer } = await getOthersAlbumList({ toPage, beSeeUserId: ownerId.value, seeUserId: useMe().id })
    // Albums arrive wrapped in an object, while useList wants the rows themselves as data.
    return { ...answer, data: data?.list }
  })

export const activitiesOf = (ownerId: Ref<string>) =>
  useList((toPage) => getOthersActivityList({ othersUserId: ownerId.value, toPage }))
