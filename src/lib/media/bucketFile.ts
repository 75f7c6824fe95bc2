import { bucketRoot } from '@/app/config'

/** A JSON file at the root of the bucket. Any status but 200 is a failure. */
export const bucketFile = <Data>(name: string) =>
  new Promise<Data>((resolve, reject) =>
    uni.request({
      url: bucketRoot() + name,
      success: ({ statusCode, data }) => (statusCode === 200 ? resolve(data as Data) : reject()),
      fail: () => reject(),
    }),
  )
