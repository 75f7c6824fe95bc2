import { areaList } from '@vant/area-data'

/** The first character of each letter's part of a dictionary; no word begins with I, U or V. */
const beginnings = { A: '阿', B: '八', C: '嚓', D: '哒', E: '妸', F: '发', G: '旮', H: '哈', J: '讥', K: '咔', L: '垃' }
const endings = {
  M: '妈',
  N: '拏',
  O: '噢',
  P: '妑',
  Q: '七',
  R: '呥',
  S: '仨',
  T: '他',
  W: '屲',
  X: '夕',
  Y: '丫',
  Z: '帀',
}
const letters = Object.entries({ ...beginnings, ...endings })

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
