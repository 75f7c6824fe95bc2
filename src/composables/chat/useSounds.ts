import { reactive } from 'vue'
import { uploadImage } from '@/lib/media/uploadImage'
import { tellFailure, withLoading } from '@/lib/tips'
import { useMe } from '@/store/me'

/** What somebody has said. */
export interface Sound {
  file: string
  seconds: number
  /** Once it is uploaded. */
  url?: string
}

/** By user and chat. Nobody can say a thing again word for word: it waits here, also while the chat is closed. */
const waiting = reactive<Record<string, Sound[]>>({})

/** Sends what is said in a chat; `unsent` has what didn't arrive. */
export function useSounds(chat: string, send: (url: string, seconds: number) => Promise<unknown>) {
  const key = `${useMe().id} ${chat}`
  waiting[key] ??= []
  const unsent = waiting[key]

  const drop = (sound: Sound) => unsent.splice(unsent.indexOf(sound), 1)
  const keep = (sound: Sound) => unsent.push(sound)

  async function say(sound: Sound) {
    try {
      sound.url ??= await withLoading(uploadImage(sound.file))
      if (sound.url) await send(sound.url, sound.seconds)
    } catch (failure) {
      keep(sound)
      tellFailure(failure)
    }
  }

  function sayAgain(sound: Sound) {
    drop(sound)
    return say(sound)
  }

  return { unsent, say, sayAgain, keep, drop }
}
