import { defineConfig, presetIcons, presetWind3 } from 'unocss'
import { icons } from './vite/icons'
import { colors } from './src/app/colors'

export default defineConfig({
  presets: [
    presetWind3({ preflight: 'on-demand' }),
    presetIcons({ extraProperties: { display: 'inline-block', 'flex-shrink': '0', 'vertical-align': 'middle' } }),
  ],
  theme: {
    colors,
    fontSize: {
      note: ['0.75rem', '1.125rem'],
      body: ['0.875rem', '1.375rem'],
      title: ['1rem', '1.5rem'],
      head: ['1.25rem', '1.75rem'],
    },
    borderRadius: { DEFAULT: '0.5rem', full: '9999px' },
  },
  shortcuts: [
    ...Object.entries(icons).map(([name, drawing]): [string, string] => [name, `i-ri-${drawing}`]),
    { qviconfont: 'text-title', iconfontbnzo: 'text-title' },
    // `cards`: a page's cards below one another, with the one margin that all pages have.
    { card: 'bg-white rounded p-4', cards: 'flex flex-col gap-3 p-3' },
    // As high as what is seen of the page: Safari's 100vh reaches beneath its own bars.
    {
      'h-page':
        'h-[calc(100vh-var(--window-top)-var(--window-bottom))] max-h-[calc(100dvh-var(--window-top)-var(--window-bottom))]',
    },
  ],
  preflights: [
    {
      getCSS: () =>
        `:root { ${Object.entries(colors)
          .map(([name, color]) => `--${name}: ${color}`)
          .join('; ')} }`,
    },
  ],
  // Icon names stand in scripts too.
  content: { pipeline: { include: [/\/src\/.*\.(vue|ts)($|\?)/] } },
  // One rem is 16 px on a screen 375 px wide; on a phone everything grows with the screen.
  postprocess({ entries }) {
    for (const entry of entries) {
      if (typeof entry[1] !== 'string') continue
      entry[1] = entry[1]
        .replace(/(-?[\d.]+)rem/g, (_, size) => `${Number(size) * 32}rpx`)
        // Older phones drop a gradient that names its colour space.
        .replace(' in oklch', '')
    }
  },
})
