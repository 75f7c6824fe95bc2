import type { CoHost } from '@/api/records/live'

/** Whoever is on the screen plays the others without delay, under their own name; everybody else plays copies. */
export const playAddress = (of: CoHost, player?: { userId: number | string; userSign: string }) =>
  player
    ? of.playStreamUrl.replace('${userId}', () => String(player.userId)).replace('${usersig}', () => player.userSign)
    : of.cdnPlayStreamUrl
