import type { ShippingAddress } from '@/api/records/order'
import { table } from '../world'

export const addresses = table<ShippingAddress & { userId: number }>('shippingAddresses', '该地址已被删除')

export const addressesOf = ({ id }: { id: number }) => addresses.rows.filter(({ userId }) => userId === id)
