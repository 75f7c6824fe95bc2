/** A packed app comes from no server: its build settings have to name full addresses. */
export const appOrigin = () => ''
