import { areaList } from '@vant/area-data'

/** Each letter with the first character of its part of a dictionary; no word begins with I, U or V. */
const letters = 'A阿 B八 C嚓 D哒 E妸 F发 G旮 H哈 J讥 K咔 L垃 M妈 N拏 O噢 P妑 Q七 R呥 S仨 T他 W屲 X夕 Y丫 Z帀'.split(' ')

/** Characters that are read in another way in these names, and some that sound as they do there. */
const readings = { 厦门: '夏门', 长: '常', 乐清: '月清', 泊头: '博头' }
const spoken = (name: string) =>
  Object.entries(readings).reduce((heard, [written, read]) => heard.replace(written, read), name)

const { compare } = new Intl.Collator('zh-CN-u-co-pinyin')
const initialOf = (name: string) => letters.filter(([, first]) => compare(first, spoken(name)) <= 0).pop()![0]

/** Every place that is called a city, large or small, without "市". */
const cities = Object.entries({ ...areaList.county_list, ...areaList.city_list })
  .filter(([, name]) => name.endsWith('市'))
  .map(([code, name]) => ({
    name: name.slice(0, -1),
    code,
    province: areaList.province_list[`${code.slice(0, 2)}0000`],
  }))
  .filter(({ name }, place, all) => all.findIndex((other) => other.name === name) === place)
  .sort((one, other) => compare(spoken(one.name), spoken(other.name)))

/** The cities by their first letter, a static file of the bucket. */
export const cityGroups = letters
  .map(([initial]) => ({ initial, list: cities.filter(({ name }) => initialOf(name) === initial) }))
  .filter(({ list }) => list.length)
