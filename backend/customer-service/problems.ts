/*
 * Lists the help topics, numbered by their place, and pages through the questions and answers of
 * one.
 */
import { getParentProblemList, getTwoProblemAnswerList } from '@/api/customer-service'
import { answerUser } from '../call'
import { page } from '../reply'
import { help } from './help'

answerUser(getParentProblemList, () => help.map(({ title }, index) => ({ id: index + 1, title })))

answerUser(getTwoProblemAnswerList, ({ id, toPage }) => {
  // Ids count from 1, so id 1 reads help[0]; an unknown id gives an empty page.
  const answers = Object.entries(help[Number(id) - 1]?.answers ?? {})
  return page(
    answers.map(([problemClassTitle, content]) => ({ problemClassTitle, content })),
    toPage,
  )
})
