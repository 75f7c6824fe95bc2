import { reactive } from 'vue'
import { uploadPrepared, type PreparedPicture } from './preparePicture'

/** A picture on its way into the bucket, as a progress bar shows it. */
export interface Sending {
  picture: PreparedPicture
  percent: number
  /** Its address in the bucket, once it is there. */
  url: string
  hasFailed: boolean
}

export const newSending = (picture: PreparedPicture): Sending =>
  reactive({ picture, percent: 0, url: '', hasFailed: false })

/** Uploads the picture, once more where that has failed. Whether it worked stands in `sending`. */
export async function send(sending: Sending) {
  Object.assign(sending, { percent: 0, hasFailed: false })
  try {
    sending.url = await uploadPrepared(sending.picture, ({ progress }) => (sending.percent = progress))
  } catch {
    sending.hasFailed = true
  }
}
