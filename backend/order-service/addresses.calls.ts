/*
 * Answers the calls with which users list, add, edit and remove their shipping addresses and
 * choose a default. What a phone sends is checked by `filledIn` before it is stored, and an
 * address named by its id is fetched through `ownAddress`, which refuses those of other users.
 */
import {
  addShippingAddress,
  delShippingAddress,
  editShippingAddress,
  getShippingAddressList,
  setAddressDefault,
} from '@/api/order-service'
import type { ShippingAddress } from '@/api/records/order'
import type { Id } from '@/api/records/user'
import { answerUser } from '../call'
import { checked, is } from '../checks'
import { Refusal } from '../reply'
import { readsLike } from '../sentBefore'
import type { User } from '../user-service/users'
import { addresses, addressesOf } from './addresses'

answerUser(getShippingAddressList, (_, user) => addressesOf(user).map(({ userId: _, ...address }) => address))

function ownAddress(user: User, id: Id) {
  const address = addresses.existing(id)
  if (address.userId !== user.id) throw new Refusal('该地址已被删除')
  return address
}

const filledIn = (fields: Omit<ShippingAddress, 'id'>) =>
  checked(fields, {
    userName: is.text('收货人姓名', 30),
    phone: is.text('电话', 13),
    province: is.text('地区', 30),
    city: is.optional(is.text('地区', 30)),
    area: is.optional(is.text('地区', 30)),
    address: is.text('详细地址', 200),
    isDefault: is.oneOf([0, 1]),
  })

/** At most one is the default. */
function makeDefault(user: User, address: ShippingAddress) {
  // The chosen address gets 1 and the user's others 0 in one pass, so no earlier default is left
  // over.
  addressesOf(user).forEach((other) => (other.isDefault = other.id === address.id ? 1 : 0))
}

answerUser(addShippingAddress, (fields, user) => {
  const filled = filledIn(fields)
  const known = addressesOf(user)
  // Somebody whose answer was lost sends it once more.
  if (known.some((address) => readsLike(address, filled))) return
  // Comes after the look for a repeat: whoever sends the fiftieth address again hears that it is
  // done, not that there are too many.
  if (known.length >= 50) throw new Refusal('最多保存50个地址')
  const address = addresses.add({ ...filled, userId: user.id })
  if (address.isDefault) makeDefault(user, address)
})

answerUser(editShippingAddress, (fields, user) => {
  // Both arguments are worked out before anything is assigned, so refused fields leave the address
  // as it was.
  const address = Object.assign(ownAddress(user, fields.id), filledIn(fields))
  if (address.isDefault) makeDefault(user, address)
})

answerUser(delShippingAddress, ({ id }, user) => addresses.remove(ownAddress(user, id)))

answerUser(setAddressDefault, ({ id }, user) => makeDefault(user, ownAddress(user, id)))
