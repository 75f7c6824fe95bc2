import { afterwards, allOrNothing } from '../changes'
import { opened } from '../pictures'
import { pathOf } from '../uploads'
import { users } from '../user-service/users'
import { eventPhotos } from '../worlds/eventPhotos'
import { albumPhotos } from './photos'

/** The users whose portraits have these numbers. */
export const peopleWith = (faces: number[]) =>
  faces.flatMap((face) => users.where('face', `bucket://demo/people/${face}.png`)[0]?.id ?? [])

/** So coarse that a copy which a phone has compressed looks the same. */
const glance = async (url: string) =>
  opened(pathOf(url) ?? '')
    .resize(16, 16, { fit: 'fill' })
    .greyscale()
    .raw()
    .toBuffer()

const difference = (one: Buffer, other: Buffer) =>
  one.reduce((sum, grey, place) => sum + Math.abs(grey - other[place]), 0) / one.length

let event: Promise<{ faces: number[]; look: Buffer }[]> | undefined
const knownPhotos = () =>
  (event ??= Promise.all(eventPhotos.map(async ({ url, faces }) => ({ faces, look: await glance(url) }))))

/**
 * Plays the service that tells who is on a photo: it knows the demo's event by heart, whose photos the virtual phone
 * and its cameras take, and nobody on all others. The uploader doesn't wait for it.
 */
export const recognise = ({ id, url }: { id: number; url: string }) =>
  afterwards(async () => {
    const look = await glance(url).catch(() => undefined)
    const known = look && (await knownPhotos()).find((photo) => difference(photo.look, look) < 8)
    const photo = albumPhotos.get(id)
    if (known && photo?.url === url) allOrNothing(() => (photo.faces = peopleWith(known.faces)))
  })
