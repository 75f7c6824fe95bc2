import { fileURLToPath } from 'node:url'
import uniPlugin from '@dcloudio/vite-plugin-uni'
import UnoCSS from 'unocss/vite'
import { defineConfig } from 'vite'
import { actingPage } from './vite/actingPage'
import { firstLoad } from './vite/firstLoad'
import { gifPage } from './vite/gifPage'
import { iconSheet } from './vite/iconSheet'
import { libraryAdditions } from './vite/libraries'
import { localBackend } from './vite/localBackend'
import { ownFilesAlone } from './vite/ownFiles'
import { packedCopies } from './vite/packed'
import { pageList, phoneSides } from './vite/pages'
import { plainElements } from './vite/plainElements'
import { privacyLinks } from './vite/privacyLinks'
import { runtimeImports, runtimeParts } from './vite/runtimeParts'
import { tryoutPage } from './vite/tryouts'

// The framework's plugin is a CommonJS module.
const uni = (uniPlugin as unknown as { default: typeof uniPlugin }).default

const port = Number(process.env.PORT)

export default defineConfig({
  server: {
    host: true,
    port: port || 5173,
    // Several checkouts run side by side: each takes the next port that is free.
    strictPort: Boolean(port),
    cors: false,
    // Whoever is in the same network can ask for files too.
    fs: {
      strict: true,
      allow: ['index.html', 'localweb', 'node_modules', 'src'],
      deny: ['.env*', '*.{crt,key,p12,pem,pfx}', 'id_*', '**/.{cache,data,git}/**'],
    },
  },
  plugins: [
    ownFilesAlone,
    libraryAdditions,
    runtimeParts,
    pageList,
    tryoutPage,
    phoneSides,
    firstLoad,
    gifPage,
    localBackend,
    uni({ vueOptions: { template: { compilerOptions: { nodeTransforms: [plainElements] } } } }),
    runtimeImports,
    UnoCSS(),
    actingPage,
    iconSheet,
    packedCopies,
    privacyLinks,
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  optimizeDeps: {
    // A library that is found only when its page opens would load the app anew.
    entries: ['src/**/*.vue'],
    // Bundled beforehand, the control kit's functions wouldn't know the components that pages hold.
    exclude: ['sard-uniapp'],
  },
})
