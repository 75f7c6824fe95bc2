import { expect, test, vi } from 'vitest'
import { linkValues } from './links'

vi.mock('@/lib/sharing/send', () => ({ sharedPage: vi.fn() }))

const q = encodeURIComponent('https://api.example/scanSignIn/?activityId=15')

test.each([
  [
    { q, activityId: '9', showNav: 'true' },
    { activityId: '15', showNav: 'true' },
  ],
  [
    { q: encodeURIComponent('https://h5.example/#/pages/activity/activityDetail?activityId=12&recommendUserId=7') },
    { activityId: '12', recommendUserId: '7' },
  ],
  [{ q: 'nothing', activityId: '9' }, { activityId: '9' }],
  [undefined, {}],
])('an activity’s page opened with %o', (query, values) => {
  expect(linkValues(query)).toMatchObject(values)
})
