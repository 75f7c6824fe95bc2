import { whenClosed } from './closing'
import { table } from '../world'

/** Who offers to take pictures, by user id. */
export const photographers = table<{
  id: number
  /** The name shown. */
  title: string
  /** As the region tables write them. */
  province: string
  city: string
  personalSignature: string
}>('photographers', '该摄影师不存在')

whenClosed(({ id }) => photographers.where('id', id).forEach(photographers.remove))
