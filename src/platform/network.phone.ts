export const networkType = async () => (await uni.getNetworkType()).networkType as string

export const keepScreenOn = (isOn: boolean) => void uni.setKeepScreenOn({ keepScreenOn: isOn })
