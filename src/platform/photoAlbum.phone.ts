export const saveToPhotoAlbum = async (picture: string) => {
  await uni.saveImageToPhotosAlbum({ filePath: picture })
}
