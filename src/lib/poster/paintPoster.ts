import {
  type Box,
  type Fill,
  fitted,
  type PictureLayer,
  placed,
  type PosterLayout,
  type QrCodeLayer,
  type ShapeLayer,
  type TextLayer,
} from './poster'
import { qrModules } from '@/platform/qrModules'
import { roundRect } from './roundRect'
import { within } from '@/lib/within'
import { devLog } from '@/lib/log'

/** A canvas as platform/canvas opens it. Its pen knows only what a browser's and the page framework's both do. */
export interface Canvas {
  pen: Pick<
    CanvasRenderingContext2D,
    | 'save'
    | 'restore'
    | 'scale'
    | 'clip'
    | 'beginPath'
    | 'moveTo'
    | 'lineTo'
    | 'arcTo'
    | 'closePath'
    | 'fill'
    | 'stroke'
    | 'fillRect'
    | 'fillText'
    | 'measureText'
    | 'drawImage'
    | 'setLineDash'
    | 'createLinearGradient'
    | 'fillStyle'
    | 'strokeStyle'
    | 'lineWidth'
    | 'font'
    | 'textAlign'
    | 'textBaseline'
  >
  /** Answers how to open the picture, once its file is at hand. */
  load(address: string): Promise<() => Promise<Picture>>
  save(fileType: 'png' | 'jpg'): Promise<string>
}

interface Picture {
  width: number
  height: number
  image: CanvasImageSource
  /** Gives its memory back once it is drawn. */
  close?(): void
}

/** By name, since a canvas may take the "sans-serif" of another language than the page. */
const fonts = "'PingFang SC', 'Noto Sans CJK SC', sans-serif"

/** Draws a poster and answers the path of its picture file. `scale`: the pixels of one rpx. */
export async function paintPoster(layout: PosterLayout, { pen, load, save }: Canvas, scale: number) {
  const { fileType = 'png' } = layout
  const pictures = await Promise.all(
    layout.layers.map((layer) =>
      'picture' in layer && layer.picture ? orNone(layer, load(layer.picture)) : undefined,
    ),
  )
  const board = { left: 0, top: 0, width: layout.width, height: layout.height }
  pen.scale(scale, scale)
  if (fileType === 'jpg') fill(board, '#ffffff')
  outline(board, layout.radius)
  pen.clip()
  if (layout.background) fill(board, layout.background)
  let resumed = Date.now()
  for (const [index, layer] of layout.layers.entries()) {
    // A slow phone needs a while for all layers: taps and scrolling get their turn in between.
    if (Date.now() - resumed > 30) {
      await new Promise((resolve) => setTimeout(resolve))
      resumed = Date.now()
    }
    // One after the other: an open photo takes fifty times the room of its file.
    const open = pictures[index]
    const picture = open && (await orNone(layer, open()))
    pen.save()
    if ('text' in layer) drawText(layer)
    else if ('qrCode' in layer) await drawQrCode(layer)
    else drawFramed(layer, picture)
    pen.restore()
    picture?.close?.()
  }
  return save(fileType)

  /** Only a picture that has to be there spoils the poster when it is gone. */
  async function orNone<Value>(layer: Partial<PictureLayer>, work: Promise<Value>) {
    try {
      return await within(10_000, work)
    } catch (failure) {
      if (!layer.required) return
      devLog('海报缺少图片', failure)
      throw { message: '图片加载失败，请检查网络后重试' }
    }
  }

  function outline({ left, top, width, height }: Box, radius = 0) {
    roundRect(pen, left, top, width, height, radius)
  }

  function fill({ left, top, width, height }: Box, colour: Fill) {
    if (typeof colour === 'string') pen.fillStyle = colour
    else {
      const gradient = pen.createLinearGradient(
        left,
        top,
        left + (colour.across ? width : 0),
        top + (colour.across ? 0 : height),
      )
      gradient.addColorStop(0, colour.from)
      gradient.addColorStop(1, colour.to)
      pen.fillStyle = gradient
    }
    pen.fillRect(left, top, width, height)
  }

  function drawFramed(layer: PictureLayer | ShapeLayer, picture?: Picture) {
    const { border } = layer
    const inset = (border?.width ?? 0) / 2
    const middleOfBorder = {
      left: layer.left + inset,
      top: layer.top + inset,
      width: layer.width - 2 * inset,
      height: Math.max(0, layer.height - 2 * inset),
    }
    const radius = Math.max(0, (layer.radius ?? 0) - inset)
    outline(middleOfBorder, radius)
    pen.save()
    pen.clip()
    if (layer.fill) fill(layer, layer.fill)
    if (picture) {
      const { from, to } = placed(picture, layer, 'whole' in layer && layer.whole)
      pen.drawImage(picture.image, from.left, from.top, from.width, from.height, to.left, to.top, to.width, to.height)
    }
    pen.restore()
    if (!border) return
    pen.strokeStyle = border.color
    pen.lineWidth = border.width
    if (border.dashed) pen.setLineDash([border.width * 3, border.width * 3])
    const { left, top, width, height } = middleOfBorder
    if (height) outline(middleOfBorder, radius)
    else {
      pen.beginPath()
      pen.moveTo(left, top)
      pen.lineTo(left + width, top)
    }
    pen.stroke()
  }

  async function drawQrCode({ qrCode, left, top, size, color = '#000000', background = '#ffffff' }: QrCodeLayer) {
    const modules = await qrModules(qrCode)
    // On whole pixels, or else fine lines run through the dark parts.
    const edge = (start: number, index: number) => Math.round((start + (size * index) / modules.length) * scale) / scale
    fill({ left, top, width: size, height: size }, background)
    pen.fillStyle = color
    modules.forEach((row, y) => {
      for (let x = 0, end: number; x < row.length; x = end + 1) {
        for (end = x; row[end]; end++);
        if (end > x)
          pen.fillRect(edge(left, x), edge(top, y), edge(left, end) - edge(left, x), edge(top, y + 1) - edge(top, y))
      }
    })
  }

  function drawText(layer: TextLayer) {
    const { left, top, width = 0, color = '#333333', weight = 'normal', align = 'left' } = layer
    const measure = (line: string, size: number) => {
      pen.font = `${weight} ${size}px ${fonts}`
      return pen.measureText(line).width
    }
    const { size, firstMiddle, lineHeight, lines } = fitted(layer, measure)
    pen.fillStyle = color
    pen.textAlign = align
    pen.textBaseline = 'middle'
    const share = { left: 0, center: 0.5, right: 1 }[align]
    lines.forEach((line, index) => {
      const lineWidth = measure(line, size)
      const x = left + width * share
      const y = top + firstMiddle + lineHeight * index
      pen.fillText(line, x, y)
      if (layer.struck) pen.fillRect(x - lineWidth * share, y, lineWidth, size / 14)
    })
  }
}
