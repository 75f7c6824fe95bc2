/** The app's colours: utility classes take them by name (`text-accent`), style sheets as `var(--accent)`. */
export const colors = {
  accent: '#2b5ce6',
  accentSoft: '#eaf0ff',
  ink: '#1b2130',
  muted: '#5f6b7e',
  line: '#e8ebf1',
  ground: '#f5f6f9',
  danger: '#c9281e',
  gold: '#7d5308',
  goldSoft: '#fdf1d8',
}
