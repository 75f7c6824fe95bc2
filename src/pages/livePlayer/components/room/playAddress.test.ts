/*
 * Checks which address a person is played from, and how its placeholders are filled.
 */
import { expect, test } from 'vitest'
import { playAddress } from './playAddress'

const coHost = { userId: 1, userName: '', face: '', muted: false }
const addresses = { playStreamUrl: 'live?u=${userId}&s=${usersig}&t=${userId}', cdnPlayStreamUrl: 'copy' }

test('whoever is on the screen plays under their own name, others a copy', () => {
  const person = { ...coHost, ...addresses }
  expect(playAddress(person)).toBe('copy')
  // `$&` must stay as written, and only the first `${userId}` is filled.
  expect(playAddress(person, { userId: 7, userSign: '$&x' })).toBe('live?u=7&s=$&x&t=${userId}')
})
