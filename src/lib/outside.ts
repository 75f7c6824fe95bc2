/** Text that comes from outside the app may be broken; these read it without raising, and answer undefined then. */

export function decoded(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return undefined
  }
}

/** JSON from outside the app, or a record that another page has handed over; nothing where there is none. */
export function parsed<Value>(json?: string | null) {
  try {
    return JSON.parse(json ?? '') as Value
  } catch {
    return undefined
  }
}

/** The values of a query like a=1&b=2, as they stand. */
export const valuesIn = (query: string): Record<string, string | undefined> =>
  Object.fromEntries(query.split('&').flatMap((pair) => (pair ? [pair.split('=')] : [])))

/** An address of the web; whatever else an address can be, as a script, is none. */
export const webAddress = (text = '') => (/^https?:\/\//i.test(text.trim()) ? text.trim() : undefined)
