import { cosUploader } from './cos'

/** Uploads a picture or a recording of at most so many MB. No address: it was too large, and the user knows. */
export async function uploadImage(path: string, { limit = 10 } = {}) {
  const { size } = await uni.getFileInfo({ filePath: path })
  if (size > limit * 1024 * 1024) {
    uni.showModal({ title: '提示', content: `大小不能大于 ${limit}MB`, showCancel: false })
    return undefined
  }
  const url = await cosUploader.uploadFile(path)
  // The bucket can take a moment until it shows a new file to everyone.
  await new Promise((done) => setTimeout(done, 1000))
  return url
}
