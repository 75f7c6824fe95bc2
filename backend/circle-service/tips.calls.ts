/*
 * Answers with a community's tips, as a board of top givers or a list, once circleFor has let the
 * caller in.
 */
import { getCircleAppreciateList, getCricleAppreciateInfo } from '@/api/circle-service'
import { answerUser } from '../call'
import { circleFor, type StoredCircle } from './circles'
import { tipBoard, tipList, tips } from './tips'

const tipsOf = (circle: StoredCircle) => tips.where('circleId', circle.id)

answerUser(getCricleAppreciateInfo, ({ circleId }, user) => tipBoard(tipsOf(circleFor(user, circleId)), user, 5))

answerUser(getCircleAppreciateList, ({ circleId }, user) => tipList(tipsOf(circleFor(user, circleId))))
