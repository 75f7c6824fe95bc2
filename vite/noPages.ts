/** A unit test has no pages, unless it brings some. */
Object.assign(globalThis, { getCurrentPages: () => [] })
