/** What somebody has to know before a form is taken: the message of the first check that doesn't hold. */
export const firstFault = (checks: [holds: unknown, message: string][]) => checks.find(([holds]) => !holds)?.[1]
