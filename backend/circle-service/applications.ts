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

/** Somebody's application, answered or not: whoever asks again has no other one. */
export const applicationOf = (user: { id: number }, circle: { id: number }) =>
  applications.where('userId', user.id).find(({ circleId }) => circleId === circle.id)

export const isWaiting = (application?: Application): application is Application =>
  Boolean(application && application.state === undefined)

/** Those who haven't been answered yet. */
export const waitingFor = ({ id }: { id: number }) => applications.where('circleId', id).filter(isWaiting)

interface JoinAnswers {
  id: number
  circleId: number
  userId: number
  /** Each answer with its question, which may have changed since. */
  answers: { attributeName: string; attributeValue: string }[]
}

/** What people have filled in to get in. */
export const joinAnswers = table<JoinAnswers>('circleJoinAnswers')
