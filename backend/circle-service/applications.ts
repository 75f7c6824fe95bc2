import { table } from '../world'

interface Application {
  id: number
  circleId: number
  userId: number
  /** The reason given. */
  content: string
  importUserId: number
  /** The live that has led them here. */
  liveId?: number
  time: number
  /** Once answered: 1 agreed, 0 refused. */
  state?: 0 | 1
}

export const applications = table<Application>('circleApplications')

/** Those who haven't been answered yet. */
export const waitingFor = ({ id }: { id: number }) =>
  applications.where('circleId', id).filter(({ state }) => state === undefined)

interface JoinAnswers {
  id: number
  circleId: number
  userId: number
  /** Each answer with its question, which may have changed since. */
  answers: { attributeName: string; attributeValue: string }[]
}

/** What people have filled in to get in. */
export const joinAnswers = table<JoinAnswers>('circleJoinAnswers')
