import { expect, test } from 'vitest'
import { activities } from '../activity-service/activities'
import { circles } from '../circle-service/circles'
import { users } from '../user-service/users'
import { table } from '../world'
import { completeWorld, openDemoWorld, openTestWorld } from '.'

const numbers = () => [users, activities, circles].map(({ rows }) => rows.length)

test('a demo world kept from before gets the areas that it lacks, once; a test’s world stays small', () => {
  openDemoWorld()
  const whole = numbers()
  const [noted] = table<{ id: number; areas: string[] }>('worlds').rows
  noted.areas = noted.areas.filter((area) => area !== 'activities')
  for (const activity of [...activities.rows]) activities.remove(activity)
  expect(numbers()).not.toEqual(whole)
  for (let start = 0; start < 2; start++) {
    completeWorld()
    expect(numbers()).toEqual(whole)
  }

  openTestWorld('home')
  const small = numbers()
  completeWorld()
  expect(numbers()).toEqual(small)
})
