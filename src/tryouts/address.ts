/** Any page that isn't built yet shows the shared pieces. Once this one is, name another. */
export const tryout = (name: string) => `#/pages/dispatchOrder/verify?try=${name}`
