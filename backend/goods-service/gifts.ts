import type { PaidLevel } from '@/api/records/user'
import { table } from '../world'

/** Goods of the platform's own shop that bring a year's membership, by goods id. */
export const gifts = table<{ id: number; vipLevel: PaidLevel }>('vipGifts')
