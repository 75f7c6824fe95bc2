import { getParentProblemList, getTwoProblemAnswerList } from '@/api/customer-service'
import { answer } from '../call'
import { page } from '../reply'
import { help } from './help'

/** For visitors too: some of the answers help those who can't sign in. */
answer(getParentProblemList, () => help.map(({ title }, index) => ({ id: index + 1, title })))

answer(getTwoProblemAnswerList, ({ id, toPage }) => {
  const answers = Object.entries(help[Number(id) - 1]?.answers ?? {})
  return page(answers, toPage, ([problemClassTitle, content]) => ({ problemClassTitle, content }))
})
