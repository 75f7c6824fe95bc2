const secrets = new Set([
  ...['token', 'sign', 'password', 'albumPassword', 'code', 'encryptedData', 'iv', 'qrKey'],
  // Identity and bank papers, with their numbers.
  ...['lawyerCertNo', 'lawyerCertPhotoFront', 'lawyerCertPhotoBack'],
  ...['settleAccountNo', 'bankCardPhotoFront', 'bankCardPhotoBack', 'openingLicenseAccountPhoto'],
])

/** For the developer's console alone, and never with a secret in it. */
export function devLog(...parts: unknown[]) {
  if (import.meta.env.DEV) console.log(...parts.map((part) => (typeof part === 'object' ? visible(part) : part)))
}

const visible = (fields: unknown) => JSON.stringify(fields, (key, value) => (secrets.has(key) ? undefined : value))
