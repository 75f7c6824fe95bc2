import type { PersonnelUser } from '@/api/records/album'
import { counted } from '../sorted'
import { users, type User } from './users'

/** Somebody in the lists of those who help with an album or an activity. */
export const helperRow = ({ id: userId, face, name: userName }: User): PersonnelUser => ({ userId, face, userName })

/** Whom these ids name, most often first. */
export const mostFrequent = (ids: number[]) =>
  counted(ids)
    .map(([id]) => users.existing(id))
    .filter(({ phone }) => phone)
