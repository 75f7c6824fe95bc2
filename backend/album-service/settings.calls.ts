/*
 * Lets a user change an album's photo layout, contact bar text, photo adverts flag and launch
 * page. A handler checks its fields, gets the album through `albumFor` and writes into it
 * directly. Switches come and are kept as 0 or 1.
 */
import {
  editAlbumLayout,
  editBottomSuspensionText,
  editPhotoInfoAdvertsStatus,
  editStartPageData,
} from '@/api/album-service'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { Refusal } from '../reply'
import { albumFor } from './albums'
import { launchStyle } from './launchStyle'

answerUser(editAlbumLayout, (fields, user) => {
  const { defaultPhotoLayout } = checked(fields, { defaultPhotoLayout: is.oneOf([0, 1]) })
  albumFor(user, fields.albumId).defaultPhotoLayout = defaultPhotoLayout
})

answerUser(editBottomSuspensionText, (fields, user) => {
  const { text, status } = checked(fields, {
    text: is.optional(is.text('推广文案', 10)),
    status: is.oneOf([0, 1]),
  })
  // Status 0 may come without a text, which then replaces the one stored.
  if (status && !text) throw new Refusal('请填写推广文案')
  const album = albumFor(user, fields.albumId)
  album.bottomSuspensionText = text
  album.bottomSuspensionStatus = status
})

answerUser(editPhotoInfoAdvertsStatus, (fields, user) => {
  const { photoInfoAdvertsStatus } = checked(fields, { photoInfoAdvertsStatus: is.oneOf([0, 1]) })
  albumFor(user, fields.albumId).photoInfoAdvertsStatus = photoInfoAdvertsStatus
})

answerUser(editStartPageData, (fields, user) => {
  const { startPageStatus } = checked(fields, { startPageStatus: is.oneOf([0, 1]) })
  const album = albumFor(user, fields.id)
  // While the page is off, its design waits for the day it is switched on again.
  if (startPageStatus) album.startPageData = launchStyle(fields.startPageData)
  // Set last: where `launchStyle` refuses the design, the page stays as it was.
  album.startPageStatus = startPageStatus
})
