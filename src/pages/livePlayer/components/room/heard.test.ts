/*
 * Checks what `heard` makes of numbers and lists that come as text, and that it adds or drops no
 * field.
 */
import { expect, test } from 'vitest'
import { Signal } from '@/api/records/liveRoom'
import { heard } from './heard'

test.each([
  ['a number as text', { type: '5', message: '0' }, { type: Signal.camera, message: 0 }],
  ['a title of digits', { type: 10, message: '2024' }, { type: Signal.title, message: '2024' }],
  [
    'the other number of the counters',
    { type: 2, message: { praiseNum: '7' } },
    { type: 0, message: { praiseNum: 7 } },
  ],
  [
    'a list as JSON text',
    { type: 17, commonMixStreamList: '[{"userId":"8"}]' },
    { type: Signal.coHosts, commonMixStreamList: [{ userId: 8 }] },
  ],
  ['no list at all', { type: 17, outUserId: '8' }, { type: Signal.coHosts, outUserId: 8 }],
  [
    'null for a list',
    { type: 17, outUserId: '8', commonMixStreamList: null },
    { type: Signal.coHosts, outUserId: 8, commonMixStreamList: null },
  ],
])('a signal with %s', (_, sent, understood) => {
  // `as never` lets in what `LiveSignal` forbids, such as a type given as text.
  const signal = heard(sent as never)
  expect(signal).toMatchObject(understood)
  // `toMatchObject` overlooks extra fields, so the keys are compared too: a list that wasn't sent
  // mustn't turn up as undefined.
  expect(Object.keys(signal)).toEqual(Object.keys(sent))
})
