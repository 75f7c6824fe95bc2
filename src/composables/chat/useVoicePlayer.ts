import { onHide } from '@dcloudio/uni-app'
import { onScopeDispose, ref } from 'vue'
import type { Id } from '@/api/records/user'

/** Plays one voice message at a time, until the page goes or is covered; `ended` hears when it has come to its end. */
export function useVoicePlayer(ended: (id: Id) => void = () => {}) {
  /** The message that is being played. */
  const playing = ref<Id>()
  let player: UniApp.InnerAudioContext | undefined

  function stop() {
    playing.value = undefined
    player?.stop()
  }

  function play(id: Id, url: string) {
    if (playing.value === id) return stop()
    stop()
    player ??= create()
    player.src = url
    playing.value = id
    player.play()
  }

  function create() {
    const audio = uni.createInnerAudioContext()
    audio.onEnded(() => {
      const id = playing.value
      playing.value = undefined
      if (id !== undefined) ended(id)
    })
    audio.onError(stop)
    return audio
  }

  onHide(stop)
  onScopeDispose(() => {
    stop()
    player?.destroy()
  })
  return { playing, play, stop }
}
