/** The rows with the smallest value first. It is taken once for each row, where a comparison would take it again and again. */
export const inOrder = <Row>(rows: readonly Row[], valueOf: (row: Row) => number) =>
  rows
    .map((row) => ({ row, value: valueOf(row) }))
    .sort((one, other) => one.value - other.value)
    .map(({ row }) => row)

/** Each value once, with how often it comes; the most frequent first. */
export function counted<Value>(values: Iterable<Value>) {
  const counts = new Map<Value, number>()
  for (const value of values) counts.set(value, (counts.get(value) ?? 0) + 1)
  return [...counts].sort(([, one], [, other]) => other - one)
}
