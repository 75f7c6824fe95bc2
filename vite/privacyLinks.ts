import { readFile, writeFile } from 'node:fs/promises'
import type { Plugin } from 'vite'

let site: string

/** The agreements that Android shows before the first start lie on the site that shared links lead to. */
export const privacyLinks: Plugin = {
  name: 'orlimo:privacy-links',
  apply: () => process.env.UNI_PLATFORM === 'app',
  configResolved({ env }) {
    if (env.VITE_API_URL.startsWith('/')) throw new Error('A packed app needs its backend’s full address: VITE_API_URL')
    const isProduction = env.VITE_API_URL === env.VITE_PRODUCTION_API_URL
    site = new URL(isProduction ? env.VITE_PRODUCTION_H5_URL : env.VITE_TEST_H5_URL, env.VITE_API_URL).href
  },
  // The framework copies the file when the bundle is written.
  async closeBundle() {
    const file = `${process.env.UNI_OUTPUT_DIR}/androidPrivacy.json`
    await writeFile(file, (await readFile(file, 'utf8')).replaceAll('%SITE%', site))
  },
}
