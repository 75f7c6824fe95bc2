import { execFileSync, execSync } from 'node:child_process'

const find = () => {
  try {
    return execSync('command -v chromium || command -v google-chrome || command -v chromium-browser').toString().trim()
  } catch {
    return ''
  }
}

/** The browser on this machine. Where there is none, Debian's is installed. */
export function chromium() {
  const found = process.env.CHROMIUM || find()
  if (found) return found
  try {
    execFileSync('apt-get', ['update'], { stdio: 'inherit' })
    execFileSync('apt-get', ['install', '-y', '--no-install-recommends', 'chromium'], { stdio: 'inherit' })
  } catch {
    throw new Error('The browser tests need Chromium: install it, or name one in the variable CHROMIUM.')
  }
  return find()
}
