/** A phone's pages live as long as the app. */
export const outlastReload = <Known>(_name: string, _read: () => Known): Known | undefined => undefined
