import { expect, test } from 'vitest'
import { sendThrough, service } from './service'

interface Talk {
  title: string
  likes: number
  author?: { fans: number }
  faces: string[]
  comments: { replies: number[] }[]
}
const getTalk = service('talk-service/talk').signed<void, Talk>('getTalk', {
  usual: { likes: 0, author: { fans: 0 }, faces: [], comments: [{ replies: [] }] },
})

test.each([
  ['what is missing', { title: 'a' }, { title: 'a', likes: 0, faces: [], comments: [] }],
  ['null', { likes: null, faces: null }, { likes: 0, faces: [], comments: [] }],
  [
    'text',
    { likes: '12.50', author: { fans: '7' }, faces: '["a.png"]', comments: '[{"id":1}]' },
    { likes: 12.5, author: { fans: 7 }, faces: ['a.png'], comments: [{ id: 1, replies: [] }] },
  ],
  ['no record at all', undefined, null],
])('an answer with %s is as whole as its call promises', async (_, data, read) => {
  sendThrough(async () => ({ code: 0, message: '', data }))
  expect((await getTalk()).data).toEqual(read)
})

test('people’s signatures can be read, however they are kept', async () => {
  const signed = (...texts: string[]) => texts.map((personalSignature) => ({ author: { personalSignature } }))
  sendThrough(async () => ({ code: 0, message: '', data: signed('%E5%A5%BD%E8%8C%B6', '好茶', '100%', '省50%25') }))
  const getTalks = service('talk-service/talk').signed<void, unknown>('getTalks')
  expect((await getTalks()).data).toEqual(signed('好茶', '好茶', '100%', '省50%25'))
})
