import { onLoad } from '@dcloudio/uni-app'
import { computed, reactive, ref } from 'vue'
import { quietly } from '@/api/accepted'
import { getAlbumInfo } from '@/api/album-service'
import type { Upload } from '@/lib/album/uploadQueue'
import { useDestination } from './useDestination'

export interface CameraPhoto extends Upload {
  id: string
  /** Empty until it has come from the camera, as is `file`, the whole picture. */
  thumb: string
  file: string
  width: number
  height: number
  createTime: string
}

export type CameraRoll = ReturnType<typeof useCameraRoll>

/** The photos that cameras have handed to the phone, and their way into the album that the page was opened for. */
export function useCameraRoll() {
  const { albumId, group, groups, queue } = useDestination(2)
  const isRetouched = ref(false)
  const photos = ref<CameraPhoto[]>([])
  /** Photos go up as they are shot, not at a tap. */
  const goesAtOnce = ref(false)

  /** Those that can be seen and uploaded. */
  const shown = computed(() => photos.value.filter(({ file }) => file))
  /** The photo that lies open over the page; its place changes with each new shot. */
  const openedId = ref<string>()
  const opened = computed(() => {
    const place = shown.value.findIndex(({ id }) => id === openedId.value)
    return place < 0 ? undefined : place
  })

  let asked: ReturnType<typeof queue.value.known> | undefined

  onLoad(async ({ id = '' } = {}) => {
    isRetouched.value = (await quietly(getAlbumInfo({ id })))?.retouchingMode === 1
  })

  return reactive({
    albumId,
    group,
    groups,
    isRetouched,
    photos,
    goesAtOnce,
    setGroup: (next: typeof group.value) => void (group.value = next),
    setMode: (isAtOnce: boolean) => void (goesAtOnce.value = isAtOnce),
    opened,
    openPhoto: (place: number) => void (openedId.value = shown.value[place]?.id),
    closePhoto: () => void (openedId.value = undefined),
    shown,
    /** What the album has from cameras already, by name and time. Where that can't be told, the next call asks again. */
    known: () =>
      (asked ??= queue.value.known().catch((reason) => {
        asked = undefined
        throw reason
      })),
    upload: (chosen: CameraPhoto[]) =>
      queue.value.add(chosen.filter(({ file, state }) => file && (state === 'new' || state === 'failed'))),
  })
}
