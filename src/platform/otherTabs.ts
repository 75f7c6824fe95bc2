/** Hears what the same browser has stored by another tab. */
export const onOtherTab = (changed: () => void) => addEventListener('storage', changed)
