import { onLoad, onUnload } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import type { AlbumGroup, UploadSource } from '@/api/records/album'
import { tell } from '@/app/events'
import { forUsersOnly } from '@/composables/forUsersOnly'
import { uploadQueue } from '@/lib/album/uploadQueue'
import { groupsFor } from '../groups/groupsFor'

/** Where the photos of an upload page go: into an album, by its queue, and into the group that is chosen there. */
export function useDestination(uploadSource: UploadSource) {
  const albumId = ref('')
  const group = ref<Pick<AlbumGroup, 'id' | 'name'>>({ id: 0, name: '分组一' })
  const groups = ref<AlbumGroup[]>([])
  const queue = computed(() => uploadQueue(albumId.value, uploadSource))

  forUsersOnly()
  onLoad(async ({ id = '', groupId, name } = {}) => {
    albumId.value = id
    group.value = { id: Number(groupId) || 0, name: name ?? group.value.name }
    queue.value.open()
    groups.value = await groupsFor(id)
  })
  onUnload(() => {
    // A camera's photos that were begun come in, too.
    queue.value.leave({ goesOn: uploadSource === 2 })
    tell('refreshData')
  })

  return { albumId, group, groups, queue }
}
