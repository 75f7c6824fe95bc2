/*
 * Shows the tips given to an album, as a board or as a list; `openAlbum` gets the visitor and
 * their `pass` before any tip is looked up.
 */
import { getAlbumAppreciateInfo, getAlbumAppreciateList } from '@/api/album-service'
import { answerUser } from '../call'
import { tipBoard, tipList, tips } from '../circle-service/tips'
import { openAlbum, type StoredAlbum } from './albums'

const tipsOf = (album: StoredAlbum) => tips.where('albumId', album.id)

answerUser(getAlbumAppreciateInfo, ({ albumId, pass }, user) =>
  tipBoard(tipsOf(openAlbum(albumId, user, pass)), user, 9),
)

answerUser(getAlbumAppreciateList, ({ albumId, pass }, user) => tipList(tipsOf(openAlbum(albumId, user, pass))))
