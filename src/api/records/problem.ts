export interface ProblemAnswer {
  /** The question. */
  problemClassTitle: string
  /** HTML. */
  content: string
}
