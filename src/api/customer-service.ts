import { service } from './service'
import type { ProblemAnswer, ProblemCategory } from './records/problem'
import type { Paged } from './records/common'
import type { Id } from './records/user'

const customer = service('customer-service/customer')

export const getParentProblemList = customer.signed<void, ProblemCategory[]>('getParentProblemList')
/** `id`: the `ProblemCategory`. */
export const getTwoProblemAnswerList = customer.signed<{ id: Id } & Paged, ProblemAnswer[]>('getTwoProblemAnswerList')
export const getUserProblemRecordList = customer.signed<{ id: Id; type: 0 } & Paged>('getUserProblemRecordList')
export const getProblemAnswer = customer.signed('getProblemAnswer')
