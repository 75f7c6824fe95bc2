/*
 * Enters a small world in its former shape, renews it twice and reads it back through the modules
 * that own the data, so that a renewal which isn't harmless to repeat fails in the second round.
 */
import { expect, test } from 'vitest'
import { goods, pricesOf } from '../goods-service/goods'
import { journalComments, journalLikes } from '../user-service/journal'
import { ownRecord, users } from '../user-service/users'
import { enterWorld } from '../world'
import { renewShapes } from './formerShapes'

test('a world kept from before goes on with the same prices, likes, comments and collections', () => {
  const [owner, reader] = [1001, 1002]
  // The praiseNum on the users is what marks this world as a former one; without it neither prices
  // nor likes would be converted.
  const tables: Record<string, { id: number }[]> = {
    users: [owner, reader].map((id) => ({ id, praiseNum: 20, collectNum: 3 })),
    goods: [{ id: 1, preferentialPrice: 19.9, originalPrice: 25 } as { id: number }],
    journals: [{ id: 7, praisedBy: [reader] } as { id: number }],
    journalComments: [{ id: 1, journalId: 7, userId: reader } as { id: number }],
    cardPraises: [{ id: 1, userId: reader, objUserId: owner } as { id: number }],
  }
  enterWorld({ tables })
  for (let start = 0; start < 2; start++) {
    renewShapes()
    // The stored 19.9 becomes 1990, and pricesOf gives yuan again. A second conversion would show
    // up here as 1990.
    expect(pricesOf(goods.existing(1))).toEqual({ preferentialPrice: 19.9, originalPrice: 25 })
    expect([journalLikes.count({ id: 7 }), journalLikes.has({ id: 7 }, { id: reader })]).toEqual([1, 1])
    expect(journalComments.count({ id: 7 })).toBe(1)
    // One of the 20 likes is the reader's own; the other 19 are kept as strangers'.
    expect(ownRecord(users.existing(owner))).toMatchObject({ praiseNum: 20, collectNum: 3 })
  }
})
