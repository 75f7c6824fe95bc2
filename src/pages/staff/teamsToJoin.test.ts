/*
 * Checks which teams a visitor is offered when a certain team is wanted, with and without a
 * search, against a mocked backend of five teams.
 */
import { expect, test, vi } from 'vitest'
import { teamsToJoin } from './teamsToJoin'

/** Two teams a page. */
vi.mock('@/api/shop-service', () => ({
  getShopTeamList: async ({ toPage, key = '' }: { toPage: number; key?: string }) => {
    if (key === 'lost') return { code: 1, message: '系统繁忙', data: null }
    const found = [1, 2, 3, 4, 5].filter((teamId) => String(teamId).includes(key))
    // Pages count from 1: page 2 takes slice(2, 4), the teams 3 and 4 when no key narrows them.
    const data = found.slice(toPage * 2 - 2, toPage * 2).map((teamId) => ({ teamId }))
    return { code: 0, message: '', data, totalCount: found.length }
  },
}))

// The columns are the wanted team, with 0 for none, the search key and the ids expected on page 1.
test.each([
  ['nobody sends them to a team', 0, '', [1, 2]],
  ['theirs stands on a later page', 4, '', [4]],
  ['it no longer exists', 9, '', [1, 2]],
  ['a search hits it', 4, '4', [4]],
  ['a search hits others', 4, '1', []],
])('what visitors see when %s', async (_, wanted, key, seen) => {
  const { data } = await teamsToJoin({ shopId: 1, type: '1' }, wanted)(1, key)
  expect(data.map(({ teamId }) => teamId)).toEqual(seen)
})

test('a team that could not be looked for is still the one wanted', async () => {
  // Both calls use the same loader, so the failed first one must not make it forget team 4.
  const load = teamsToJoin({ shopId: 1, type: '1' }, 4)
  expect((await load(1, 'lost')).code).toBe(1)
  expect((await load(1, '')).data).toEqual([{ teamId: 4 }])
})
