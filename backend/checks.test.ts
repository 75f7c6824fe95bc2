/*
 * Runs the checks in `is` on single sent values, with one table of values that are taken and one
 * of values that are refused. The last test passes whole objects to `checkedChanges` and
 * `checked`, where the choice of fields matters as well as their values. `name` and `links` serve
 * several rows; a check keeps no state between calls, so the order of rows doesn't matter.
 */
import { expect, expectTypeOf, test } from 'vitest'
import { checked, checkedChanges, is, type Check } from './checks'
import { Refusal } from './reply'

/**
 * The limit counts what is left after trimming and dropping half emojis: ' 阿May ' comes down to 4
 * and passes, while '欧阳小小雪' has 5 and is refused.
 */
const name = is.text('姓名', 4)
const links = is.json(is.list(is.record({ objId: is.id }), 2))

// Each row holds a title, the check, what is sent and what is kept. 1.15 * 100 falls just below
// 115 in binary, so cutting off the fraction would lose a cent. 10:00 in China is 02:00 UTC, and
// month 5 of `Date.UTC` is June.
test.each<[string, Check<unknown>, unknown, unknown]>([
  ['a text', name, ' 阿May ', '阿May'],
  ['a number for a text', name, 360, '360'],
  ['half an emoji, which no address can hold', name, '阿May\ud83d', '阿May'],
  ['an encoded text', is.encoded(name), '%E9%98%BF', '阿'],
  ['a text that only looks encoded', is.encoded(name), '5%', '5%'],
  ['nothing, where that may be', is.optional(name), undefined, ''],
  ['a text of blanks', is.optional(name), ' ', ''],
  ['a text left out of a change', is.optional(name, '阿May'), undefined, '阿May'],
  ['a text that was emptied', is.optional(name, '阿May'), '', ''],
  ['no price', is.optional(is.amount('运费'), 0), '', 0],
  ['a choice from a query', is.oneOf([0, 1]), '1', 1],
  ['yuan', is.amount('价格'), '19.90', 1990],
  ['yuan whose binary fraction is short of the cent', is.amount('价格'), 1.15, 115],
  ['ids in one text', is.joined(is.id), '1001,1002', [1001, 1002]],
  ['no ids', is.joined(is.id), '', []],
  ['a list in JSON, without what nobody asked for', links, '[{"objId":"7","price":0}]', [{ objId: 7 }]],
  ['a video at the video service', is.video, `http://${import.meta.env.VITE_VIDEO_HOST}/1.mp4`, expect.any(String)],
  ['a time on China’s clock', is.time('时间'), '2026-06-01 10:00', Date.UTC(2026, 5, 1, 2)],
])('takes %s', (_, check, sent, kept) => {
  expect(check(sent)).toEqual(kept)
})

// A price of 0 has the right form but is below the least of 0.01, whereas '0.001' already fails
// the pattern. The record with a `toString` of 1 has to be refused by its type, as `String` would
// throw a TypeError on it.
test.each<[string, Check<unknown>, unknown]>([
  ['a missing text', name, undefined],
  ['blanks for a text', name, '  '],
  ['a long text', name, '欧阳小小雪'],
  ['a record for a text', name, { toString: 1 }],
  ['a value that isn’t offered', is.oneOf([0, 1]), 2],
  ['yes for a choice', is.oneOf([0, 1]), true],
  ['a negative price', is.amount('价格'), '-1'],
  ['a price of nothing', is.amount('价格'), 0],
  ['a fraction of a cent', is.amount('价格'), '0.001'],
  ['a number in words', is.amount('价格'), '1e3'],
  ['a list with a broken id', is.joined(is.id), '1001,x'],
  ['broken JSON', links, '[{"objId":7}'],
  ['JSON of another shape', links, 'null'],
  ['too long a list', links, '[{"objId":1},{"objId":2},{"objId":3}]'],
  ['a script for a picture', is.file, 'javascript:alert(1)'],
  ['a picture that tells another server who looks', is.file, 'https://a.example/1.png'],
  ['a video that does so', is.video, `https://a.example/${import.meta.env.VITE_VIDEO_HOST}/1.mp4`],
  ['a month that isn’t', is.time('时间'), '2026-13-01 10:00'],
  ['a day that isn’t', is.time('时间'), '2027-02-30 10:00'],
])('refuses %s, in the user’s words', (_, check, sent) => {
  expect(() => check(sent)).toThrow(Refusal)
  // A pattern given to `toThrow` is matched against the message, so one Chinese character in it is
  // enough.
  expect(() => check(sent)).toThrow(/\p{Script=Han}/u)
})

test('a call that takes only what changes gets just that, and something at least', () => {
  const fields: { name?: string; job?: string; vipLevel?: number } = { name: '阿May', vipLevel: 3 }
  const allowed = { name, job: is.text('职位', 9) }
  const changes = checkedChanges(fields, allowed)
  expect(changes).toEqual({ name: '阿May' })
  // `vipLevel` has no check in `allowed`, so no field remains to be changed, and that is refused.
  expect(() => checkedChanges({ vipLevel: 3 } as typeof fields, allowed)).toThrow(Refusal)
  expectTypeOf(changes).toEqualTypeOf<{ name?: string; job?: string }>()
  // @ts-expect-error -- the call has no such field
  expect(() => checked(fields, { nmae: name })).toThrow(Refusal)
})
