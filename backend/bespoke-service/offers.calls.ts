/*
 * Lets providers read and save their own offers, of which one for each type of demand is current.
 * Saving overwrites the current offer as long as nobody has enrolled with it; after that it is
 * kept as a former one beside a new row, so an enrolment still leads to the price it was made
 * with.
 */
import { getUserOrderTakingCaseInfoList, saveUserOrderTakingCaseInfo } from '@/api/bespoke-service'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { enrolments } from './dispatches'
import { demandType, typeName } from './dispatchForm'
import { offers, offersOf, shownOffer } from './offers'

answerUser(getUserOrderTakingCaseInfoList, (_, user) =>
  offersOf(user)
    .sort((one, other) => one.demandType - other.demandType)
    .map((offer) => ({
      ...shownOffer(offer),
      id: offer.id,
      demandType: offer.demandType,
      demandTypeName: typeName(offer),
    })),
)

// The type tells which one is meant: its id is another one once somebody has enrolled with it.
answerUser(saveUserOrderTakingCaseInfo, (fields, user) => {
  const offer = checked(fields, {
    demandType,
    great: is.text('擅长描述', 200),
    caseContent: is.text('案例描述', 5000),
    caseImg: is.optional(is.joined(is.file, 9), []),
    quotationAmount: is.amount('报价'),
    recommendReason: is.text('自荐理由', 5000),
  })
  const known = offersOf(user).find((other) => other.demandType === offer.demandType)
  // Enrolments of any status count, even those turned down, because the lists still look up their
  // offer by its id.
  if (known && !enrolments.where('offerId', known.id).length) return void Object.assign(known, offer)
  if (known) known.isFormer = true
  offers.add({ ...offer, userId: user.id })
})
