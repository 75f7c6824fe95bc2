import type { RoomMessage } from '@/api/records/liveRoom'
import { afterwards } from '../changes'
import { is } from '../checks'
import { Refusal } from '../reply'
import { users } from '../user-service/users'

/** A phone's line to the chat service. */
export interface Phone {
  /** Who has signed in; nobody else speaks through it. */
  userId?: number
  /** This phone's address of the bucket: pictures are kept as `bucket://…`. */
  bucket: string
  socket: { send(text: Buffer, options: { binary: false }): void }
  /** It listens to one group at a time. */
  groupId?: number
}

interface Waiting {
  message: RoomMessage
  /** Whoever has said it shows it already. */
  except?: Phone
  /** To this user alone. */
  only?: number
}

interface Person {
  phones: number
  /** Their only phone was cut off just now. */
  missed?: NodeJS.Timeout
}

interface Group {
  id: number
  phones: Map<Phone, Person>
  /** They hear first how things stand. */
  newcomers: Map<Phone, Person>
  people: Map<string, Person>
  /** They are on their way in. */
  expected: Set<string>
  waiting: Waiting[]
  /** The last line of each speaker, by its key: it comes again where its answer was lost. */
  said: Map<number, string>
  flush?: NodeJS.Timeout
}

/** Whose groups these are. */
interface Host {
  /** How things stand, for whoever joins. */
  standing(groupId: number): RoomMessage[]
  /** Goes along with each list. */
  counters(groupId: number): RoomMessage[]
  /** Refuses whoever may not speak. */
  maySpeak(groupId: number, userId: number): void
}

let host: Host
export const hostGroups = (one: Host) => void (host = one)

/** Who has signed in and joins, perhaps after a lost connection: `hear` may tell them what was meant for them alone. */
export const whenJoined = (hear: (groupId: number, userId: number) => void) => void joined.push(hear)
const joined: Parameters<typeof whenJoined>[0][] = []

const groups = new Map<number, Group>()

/** What happens within this time leaves together, as one list that is written once, however many phones listen. */
const beat = 500
const patience = 8000

function groupWith(id: number) {
  const group = groups.get(id) ?? {
    id,
    phones: new Map(),
    newcomers: new Map(),
    people: new Map(),
    expected: new Set(),
    waiting: [],
    said: new Map(),
  }
  groups.set(id, group)
  return group
}

/** Users go by their id, guests by the key that their phone has brought. */
const nameOf = (userId: number | undefined, key: string) => String(userId ?? `guest ${key.slice(0, 40)}`)

/** Whoever hasn't joined by then has gone elsewhere. */
const longestWay = 60_000

/** Somebody will join in a moment. Answers whether they are new: not there yet, nor on their way. */
export function expectIn(groupId: number, userId: number | undefined, key: string) {
  const { people, expected } = groupWith(groupId)
  const who = nameOf(userId, key)
  if (people.has(who) || expected.has(who)) return false
  expected.add(who)
  setTimeout(() => expected.delete(who), longestWay).unref()
  return true
}

/** Who is there, by their names. */
export const peopleIn = (groupId: number): ReadonlyMap<string, unknown> => groups.get(groupId)?.people ?? new Map()

const soon = (group: Group) => void (group.flush ??= setTimeout(() => flush(group), beat).unref())

/** Tells everybody in a group, once the change stands. */
export const tellGroup = (groupId: number, message: RoomMessage, to: Pick<Waiting, 'except' | 'only'> = {}) =>
  afterwards(() => {
    const group = groups.get(groupId)
    if (!group) return
    group.waiting.push({ message, ...to })
    soon(group)
  })

/** The group's counters have changed. */
export const recount = (groupId: number) =>
  afterwards(() => {
    const group = groups.get(groupId)
    if (group) soon(group)
  })

function flush(group: Group) {
  const { id, phones, newcomers, waiting } = group
  group.flush = undefined
  group.waiting = []
  const counters = host.counters(id)
  const concerned = new Set(waiting.flatMap(({ except, only }) => except ?? only ?? []))

  /** The same list for all phones but those that some message is meant for, or that have sent one. */
  function listsAfter(first: RoomMessage[]) {
    const listFor = (phone?: Phone) => {
      const own = waiting.filter(
        ({ except, only }) => (!except || except !== phone) && (!only || only === phone?.userId),
      )
      return writer(id, [...first, ...own.map(({ message }) => message), ...counters])
    }
    const shared = listFor()
    return (phone: Phone) => {
      const isConcerned = concerned.has(phone) || concerned.has(phone.userId!)
      phone.socket.send((isConcerned ? listFor(phone) : shared)(phone.bucket), { binary: false })
    }
  }

  void inTurns([...phones.keys()], listsAfter([]))
  if (!newcomers.size) return
  void inTurns([...newcomers.keys()], listsAfter(host.standing(id)))
  newcomers.forEach((person, phone) => phones.set(phone, person))
  newcomers.clear()
}

/** For a few milliseconds at a time: whoever calls meanwhile doesn't wait for all of them. */
async function inTurns(phones: Phone[], tell: (phone: Phone) => void) {
  let began = performance.now()
  for (const phone of phones) {
    if (performance.now() - began > 4) {
      await new Promise(setImmediate)
      began = performance.now()
    }
    tell(phone)
  }
}

/** Writes a list once for all phones that find the bucket at the same address. */
function writer(to: number, messages: RoomMessage[]) {
  const texts = new Map<string, Buffer>()
  return (bucket: string) => {
    const written = texts.get(bucket)
    if (written) return written
    const text = JSON.stringify({ event: 'group', data: { to, messages } }).replaceAll('bucket://', bucket)
    texts.set(bucket, Buffer.from(text))
    return texts.get(bucket)!
  }
}

/** A phone listens from now on, also a guest's, which brings a `key` of its own. */
export function joinGroup(phone: Phone, groupId: number, key: string) {
  leaveGroup(phone)
  const group = groupWith(groupId)
  const who = nameOf(phone.userId, key)
  group.expected.delete(who)
  const person = group.people.get(who) ?? { phones: 0 }
  clearTimeout(person.missed)
  person.phones++
  group.people.set(who, person)
  group.newcomers.set(phone, person)
  phone.groupId = groupId
  soon(group)
  const { userId } = phone
  if (userId) joined.forEach((hear) => hear(groupId, userId))
}

/** `wait`: how long somebody counts as there whose only phone is gone. */
export function leaveGroup(phone: Phone, wait = 0) {
  const group = groups.get(phone.groupId!)
  const person = group?.phones.get(phone) ?? group?.newcomers.get(phone)
  phone.groupId = undefined
  if (!group || !person) return
  group.phones.delete(phone)
  group.newcomers.delete(phone)
  if (--person.phones) return
  const miss = () => {
    group.people.forEach((other, who) => other === person && group.people.delete(who))
    if (group.people.size) soon(group)
    else groups.delete(group.id)
  }
  person.missed = setTimeout(miss, wait).unref()
}

/** A phone was cut off. Whoever is back soon was never gone. */
export const loseFromGroup = (phone: Phone) => leaveGroup(phone, patience)

const longestLine = 100
const visible = /[^\s\p{Cc}\p{Cf}\p{Default_Ignorable_Code_Point}]/u

/** Says something to a group, in the name of whoever has signed in. */
export function speak(phone: Phone & { userId: number }, groupId: number, text: unknown, key: string) {
  const group = groups.get(groupId)
  if (!group || phone.groupId !== groupId) throw new Refusal('尚未加入直播间', 2100)
  const content = is.words('消息', longestLine)(text).trim()
  if (!visible.test(content)) throw new Refusal('请填写消息')
  host.maySpeak(groupId, phone.userId)
  if (group.said.get(phone.userId) === key) return
  group.said.set(phone.userId, key)
  const { id, name, face } = users.existing(phone.userId)
  const line = { random: Math.ceil(Math.random() * 1000), id, name, face, content, type: 2 as const }
  tellGroup(groupId, { line }, { except: phone })
}
