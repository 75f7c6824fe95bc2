/*
 * Checks that the second page of a face search keeps to the person and the photos of the first,
 * though the portrait and the album change in between.
 */
import { expect, test } from 'vitest'
import { getFaceSearchPhotoList } from '@/api/album-service'
import { actions } from '../backstage'
import { caller } from '../testCaller'
import { openTestWorld } from '../worlds'
import { albums } from './albums'
import { albumPhotos } from './photos'

test('a search for a face goes on with what its first page found', async () => {
  openTestWorld('home')
  const albumId = albums.rows[0].id
  const add = (faces: number[], isOpen: 0 | 1 = 0) =>
    albumPhotos.add({
      albumId,
      groupId: 0,
      userId: 1001,
      url: 'bucket://a.png',
      width: 2,
      height: 1,
      createTime: 0,
      size: 1,
      faces,
      isOpen,
    })
  // 52 photos are two more than a page holds; the next shows only 1003 and the last is hidden, so
  // neither counts for 1002.
  for (let count = 0; count < 52; count++) add([1002, 1003])
  add([1003])
  add([1002], 1)

  const guest = caller()
  actions.get('portrait')!.run({ userId: '1002' })
  const first = await guest(getFaceSearchPhotoList, { albumId, toPage: 1, url: 'bucket://me.png' })
  expect([first.totalCount, first.data.photoList.length]).toEqual([52, 50])

  // A fresh search would now look for 1003, and the added photo would make 53 for 1002; with
  // `identity` it stays at 52, two of them left.
  actions.get('portrait')!.run({ userId: '1003' })
  add([1002])
  const identity = first.data.searchId
  const second = await guest(getFaceSearchPhotoList, { albumId, toPage: 2, url: 'bucket://me.png', identity })
  expect([second.totalCount, second.data.photoList.length]).toEqual([52, 2])
})
