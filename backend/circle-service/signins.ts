import { table } from '../world'

/** Once a day for each member of each community, oldest first. */
export const signins = table<{ id: number; circleId: number; userId: number; time: number }>('circleSignins')
