/*
 * Turns a checked text into a QR code and answers with its image data.
 */
import { toDataURL } from 'qrcode'
import { generateQvmrWxXcxQrcode } from '@/api/common-service'
import { answerUser } from '../call'
import { checked, is } from '../checks'

answerUser(generateQvmrWxXcxQrcode, (fields) => {
  const { path } = checked(fields, { path: is.text('二维码内容', 500) })
  // Only the base64 data after the data URL's comma is returned, without the prefix that names the
  // type.
  return async () => (await toDataURL(path, { width: 560, margin: 1 })).split(',')[1]
})
