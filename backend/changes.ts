import { AsyncLocalStorage } from 'node:async_hooks'
import { Refusal } from './reply'

/** Where the world is kept, each thing by its key, as JSON. */
export interface Store {
  put(key: [table: string, place: number], json: string): void
  remove(key: [table: string, place: number]): void
  clear(): void
}

/** What is kept by itself, as each record is. */
export interface Kept {
  write(store: Store): void
}

interface Change {
  /** How to take back each thing that was touched so far. */
  undo: Map<object, () => void>
  changed: Set<Kept>
  afterwards: (() => void)[]
}

let underWay: Change | undefined

let save: (changed: Iterable<Kept>) => void = () => {}

/**
 * From now on `write` keeps what has changed, at the end of each change. Where it fails, nothing has changed. Answers
 * who kept it so far.
 */
export function keepChanges(write: typeof save) {
  const former = save
  save = write
  return former
}

/** What changes outside of `allOrNothing`, as at the start, is kept as soon as the code that does so has ended. */
const loose = new Set<Kept>()

/** Saves what has changed outside of a call. */
export function saveLoose() {
  if (!loose.size) return
  const changed = [...loose]
  loose.clear()
  try {
    save(changed)
  } catch (failure) {
    console.error('The last change is lost', failure)
  }
}

/** All that `change` does to records stays, or nothing where it throws. It happens at once, so that no other comes between. */
export function allOrNothing<Result>(change: () => Result): Result {
  const outer = underWay
  if (!outer) saveLoose()
  const own: Change = (underWay = { undo: new Map(), changed: new Set(), afterwards: [] })
  let result: Result
  try {
    result = change()
    if (result instanceof Promise) throw new Error('Records change at once: return what takes its time as a function')
    if (!outer && own.changed.size) save(own.changed)
  } catch (failure) {
    for (const takeBack of [...own.undo.values()].reverse()) takeBack()
    underWay = outer
    if (!outer && failure instanceof Refusal && failure.count) allOrNothing(failure.count)
    throw failure
  }
  underWay = outer
  if (outer) {
    own.undo.forEach((takeBack, touched) => outer.undo.has(touched) || outer.undo.set(touched, takeBack))
    own.changed.forEach((one) => outer.changed.add(one))
  }
  own.afterwards.forEach(afterwards)
  return result
}

/** What can't be taken back, as a message to a phone, waits until the whole change stands. */
export const afterwards = (effect: () => void) => void (underWay ? underWay.afterwards.push(effect) : effect())

const meanwhile = new AsyncLocalStorage<true>()

/** For what takes its time, such as drawing a picture. Others go on meanwhile, so it changes no record. */
export const takeTime = <Result>(work: () => Result) => meanwhile.run(true, work)

/** Comes before each change of what is `kept`; `hold` holds on to what was, and answers how to get it back. */
export function beforeChange(kept: Kept, touched: object, hold: () => () => void) {
  if (meanwhile.getStore()) throw new Error('What takes its time changes no records')
  if (!underWay) {
    if (!loose.size) queueMicrotask(saveLoose)
    loose.add(kept)
    return
  }
  if (!underWay.undo.has(touched)) underWay.undo.set(touched, hold())
  underWay.changed.add(kept)
}

/** The ways from a part of a record to the object behind it, and to the record's `Noticing`. */
const itself = Symbol('itself')
const owner = Symbol('owner')
type Part = { [itself]?: unknown; [owner]?: Noticing } | undefined | null

/** The object itself: nobody notices its changes, but it is read many times faster. */
export const plain = <Value>(value: Value) => ((value as Part)?.[itself] ?? value) as Value

/** The record that a part belongs to. */
export const ownerOf = (part: object) => (part as Part)?.[owner]

/** As the store will have it. */
export const copied = <Value>(value: Value) => JSON.parse(JSON.stringify(value)) as Value

const partOf = new WeakMap<object, object>()

/** Stands before each part of a record, so that a change at any depth is noticed as the record's own. */
export abstract class Noticing implements ProxyHandler<object>, Kept {
  abstract write(store: Store): void
  /** Of the record itself, not of its parts; any of them without a name. */
  abstract fieldChanges(field?: string): void

  /** What everybody gets to see. */
  readonly record: object

  constructor(readonly whole: object) {
    this.record = new Proxy(whole, this)
  }

  private part(value: object) {
    let part = partOf.get(value)
    if (!part) partOf.set(value, (part = new Proxy(value, this)))
    return part
  }

  get(target: object, key: string | symbol) {
    if (key === itself) return target
    if (key === owner) return this
    if (key === 'toJSON') return () => target
    const value = target[key as keyof object] as unknown
    if (typeof value !== 'object' || !value) return value
    const part = ownerOf(value) ? value : this.part(value)
    if (ownerOf(part) === this) return part
    // Another record has it, too: from now on each has its own.
    const own: object = copied(value)
    Reflect.set(target, key, own)
    return this.part(own)
  }

  set(target: object, key: string | symbol, value: unknown) {
    // Forms send all that a record has: what stays as it is needn't be kept anew.
    if (typeof value !== 'object' && value === target[key as keyof object] && Object.hasOwn(target, key)) return true
    this.beforeChange(target, key)
    // Lists sort and move what they have; anything else that belongs to a record is copied for another one.
    const taken = typeof value === 'object' && value && ownerOf(value)
    return Reflect.set(target, key, taken && !(taken === this && Array.isArray(target)) ? copied(value) : plain(value))
  }

  deleteProperty(target: object, key: string | symbol) {
    this.beforeChange(target, key)
    return Reflect.deleteProperty(target, key)
  }

  private beforeChange(target: object, key: string | symbol) {
    beforeChange(this, target, () => {
      const restore = copyOf(target)
      return () => {
        restore()
        if (target === this.whole) this.fieldChanges()
      }
    })
    if (target === this.whole) this.fieldChanges(String(key))
  }
}

/** Answers how to get back what this object or list holds now. */
function copyOf(target: object) {
  const before = Array.isArray(target) ? [...target] : { ...target }
  return () => {
    if (Array.isArray(target)) target.length = 0
    else for (const key of Object.keys(target)) delete target[key as keyof object]
    Object.assign(target, before)
  }
}
