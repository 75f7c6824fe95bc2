import { readdirSync } from 'node:fs'
import { readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress } from 'node:zlib'
import type { Plugin } from 'vite'

const packed = promisify(brotliCompress)

/** Each text of a browser build gets a copy beside it, packed as tightly as a server has no time for. */
export const packedCopies: Plugin = {
  name: 'orlimo:packed-copies',
  apply: () => process.env.UNI_PLATFORM !== 'app',
  async writeBundle({ dir }) {
    const files = readdirSync(dir!, { recursive: true, encoding: 'utf8' }).filter((name) =>
      /\.(html|js|css|svg)$/.test(name),
    )
    const pack = async (file: string) => writeFile(`${file}.br`, await packed(await readFile(file)))
    await Promise.all(files.map((name) => pack(join(dir!, name))))
  },
}
