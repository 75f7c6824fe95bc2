import { bucketRoot } from '@/app/config'
import { storage } from './storage'

export interface Region {
  label: string
  value: string
}

/** A region table of the bucket. It is cached as it arrives, so that the phone needs the network for it once. */
const regionTable = (file: string, cache: 'yunProvinceData' | 'yunCitysData' | 'yunAreasData') => () =>
  new Promise<Region[]>((resolve, reject) =>
    uni.request({
      url: bucketRoot() + file,
      success({ statusCode, data }) {
        if (statusCode !== 200) return reject()
        storage.set(cache, JSON.stringify(data))
        resolve(data as Region[])
      },
      fail: () => reject(),
    }),
  )

export const getProvince = regionTable('provinces.json', 'yunProvinceData')
export const getCitys = regionTable('citys.json', 'yunCitysData')
export const getAreas = regionTable('areas.json', 'yunAreasData')
