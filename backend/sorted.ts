/** The rows with the smallest value first. It is taken once for each row, where a comparison would take it again and again. */
export const inOrder = <Row>(rows: readonly Row[], valueOf: (row: Row) => number) =>
  rows
    .map((row) => ({ row, value: valueOf(row) }))
    .sort((one, other) => one.value - other.value)
    .map(({ row }) => row)
