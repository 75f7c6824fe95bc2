/**
 * A picture that the app draws itself. Lengths are in rpx, of which the screen's width holds 750; later layers lie
 * over earlier ones.
 */
export interface PosterLayout {
  width: number
  height: number
  /** Where none is given, a "png" is transparent and a "jpg" white. */
  background?: Fill
  radius?: number
  layers: Layer[]
  /** How many times larger than on this screen it is drawn, for pictures that other apps show larger. */
  enlarged?: number
  /** "jpg" is smaller and knows no transparency. */
  fileType?: 'png' | 'jpg'
}

export type Layer = PictureLayer | TextLayer | QrCodeLayer | ShapeLayer

/** A colour as #rrggbb or rgba(…), since phones know no others; or two, from the top down or from left to right. */
export type Fill = string | { from: string; to: string; across?: boolean }

export interface Box {
  left: number
  top: number
  width: number
  height: number
}

interface Border {
  width: number
  color: string
  dashed?: boolean
}

interface Framed extends Box {
  /** Of a picture: what shows where it is transparent or missing. */
  fill?: Fill
  /** Half the side of a square makes a circle. */
  radius?: number
  border?: Border
}

export interface PictureLayer extends Framed {
  /** An address, a file or a data address; an empty one draws nothing. */
  picture: string
  /** Shown whole instead of cropped to fill its box. */
  whole?: boolean
  /** Without this picture there is no poster. */
  required?: boolean
}

export type ShapeLayer = Framed

export interface QrCodeLayer {
  qrCode: string
  left: number
  top: number
  size: number
  color?: string
  background?: string
}

export interface TextLayer {
  text: string
  left: number
  top: number
  /** Text breaks into lines at this width, and is aligned in it. */
  width?: number
  /** As many lines are drawn as fit, and at least one; a box lower than a line has the line in its middle. */
  height?: number
  size: number
  /** A text that is too long gets smaller, down to this size, before it is cut. */
  smallest?: number
  color?: string
  weight?: number | 'bold'
  align?: 'left' | 'center' | 'right'
  /** The most lines drawn; "…" ends a text that was cut. */
  lines?: number
  lineHeight?: number
  struck?: boolean
}

/** Phones' web views draw nothing at all on a canvas that is larger. */
const maxSide = 8192
const maxArea = 16_000_000

/** The pixels of one rpx: the screen's own, or as many as a canvas can hold. */
export function pixelsPerRpx({ width, height, enlarged = 1 }: PosterLayout, screenPixels: number) {
  const wanted = (screenPixels / 750) * enlarged
  return Math.min(wanted, maxSide / Math.max(width, height), Math.sqrt(maxArea / (width * height)))
}

/** What of a picture is drawn, and where: its middle fills the box, or the whole stands in the box's middle. */
export function placed(picture: { width: number; height: number }, box: Box, whole = false) {
  const scales = [box.width / picture.width, box.height / picture.height]
  const scale = whole ? Math.min(...scales) : Math.max(...scales)
  const [width, height] = [Math.min(picture.width, box.width / scale), Math.min(picture.height, box.height / scale)]
  return {
    from: { left: (picture.width - width) / 2, top: (picture.height - height) / 2, width, height },
    to: {
      left: box.left + (box.width - width * scale) / 2,
      top: box.top + (box.height - height * scale) / 2,
      width: width * scale,
      height: height * scale,
    },
  }
}

/** What stands over or under the letter before it, as `\p{M}`: phones' engines have no language data, and end there. */
const marks = '\\u0300-\\u036f\\u1ab0-\\u1ace\\u1dc0-\\u1dff\\u20d0-\\u20f0\\ufe00-\\ufe0f\\ufe20-\\ufe2f'
const oneCharacter = `[^${marks}](?:[${marks}]|\\u200d[^${marks}])*`
const character = new RegExp(oneCharacter, 'gu')
/** Chinese breaks anywhere but before closing and after opening marks; Latin words and numbers hold together. */
const piece = new RegExp(`[（「『《〈【“‘]*(?:[!-~¡-ɏ]+|${oneCharacter})[，。、；：？！）」』》〉】”’…—]*\\s*`, 'gu')

/** Breaks a text into lines no wider than `width`; when `most` don't hold it, the last one ends in "…". */
export function brokenLines(text: string, width: number, measure: (text: string) => number, most = Infinity) {
  const lines: string[] = []
  const fits = (line: string) => measure(line.trimEnd()) <= width
  for (const paragraph of text.split(/\r?\n/)) {
    let rest = paragraph
    do {
      if (lines.length === most) {
        const cut = longest(lines[most - 1].match(character) ?? [], (line) => fits(`${line}…`))
        return [...lines.slice(0, -1), `${cut.replace(/[，。、；：\s]+$/, '')}…`]
      }
      // A word longer than a line breaks where the line ends; a character wider than a line stands alone.
      const characters = () => rest.slice(0, 500).match(character) ?? []
      const line =
        longest(rest.slice(0, 500).match(piece) ?? [], fits) || longest(characters(), fits) || characters()[0]
      lines.push((line ?? '').trimEnd())
      rest = rest.slice(line?.length ?? 0)
    } while (rest)
  }
  return lines
}

/** A text in lines, in the largest size that shows all of it; `measure` tells how wide a text is in a size. */
export function fitted(
  { text, width = Infinity, height = Infinity, size, smallest = size, ...layer }: TextLayer,
  measure: (text: string, size: number) => number,
) {
  const lineHeight = Math.min(layer.lineHeight ?? size * 1.4, height)
  for (let current = size; ; current = Math.max(smallest, current - 1)) {
    const ownHeight = (lineHeight * current) / size
    const most = layer.lines ?? Math.floor(height / ownHeight)
    const broken = (lines?: number) => brokenLines(text, width, (line) => measure(line, current), lines)
    if (current > smallest && broken().length > most) continue
    // It stands where it would in its full size.
    return { size: current, firstMiddle: lineHeight / 2, lineHeight: ownHeight, lines: broken(most) }
  }
}

/** The longest beginning that fits, found in a few steps since measuring is dear on phones. */
function longest(parts: string[], fits: (text: string) => boolean) {
  let [least, most] = [0, parts.length]
  while (least < most) {
    const middle = Math.ceil((least + most) / 2)
    if (fits(parts.slice(0, middle).join(''))) least = middle
    else most = middle - 1
  }
  return parts.slice(0, least).join('')
}
