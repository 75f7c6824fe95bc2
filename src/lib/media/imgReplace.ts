import { config } from '@/app/config'

const bucketAddresses = import.meta.env.VITE_BUCKET_HOSTS.split(',').flatMap((host) => [
  `http://${host}/`,
  `https://${host}/`,
])

/** Canvases may read pictures back only from the image proxy, not from the cloud bucket itself. */
export const imgReplace = (url: string) =>
  bucketAddresses.reduce((address, bucket) => address.replace(bucket, config().h5ProxyUrl), url)
