import { bucketRoot } from '@/app/config'

/** Pages and events of this area hand on pictures without the bucket's address. */
export const withoutBucket = (picture: string) => picture.replace(bucketRoot(), '')

/** The address of a picture that another page has handed on. */
export const inBucket = (key: string) => (/^https?:/.test(key) ? key : bucketRoot() + key)
