/** A count as the rooms' badges show it: 9999, 1w+. */
export const shortCount = (count = 0) => (count < 10_000 ? String(count) : `${Math.floor(count / 10_000)}w+`)
