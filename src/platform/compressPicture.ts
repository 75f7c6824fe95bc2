/** A smaller copy of a local picture, at the system's usual quality. */
export async function compressPicture(
  src: string,
  size: { compressedWidth?: number; compressedHeight?: number } = {},
): Promise<string> {
  const picture = new Image()
  picture.src = src
  await picture.decode()
  const canvas = document.createElement('canvas')
  canvas.width = size.compressedWidth ?? picture.naturalWidth
  canvas.height = size.compressedHeight ?? picture.naturalHeight
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height)
  const file = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.8))
  return URL.createObjectURL(file!)
}
