import { table } from '../world'
import { whenClosed } from './closing'

/** Where people were when they last looked around, by user id. */
export const positions = table<{ id: number; latitude: number; longitude: number }>('positions')

whenClosed(({ id }) => positions.where('id', id).forEach(positions.remove))
