import { cosUploader } from './cos'

const limit = 10_485_760

/** Uploads a picture or a recording. No address: it was too large, and the user knows. */
export async function uploadImage(path: string) {
  const { size } = await uni.getFileInfo({ filePath: path })
  if (size > limit) {
    uni.showModal({ title: '提示', content: '大小不能大于 10MB', showCancel: false })
    return undefined
  }
  const url = await cosUploader.uploadFile(path)
  // The bucket can take a moment until it shows a new file to everyone.
  await new Promise((done) => setTimeout(done, 1000))
  return url
}
