import { md5 } from 'js-md5'

/**
 * The digest that proves to the backend that a request is the app's own and arrived unchanged.
 * Values enter as they are, unescaped; only records, lists and null enter as JSON.
 */
export function signApi(url: string, fields: object, done: (sign: string) => void) {
  const pairs = Object.entries(fields)
    .filter(([, value]) => value !== undefined)
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([key, value]) => `${key}=${typeof value === 'object' ? JSON.stringify(value) : value}`)
  done(md5(url + pairs.join('&') + import.meta.env.VITE_SIGNING_TEXT))
}
