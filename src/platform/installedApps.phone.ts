/** Known by its package on Android, by its scheme on iOS. */
export const isInstalled = (app: { pname: string; action: string }) => plus.runtime.isApplicationExist(app)
