import type { DemandFile } from '@/api/records/demand'
import { openPage } from '@/app/navigation'
import { download } from './download'
import { virtualPhone } from './virtualPhone'

/** Opened as a page of this very website, a file could read the login: all but PDFs is only saved. */
export async function openDocument({ url, fileName, fileFormat }: DemandFile) {
  if (fileFormat.toLowerCase() === 'pdf') return openPage('/pages/association/pdfView', { url })
  const answer = await fetch(url)
  if (!answer.ok) throw { message: '文件下载失败' }
  const name = `${fileName}.${fileFormat}`
  download(await answer.blob(), name)
  virtualPhone.did('document', name)
}
