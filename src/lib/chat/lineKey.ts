/** Names a line before it is sent: when it comes again, because its answer was lost, the backend knows it. */
export const lineKey = () => `${Date.now().toString(36)}${Math.random().toString(36).slice(2)}`
