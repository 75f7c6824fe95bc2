import type { ShippingAddress } from '@/api/records/order'
import type { Id } from '@/api/records/user'
import { Refusal } from '../reply'
import { whenClosed } from '../user-service/closing'
import { table } from '../world'

export const addresses = table<ShippingAddress & { userId: number }>('shippingAddresses', '该地址已被删除')

export const addressesOf = ({ id }: { id: number }) => addresses.where('userId', id)

/** What is on its way knows where it goes. */
whenClosed((user) => addressesOf(user).forEach(addresses.remove))

/** Where one of the buyer's own addresses lies, as a parcel says it. */
export function consignee(user: { id: number }, addressId: Id) {
  const found = addresses.get(addressId)
  if (found?.userId !== user.id) throw new Refusal('请选择收货地址')
  const { userName, phone, province, city, area, address } = found
  return { uesrName: userName, phone, address: `${province}${city}${area}${address}` }
}
