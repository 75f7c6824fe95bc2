/*
 * Plays the upload queue against a simulated phone, bucket and backend whose state lies in
 * `world`. A photo passes through `compress`, `uploadPrepared` and `addAlbumPhoto`;
 * `world.uploads` records what reached the bucket and `world.album` what was registered, so a
 * needless second upload shows. Timers are fake, since the queue rests after failures, and the
 * tests move the clock to let it work. `startApp` loads the queue afresh while `world` stays, as
 * storage does when an app is closed.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { UploadedPhoto } from '@/api/records/album'
import type { Upload } from './uploadQueue'

/** What the phone, its connection, the bucket and the backend do. */
const world = vi.hoisted(() => ({
  stored: new Map<string, unknown>(),
  isOnline: true,
  refusedByBucket: '',
  /** The next registration arrives, but its answer doesn't. */
  losesAnswer: false,
  refusal: undefined as { code: number; message: string } | undefined,
  uploads: [] as string[],
  userId: 1001,
  /** The album's photos by their address, as the backend takes them. */
  album: new Map<string, string>(),
}))

vi.mock('@/lib/media/preparePicture', () => ({
  async uploadPrepared({ path }: { path: string }) {
    if (!world.isOnline || path === world.refusedByBucket) throw { message: '上传失败' }
    world.uploads.push(path)
    // The running number gives a repeated upload a new address, so it would enter the album as a
    // second photo.
    return `bucket/${world.uploads.length}-${path}`
  },
}))
vi.mock('@/api/album-service', () => ({
  async addAlbumPhoto({ photos }: { photos: string }) {
    if (!world.isOnline) throw { message: '网络超时' }
    if (world.refusal) return world.refusal
    const [{ url, fileName }] = JSON.parse(photos) as UploadedPhoto[]
    // Entered before the answer can get lost, and keyed by address: the same registration sent
    // twice still counts once.
    world.album.set(url, fileName!)
    if (!world.losesAnswer) return { code: 0 }
    world.losesAnswer = false
    throw { message: '网络超时' }
  },
  getGroupAllPhotoName: async () => ({
    code: 0,
    data: [...world.album.values()].map((name) => ({ originalName: name, originalPhotoTime: '' })),
  }),
}))
vi.mock('@/platform/network', () => ({ onNetworkChange() {} }))
// `id` stays 1001, so queues belong to that user, while `is` follows whoever `world` has signed
// in.
vi.mock('@/store/me', () => ({ useMe: () => ({ id: 1001, vipLevel: 3, is: (id: number) => id === world.userId }) }))

const showToast = vi.fn()
vi.stubGlobal('uni', {
  showToast,
  $emit() {},
  showModal: async () => ({ confirm: false }),
  getStorageSync: (key: string) => world.stored.get(key),
  setStorageSync: (key: string, value: unknown) => world.stored.set(key, structuredClone(value)),
})

const photo = (fileName: string): Upload => ({
  fileName,
  groupId: () => 1,
  compress: async () =>
    fileName.endsWith('.raw') ? Promise.reject() : { path: fileName, type: 'jpg', size: 1, width: 3, height: 2 },
  state: 'new',
  percent: 0,
})

/** The app as it starts: all that it had in memory is gone. */
async function startApp() {
  // Without this the import would return the module already loaded, with its map of queues and the
  // photos they hold.
  vi.resetModules()
  const { uploadQueue } = await import('./uploadQueue')
  return uploadQueue(5, 1)
}

beforeEach(() => {
  vi.useFakeTimers()
  Object.assign(world, { isOnline: true, refusedByBucket: '', losesAnswer: false, refusal: undefined, uploads: [] })
  world.stored.clear()
  world.album.clear()
})
afterEach(() => void vi.useRealTimers())

const album = () => [...world.album.values()]
const states = (photos: Upload[]) => photos.map(({ state }) => state).join(' ')

test('a picture that cannot be read or that the bucket refuses holds up none behind it', async () => {
  const queue = await startApp()
  const photos = ['a.raw', 'b', 'c', 'd'].map(photo)
  world.refusedByBucket = 'b'
  queue.add(photos)
  await vi.advanceTimersByTimeAsync(1000)
  // b is tried twice, with pauses of 100 and 400 ms, since a first failure doesn't cost its place.
  // Then c and d, which haven't failed, go before it.
  expect(states(photos)).toBe('failed failed uploaded uploaded')
  world.refusedByBucket = ''
  await vi.advanceTimersByTimeAsync(60_000)
  expect(album()).toEqual(['c', 'd', 'b'])
})

test('after a lost answer only the registration is sent again', async () => {
  const queue = await startApp()
  world.losesAnswer = true
  const photos = ['a', 'b'].map(photo)
  queue.add(photos)
  await vi.advanceTimersByTimeAsync(1000)
  expect(world.uploads).toEqual(['a', 'b'])
  // The backend has a from the call whose answer was lost; the retry after 100 ms sends the same
  // address.
  expect(album()).toEqual(['a', 'b'])
  expect(states(photos)).toBe('uploaded uploaded')
})

test('a minute without a connection costs nothing but time, and what is chosen then starts at once', async () => {
  const queue = await startApp()
  world.isOnline = false
  queue.add(Array.from({ length: 50 }, (_, place) => photo(`${place}`)))
  // The pauses grow from 100, 400, 1600 and 6400 ms to 15 seconds each, so the queue would rest
  // until 68.5 seconds; `add` wakes it at 60.
  await vi.advanceTimersByTimeAsync(60_000)
  world.isOnline = true
  queue.add([photo('late')])
  await vi.advanceTimersByTimeAsync(1000)
  expect(album().length).toBe(51)
  expect(world.uploads.length).toBe(51)
})

test('a photo that lay in the bucket when the app was closed comes into the album with the next run, once', async () => {
  const queue = await startApp()
  const original = photo('a')
  queue.add([
    { ...original, compress: () => original.compress().finally(() => setTimeout(() => (world.isOnline = false))) },
  ])
  world.refusal = { code: 1002, message: '系统繁忙' }
  // Stops before the first pause of 100 ms is over: the photo is in the bucket and in storage, but
  // not registered.
  await vi.advanceTimersByTimeAsync(50)
  expect(album()).toEqual([])

  Object.assign(world, { isOnline: true, refusal: undefined })
  const next = await startApp()
  // Nobody is offered it a second time.
  expect(await next.known()).toEqual([{ originalName: 'a', originalPhotoTime: '' }])
  next.open()
  await vi.advanceTimersByTimeAsync(1000)
  expect(album()).toEqual(['a'])
  expect(world.uploads).toEqual(['a'])
  expect(world.stored.get('unregisteredPhotos')).toEqual([])
})

test('a full album stops the queue until its page opens again, any other refusal only its photo', async () => {
  const queue = await startApp()
  const photos = ['a', 'b'].map(photo)
  world.refusal = { code: 5001, message: '存储空间不足' }
  queue.add(photos)
  await vi.advanceTimersByTimeAsync(60_000)
  // Lack of space ends the loop at a, so b isn't even compressed.
  expect(world.uploads).toEqual(['a'])
  expect(states(photos)).toBe('waiting waiting')

  world.refusal = { code: 1, message: '您没有该相册的权限' }
  queue.open()
  await vi.advanceTimersByTimeAsync(1000)
  // Code 1 isn't about space: a is dropped without another try, and the queue goes on to b.
  expect(states(photos)).toBe('failed failed')
  expect(showToast).toHaveBeenLastCalledWith(expect.objectContaining({ title: '您没有该相册的权限' }))
})

test('what was not begun stays behind when the page closes', async () => {
  const queue = await startApp()
  world.isOnline = false
  queue.add(['a', 'b'].map(photo))
  // Long enough for a to be compressed and to fail at the bucket. During its pause b is untouched,
  // and `leave` drops what has no compressed picture.
  await vi.advanceTimersByTimeAsync(10)
  queue.leave({ goesOn: true })
  world.isOnline = true
  await vi.advanceTimersByTimeAsync(60_000)
  expect(album()).toEqual(['a'])
})

test('a photo that is uploaded while somebody else signs in waits for whoever took it', async () => {
  const queue = await startApp()
  queue.add([photo('a')])
  world.userId = 1002
  await vi.advanceTimersByTimeAsync(1000)
  // The upload had begun and goes on, but `bring` checks the user before it registers, so the
  // photo stays held and stored.
  expect([world.uploads, album()]).toEqual([['a'], []])
  world.userId = 1001
  queue.open()
  await vi.advanceTimersByTimeAsync(1000)
  expect([world.uploads, album()]).toEqual([['a'], ['a']])
})
