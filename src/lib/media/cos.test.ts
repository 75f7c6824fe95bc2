import { beforeEach, expect, test, vi } from 'vitest'

/**
 * Vitest moves `vi.mock` above the other code, so what its factories use has to be hoisted as
 * well.
 */
const phone = vi.hoisted(() => ({
  getAuthorization: vi.fn(),
  posted: [] as { key: string; 'x-cos-security-token': string }[],
  size: 1,
  status: 200,
}))
vi.mock('@/api/common-service', () => ({ getAuthorization: phone.getAuthorization }))
vi.mock('@/app/config', () => ({ bucketRoot: () => 'https://bucket.test/' }))

const showModal = vi.fn()
vi.stubGlobal('uni', {
  showModal,
  getFileInfo: async () => ({ size: phone.size }),
  uploadFile({ formData, success }: { formData: (typeof phone.posted)[0]; success: (answer: object) => void }) {
    phone.posted.push(formData)
    success({ statusCode: phone.status })
  },
})

/**
 * `ExpiredTime` is in whole seconds, while `Date.now()` counts milliseconds.
 */
const grant = (token: string, seconds: number) => ({
  code: 0,
  data: {
    TmpSecretId: 'id',
    TmpSecretKey: 'key',
    XCosSecurityToken: token,
    ExpiredTime: Math.floor(Date.now() / 1000) + seconds,
  },
})

let cosUploader: typeof import('./cos').cosUploader
let uploadImage: typeof import('./uploadImage').uploadImage

beforeEach(async () => {
  // The uploader keeps its credentials in module variables. Without a new import, those of one
  // test would serve the next.
  vi.resetModules()
  ;({ cosUploader } = await import('./cos'))
  ;({ uploadImage } = await import('./uploadImage'))
  Object.assign(phone, { posted: [], size: 1, status: 200 })
  phone.getAuthorization.mockReset().mockResolvedValue(grant('first', 600))
  showModal.mockClear()
})

test('nobody guesses a key from the time of the upload', async () => {
  // With the clock standing still, all 300 names begin alike, and only their random part can tell
  // them apart.
  vi.spyOn(Date, 'now').mockReturnValue(1_700_000_000_000)
  const urls = await Promise.all(Array.from({ length: 300 }, () => cosUploader.uploadFile('a.jpg')))
  vi.restoreAllMocks()
  expect(new Set(urls).size).toBe(300)
  for (const url of urls) expect(url).toMatch(/^https:\/\/bucket\.test\/1700000000000app\d+\.png$/)
})

test('the file gets the ending that its method tells', async () => {
  const ending = async (url: Promise<string>) => /\.[^.]*$/.exec(await url)?.[0]
  expect(await ending(cosUploader.uploadImage('/a.b/c.jpg'))).toBe('.jpg')
  // After the last dot of this address come a colon and slashes, so no ending is found and `png`
  // steps in.
  expect(await ending(cosUploader.uploadImage('blob:http://127.0.0.1:5173/0f-1e'))).toBe('.png')
  expect(await ending(cosUploader.uploadImgFix('image/webp', 'c'))).toBe('.webp')
  // `.mp3` anywhere in the path wins over the method's own ending.
  expect(await ending(cosUploader.uploadFile('/voice.mp3/c'))).toBe('.mp3')
})

test('credentials serve until 30 seconds before their end, and longer when no others are to be had', async () => {
  // An end 30 seconds away already fails the cache check, so the second upload asks again. The
  // first still goes out with `short`, since credentials that have just arrived aren't checked.
  phone.getAuthorization.mockResolvedValueOnce(grant('short', 30))
  await cosUploader.uploadFile('a')
  await cosUploader.uploadFile('a')
  await cosUploader.uploadFile('a')
  expect(phone.posted.map((form) => form['x-cos-security-token'])).toEqual(['short', 'first', 'first'])
  expect(phone.getAuthorization).toHaveBeenCalledTimes(2)

  // An hour later `first`, granted for 600 seconds, has run out, and asking for others fails. The
  // old ones are used all the same, and the user is told.
  const clock = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 3_600_000)
  phone.getAuthorization.mockRejectedValue({ message: '网络超时' })
  await cosUploader.uploadFile('a')
  clock.mockRestore()
  expect(phone.posted[3]['x-cos-security-token']).toBe('first')
  expect(showModal).toHaveBeenCalledWith(expect.objectContaining({ title: '临时密钥获取失败' }))
})

test('an upload without credentials, or with another answer than 200, fails', async () => {
  phone.status = 204
  await expect(cosUploader.uploadFile('a')).rejects.toMatchObject({ statusCode: 204 })

  // Otherwise the credentials of the upload above would still be cached, and the refused request
  // would never be made.
  vi.resetModules()
  phone.getAuthorization.mockResolvedValue({ code: 1, data: null })
  await expect((await import('./cos')).cosUploader.uploadFile('a')).rejects.toBeDefined()
  // The one form is that of the upload answered with 204; without credentials nothing is posted.
  expect(phone.posted).toHaveLength(1)
})

test('a picture may have 10,485,760 bytes', async () => {
  // One byte more than 10 × 1024 × 1024.
  phone.size = 10_485_761
  expect(await uploadImage('a.jpg')).toBeUndefined()
  expect(showModal).toHaveBeenCalledWith(expect.objectContaining({ content: '大小不能大于 10MB' }))
  expect(phone.posted).toEqual([])

  phone.size = 10_485_760
  expect(await uploadImage('a.jpg')).toMatch(/\.png$/)
})
