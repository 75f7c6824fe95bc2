import { isReactive, toRaw } from 'vue'

export type Fields = Record<string, unknown>

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** What people choose at once: a part of it says nothing beside another choice. */
const choices = [
  ['province', 'city', 'area'],
  ['privacyStatus', 'albumPassword'],
  ['chargeType', 'chargeText', 'chargeMoney'],
  ['startTime', 'endTime', 'endEnrollTime'],
  ['type', 'costTitle', 'price', 'isDiscount', 'discountPrice', 'discountEndTime'],
]

/** What has become of a value, field by field. Another record than before, by its `id`, is taken whole, and so are lists. */
export function changeOf(now: unknown, before: unknown): unknown {
  if (!isRecord(now) || !isRecord(before) || now.id !== before.id)
    return JSON.stringify(now) === JSON.stringify(before) ? undefined : (now ?? null)
  const names = Object.keys({ ...before, ...now })
  const changes: Fields = {}
  for (const name of names) {
    const change = changeOf(now[name], before[name])
    if (change !== undefined) changes[name] = change
  }
  for (const choice of choices)
    if (choice.some((name) => name in changes))
      for (const name of choice) if (names.includes(name)) changes[name] = now[name] ?? null
  return Object.keys(changes).length ? changes : undefined
}

/**
 * A record that the page holds on to within its form stays, and changes. All others may be the app's own, as in a list
 * to choose from: a new one takes their place.
 */
export function restore(form: Fields, changes: Fields) {
  for (const [name, change] of Object.entries(changes)) {
    const field = form[name]
    const isPart = isRecord(field) && isRecord(change) && !('id' in change)
    if (isPart && isReactive(toRaw(form)[name])) restore(field, change)
    else form[name] = isPart ? restore({ ...field }, change) : (change ?? undefined)
  }
  return form
}

/** What a form has changed since `before`, in the record as others have left it meanwhile. */
export function changedIn<Form extends object>(latest: Form, form: Form, before: Form) {
  restore(latest as Fields, (changeOf(form, before) ?? {}) as Fields)
  return latest
}
