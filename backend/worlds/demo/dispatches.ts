/*
 * Publishes the demo's dispatches and lets members enrol in them. Each enrolment refers to an
 * offer of the member for that type of demand, which offerOf finds or creates on the way. The
 * members are registered first; then come the open dispatches, those in which user 1001 takes
 * part, and the ones in own. Closing follows the enrolments of a dispatch, and settling waits
 * until all of them are in.
 */
import type { DispatchDemandType, OrderTakingStatus } from '@/api/records/dispatch'
import { awaitEnd, close, dispatches, enrolments, settle, views } from '../../bespoke-service/dispatches'
import { offers, offersOf } from '../../bespoke-service/offers'
import { regionIn } from '../../regions'
import { dayOf, timeOf } from '../../time'
import { users } from '../../user-service/users'
import { day, hour, now } from '../../world'
import { open, own, taken, type Demand } from './dispatchDemands'
import { talents } from './dispatchOffers'
import { idsFrom } from './people'
import { register } from './wallet'

export const after = ['wallet']

/** All but those whom the wallet has registered already. */
const certified = idsFrom(1001, 1036).filter((id) => ![1001, 1004, 1009, 1010].includes(id))

/**
 * Reusing a known offer keeps a member at one per type, however many dispatches they enrol in. The
 * price varies by member: 1012 leaves 4 when divided by 7, so a base of 300 becomes 380, stored as
 * 38000.
 */
function offerOf(userId: number, demandType: DispatchDemandType) {
  const known = offersOf({ id: userId }).find((offer) => offer.demandType === demandType)
  if (known) return known
  const choice = talents[demandType]
  const [great, caseContent, caseImg, price, recommendReason] = choice[userId % choice.length]
  const quotationAmount = (price + (userId % 7) * 20) * 100
  return offers.add({ userId, demandType, great, caseContent, caseImg, quotationAmount, recommendReason })
}

/**
 * The place must begin with a city that regionIn knows, followed by a space and the address; an
 * unknown city throws at label. The hours count from midnight of the day that lies ahead days from
 * now.
 */
function publish([userId, demandType, title, describeContent, place, budget, seatNum, [ahead, from, to]]: Demand) {
  const [cityName, ...address] = place.split(' ')
  const start = timeOf(`${dayOf(now() + ahead * day)} 00:00:00`)
  const dispatch = dispatches.add({
    userId,
    demandType,
    title,
    describeContent,
    cityName,
    provinceName: regionIn(cityName, 1)!.label,
    address: address.join(' '),
    budgetStart: budget[0] * 100,
    budgetEnd: budget[1] * 100,
    seatNum,
    startTime: start + from * hour,
    endTime: start + to * hour,
    createTime: Math.min(now(), start) - (2 + (userId % 5)) * day,
  })
  views.addStrangers(dispatch, 20 + ((userId * 37) % 260))
  return dispatch
}

/**
 * Follows whatever dispatches.add returns, so the helpers below need no type of their own.
 */
type Dispatch = ReturnType<typeof publish>

/**
 * The author is dropped from the list, so callers may pass ranges that include them.
 */
const enrol = (dispatch: Dispatch, userIds: number[], status: OrderTakingStatus = 0) =>
  userIds
    .filter((userId) => userId !== dispatch.userId)
    .forEach((userId) =>
      enrolments.add({
        dispatchId: dispatch.id,
        userId,
        offerId: offerOf(userId, dispatch.demandType).id,
        status,
      }),
    )

/** For companies, members with a registration enrol. */
const whoMay = ({ demandType }: Dispatch) =>
  certified.filter((id) => ![1, 2, 5].includes(demandType) || users.existing(id).vipLevel > 0)

export default function () {
  certified.forEach((id) => register(id, users.existing(id).vipLevel ? 2 : 3, 2))

  // Place 1 starts at the fifth able member and takes 3, while places 0 and 8 take none. The slice
  // doesn't wrap around, so near the end of the list fewer may enrol.
  open.map(publish).forEach((dispatch, place) => {
    const able = whoMay(dispatch)
    enrol(dispatch, able.slice((place * 5) % able.length).slice(0, (place * 3) % 8))
  })

  // The copy keeps reverse from turning the imported list itself around.
  for (const [status, demand] of [...taken].reverse()) {
    const dispatch = publish(demand)
    enrol(dispatch, [1001], status)
    enrol(dispatch, certified.slice(12, 15))
    if (status === 2) close(dispatch)
  }

  // The latest one comes first.
  enrol(publish(own.done), [1002], 1)
  enrol(publish(own.missed), [1031])
  const closed = publish(own.closed)
  enrol(closed, [1024])
  close(closed)
  const full = publish(own.full)
  enrol(full, [1032], 1)
  enrol(full, [1021, 1023])
  const half = publish(own.half)
  enrol(half, [1002], 1)
  enrol(half, [1019, 1035, 1008, 1032])
  enrol(publish(own.popular), certified.slice(0, 26))

  // Goes through all rows, not just those published here, and comes last so that enrolments and
  // closings are in place.
  dispatches.rows.forEach((dispatch) => {
    settle(dispatch)
    awaitEnd(dispatch)
  })
}
