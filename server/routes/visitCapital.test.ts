/*
 * Plays the palace and its cross-server twin through requests, with both rounds opened by hand and
 * a player of level 60. The tests run in order on one player, and each sets the tickets or ingots
 * it depends on.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { SWEEP_FROM, SWEEP_PRICE, VISIT_TIME } from '../../game/shared/events/palace'
import { PropId } from '../../game/shared/propIds'
import { control } from '../control'
import { enterGame, type GrowthTest } from '../testing/growth'

let game: GrowthTest

beforeAll(async () => {
  game = await enterGame()
  game.grow(60)
  const now = game.test.server.clock.seconds
  const round = { idx: now, cId: 1, start: now, end: now + 7200, awardEnd: now + 9000 }
  control(game.test.server, {
    activities: ['palace', 'crossPalace'].map((id) => ({ ...round, id })),
  })
})
afterAll(() => game.close())

const message = async (route: string, params: object = {}) => (await game.ask(route, params)).msg

test('a visit costs a ticket, goes on under another name, and ends once', async () => {
  const { player, test: played } = game
  game.have(PropId.vCticket, 0)
  // Without a ticket no visit starts. With two, one is spent, and the second start is refused
  // without taking the other.
  expect(await message('ac.pb')).toBeDefined()
  game.have(PropId.vCticket, 2)
  expect(await game.ask('ac.pa')).toMatchObject({ expire: 0, accomplish: 0, gifts: {} })
  await game.ask('ac.pb')
  expect(await message('ac.pb')).toBe('夜探已经开始')
  expect(game.owned(PropId.vCticket)).toBe(1)
  // One name for each refusal: empty, broken percent encoding, a forbidden sign, and seven letters
  // where six are allowed.
  for (const name of ['', '%E0%A4%A', encodeURIComponent('a@b'), encodeURIComponent('一二三四五六七')])
    expect(await message('ac.pc', { name })).toBeDefined()
  await game.ask('ac.pc', { name: encodeURIComponent('小李子') })
  expect(player.palace.name).toBe('小李子')

  // Thirty ingots pay for exactly two new disguises, and a third is refused. Each draw must differ
  // from the one before.
  player.i.gc = 30
  const drawn = [player.palace.buff]
  for (let n = 0; n < 2; n++) {
    await game.ask('ac.pd')
    drawn.push(player.palace.buff)
  }
  expect(player.i.gc).toBe(0)
  expect(drawn[1]).not.toBe(drawn[0])
  expect(drawn[2]).not.toBe(drawn[1])
  expect(await message('ac.pd')).toBe('元宝不足')

  const { s } = await game.ask('m.a', { name: 'palace', cId: 10000101 })
  expect(s).toBe(0)
  played.server.clock.advance(VISIT_TIME * 1000)
  played.server.host.goOn()
  // The visit has ended because its time ran out, not by request. Ending it again is still
  // answered without an error.
  expect(player.palace).toMatchObject({ expire: 0, progress: 0 })
  expect((await game.ask('ac.pf')).s).toBe(0)
  expect(await message('m.a', { name: 'palace', cId: 10000102 })).toBeDefined()
})

test('who has been there often enough may pay for a visit instead', async () => {
  game.have(PropId.vCticket, 1)
  game.player.i.gc = SWEEP_PRICE
  expect(await message('ac.cpe')).toBe('夜探次数不足')
  // Sets the number of finished visits straight to the threshold instead of playing them.
  game.player.crossPalace.accomplish = SWEEP_FROM
  const { awds } = await game.ask('ac.cpe')
  expect(awds.length).toBeGreaterThan(3)
  expect([game.owned(PropId.vCticket), game.player.counts.crossPalaceExp]).toEqual([0, expect.any(Number)])
  // The first sweep took the only ticket, so this one fails for want of an item, no longer for too
  // few visits.
  expect(await message('ac.cpe')).toBe('物品数量不足')
})

test('servers that meet share their stages', async () => {
  const { l, t } = await game.ask('cr.a', { name: 'crossPalace' })
  expect([l.length, l[0], typeof t]).toEqual([
    5,
    { id: 10000201, gId: 1, h: expect.any(String), p: expect.any(String) },
    'string',
  ])
})
