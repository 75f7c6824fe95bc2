/** Pictures from the web are downloaded, and those that came inside an answer, such as a code, become files. */
export const localPicture = async (picture: string) =>
  uni.getImageInfo({ src: picture.startsWith('data:') ? await savedPicture(picture) : picture })

const savedPicture = (data: string) =>
  new Promise<string>((resolve, reject) => {
    const name = `picture${Date.now()}${Math.random()}`
    const bitmap = new plus.nativeObj.Bitmap!(name)
    const keep = () =>
      bitmap.save(
        // The framework empties such folders when the app starts.
        `_doc/uniapp_temp_poster/${name}.png`,
        {},
        ({ target }) => {
          bitmap.clear()
          resolve(target)
        },
        reject,
      )
    bitmap.loadBase64Data(data, keep, reject)
  })
