/** A phone closes its own dialogs at "back"; here they know the escape key. */
export const closeDialog = () => void document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape' }))
