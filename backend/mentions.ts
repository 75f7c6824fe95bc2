/** The uploads that records have spoken of so far. */
const mentioned = new Set<string>()

/** "bucket://…" in Base64: so photos name their watermarks, which outlive the album's own record of them. */
const encoded = /YnVja2V0Oi8v[\w-]+/g

/** Hears each record as it is read or written. */
export function noteMentions(json: string) {
  if (!json.includes('bucket://')) return
  for (const [, key] of json.matchAll(/bucket:\/\/(\w+\.\w+)/g)) mentioned.add(key)
  for (const [name] of json.matchAll(encoded)) noteMentions(Buffer.from(name, 'base64url').toString())
}

/** Whether any record still names this file. */
export const isMentioned = (key: string) => mentioned.has(key)
