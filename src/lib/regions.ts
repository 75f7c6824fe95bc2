import { bucketFile } from '@/lib/media/bucketFile'
import { parsed } from './outside'
import { storage } from './storage'

declare module './storage' {
  interface Stored {
    yunProvinceData: string
    yunCitysData: string
    yunAreasData: string
  }
}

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

/** All provinces. */
export const getProvince = regionTable('provinces.json', 'yunProvinceData')
/** All cities. */
export const getCitys = regionTable('citys.json', 'yunCitysData')
/** All districts. */
export const getAreas = regionTable('areas.json', 'yunAreasData')

interface RegionNode extends Region {
  children?: RegionNode[]
}

/** The regions by the first digits of their codes, which they share with the region that they lie in. */
function grouped(regions: RegionNode[], digits: number) {
  const groups: Record<string, RegionNode[]> = {}
  for (const region of regions) (groups[region.value.slice(0, digits)] ??= []).push(region)
  return groups
}

/** All provinces with their cities, and these with their districts. */
export async function regionTree(): Promise<RegionNode[]> {
  const [provinces, cities, areas] = await Promise.all([
    parsed<Region[]>(storage.get('yunProvinceData') ?? '') ?? getProvince(),
    parsed<Region[]>(storage.get('yunCitysData') ?? '') ?? getCitys(),
    parsed<Region[]>(storage.get('yunAreasData') ?? '') ?? getAreas(),
  ])
  const inside = (regions: RegionNode[], digits: number, lower: RegionNode[]) => {
    const groups = grouped(lower, digits)
    return regions.map((region) => ({ ...region, children: groups[region.value.slice(0, digits)] }))
  }
  return inside(provinces, 2, inside(cities, 4, areas))
}
