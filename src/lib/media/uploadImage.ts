import { cosUploader } from './cos'
import { isTooLarge } from './isTooLarge'

/** Uploads a picture or a recording of at most so many MB. No address: it was too large, and the user knows. */
export async function uploadImage(path: string, { limit = 10 } = {}) {
  const { size } = await uni.getFileInfo({ filePath: path })
  if (isTooLarge(size, limit)) return undefined
  const url = await cosUploader.uploadFile(path)
  // The bucket can take a moment until it shows a new file to everyone.
  await new Promise((done) => setTimeout(done, 1000))
  return url
}
