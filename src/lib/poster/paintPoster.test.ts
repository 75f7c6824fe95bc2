import { expect, test } from 'vitest'
import { type Canvas, paintPoster } from './paintPoster'

/** A canvas that finds no picture and notes the texts it is given. */
function emptyHanded() {
  const written: unknown[][] = []
  // A name the target lacks is answered by a function whose result has a width, enough for
  // `measureText`. Assignments land on the target, so `fillStyle` can be read back later.
  const pen = new Proxy({ fillText: (...text: unknown[]) => written.push(text) } as unknown as Canvas['pen'], {
    get: (known, name) => Reflect.get(known, name) ?? (() => ({ width: 10 })),
  })
  const canvas: Canvas = { pen, load: () => Promise.reject(new Error('404')), save: async () => 'poster.png' }
  return { canvas, written }
}

const text = { text: '扫码', left: 100, top: 20, size: 10 }
const picture = { picture: 'gone.png', left: 0, top: 0, width: 10, height: 10 }

test('a picture that is gone spoils the poster only where it has to be there', async () => {
  const { canvas, written } = emptyHanded()
  const poster = (required: boolean) => ({ width: 750, height: 100, layers: [{ ...picture, required }, text] })
  expect(await paintPoster(poster(false), canvas, 1)).toBe('poster.png')
  expect(written).toHaveLength(1)
  await expect(paintPoster(poster(true), canvas, 1)).rejects.toMatchObject({
    message: expect.stringContaining('图片加载失败'),
  })
})

test.each([
  ['in the middle of its line', {}, 100, 27],
  ['in the middle of a box lower than the line', { height: 10 }, 100, 25],
  ['in the middle of its width', { width: 50, align: 'center' as const }, 125, 27],
  ['at the end of its width', { width: 50, align: 'right' as const }, 150, 27],
])('a text stands %s', async (_, style, x, y) => {
  const { canvas, written } = emptyHanded()
  await paintPoster({ width: 750, height: 100, layers: [{ ...text, ...style }] }, canvas, 1)
  expect(written).toEqual([['扫码', x, y]])
})

test('photos are opened one after the other', async () => {
  const { canvas } = emptyHanded()
  let open = 0
  // Counted in the inner function, since all files are loaded together and only the opening takes
  // turns.
  canvas.load = async () => async () => {
    expect(++open).toBe(1)
    return { width: 10, height: 10, image: {} as CanvasImageSource, close: () => open-- }
  }
  await paintPoster({ width: 750, height: 100, layers: [picture, picture] }, canvas, 1)
  // `paintPoster` swallows a failed expectation in the opener, as these pictures aren't required.
  // That picture is then never closed, so the count would stay above 0 here.
  expect(open).toBe(0)
})

test('a "jpg", which knows no transparency, has a white ground', async () => {
  const { canvas } = emptyHanded()
  const grounds: unknown[] = []
  Object.assign(canvas.pen, { fillRect: () => grounds.push(canvas.pen.fillStyle) })
  for (const fileType of ['png', 'jpg'] as const)
    await paintPoster({ width: 750, height: 100, fileType, layers: [] }, canvas, 1)
  expect(grounds).toEqual(['#ffffff'])
})
