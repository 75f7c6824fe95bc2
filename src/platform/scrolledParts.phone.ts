/** A phone's covered page stays as it is. */
export const keepScrolledParts = () => {}
