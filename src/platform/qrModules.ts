/** A QR code as rows of modules, the dark ones not 0. What reckons them loads with the first one. */
export async function qrModules(text: string) {
  const { qrcode } = await import('sard-uniapp/utils/qrcode').catch(() => {
    throw { message: '网络超时' }
  })
  return qrcode(text, { ecl: 'M' })
}
