/** The phone forgets a page when it closes. */
export const forgetClosedPages = () => {}
