import { config } from '@/app/config'
import type { Position } from '@/platform/types'

/** A place as the search knows it. What it doesn't know is missing, or an empty list. */
export interface FoundPlace {
  name: string
  address: string
  /** In metres. */
  distance?: string
  /** Longitude and latitude, with a comma between them. */
  location: string
  pname: string
  cityname: string
  adname: string
}

interface Answer {
  /** 1: found. */
  status: string | number
  pois?: FoundPlace[]
  city?: string
}

/** Rejects without a connection; an answer that says no is empty. */
const ask = (path: string, fields: object) =>
  new Promise<Partial<Answer>>((resolve, reject) =>
    uni.request({
      url: config().placesUrl + path,
      data: { key: config().placesKey, ...fields },
      success: ({ statusCode, data }) => {
        const answer = data as Answer
        resolve(statusCode === 200 && Number(answer?.status) === 1 ? answer : {})
      },
      fail: reject,
    }),
  )

const rowsOf = ({ pois }: Partial<Answer>) => (Array.isArray(pois) ? pois : [])

const kinds = '写字楼|公司|园区|商铺|物流公司|政府机构|行政地标|地铁'

/** One page of the map's places near a position. */
export const placesAround = async ({ latitude, longitude }: Position, page: number) =>
  rowsOf(
    await ask('/v3/place/around', {
      location: `${longitude},${latitude}`,
      keywords: kinds,
      radius: 10000,
      radius_limit: false,
      offset: 25,
      page,
    }),
  )

/** One page of the places that a search finds, in a city or everywhere. */
export const placesNamed = async (keywords: string, city: string, page: number) =>
  rowsOf(await ask('/v3/place/text', { keywords, citylimit: false, offset: 20, page, ...(city && { city }) }))

/** The city that the phone's network is in, if it can be told. */
export async function presentCity() {
  const { city } = await ask('/v3/ip', {}).catch(() => ({}) as Partial<Answer>)
  return typeof city === 'string' ? city : ''
}

/** The address of a position in GCJ-02. */
export const addressAt = ({ latitude, longitude }: Position) =>
  ask('/v3/geocode/regeo', { location: `${longitude},${latitude}`, key: config().addressKey })

/** An empty value comes as an empty list. */
export const textOf = (value: unknown) => (typeof value === 'string' ? value : '')
