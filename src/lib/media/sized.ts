/** The copies of pictures that the bucket makes on demand, each for whatever is shown that small. */
export const pictureSizes = {
  /** Half the screen at most: lists, grids, faces. */
  thumbnail: 'imageView2/0/w/400/h/1000/q/70',
  /** As broad as the screen, on a page. */
  wide: 'imageView2/0/w/800/h/2000/q/75',
  /** As broad as the screen, however long: many a description is one picture. */
  long: 'imageView2/0/w/800/h/16000/q/75',
  /** The whole screen, for somebody who leafs through. */
  screen: 'imageView2/0/w/1600/h/3000/q/50',
  /** The whole screen, for somebody who looks closely. */
  fine: 'imageView2/0/w/1600/h/3000/q/85',
}

/**
 * The address of a picture's smaller copy. What doesn't lie on the web stays as it is, and so does what is a copy
 * already. `like`: the picture that this one belongs to says whether the bucket changes it in another way first.
 */
export function sized(address: string, size: keyof typeof pictureSizes, like = address) {
  if (!address.startsWith('http') || address.includes('imageView2/')) return address
  return address + (like.includes('?watermark') ? '|' : '?') + pictureSizes[size]
}
