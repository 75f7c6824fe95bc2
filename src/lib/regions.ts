import { bucketFile } from '@/lib/media/bucketFile'
import { parsed } from './outside'
import { storage } from './storage'

declare module './storage' {
  interface Stored {
    yunProvinceData: string
  }
}

interface Region {
  label: string
  value: string
}

/** All provinces, as the bucket names them, or has named them before. */
export async function getProvince() {
  try {
    const provinces = await bucketFile<Region[]>('provinces.json')
    storage.set('yunProvinceData', JSON.stringify(provinces))
    return provinces
  } catch (reason) {
    const known = parsed<Region[]>(storage.get('yunProvinceData'))
    if (known) return known
    throw reason
  }
}

interface RegionNode extends Region {
  children?: RegionNode[]
}

/** Each with those of the next list that lie in it: they share the first digits of their codes. */
function nested(list: Record<string, string>, digits: number, lower: RegionNode[]): RegionNode[] {
  const groups: Record<string, RegionNode[]> = {}
  for (const region of lower) (groups[region.value.slice(0, digits)] ??= []).push(region)
  return Object.entries(list).map(([value, label]) => ({ label, value, children: groups[value.slice(0, digits)] }))
}

/** All provinces with their cities, and these with their districts. Buckets have them, too, each in its own way. */
export async function regionTree() {
  const { areaList } = await import('@vant/area-data')
  const { province_list, city_list, county_list } = areaList
  return nested(province_list, 2, nested(city_list, 4, nested(county_list, 6, [])))
}
