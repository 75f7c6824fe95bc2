export const chooseVideo = (sourceType: ('album' | 'camera')[]) => uni.chooseVideo({ sourceType })
