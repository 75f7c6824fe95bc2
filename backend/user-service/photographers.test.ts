/*
 * Tests the photographers' calls in a freshly opened world: what a chat costs, and how much of a
 * card and of the albums a guest gets. Callers sign in by phone, or stay guests without one, while
 * points and albums are put straight into the tables.
 */
import { beforeEach, expect, test } from 'vitest'
import { getCameramanUserAlbumList, getMyAlbumList, getMyAlbumNum } from '@/api/album-service'
import { isContactCameramanUser, seeCameramanInfo } from '@/api/user-service'
import { albumHelpers, albums } from '../album-service/albums'
import { caller } from '../testCaller'
import { openTestWorld } from '../worlds'
import { hidden } from './cards'
import { movePoints, pointsOf } from './points'
import { users } from './users'

const cameramanUserId = 1002

beforeEach(() => openTestWorld('album'))

test('a chat with a photographer costs once', async () => {
  const visitor = caller('13800000003')
  const cost = async () => {
    const { code, data } = await visitor(isContactCameramanUser, { cameramanUserId })
    return data?.deductionIntegral ?? code
  }
  // Without enough points the call is refused and brings no price, so the helper answers the code
  // instead.
  expect(await cost()).toBe(6666)
  // Enough for one chat but not for two: 15 - 10 leaves 5, so a second charge would show as 6666.
  movePoints(1003, 15, '测试')
  // Two quick taps, and the next day.
  expect(await Promise.all([cost(), cost()])).toEqual([10, 0])
  expect(await cost()).toBe(0)
  expect(pointsOf(1003)).toBe(5)

  const member = caller('13800000001')
  expect((await member(isContactCameramanUser, { cameramanUserId })).data).toEqual({ deductionIntegral: 0 })
})

test('guests see a photographer’s card as far as strangers may, and the albums that aren’t private', async () => {
  users.existing(cameramanUserId).isStrangerVisible = 1
  expect((await caller()(seeCameramanInfo, { cameramanUserId })).data).toMatchObject({ name: '周明远', phone: hidden })

  const [tea] = albums.rows
  // The copies go in without the id, so that each gets one of its own.
  const { id: _, ...album } = tea
  const own = albums.add({ ...album, userId: cameramanUserId })
  const secret = albums.add({ ...album, privacyStatus: 1 })
  const shared = albums.add({ ...album })
  const helps = { userId: cameramanUserId, role: 'photographer' } as const
  for (const { id } of [tea, secret]) albumHelpers.add({ ...helps, albumId: id })
  albumHelpers.add({ ...helps, albumId: shared.id, role: 'shareUser' })

  const { data } = await caller()(getCameramanUserAlbumList, { cameramanUserId, toPage: 1 })
  // The private album drops out although the photographer took part in it, and the shared one
  // because of its role.
  expect(new Set(data.map(({ id }) => id))).toEqual(new Set([tea.id, own.id]))

  // All of them stand among the photographer's own, who has made one.
  const photographer = caller('13800000002')
  // Four are the owned album and the three helped with; the number below counts the owned one
  // alone.
  expect((await photographer(getMyAlbumList, { toPage: 1 })).data.list).toHaveLength(4)
  expect((await photographer(getMyAlbumNum, undefined)).data.seeUserAlbumNum).toBe(1)
})
