/** A packed app has no addresses that people could open. */
export const openLinks = () => {}
