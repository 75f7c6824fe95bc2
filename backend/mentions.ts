/** The uploads that records have spoken of so far. */
const mentioned = new Set<string>()

/** Hears each record as it is read or written. */
export function noteMentions(json: string) {
  if (!json.includes('bucket://')) return
  for (const [, key] of json.matchAll(/bucket:\/\/(\w+\.\w+)/g)) mentioned.add(key)
}

/** Whether any record still names this file. */
export const isMentioned = (key: string) => mentioned.has(key)
