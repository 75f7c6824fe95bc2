import { accepted } from '@/api/accepted'
import { generateQvmrWxXcxQrcode } from '@/api/common-service'

/** What a QR code says. All codes name the production host, whichever backend the app talks to. */
export const codeText = (prefix: string, ...values: (string | number)[]) =>
  `${import.meta.env.VITE_PRODUCTION_API_URL}${prefix}/${values.join('_')}`

/** The picture of a code, as posters take it. */
export const codePicture = async (path: string) =>
  `data:image/png;base64,${await accepted(generateQvmrWxXcxQrcode({ path }))}`
