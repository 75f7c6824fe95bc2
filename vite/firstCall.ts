import { linkedPages } from '../src/app/linkedPages'
import type { PagePath } from '../src/app/pagePath'
import { signApi } from '../src/lib/sign'
import type {} from '../src/platform/firstAnswer'

// Stands in the built document: before the app's scripts have come, it asks for what the linked page shows first.
const [, path, text] = /^#([^?]*)\??(.*)/.exec(location.hash) ?? []
const page = linkedPages[path as PagePath]
const query = Object.fromEntries(new URLSearchParams(text))
// What a scanned code says is read by the page itself.
if (page && !query.q) {
  // An older version of the app has kept the record by itself.
  const kept = JSON.parse(localStorage.getItem('userInfo') || '{}')
  const viewer = kept.data ?? kept
  const token = localStorage.getItem('token') || undefined
  // The app reads it again a moment later, and then finds it in the browser's cache.
  const bucket = new URL(import.meta.env.VITE_BUCKET_URL, location.origin).href
  const file = page.file && fetch(bucket + page.file).then((response) => response.json())
  const url = (localStorage.getItem('ip') || new URL(import.meta.env.VITE_API_URL, location.origin).href) + page.call
  const fields = { ...page.fields(query, viewer.id, viewer.name), token, timestamp: Date.now() }
  signApi(url, fields, (sign) => {
    const headers = { 'content-type': 'application/json' }
    const answer = fetch(url, { method: 'POST', headers, body: JSON.stringify({ ...fields, sign }) })
      .then((response) => (response.ok ? response.json() : undefined))
      // Then the app asks by itself.
      .catch(() => undefined)
    globalThis.firstCall = { url, timestamp: fields.timestamp, sign, answer }
    Promise.all([answer, file])
      .then(([found, list]) => {
        for (const src of (found?.data && page.pictures?.(found.data, list)) || [])
          if (src) Object.assign(new Image(), { fetchPriority: 'high', src: new URL(src, `${bucket}vrn-images/`).href })
      })
      // Not every backend names pictures: then they wait for the page.
      .catch(() => undefined)
  })
}
