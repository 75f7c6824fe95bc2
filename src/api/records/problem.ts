/** A group of questions in the help centre. */
export interface ProblemCategory {
  id: number
  title: string
}

export interface ProblemAnswer {
  /** The question. */
  problemClassTitle: string
  /** HTML. */
  content: string
}
