import { areaList } from '@vant/area-data'

const table = (list: Record<string, string>) => Object.entries(list).map(([value, label]) => ({ label, value }))

/** The region tables, as static files of the bucket. */
export const regions: Record<string, { label: string; value: string }[]> = {
  'provinces.json': table(areaList.province_list),
  'citys.json': table(areaList.city_list),
  'areas.json': table(areaList.county_list),
}
