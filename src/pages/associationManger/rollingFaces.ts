/** Where the window over `all` faces stands next; it shows `count` of them at a time. */
export function nextStart(start: number, count: number, all: number) {
  if (count === 1) return start < all - 1 ? start + 1 : 0
  const next = (start || 1) + count
  return next < all ? next : 0
}

/** What the window shows: behind the last face it starts over. */
export function facesFrom<Face>(faces: Face[], start: number, count: number) {
  const over = Math.max(0, start + count - faces.length)
  return [
    ...Array.from({ length: over }, (_, place) => faces[place % faces.length]),
    ...faces.slice(start, start + count),
  ]
}
