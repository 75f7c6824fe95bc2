import { defineConfig, presetIcons, presetWind3 } from 'unocss'
import { icons } from './icons'

export default defineConfig({
  presets: [
    presetWind3({ preflight: 'on-demand' }),
    presetIcons({ extraProperties: { display: 'inline-block', 'flex-shrink': '0', 'vertical-align': 'middle' } }),
  ],
  theme: {
    colors: {
      accent: { DEFAULT: '#2b5ce6', soft: '#eaf0ff' },
      ink: '#1b2130',
      muted: '#5f6b7e',
      line: '#e8ebf1',
      ground: '#f5f6f9',
      danger: '#c9281e',
      gold: { DEFAULT: '#7d5308', soft: '#fdf1d8' },
    },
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
    { qviconfont: 'text-title', iconfontbnzo: 'text-title', card: 'bg-white rounded p-4' },
    { photo: 'bg-line bg-cover bg-center bg-no-repeat' },
  ],
  // One rem is 16 px on a screen 375 px wide; on a phone everything grows with the screen.
  postprocess({ entries }) {
    for (const entry of entries) {
      if (typeof entry[1] !== 'string') continue
      entry[1] = entry[1].replace(/(-?[\d.]+)rem/g, (_, size) => `${Number(size) * 32}rpx`)
    }
  },
})
