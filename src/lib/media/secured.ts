import { bucketRoot } from '@/app/config'

/** A canvas takes no pictures over plain http, but for a bucket that has no other. */
export const secured = (address: string) =>
  address.startsWith(bucketRoot()) ? address : address.replace(/^http:/, 'https:')
