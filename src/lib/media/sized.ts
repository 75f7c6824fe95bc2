/** The copies of pictures that the bucket makes on demand, each for whatever is shown that small. */
export const pictureSizes = {
  /** Lists and grids. */
  thumbnail: 'imageView2/0/w/400/h/1000/q/70',
  /** The whole screen, for somebody who leafs through. */
  screen: 'imageView2/0/w/1600/h/3000/q/50',
  /** The whole screen, for somebody who looks closely. */
  fine: 'imageView2/0/w/1600/h/3000/q/85',
}

/** The address of a picture's smaller copy. What doesn't lie on the web stays as it is. */
export function sized(address: string, size: keyof typeof pictureSizes) {
  if (!address.startsWith('http')) return address
  // Behind another change that the bucket makes, this one follows.
  return address + (address.includes('?watermark') ? '|' : '?') + pictureSizes[size]
}
