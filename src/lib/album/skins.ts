import type { Album } from '@/api/records/album'
import { picture } from '@/app/config'
import { bucketFile } from '@/lib/media/bucketFile'

/** What an album's pages are dressed in: a ground and the colours that can be read on it. */
export interface AlbumSkin {
  id: number
  name: string
  smallImg: string
  img: string
  headerCardBackground: string
  headerTitleColor: string
  headerSeeColor?: { num: string; text: string }
  IconTextColor: string
  IconColor: string
  shareTextColor: string
  stickyAtivceColor: string
  stickyFixedColor: string
  groundItemColor: string
}

/** All skins, in the order in which they are offered; none where they can't be had. */
export async function albumSkins() {
  const skins = await bucketFile<AlbumSkin[]>('skin.json').catch(() => [])
  return skins.map((skin) => ({ ...skin, smallImg: picture(skin.smallImg), img: picture(skin.img) }))
}

/** The album's own skin, else the first one. */
export const skinOf = (album: Pick<Album, 'skinId'> | undefined, skins: AlbumSkin[]): AlbumSkin | undefined =>
  skins.find(({ id }) => id === album?.skinId) ?? skins[0]
