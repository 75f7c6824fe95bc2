/** A phone's own dialogs stay until people answer them. */
export const closeDialog = () => {}
