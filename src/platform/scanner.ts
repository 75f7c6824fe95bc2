/*
 * Asks for a code in a dialog that takes it from the live camera, a picture file or typing. All
 * three ways end in the text field, whose value is the answer when 确定 is chosen; an empty field
 * counts as no answer. The camera runs beside the dialog and is stopped once that has closed.
 */
import { askPerson } from './askPerson'
import { readCode } from './readCode'
import type { ScanOptions } from './types'

/** Where no camera is at hand, a picture or the text itself does. */
export async function openScanner(_options: ScanOptions): Promise<string | undefined> {
  const text = Object.assign(document.createElement('input'), {
    placeholder: '二维码内容',
    className: 'ask-person-field',
  })
  const file = Object.assign(document.createElement('input'), {
    type: 'file',
    accept: 'image/*',
    className: 'ask-person-field',
    onchange: async () => (text.value = (await readCode(file.files![0])) ?? ''),
  })
  const view = Object.assign(document.createElement('video'), {
    className: 'ask-person-camera',
    autoplay: true,
    muted: true,
    playsInline: true,
    hidden: true,
  })

  const asked = askPerson('扫一扫', '对准二维码，或选一张图片', ['确定', '取消'], view, file, text)
  const camera = watchCamera(view, (seen) => {
    text.value = seen
    view.closest('dialog')?.querySelector('button')?.click()
  })
  const answer = await asked
  // The camera may still be waiting for permission here, so it is stopped whenever it turns up,
  // without holding back the answer.
  camera.then((stop) => stop?.())
  return answer === '确定' ? text.value || undefined : undefined
}

async function watchCamera(view: HTMLVideoElement, see: (text: string) => void) {
  const camera = await navigator.mediaDevices
    ?.getUserMedia({ video: { facingMode: 'environment' } })
    .catch(() => undefined)
  if (!camera) return
  view.srcObject = camera
  view.hidden = false
  const look = async () => {
    const text = await readCode(view)
    if (text) see(text)
  }
  // A look that fails, as before the video has a frame, is skipped; the next comes 300 ms later.
  const looking = setInterval(() => look().catch(() => {}), 300)
  return () => {
    clearInterval(looking)
    camera.getTracks().forEach((track) => track.stop())
  }
}
