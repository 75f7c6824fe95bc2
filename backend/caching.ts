import type { MiddlewareHandler } from 'hono'

/** What lies at such an address never changes. */
export const forEver = 'max-age=31536000, immutable'

/** Tells browsers how long they can do with what they have. */
export const keptFor =
  (time: string): MiddlewareHandler =>
  async (context, next) => {
    await next()
    // Whoever knows the file better has spoken already.
    if (context.res.ok && !context.res.headers.has('cache-control')) context.header('cache-control', time)
  }
