/**
 * Asks the runtime for the network's type; a lost connection is told as "none".
 */
export const networkType = async () => (await uni.getNetworkType()).networkType as string

export function onNetworkChange(changed: (type: string) => void) {
  const tell = ({ isConnected, networkType }: UniApp.OnNetworkStatusChangeSuccess) =>
    changed(isConnected ? networkType! : 'none')
  uni.onNetworkStatusChange(tell)
  // Takes the very function that was registered.
  return () => uni.offNetworkStatusChange(tell)
}

export const keepScreenOn = (isOn: boolean) => void uni.setKeepScreenOn({ keepScreenOn: isOn })
