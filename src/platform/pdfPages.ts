/*
 * Each call starts a worker of its own, and the `finally` ends it even when loading or drawing
 * fails. Pages are awaited in turn, so `drawn` gets them in order.
 */
import { getDocument, PDFWorker } from 'pdfjs-dist/legacy/build/pdf.mjs'
import Reader from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?worker'

/** Draws a PDF's pages one by one, each as wide as the screen, and hands over their pictures. */
export async function drawPdf(url: string, drawn: (picture: string) => void) {
  const reader = new Reader()
  try {
    const worker = PDFWorker.fromPort({ port: reader as never })
    const pdf = await getDocument({ url, worker, isEvalSupported: false }).promise
    for (let number = 1; number <= pdf.numPages; number++) {
      const page = await pdf.getPage(number)
      const width = Math.min(innerWidth, 800) * devicePixelRatio
      // A screen 400 wide at ratio 2 needs 800 pixels; a page 500 wide is then scaled by 1.6.
      const viewport = page.getViewport({ scale: width / page.getViewport({ scale: 1 }).width })
      const canvas = Object.assign(document.createElement('canvas'), { width: viewport.width, height: viewport.height })
      await page.render({ canvasContext: canvas.getContext('2d')!, viewport }).promise
      const picture = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/png'))
      // The address holds its picture in memory until it is revoked.
      if (picture) drawn(URL.createObjectURL(picture))
    }
  } finally {
    reader.terminate()
  }
}
