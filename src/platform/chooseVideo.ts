/** The framework gives a browser 300 ms to find out how long a video is, and then says 0. */
export async function chooseVideo(sourceType: ('album' | 'camera')[]) {
  const { tempFilePath, size } = await uni.chooseVideo({ sourceType })
  return { tempFilePath, size, duration: await durationOf(tempFilePath) }
}

const durationOf = (src: string) =>
  new Promise<number>((resolve, reject) => {
    const video = Object.assign(document.createElement('video'), { preload: 'metadata', src })
    video.onloadedmetadata = () => resolve(video.duration)
    video.onerror = () => reject({ message: '无法打开这个视频，请换一个' })
  })
