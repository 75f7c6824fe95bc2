import { bucketFile } from '@/lib/media/bucketFile'
import { storage } from './storage'

interface Region {
  label: string
  value: string
}

/** A region table of the bucket. It is cached as it arrives, so that the phone needs the network for it once. */
const regionTable = (file: string, cache: 'yunProvinceData' | 'yunCitysData' | 'yunAreasData') => async () => {
  const regions = await bucketFile<Region[]>(file)
  storage.set(cache, JSON.stringify(regions))
  return regions
}

export const getProvince = regionTable('provinces.json', 'yunProvinceData')
export const getCitys = regionTable('citys.json', 'yunCitysData')
export const getAreas = regionTable('areas.json', 'yunAreasData')
