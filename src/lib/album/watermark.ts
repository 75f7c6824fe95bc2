import type { AlbumWatermark } from '@/api/records/album'

/**
 * How a photo's address asks the bucket for a watermark: behind its "?", and behind a "|" for each further one. `image` is
 * the watermark's own address in URL-safe Base64.
 */
export function watermarkInstruction(
  { gravity, spcent, dissolve, batch, degree, dx, dy }: Omit<AlbumWatermark, 'id' | 'url' | 'disableStatus'>,
  image: string,
) {
  const size = `gravity/${gravity}/scatype/3/spcent/${2.5 * spcent}/dissolve/${dissolve}`
  const margins = batch ? '' : `/dx/${dx}/dy/${dy}`
  return `watermark/1/image/${image}/${size}/batch/${batch}/degree/${3.6 * degree}${margins}`
}
