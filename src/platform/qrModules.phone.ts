/*
 * Computes a text's QR modules at error correction level M, answered through a promise.
 */
import { qrcode } from 'sard-uniapp/utils/qrcode'

export const qrModules = async (text: string) => qrcode(text, { ecl: 'M' })
