/*
 * Runs whole picks through the upload jobs, while `world` decides what the bucket refuses, whether
 * the album has room and who is signed in. Registered addresses gather in `world.entered`, one
 * list per call, so the tests also see what was entered together. Jobs live in the module and
 * outlast a test, so a test has to leave none behind.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { giveUp, jobsFor, run, uploadPicked } from './uploadJobs'

/** What the bucket refuses, and what the backend says and gets. */
const world = vi.hoisted(() => ({
  refused: '',
  space: { code: 0, message: '', data: true as boolean | null },
  entered: [] as string[][],
  userId: 1001 as number | undefined,
}))

vi.mock('@/lib/media/preparePicture', () => ({
  preparePicture: async ({ path }: { path: string }) =>
    path === 'broken' ? Promise.reject({}) : { path, name: 'same name', type: 'jpg', size: 1, width: 3, height: 2 },
  uploadPrepared: async ({ path }: { path: string }) =>
    path === world.refused ? Promise.reject({}) : `bucket/${path}`,
}))
vi.mock('@/api/album-service', () => ({
  checkUserAlbumSpace: async () => world.space,
  async addAlbumPhoto({ photos }: { photos: string }) {
    world.entered.push(JSON.parse(photos).map(({ url }: { url: string }) => url))
    return { code: 0 }
  },
}))
vi.mock('@/store/me', () => ({ useMe: () => ({ id: world.userId, vipLevel: 3 }) }))
vi.stubGlobal('uni', { showToast() {}, $emit() {}, showModal: async () => ({ confirm: false }) })

// `userId` isn't reset here, so a test that changes it has to put it back.
beforeEach(() => void Object.assign(world, { refused: '', space: { code: 0, message: '', data: true }, entered: [] }))

const pick = (...paths: string[]) =>
  uploadPicked(
    { albumId: 5, groupId: 1 },
    paths.map((path) => ({ path })),
  )

test('two pictures with one name both come in, and one that can’t be read holds up none', async () => {
  await pick('a', 'broken', 'b')
  expect(world.entered).toEqual([['bucket/a', 'bucket/b']])
  expect(jobsFor(5)).toEqual([])
})

test('what failed is sent again, or given up while the rest comes in', async () => {
  world.refused = 'b'
  await pick('a', 'b')
  await pick('c', 'b')
  expect(world.entered).toEqual([])
  // The first job keeps a, drops b and registers. It then leaves the set, so index 0 below is the
  // second job.
  await giveUp(jobsFor(5)[0])
  expect(world.entered).toEqual([['bucket/a']])
  world.refused = ''
  await run(jobsFor(5)[0])
  expect(world.entered[1]).toEqual(['bucket/c', 'bucket/b'])
  expect(jobsFor(5)).toEqual([])
})

test('pictures whose owner was signed out meanwhile wait for the next login', async () => {
  // The job notes its owner before its first await, so it belongs to 1001 although the login ends
  // right after.
  const picked = pick('a')
  world.userId = undefined
  await picked
  // The job still exists; `jobsFor` hides it because its owner isn't signed in.
  expect([world.entered, jobsFor(5)]).toEqual([[], []])
  world.userId = 1001
  await run(jobsFor(5)[0])
  expect(world.entered).toEqual([['bucket/a']])
})

test.each([
  { code: 0, message: '', data: false },
  { code: 5001, message: '存储空间不足', data: null },
  { code: 1, message: '相册已结束！', data: null },
])('nothing waits for an album that takes none: $code', async (space) => {
  // Without room the job is deleted before a picture is sent.
  world.space = space
  await pick('a')
  expect([world.entered, jobsFor(5)]).toEqual([[], []])
})
