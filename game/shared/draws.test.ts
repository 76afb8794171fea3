/*
 * Checks what a draw costs and how its groups are rolled, with a fixed time and evenly spaced
 * numbers instead of chance, so that each run gives the same result.
 */
import { expect, test } from 'vitest'
import { type DrawPrice, paymentOf, rollGroup } from './draws'

const [TICKET, DIAMONDS] = [167, 102]
const price: DrawPrice = { ticket: TICKET, gcCost: 10, tenCost: 90 }

test.each<[string, Partial<DrawPrice>, tickets: number, one: string, ten: string]>([
  ['nothing at hand', {}, 0, '102~10', '102~90'],
  ['tickets for one', {}, 1, '167~1', '102~90'],
  ['almost enough for ten', {}, 9, '167~1', '102~90'],
  ['tickets for ten', {}, 10, '167~1', '167~10'],
  ['one free by now', { freeAt: 100 }, 10, 'free', '167~10'],
  ['one free in a second', { freeAt: 101 }, 0, '102~10', '102~90'],
  ['ten free by now', { tenFreeAt: 100 }, 0, '102~10', 'free'],
])('Button, question and server agree on the price: %s', (_, free, tickets, ...expected) => {
  // Five diamonds pay for neither size, yet rows still expect 102: the price does not depend on
  // having enough.
  const has = (item: number) => (item === TICKET ? tickets : item === DIAMONDS ? 5 : 0)
  const paid = ([1, 10] as const).map((times) => {
    // With 100 as the present, `freeAt` 100 is free already and 101 is not.
    const payment = paymentOf(Object.assign({}, price, free), times, has, 100)
    return payment === 'free' ? payment : `${payment.propId}~${payment.num}`
  })
  expect(paid).toEqual(expected)
})

test('Groups come as often as their preview says', () => {
  const groups = [{ showPro: 400 }, { showPro: 5600 }, { showPro: 4000 }]
  const rolls = 10_000
  const found = groups.map(() => 0)
  // The shares add up to 10,000, so one roll from the middle of each ten-thousandth gives exact
  // counts.
  for (let n = 0; n < rolls; n++) found[groups.indexOf(rollGroup(groups, () => (n + 0.5) / rolls))]!++
  expect(found).toEqual([400, 5600, 4000])
})
