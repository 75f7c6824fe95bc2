type Path = Pick<CanvasRenderingContext2D, 'beginPath' | 'moveTo' | 'arcTo' | 'closePath'>

/** Begins the path of a rectangle with round corners, for the caller to fill, stroke or clip. */
export function roundRect<Context extends Path>(
  context: Context,
  x: number,
  y: number,
  width: number,
  height: number,
  radius: number,
) {
  const round = Math.min(radius, width / 2, height / 2)
  const [right, bottom] = [x + width, y + height]
  context.beginPath()
  context.moveTo(x + round, y)
  context.arcTo(right, y, right, bottom, round)
  context.arcTo(right, bottom, x, bottom, round)
  context.arcTo(x, bottom, x, y, round)
  context.arcTo(x, y, right, y, round)
  context.closePath()
  return context
}
