/*
 * Searches an album for a person by user number and never looks into a picture: the person is
 * whoever `portraits` names, or else the viewer. The upload check refuses when that number is 0,
 * and the search keeps open photos whose `faces` hold the person. The `searchId` carries person
 * and newest photo on to the later pages, which then no longer depend on the table.
 */
import { checkImagesFaceSearch, getFaceSearchPhotoList } from '@/api/album-service'
import { backstage } from '../backstage'
import { answer } from '../call'
import { checked, is } from '../checks'
import { page, Refusal, Reply } from '../reply'
import { users, type User } from '../user-service/users'
import { table } from '../world'
import { openAlbum } from './albums'
import { photosOf, photosPerPage, shownPhoto } from './photos'

/** Whom the next uploaded portrait shows, if not whoever uploads it; 0: nobody that can be recognised. */
const portraits = table<{ id: number; userId: number }>('portraits')
/**
 * A stored 0 passes `??`, so it doesn't turn into the viewer; 1001 is taken where there is no
 * viewer either.
 */
const portrayed = (viewer?: User) => portraits.rows[0]?.userId ?? viewer?.id ?? 1001

backstage('portrait', '上传的头像是谁', { userId: '用户编号；0 为无法识别' }, ({ userId }) => {
  const shown = { userId: Number(userId) }
  Object.assign(portraits.rows[0] ?? portraits.add(shown), shown)
})

answer(checkImagesFaceSearch, (fields, viewer) => {
  checked(fields, { url: is.file })
  if (!portrayed(viewer)) throw new Refusal('未检测到清晰的人脸，请重新上传')
})

answer(getFaceSearchPhotoList, ({ albumId, toPage, photoFaceId, url, identity, pass }, viewer) => {
  const photos = photosOf(openAlbum(albumId, viewer, pass))
  // All pages show what the first one found, also when photos have come since.
  const [person, newest] = identity
    ? String(identity).split('-').map(Number)
    : [Number(photoFaceId) || portrayed(viewer), photos.at(-1)?.id ?? 0]
  // With an `identity` of "1002-52" a photo numbered 53 is left out on each page, even if 1002 is
  // in it.
  const found = photos.filter(({ isOpen, faces, id }) => isOpen === 0 && id <= newest && faces.includes(person))
  const { data, extra } = page(found, toPage, shownPhoto, photosPerPage)
  return new Reply(
    {
      photoList: data.map(({ id, ...photo }) => ({ ...photo, photoId: id })),
      title: '为您找到的精彩瞬间',
      searchId: `${person}-${newest}`,
      searchPhotoFace: url ?? users.get(person)?.face ?? '',
    },
    extra,
  )
})
