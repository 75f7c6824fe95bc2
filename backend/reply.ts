/** Thrown by whoever finds that the caller may not have what was asked for. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly code = 1,
  ) {
    super(message)
  }
}

/** An answer that says more than its data. */
export class Reply<Data> {
  constructor(
    readonly data: Data,
    readonly extra: { message?: string; totalCount?: number },
  ) {}
}

const pageSize = 20

/** One page of a list; behind its end an empty one. */
export function page<Row>(rows: Row[], toPage: number | string = 1, size = pageSize) {
  const start = (Math.max(1, Number(toPage) || 1) - 1) * size
  return new Reply(rows.slice(start, start + size), { totalCount: rows.length })
}
