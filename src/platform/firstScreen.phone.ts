/** A packed app has its scripts at hand, and a splash screen until they run. */
export const keepFirstScreen = () => {}
