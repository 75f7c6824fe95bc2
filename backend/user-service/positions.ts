import { table } from '../world'

/** Where people were when they last looked around, by user id. */
export const positions = table<{ id: number; latitude: number; longitude: number }>('positions')
