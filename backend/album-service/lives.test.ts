/*
 * Plays a live through its stages in an album with a password and compares what a guest gets with
 * and without the `pass`.
 */
import { expect, test } from 'vitest'
import { checkAlbumPassword, editPrivacyStatus, getAlbumInfo, getLiveTranscribeVideoList } from '@/api/album-service'
import { actions } from '../backstage'
import { caller } from '../testCaller'
import { openTestWorld } from '../worlds'

test('the live of an album with a password plays only for those who know it, and so do its recordings', async () => {
  openTestWorld('album')
  const albumPassword = '888888'
  await caller('13800000001')(editPrivacyStatus, { id: 1001, privacyStatus: 2, albumPassword })
  const guest = caller()
  const { pass } = await guest(checkAlbumPassword, { albumId: 1001, albumPassword })

  actions.get('albumLive')!.run({ albumId: '1001', liveStatus: '1' })
  // Without the `pass` the guest learns that a live is on, but gets an empty address.
  expect((await guest(getAlbumInfo, { id: 1001 })).data).toMatchObject({ liveStatus: 1, playUrl: '' })
  expect((await guest(getAlbumInfo, { id: 1001, pass })).data.playUrl).toMatch(/mp4$/)

  // Ending the live with three recordings moves the test from `playUrl` to the list of videos.
  actions.get('albumLive')!.run({ albumId: '1001', liveStatus: '2', videos: '3' })
  expect((await guest(getLiveTranscribeVideoList, { albumId: 1001 })).code).not.toBe(0)
  const { data } = await guest(getLiveTranscribeVideoList, { albumId: 1001, pass })
  // The album's own `videoUrl` is the first of its three recordings.
  expect([data.length, data[0].videoUrl]).toEqual([3, (await guest(getAlbumInfo, { id: 1001, pass })).data.videoUrl])
})
