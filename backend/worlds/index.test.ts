import { expect, test } from 'vitest'
import { activities } from '../activity-service/activities'
import { circles } from '../circle-service/circles'
import { users } from '../user-service/users'
import { enterWorld, worldAsText, type World } from '../world'
import { completeWorld, openDemoWorld, openTestWorld } from '.'

const numbers = () => [users, activities, circles].map(({ rows }) => rows.length)

test('a demo world kept from before gets the areas that it lacks, once; a test’s world stays small', () => {
  openDemoWorld()
  const whole = numbers()
  const kept = (): World => JSON.parse(worldAsText())

  const withoutActivities = kept()
  const noted = withoutActivities.tables.worlds[0] as unknown as { areas: string[] }
  noted.areas = noted.areas.filter((area) => area !== 'activities')
  delete withoutActivities.tables.activities

  // From when there were no communities, no shop of the platform's own, and no areas were noted.
  const old = kept()
  old.tables.users = old.tables.users.filter(({ id }) => id !== 1000)
  for (const name of Object.keys(old.tables)) if (/^(circle|worlds)/.test(name)) delete old.tables[name]

  for (const world of [withoutActivities, old]) {
    enterWorld(world)
    expect(numbers()).not.toEqual(whole)
    for (let start = 0; start < 2; start++) {
      completeWorld()
      expect(numbers()).toEqual(whole)
    }
  }

  openTestWorld('home')
  const small = numbers()
  completeWorld()
  expect(numbers()).toEqual(small)
})
