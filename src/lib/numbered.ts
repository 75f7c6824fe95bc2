import type { ApiResponse } from '@/api/service'

/** Rows that have nothing of their own to be told apart by. */
export const numbered = <Row>({ data, ...answer }: ApiResponse<Row[]>, toPage: number) => ({
  ...answer,
  data: data?.map((row, place) => ({ ...row, id: `${toPage}-${place}` })),
})
