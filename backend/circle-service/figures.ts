import type { CircleDayFigures } from '@/api/records/circle'
import { plain } from '../changes'
import { dayOf } from '../time'
import { now, table } from '../world'

type Figure = keyof CircleDayFigures

/** In the order of the calls' `dataType`. */
export const figures: Figure[] = [
  'addCircleUserNum',
  'quitCircleUserNum',
  'interactionUserNum',
  'activeUserNum',
  'addCircleDemandNum',
]

/** One day in a community: the ids of the people behind each figure, or of the demands. */
interface CircleDay extends Partial<Record<Figure, number[]>> {
  id: number
  circleId: number
  /** As 2026-06-01. */
  day: string
}

const days = table<CircleDay>('circleDays')

/** Mostly today is asked for, which comes last. */
const find = (id: number, day: string) =>
  days
    .where('circleId', id)
    .reverse()
    .find((row) => row.day === day)

/** Nobody counts twice a day. */
export function count(figure: Figure, circleId: number, id: number, time = now()) {
  const day = dayOf(time)
  const ids = ((find(circleId, day) ?? days.add({ circleId, day }))[figure] ??= [])
  if (!plain(ids).includes(id)) ids.push(id)
}

/** A community's figures of one day. */
export function figuresOf(circle: { id: number }, day: string) {
  const known = find(circle.id, day)
  return Object.fromEntries(
    figures.map((figure) => [figure, known?.[figure]?.length ?? 0]),
  ) as unknown as CircleDayFigures
}
