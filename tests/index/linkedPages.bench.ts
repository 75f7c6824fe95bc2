/*
 * Measures the first load of each linked page with its example values, labelled by its path
 * without the first seven characters.
 */
import { linkedPages } from '../../src/app/linkedPages'
import { test } from '../bench/bench'

test.use({ world: 'demo' })

test('what shared links open, for a guest on a fresh phone', async ({ firstLoads }) => {
  const entries = Object.entries(linkedPages)
  await firstLoads(Object.fromEntries(entries.map(([path, { example }]) => [path.slice(7), `#${path}?${example}`])))
})
