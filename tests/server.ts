import { spawn } from 'node:child_process'
import { stripVTControlCharacters } from 'node:util'

/** Starts a server on a free port, with a world that isn't kept, and waits until it tells its address. */
export async function startServer(command: string, ...parameters: string[]) {
  const server = spawn(command, parameters, { env: { ...process.env, PORT: '0', WORLD: '' } })
  // Also when the tests are ended before they could end it.
  process.on('exit', () => server.kill())
  server.stderr.pipe(process.stderr)
  const address = await new Promise<string>((resolve) => {
    server.stdout.on('data', (text) => {
      const [found] = /http:\S+/.exec(stripVTControlCharacters(String(text))) ?? []
      if (found) resolve(found)
    })
  })
  return { address, end: () => server.kill() }
}
