/** Thrown by whoever finds that the caller may not have what was asked for. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly code = 1,
    /** What a refusal leaves behind, such as one try less; all else that its call has changed is taken back. */
    readonly count?: () => void,
    /** For the page, where it says more than the message. */
    readonly data: unknown = null,
  ) {
    super(message)
  }
}

/** An answer that says more than its data. */
export class Reply<Data> {
  constructor(
    readonly data: Data,
    readonly extra: { message?: string; totalCount?: number; pass?: string },
  ) {}
}

/** These fields of a record and no others: what it gets later goes to nobody unasked. */
export const only = <Row extends object, Name extends keyof Row>(row: Row, ...names: Name[]) =>
  Object.fromEntries(names.map((name) => [name, row[name]])) as Pick<Row, Name>

const pageSize = 20

/** One page of a list, its rows as `show` has them; behind the list's end an empty one. */
export function page<Row, Shown>(
  rows: Row[],
  toPage: number | string | undefined,
  show: (row: Row) => Shown,
  size = pageSize,
) {
  const start = (Math.max(1, Number(toPage) || 1) - 1) * size
  return new Reply(rows.slice(start, start + size).map(show), { totalCount: rows.length })
}
