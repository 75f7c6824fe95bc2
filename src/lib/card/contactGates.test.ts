/*
 * Checks which contact fields a viewer gets for each combination of the owner's setting and the
 * state of the exchange.
 */
import { expect, test } from 'vitest'
import type { UserCard } from '@/api/records/people'
import { readable } from './contactGates'

/**
 * The empty signature shows that masking leaves an empty field empty, so strangers don't take it
 * for something hidden.
 */
const contacts = { phone: '13800000001', email: 'lin@tea.cn', personalSignature: '' }
const mask = '陌生人不可见'

test.each([
  ['strangers', { isStrangerVisible: 1, isCardExchangeState: 0 }, { phone: mask, email: mask, personalSignature: '' }],
  ['whoever has exchanged cards', { isStrangerVisible: 1, isCardExchangeState: 1 }, contacts],
  ['everybody where the owner hides nothing', { isStrangerVisible: 0, isCardExchangeState: -1 }, contacts],
])('what %s read of a card, and share', (_, states, read) =>
  expect(readable({ ...contacts, ...states } as UserCard)).toMatchObject(read),
)
