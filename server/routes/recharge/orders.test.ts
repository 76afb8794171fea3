import { afterEach, beforeEach, expect, test } from 'vitest'
import { PropId } from '../../../game/shared/propIds'
import { goods } from '../../../game/shared/purchases'
import { ZONE } from '../../clock'
import { control } from '../../control'
import { enterGame, type GrowthTest } from '../../testing/growth'
import { mondayOf } from '../../world/calendar'

/** Ingots, cards, and packs of the day, the week and the month. */
const always = [1, 2, 7, 8, 9]
/** Packs by the goods that pay for them, where the good alone does not say. */
const packs: Record<number, number> = { 22: 504, 61: 3, 62: 4, 71: 13, 72: 14, 81: 23 }

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
})
afterEach(() => game.close())

const pay = async (id: number, more: object = {}) =>
  (await game.ask('pay.b', { id, gId: packs[id] ?? 0, ...more })).s

test('what is not offered cannot be paid for, by vouchers or money', async () => {
  game.have(PropId.voucher, 1000)
  for (const { id, type } of goods) {
    if (always.includes(type)) continue
    const order = await game.ask('pay.c', { id, giftId: packs[id], channel: 'peltra', currency: 'CNY' })
    expect([id, await pay(id), order.s, order.payData]).toEqual([id, 1, 1, undefined])
  }
  expect(game.owned(PropId.voucher)).toBe(1000)
})

test('price and good are the server’s own, and two taps with money for one bring one', async () => {
  // A Friday, when the shop sells for money too.
  control(game.test.server, { clock: { now: (mondayOf(2980, ZONE) + 4.5 * 86_400) * 1000, speed: 0 } })
  control(game.test.server, { calendar: true })
  await game.ask('u.i')
  game.grow(60)
  const sold: number[] = []
  for (const { id, yuan } of goods) {
    game.have(PropId.voucher, yuan)
    const wishes = { price: 0, need: 1, vipExp: 0, num: 99_999 }
    const answers = await Promise.all([pay(id, wishes), pay(id, wishes)])
    if (answers.includes(0)) sold.push(id)
    expect([id, answers.filter((s) => s === 0).length <= 1]).toEqual([id, true])
    expect([id, game.owned(PropId.voucher)]).toEqual([id, answers.includes(0) ? 0 : yuan])
  }
  // Of the timed ones a level brings one group; competitions sell on days of their own.
  const ways = sold.map((id) => goods.find((good) => good.id === id)!.type)
  expect([...new Set(ways)].sort((a, b) => a - b)).toEqual([1, 2, 3, 6, 7, 8, 9, 10, 11])
  game.have(PropId.voucher, 1000)
  // Neither a dear pack for the price of a cheap one, nor one of another shop.
  for (const gId of [13, 23, 504, 99]) expect([gId, await pay(61, { gId })]).toEqual([gId, 1])
})
