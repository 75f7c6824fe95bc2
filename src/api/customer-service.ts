/*
 * Declares signed calls for questions and answers, used in two steps: the groups come first, then
 * a group's `id` fetches its answers page by page.
 */
import { service } from './service'
import type { ProblemAnswer } from './records/problem'
import type { Paged } from './records/common'
import type { Id } from './records/user'

const customer = service('customer-service/customer')

/** The groups of questions. */
export const getParentProblemList = customer.signed<void, { id: number; title: string }[]>('getParentProblemList')
/** `id`: the group. */
export const getTwoProblemAnswerList = customer.signed<{ id: Id } & Paged, ProblemAnswer[]>('getTwoProblemAnswerList')
/**
 * The type admits no `type` but 0.
 */
export const getUserProblemRecordList = customer.signed<{ id: Id; type: 0 } & Paged>('getUserProblemRecordList')
export const getProblemAnswer = customer.signed('getProblemAnswer')
