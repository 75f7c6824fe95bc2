import { ref } from 'vue'
import { expect, test, vi } from 'vitest'
import { useCircleMessages } from './circleMessages'

/** As the backend has them, the newest first. */
let there = Array.from({ length: 90 }, (_, place) => ({ id: 90 - place }))

vi.mock('@/api/circle-service', () => ({
  getCircleMessageList: async ({ beforeId = Infinity }) => {
    const older = there.filter(({ id }) => id < beforeId)
    return { code: 0, data: older.slice(0, 20), totalCount: older.length }
  },
}))

test('what others delete meanwhile hides nothing else from whoever reads on', async () => {
  const messages = useCircleMessages(ref('1'))
  await messages.refresh()
  await messages.more()
  there = there.filter(({ id }) => id <= 50 || id > 85)
  while (messages.state === 'idle') await messages.more()
  const shown = messages.rows.map(({ id }) => id)
  expect(there.filter(({ id }) => !shown.includes(id))).toEqual([])
})
