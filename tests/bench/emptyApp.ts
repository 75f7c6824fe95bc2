/*
 * Writes a tiny app into a folder below `dist`, adds three files of the real app and runs the
 * framework's build there. All paths are relative, so the caller has to stand in the root of the
 * project.
 */
import { execFileSync } from 'node:child_process'
import { cpSync, mkdirSync, writeFileSync } from 'node:fs'

/**
 * Two levels deep on purpose: the `../../` in the Vite config and in the build call lead from here
 * back to the project.
 */
const root = 'dist/empty'

const files = {
  'src/main.ts':
    "import { createSSRApp } from 'vue'\nimport App from './App.vue'\nexport const createApp = () => ({ app: createSSRApp(App) })",
  'src/App.vue': '<script>export default {}</script>',
  'src/pages.json': '{ "pages": [{ "path": "pages/index", "style": {} }] }',
  'src/pages/index.vue': '<template><view>Orlimo</view></template>',
  'vite.config.mts': `import uni from '@dcloudio/vite-plugin-uni'
import { packedCopies } from '../../vite/packed'
export default { plugins: [(uni.default ?? uni)(), packedCopies] }`,
}

/** The smallest app that the page framework can make, built the way ours is. Answers where it lies. */
export function buildEmptyApp() {
  mkdirSync(`${root}/src/pages`, { recursive: true })
  for (const [name, text] of Object.entries(files)) writeFileSync(`${root}/${name}`, text)
  for (const name of ['index.html', 'package.json', 'src/manifest.json']) cpSync(name, `${root}/${name}`)
  // Blocks until the build has ended and throws if it fails; only its error output reaches the
  // terminal.
  execFileSync('node', ['../../node_modules/@dcloudio/vite-plugin-uni/bin/uni.js', 'build'], {
    cwd: root,
    env: { ...process.env, UNI_INPUT_DIR: `${process.cwd()}/${root}/src`, VITE_ROOT_DIR: `${process.cwd()}/${root}` },
    stdio: ['ignore', 'ignore', 'inherit'],
  })
  return `${root}/dist/build/h5`
}
