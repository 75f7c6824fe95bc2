import { backstage } from '../backstage'
import { allOrNothing } from '../changes'
import { timeOf } from '../time'
import { startWorld, table } from '../world'

interface Part {
  /** What several parts tell of has a file without one. */
  default?(): void
  /** The areas that this one builds on; people are always there. */
  after?: string[]
}

const byName = (files: Record<string, Part>) =>
  new Map(Object.entries(files).map(([path, part]) => [/(\w+)\.ts$/.exec(path)![1], part]))

/** Each area's part of the demo world. */
const demoParts = byName(import.meta.glob<Part>('./demo/*.ts', { eager: true }))
/** Small worlds, which stay as they are: `people`, and those that add to it what an area's tests need. */
const testWorlds = byName(import.meta.glob<Part>('./tests/*.ts', { eager: true }))

/** Which world this is, and for the demo world, which areas have told their part. */
const current = table<{ id: number; name: string; areas: string[] }>('worlds')

export function openDemoWorld(time?: number) {
  startWorld(() => {
    current.add({ name: 'demo', areas: [] })
    completeWorld()
  }, time)
}

export function openTestWorld(name = 'people', time?: number) {
  const world = testWorlds.get(name)
  if (!world) throw new Error(`没有这个世界：${name}`)
  startWorld(() => {
    current.add({ name, areas: [] })
    testWorlds.get('people')!.default!()
    if (name !== 'people') world.default!()
  }, time)
}

/** A demo world that was kept from before gets the areas that it lacks. */
export function completeWorld() {
  const [{ name, areas }] = current.rows
  if (name !== 'demo') return
  const tell = (area: string) => {
    if (areas.includes(area)) return
    const part = demoParts.get(area)!
    part.after?.forEach(tell)
    allOrNothing(() => {
      part.default?.()
      areas.push(area)
    })
  }
  tell('people')
  demoParts.forEach((_, area) => tell(area))
}

backstage('world', '重新开始', { name: '世界，可不填', time: '时间，可不填' }, (fields) => {
  const time = fields.time ? timeOf(fields.time) : undefined
  if (fields.name && fields.name !== 'demo') openTestWorld(fields.name, time)
  else openDemoWorld(time)
})
