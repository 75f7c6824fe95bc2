/** As money travels and is shown. The compiler refuses it where cents are meant, and the other way round. */
export type Yuan = number & { unit?: 'yuan' }

/** As money is kept, and whatever is reckoned with: whole, since 19.9 * 3 is 59.699999999999996. */
export type Cents = number & { unit?: 'cents' }

/** Money as it is kept and reckoned with, from the yuan that travel or were typed. */
export const toCents = (yuan: Yuan | string): Cents => Math.round(Number(yuan) * 100)

/** Money as it travels. */
export const toYuan = (cents: Cents): Yuan => cents / 100

/** With its decimals, as a price is shown: 19.90. */
export const priceText = (cents: Cents) => toYuan(cents).toFixed(2)

/** How long a typed amount may get, for its field's `maxlength`: two digits follow the point. */
export const longestAmount = (typed: string) => (typed.includes('.') ? typed.indexOf('.') + 3 : -1)

/** So many percent of an amount, half a cent rounded up. */
export const percentOf = (cents: Cents, percent: number): Cents =>
  Math.round((cents * Math.round(percent * 100)) / 10_000)
