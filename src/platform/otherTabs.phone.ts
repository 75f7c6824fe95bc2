/** A phone runs the app once. */
export const onOtherTab = (_: () => void) => {}
