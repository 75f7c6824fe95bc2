import { execFileSync, execSync } from 'node:child_process'

const find = () => {
  const names = ['chromium-headless-shell', 'chromium', 'google-chrome', 'chromium-browser']
  try {
    return execSync(names.map((name) => `command -v ${name}`).join(' || '))
      .toString()
      .trim()
  } catch {
    return ''
  }
}

/** The browser on this machine, without a window if it can be had: that halves the time of the tests. */
export function chromium() {
  const found = process.env.CHROMIUM || find()
  if (found) return found
  try {
    execFileSync('apt-get', ['update'], { stdio: 'inherit' })
    execFileSync('apt-get', ['install', '-y', '--no-install-recommends', 'chromium-headless-shell'], {
      stdio: 'inherit',
    })
  } catch {
    throw new Error('The browser tests need Chromium: install it, or name one in the variable CHROMIUM.')
  }
  return find()
}
