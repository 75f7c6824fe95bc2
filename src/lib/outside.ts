/** Text that comes from outside the app may be broken; these read it without raising, and answer undefined then. */

export function decoded(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return undefined
  }
}

export function parsed<Value>(json: string) {
  try {
    return JSON.parse(json) as Value
  } catch {
    return undefined
  }
}
