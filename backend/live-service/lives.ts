import { table } from '../world'

interface StoredLive {
  id: number
  circleId: number
  title: string
  cover: string
  createTime: number
  /** 0 while it runs. */
  endTime: number
}

export const lives = table<StoredLive>('lives')

/** The live that the community's owner gives right now. */
export const liveIn = ({ id }: { id: number }) => lives.rows.find((live) => live.circleId === id && !live.endTime)

export const isLive = (circle: { id: number }) => Boolean(liveIn(circle))
