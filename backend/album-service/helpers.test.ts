/*
 * Checks how an owner finds, names and removes the helpers of an album, and that a helper can do
 * none of this. Each test opens the world 'album' anew and calls as its owner. Messages to the
 * persons concerned are read with `lastNews`, and the rows of `albumHelpers` show what a call has
 * really changed.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  addEmpowerPersonnel,
  addRetouchingPersonnel,
  delAlbum,
  delEmpowerPersonnel,
  editRetouchingMode,
  getEmpowerPersonnelList,
  getOftenUserList,
  phoneSearchUser,
  retouchingPhoneSearchUser,
} from '@/api/album-service'
import { caller, lastNews } from '../testCaller'
import { openTestWorld } from '../worlds'
import { albumHelpers, albums } from './albums'

let owner: ReturnType<typeof caller>
beforeEach(() => {
  openTestWorld('album')
  owner = caller('13800000001')
})

/**
 * Copies the first album, owner included, but leaves out its `id` so that the table gives the copy
 * its own.
 */
const newAlbum = () => {
  const { id: _, ...album } = albums.rows[0]
  return albums.add({ ...album }).id
}

test('the owner finds people by their whole number and names them once for each role', async () => {
  const [{ id: albumId }] = albums.rows
  // An empty message means that somebody was found; any other text is a refusal.
  const search = async (phone: string) => (await owner(phoneSearchUser, { albumId, phone })).message
  // Unknown, half a number, none, one's own.
  for (const phone of ['13899999999', '1380000', '', '13800000001']) expect(await search(phone)).not.toBe('')

  const { data: found } = await owner(phoneSearchUser, { albumId, phone: '13800000002' })
  expect(found).toMatchObject({ userId: 1002, userName: '周明远' })
  const person = { albumId, empowerPersonnelUserId: found.userId }
  await owner(addEmpowerPersonnel, person)
  // Adding again is answered with 0, and the list below still has the person once.
  expect((await owner(addEmpowerPersonnel, person)).code).toBe(0)
  expect((await owner(getEmpowerPersonnelList, { albumId })).data).toEqual([found])
  expect(await search('13800000002')).toBe('该用户已经添加过了')
  // The refusal above holds for photographers only: the same person can still be found as a
  // retoucher.
  expect((await owner(retouchingPhoneSearchUser, { albumId, phone: '13800000002' })).code).toBe(0)

  expect(lastNews(1002)).toMatch(/^您已成为相册“.+”的摄影师$/)

  await owner(delEmpowerPersonnel, person)
  expect(albumHelpers.rows).toEqual([])
  expect(lastNews(1002)).toMatch(/^您不再是/)

  // Named once more, so that there is a helper to be told when the album is deleted.
  await owner(addEmpowerPersonnel, person)
  await owner(delAlbum, { id: albumId })
  expect(lastNews(1002)).toMatch(/^相册“.+”已被删除$/)
})

test('nobody but the owner names helpers, reads their list or switches the retouching mode', async () => {
  const [{ id: albumId }] = albums.rows
  // The friend is a photographer of this very album, so the refusals show that a role gives no say
  // over helpers.
  albumHelpers.add({ albumId, userId: 1002, role: 'photographer' })
  const friend = caller('13800000002')
  const answers = await Promise.all([
    friend(getEmpowerPersonnelList, { albumId }),
    friend(phoneSearchUser, { albumId, phone: '13800000003' }),
    friend(addRetouchingPersonnel, { albumId, empowerPersonnelUserId: 1003 }),
    friend(delEmpowerPersonnel, { albumId, empowerPersonnelUserId: 1002 }),
    friend(getOftenUserList, { albumId, toPage: 1 }),
    friend(editRetouchingMode, { albumId, retouchingMode: 1 }),
  ])
  expect(answers.map(({ code }) => code)).not.toContain(0)
  // The one row is still there: neither was 1003 added nor 1002 removed.
  expect(albumHelpers.rows).toHaveLength(1)
})

test('frequent photographers are those of the owner’s other albums who aren’t in this one yet', async () => {
  const [{ id: albumId }] = albums.rows
  const [second, third] = [newAlbum(), newAlbum()]
  const work = (userId: number, ...where: number[]) =>
    where.forEach((album) => albumHelpers.add({ albumId: album, userId, role: 'photographer' }))
  // As photographers, 1002 works in two other albums and 1003 in one, hence the order. The
  // retoucher's row of 1003 must not count, or both would have two.
  work(1003, second)
  work(1002, second, third)
  albumHelpers.add({ albumId: third, userId: 1003, role: 'retoucher' })
  const often = async () => (await owner(getOftenUserList, { albumId, toPage: 1 })).data.map(({ userId }) => userId)
  expect(await often()).toEqual([1002, 1003])
  // Once 1002 is in this album as well, their work in the other two no longer puts them on the
  // list.
  work(1002, albumId)
  expect(await often()).toEqual([1003])
})
