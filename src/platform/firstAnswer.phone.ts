/** A packed app has its scripts at hand, and asks by itself. */
export const firstAnswer = (_url: string, _fields: object) => undefined

export const linkedPageDrawn = () => undefined
