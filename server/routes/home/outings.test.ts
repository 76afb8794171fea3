/*
 * Checks outings with partners: what they bring, when they cook afterwards, and what is charged or
 * spared on a refusal. Each test starts with nobody met, one empty place to cook, 100 diamonds and
 * a high enough patron rank, then uses meet to make one partner known.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { partnerExpItem } from '../../../game/shared/growth/ids'
import { npcPartnerLv } from '../../../game/shared/growth/rows/partner'
import { PropId } from '../../../game/shared/propIds'
import { enterGame, type GrowthTest } from '../../testing/growth'

const HAN_YAN = 1001

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
  game.grow(60, { pos: 1, vip: 2, cookNum: 1, gc: 100 })
  // Zero intimacy and level in all records means that nobody has been met.
  for (const partner of game.player.partner) Object.assign(partner, { af: 0, lv: 0 })
  game.player.cooks = []
})
afterEach(() => game.close())

const meet = (af = 10, lv = 1) =>
  Object.assign(game.player.partner.find(({ cId }) => cId === HAN_YAN)!, { af, lv })

test('whoever comes along brings something to learn by, and cooks where a fire is free', async () => {
  expect((await game.ask('nfa.k', { quick: 0 })).s).toBe(1)
  meet()
  const before = game.owned(partnerExpItem(HAN_YAN))
  // At level 1 she brings two thirds of what the first level step needs, rounded up.
  const num = Math.ceil((npcPartnerLv[HAN_YAN]!.lv[0]!.exp * 2) / 3)
  const [outing] = (await game.ask('nfa.k', { quick: 0 })).npcs
  expect(outing).toEqual({ npc: HAN_YAN, propId: partnerExpItem(HAN_YAN), num, time: 600 })
  expect([game.owned(partnerExpItem(HAN_YAN)) - before, game.player.cooks.length]).toEqual([num, 1])
  const [next] = (await game.ask('nfa.k', { quick: 0 })).npcs
  // The only place is now in use; the outing still succeeds, but without a cooking time.
  expect([next.time, game.player.cooks.length]).toEqual([undefined, 1])
})

test('all at once nobody cooks, and it takes a patron and points', async () => {
  // Level 50 has no next step, so she brings two general notes, item 963, and not her own learning
  // item.
  meet(10, 50)
  game.player.i.invitePoint.point = 2
  const { npcs } = await game.ask('nfa.k', { quick: 1 })
  expect(npcs).toEqual([1, 2].map(() => ({ npc: HAN_YAN, propId: 963, num: 2 })))
  // No points are left, yet at least one is always asked for, so the second call fails with 1054.
  expect([game.player.cooks, (await game.ask('nfa.k', { quick: 1 })).s]).toEqual([[], 1054])
  game.player.i.vip = 1
  game.player.i.invitePoint.point = 2
  // The patron rank is checked before the points are taken, so both remain.
  expect([(await game.ask('nfa.k', { quick: 1 })).s, game.player.i.invitePoint.point]).toEqual([1, 2])
})

test('an outing with the one of his choice costs a card or diamonds, and nothing where she could not cook', async () => {
  meet(250)
  const [card, diamonds] = [
    { cId: HAN_YAN, type: 1 },
    { cId: HAN_YAN, type: 2 },
  ]
  expect((await game.ask('nfa.j', { cId: 1002, type: 2 })).s).toBe(1)
  expect((await game.ask('nfa.j', card)).s).toBe(1054)
  expect((await game.ask('nfa.j', diamonds)).npcs[0].time).toBeGreaterThan(0)
  // At intimacy 250 the outing costs 25 diamonds.
  expect(game.owned(PropId.gc)).toBe(75)
  game.have(PropId.inviteUseItem, 1)
  // Her first dish fills the only place, so both ways of paying are refused and neither card nor
  // diamonds are lost.
  expect([(await game.ask('nfa.j', card)).s, (await game.ask('nfa.j', diamonds)).s]).toEqual([1, 1])
  expect([game.owned(PropId.gc), game.owned(PropId.inviteUseItem)]).toEqual([75, 1])
})
