/*
 * Tests the card draws both through requests and by calling drawCards directly, which skips the
 * checks of the route. Each test gets a new game with a player of level 60 in one sect and 100,000
 * diamonds, enough for a test to ignore the price unless it lowers them itself. Tiers count from 1
 * and the player's draw states from 0, hence the many places with id - 1.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { paymentOf } from '../../game/shared/draws'
import { cardPrice, cardTicket } from '../../game/shared/growth/cardDraws'
import { cardDraw } from '../../game/shared/growth/rows/cardDraw'
import { item } from '../../game/shared/growth/rows/item'
import { DAY } from '../../game/shared/time'
import { drawCards } from '../features/cardDraws'
import { enterGame, type GrowthTest } from '../testing/growth'

const [DIAMONDS, GIFT] = [102, 124]
const SECT = 2

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
  game.grow(60, { group: SECT })
  game.player.i.mainTask.id = 100
  game.have(DIAMONDS, 100_000)
})
afterEach(() => game.close())

const draw = (times: number, qlty: number, more = {}) => game.ask('cdn.c', { times, qlty, ...more })

// Goes through the counts of tickets around the prices, both sizes, free or not, and each tier,
// and compares the price worked out with the client's shared functions with the real loss.
test('what the button shows is what the bag loses, be it free, tickets or diamonds', async () => {
  const { player } = game
  const { seconds } = game.test.server.clock
  for (const tickets of [0, 1, 9, 10, 12])
    for (const times of [1, 10] as const)
      for (const isFree of [true, false])
        for (const row of Object.values(cardDraw)) {
          const freeCd = isFree ? seconds : seconds + 100
          // -1 stands for a tier without free draws of ten; any other value is the second from
          // which one is due.
          const tenFreeCd = row.tenfreeCd ? freeCd : -1
          Object.assign(player.cardDraws[row.id - 1]!, { freeTimes: 1, freeCd, tenFreeCd })
          const ticket = cardTicket(row.id)
          game.have(ticket, tickets)
          // Worked out before the request, because the draw changes both the bag and the free
          // times it depends on.
          const shown = paymentOf(
            cardPrice(row, player.cardDraws[row.id - 1]!),
            times,
            (id) => game.owned(id),
            seconds,
          )
          const before = [ticket, DIAMONDS].map((id) => game.owned(id))
          expect((await draw(times, row.id)).s).toBe(0)
          const lost = [ticket, DIAMONDS].map((id, at) => before[at]! - game.owned(id))
          // A price names one item and one number, so of tickets and diamonds at least one has to
          // remain as it was.
          const asked = (id: number) => (shown !== 'free' && shown.propId === id ? shown.num : 0)
          expect(lost, `${tickets} ${times} ${isFree} ${row.id}`).toEqual([asked(ticket), asked(DIAMONDS)])
        }
})

test('a draw whose answer was lost is not paid again, and tells the same cards', async () => {
  // Puts the free draw of ten out of reach, so that the request has to be paid and a second
  // payment would show.
  game.player.cardDraws[0]!.tenFreeCd = game.test.server.clock.seconds + 100
  const before = game.owned(DIAMONDS)
  await game.loseAnswer('cdn.c', { times: 10, qlty: 1, once: 7 })
  // The same once marks this as a repeat. It has to bring the ten cards while the loss stays at
  // 90, not 180.
  const { award } = await draw(10, 1, { once: 7 })
  expect(award).toHaveLength(10)
  expect(before - game.owned(DIAMONDS)).toBe(90)
})

test('nothing is drawn for wrong sizes, closed tiers and too few diamonds', async () => {
  for (const [times, qlty] of [
    [2, 1],
    [1, 4],
    [0, 0],
  ] as const)
    expect((await draw(times, qlty)).s).toBe(100)
  // Neither nine tickets nor 269 diamonds are enough for ten draws of this tier.
  game.have(cardTicket(2), 9)
  game.player.i.gc = 269
  expect((await draw(10, 2)).s).toBe(1011)
  game.grow(19, { mlv: 19 })
  expect((await draw(1, 2)).s).toBe(1)
  // The counter of draws doesn't even exist yet, so none of the refused requests has got as far as
  // counting.
  expect(game.player.counts.chouka).toBeUndefined()
})

test('free draws come again: some after minutes, others with the day and the week', async () => {
  const { clock } = game.test.server
  const free = () => game.player.cardDraws.map(({ freeTimes }) => freeTimes)
  const isDue = (tier: number) => game.player.cardDraws[tier - 1]!.freeCd <= clock.seconds
  for (const tier of [1, 2, 3]) await draw(1, tier)
  // The first tier had five free draws and has four left; the others had one each.
  expect(free()).toEqual([4, 0, 0])
  expect([1, 2, 3].map(isDue)).toEqual([false, false, false])
  // The countdown of the client may end a little earlier.
  clock.advance(598_000)
  const before = game.owned(DIAMONDS)
  await draw(1, 1)
  expect([free()[0], game.owned(DIAMONDS)]).toEqual([3, before])
  clock.advance(DAY * 1000)
  await game.ask('u.c')
  // Looks at the tiers renewed by the day; the third is compared after seven more days.
  expect(free().slice(0, 2)).toEqual([5, 1])
  clock.advance(7 * DAY * 1000)
  await game.ask('u.c')
  expect([free(), [1, 2, 3].map(isDue)]).toEqual([
    [5, 1, 1],
    [true, true, true],
  ])
})

test('every tenth draw of the best tier brings its gift', async () => {
  const gifts: number[] = []
  // The running totals are 1, 2, 12, 13, 14 and 24, so the tenth and the twentieth draw fall into
  // the two draws of ten.
  for (const times of [1, 1, 10, 1, 1, 10] as const) {
    const { award1 } = drawCards(game.player, cardDraw[3]!, times, 0)
    gifts.push(award1.reduce((sum, { propId, num }) => sum + (propId === GIFT ? num : 0), 0))
  }
  expect(gifts).toEqual([0, 0, 1, 0, 0, 1])
  // After 24 draws six are missing until the thirtieth: the field counts down to the next gift.
  expect(game.player.cardDraws[2]!.tlNum).toBe(6)
})

test('cards are of the tier, and most of them of the colour that their art takes', () => {
  const { player } = game
  game.have(cardTicket(2), 100_000)
  const taken = new Map(Object.entries(player.i.cards).map(([at, { lv }]) => [Number(at), lv]))
  // All arts have the same level to begin with, so the colour favoured below is one and the same
  // for all of them.
  expect(new Set(taken.values()).size).toBe(1)
  const found: Record<number, number> = {}
  for (let n = 0; n < 10_000; n++)
    for (const { propId } of drawCards(player, cardDraw[2]!, 10, 0).award) {
      // The thousands of a card's id are its sect, so 2000 to 2999 belong to sect 2.
      expect(Math.floor(propId / 1000)).toBe(SECT)
      const { quality } = item[propId]!
      found[quality] = (found[quality] ?? 0) + 1
    }
  expect(Object.keys(found)).toEqual(['2', '3', '4', '5', '6'])
  const [most, ...others] = Object.values(found).sort((a, b) => b - a)
  // Six of seven cards take the favoured colour and the seventh is spread evenly over all five:
  // 6/7 + 1/35 for the favoured one, 1/35 for each of the other four, together 1.
  expect(most! / 100_000).toBeCloseTo(6 / 7 + 1 / 35, 1)
  for (const number of others) expect(number / 100_000).toBeCloseTo(1 / 35, 2)
})

test('the shop badge asks for what the nearest next level of an art lacks', async () => {
  const { cards } = game.player.i
  for (const art of Object.values(cards)) Object.assign(art, { lv: 20, num: 0 })
  // The one art that already has a card is the nearest to its next level and lacks eight more.
  cards[3]!.num = 1
  await game.ask('u.c')
  expect(game.player.i.cardShopCost).toBe(8)
})
