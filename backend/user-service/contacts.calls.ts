/*
 * Answers the lists of people around a user, from card requests and exchanged cards to connections
 * and people nearby. The lists are built first and turned into rows by personRow, which decides
 * what the viewer may see of each person. Two of the reads also write: fetching requests clears
 * their isNew mark, and looking for people nearby stores the asker's own position.
 */
import {
  getAlreadyExchangeCardList,
  getCollectionCardList,
  getCommonFriends,
  getMyContactsList,
  getNearbyUser,
  getPendingCard,
  getPendingCardList,
} from '@/api/user-service'
import { backstage } from '../backstage'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { page, Refusal } from '../reply'
import { personRow } from './cards'
import { connectionsOf, setStrangers } from './connections'
import { positions } from './positions'
import { exchangedWith, requestsTo } from './relations'
import { collectedCards, existingUser, users, type User } from './users'

/** Those who have asked for somebody's card, the latest first. Whoever fetches them has seen them. */
function waitingFor(user: User) {
  const requests = requestsTo(user).reverse()
  // The mark is written only where it is still set. It is cleared on all requests, also when
  // getPendingCard goes on to show just the first three.
  requests.forEach((request) => request.isNew && (request.isNew = false))
  return requests.map(({ userId }) => users.existing(userId))
}

answerUser(getPendingCard, (_, user) =>
  waitingFor(user)
    .slice(0, 3)
    .map((person) => personRow(person, user)),
)
answerUser(getPendingCardList, ({ toPage }, user) =>
  page(waitingFor(user), toPage, (person) => personRow(person, user)),
)

answerUser(getAlreadyExchangeCardList, ({ toPage }, user) =>
  page(exchangedWith(user).reverse(), toPage, (id) => personRow(users.existing(id), user)),
)

answerUser(getCollectionCardList, ({ toPage }, user) =>
  page(collectedCards.of(user), toPage, (id) => personRow(users.existing(id), user)),
)

/**
 * Takes the viewer first and gives back the function that page applies to each person.
 */
const connection = (viewer: User) => (person: User) => ({
  ...personRow(person, viewer),
  registerEntranceType: person.registerEntranceType,
})

/** The newest first: whoever is told of a new one looks for them here. */
answerUser(getMyContactsList, ({ key = '', toPage }, user) =>
  page(
    connectionsOf(user)
      .filter(({ name }) => name.includes(key))
      .reverse(),
    toPage,
    connection(user),
  ),
)

answerUser(getCommonFriends, ({ objUserId, toPage }, user) => {
  // The set compares objects, not ids. This works because connectionsOf picks its people from the
  // same rows of users for both sides.
  const theirs = new Set(connectionsOf(users.existing(objUserId)))
  return page(
    connectionsOf(user).filter((person) => theirs.has(person)),
    toPage,
    connection(user),
  )
})

/** In kilometres. */
function distance(from: { latitude: number; longitude: number }, to: typeof from) {
  const [a, b] = [from, to].map(({ latitude }) => (latitude * Math.PI) / 180)
  const turn = ((to.longitude - from.longitude) * Math.PI) / 180
  // The spherical law of cosines. For latitudes 30 and 31 on one longitude it gives the cosine of
  // 1 degree, so the result is 6371 × 0.01745, about 111 km.
  const cosine = Math.sin(a) * Math.sin(b) + Math.cos(a) * Math.cos(b) * Math.cos(turn)
  // For two equal places rounding can lift the cosine just above 1, where acos gives NaN.
  return 6371 * Math.acos(Math.min(1, cosine))
}

answerUser(getNearbyUser, (fields, user) => {
  // Comes first, so that no position is stored for somebody at level 0.
  if (user.vipLevel === 0) throw new Refusal('开通会员即可使用附近名片')
  const here = checked(fields, { latitude: is.degrees(90), longitude: is.degrees(180) })
  const known = positions.get(user.id)
  if (known) Object.assign(known, here)
  else positions.add({ id: user.id, ...here })
  // Leaves out the asker and whoever has no phone any more. The sort uses the exact distance;
  // rounding to one decimal comes later, for display.
  const others = positions.rows
    .filter(({ id }) => id !== user.id && users.get(id)?.phone)
    .map((other) => ({ id: other.id, far: distance(here, other) }))
    .sort((a, b) => a.far - b.far)
  return page(others, fields.toPage, ({ id, far }) => ({
    ...personRow(users.existing(id), user),
    distance: Number(far.toFixed(1)),
  }))
})

// A count of '12' becomes 12, and one that is empty or not a number becomes 0.
backstage(
  'strangers',
  '人脉数量',
  { phone: '手机号', contacts: '人脉数量', invited: '邀请注册的人数' },
  ({ phone, contacts, invited }) =>
    setStrangers(existingUser(phone), { contacts: Number(contacts) || 0, invited: Number(invited) || 0 }),
)
