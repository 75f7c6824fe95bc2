/*
 * Downloads a file to a temporary path and opens it from there.
 */
import type { DemandFile } from '@/api/records/demand'

export async function openDocument({ url, fileFormat }: DemandFile) {
  const { tempFilePath, statusCode } = await uni.downloadFile({ url })
  // A download also succeeds with an answer like 404.
  if (statusCode !== 200) throw { message: '文件下载失败' }
  await uni.openDocument({ filePath: tempFilePath, fileType: fileFormat as 'pdf' })
}
