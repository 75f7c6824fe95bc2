/** An invented town around any point, for the place search of the maps. */

const streets = ['龙井路', '武林路', '延安路', '文二西路', '南山路', '体育场路', '学院路', '江南大道']
/**
 * Nine kinds against twelve names, both stepped through by the same number: a pair comes again
 * only after 36 places, so numbers 0 and 36 are both called 云栖创意园.
 */
const kinds = ['创意园', '写字楼', '便利店', '茶馆', '地铁站', '物流中心', '图书馆', '商务大厦', '社区服务中心']
const names = ['云栖', '湖滨', '西溪', '钱塘', '清波', '城站', '凤起', '丰潭', '天目', '古荡', '紫金', '灵隐']

const pages = 3

function place(longitude: number, latitude: number, number: number, name: string) {
  // Each place turns 137.5 degrees on from the last and lies 0.0004 degrees further out, so they
  // spread in a spiral and come nearest first. Number 0 gets a `distance` of 42, number 1 one of
  // 84.
  const [turn, far] = [(number * 137.5 * Math.PI) / 180, 0.0004 * (number + 1)]
  const [east, north] = [longitude + Math.cos(turn) * far, latitude + Math.sin(turn) * far]
  return {
    name,
    address: `${streets[number % streets.length]}${10 + number * 3}号`,
    distance: String(Math.round(far * 105_000)),
    location: `${east.toFixed(6)},${north.toFixed(6)}`,
    pname: '浙江省',
    cityname: '杭州市',
    adname: '西湖区',
  }
}

const rows = (page: number, size: number, longitude: number, latitude: number, nameOf: (number: number) => string) =>
  page > pages
    ? []
    : Array.from({ length: size }, (_, row) => {
        const number = (page - 1) * size + row
        return place(longitude, latitude, number, nameOf(number))
      })

/** Answers as the place service does; other paths have none. */
export function answerPlaces(path: string, query: Record<string, string>) {
  const page = Math.max(1, Number(query.page) || 1)
  if (path === 'ip') return { status: '1', city: '杭州市' }
  if (path === 'place/around') {
    const [longitude, latitude] = (query.location ?? '').split(',').map(Number)
    // The sum is finite only if both parts are: an empty location gives 0 and undefined, which add
    // up to NaN.
    if (!Number.isFinite(longitude + latitude)) return { status: '0' }
    const name = (number: number) => names[number % names.length] + kinds[number % kinds.length]
    return { status: '1', pois: rows(page, 25, longitude, latitude, name) }
  }
  if (path === 'place/text') {
    const keywords = (query.keywords ?? '').slice(0, 30)
    // The first result bears the keywords alone, the others a branch as well: 茶, then 茶(湖滨店).
    const name = (number: number) => `${keywords}${number ? `(${names[number % names.length]}店)` : ''}`
    return { status: '1', pois: rows(page, 20, 120.16, 30.25, name).map(({ distance: _, ...found }) => found) }
  }
}
