import { areaList } from '@vant/area-data'

const table = (list: Record<string, string>) => Object.entries(list).map(([value, label]) => ({ label, value }))

/** The region tables, as static files of the bucket. */
export const regions: Record<string, { label: string; value: string }[]> = {
  'provinces.json': table(areaList.province_list),
  'citys.json': table(areaList.city_list),
  'areas.json': table(areaList.county_list),
}

/** The province (1), the city (2) or the district (3) that an address names, if it does. */
export function regionIn(address: string, level: 1 | 2 | 3) {
  const named = (file: string, within = '') =>
    regions[file].find(({ label, value }) => value.startsWith(within) && address.includes(label))
  const province = named('provinces.json')
  const city = named('citys.json', province?.value.slice(0, 2))
  if (level === 1) return province ?? (city && provinceOf(city.value))
  return level === 2 ? city : city && named('areas.json', city.value.slice(0, 4))
}

const provinceOf = (code: string) => regions['provinces.json'].find(({ value }) => value.startsWith(code.slice(0, 2)))
