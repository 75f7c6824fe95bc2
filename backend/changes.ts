import { AsyncLocalStorage } from 'node:async_hooks'
import { Refusal } from './reply'

interface Change {
  /** How to take back each thing that was touched so far. */
  undo: Map<object, () => void>
  afterwards: (() => void)[]
}

let underWay: Change | undefined

/** All that `change` does to records stays, or nothing where it throws. It happens at once, so that no other comes between. */
export function allOrNothing<Result>(change: () => Result): Result {
  const outer = underWay
  const own: Change = (underWay = { undo: new Map(), afterwards: [] })
  let result: Result
  try {
    result = change()
    if (result instanceof Promise) throw new Error('Records change at once: return what takes its time as a function')
  } catch (failure) {
    own.undo.forEach((takeBack) => takeBack())
    underWay = outer
    if (!outer && failure instanceof Refusal) failure.count?.()
    throw failure
  }
  underWay = outer
  if (outer) own.undo.forEach((takeBack, touched) => outer.undo.has(touched) || outer.undo.set(touched, takeBack))
  own.afterwards.forEach(afterwards)
  return result
}

/** What can't be taken back, as a message to a phone, waits until the whole change stands. */
export const afterwards = (effect: () => void) => void (underWay ? underWay.afterwards.push(effect) : effect())

const meanwhile = new AsyncLocalStorage<true>()

/** For what takes its time, such as drawing a picture. Others go on meanwhile, so it changes no record. */
export const takeTime = <Result>(work: () => Result) => meanwhile.run(true, work)

let changed = () => {}
export const whenChanged = (listener: () => void) => void (changed = listener)

/** Comes before each change; `keep` holds on to what was, and answers how to get it back. */
export function beforeChange(touched: object, keep: () => () => void) {
  if (meanwhile.getStore()) throw new Error('What takes its time changes no records')
  if (underWay && !underWay.undo.has(touched)) underWay.undo.set(touched, keep())
  changed()
}

const recordOf = new WeakMap<object, object>()
const plainOf = new WeakMap<object, object>()

/** The object itself, for writing it to a file. */
export const plain = <Value>(value: Value) => (plainOf.get(value as object) ?? value) as Value

/** The same object, but its changes are noticed, at any depth. */
export function record<Value extends object>(value: Value): Value {
  if (plainOf.has(value)) return value
  let known = recordOf.get(value)
  if (!known) {
    known = new Proxy(value, noticing)
    recordOf.set(value, known)
    plainOf.set(known, value)
  }
  return known as Value
}

const noticing: ProxyHandler<object> = {
  get(target, key) {
    const value = target[key as keyof object] as unknown
    return typeof value === 'object' && value ? record(value) : value
  },
  set(target, key, value) {
    beforeChange(target, () => copyOf(target))
    // Lists sort and move what they have; anything else that belongs to a record is copied for another one.
    const isTaken = plainOf.has(value) && !Array.isArray(target)
    return Reflect.set(target, key, isTaken ? copyForRecord(value) : plain(value))
  },
  deleteProperty(target, key) {
    beforeChange(target, () => copyOf(target))
    return Reflect.deleteProperty(target, key)
  },
}

/** As the world's file will have it. */
export const copyForRecord = <Value>(value: Value) => JSON.parse(JSON.stringify(value)) as Value

/** Answers how to get back what this object or list holds now. */
export function copyOf(target: object) {
  const before = Array.isArray(target) ? [...target] : { ...target }
  return () => {
    if (Array.isArray(target)) target.length = 0
    else for (const key of Object.keys(target)) delete target[key as keyof object]
    Object.assign(target, before)
  }
}
