/*
 * Follows a partner from the first meeting through letters, lessons, gifts and keepsakes to her
 * place at home. Each test begins with all partners unmet, which is a record with intimacy and
 * level 0. Most steps go through the routes, but the long run of journeys and the keepsakes call
 * travel and give directly, the former with seeded dice so that its counts repeat.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { FIRST_MEETING, partnerExpItem, partnerInvitation } from '../../../game/shared/growth/ids'
import { groupNewTravel } from '../../../game/shared/growth/rows/travel'
import { enterGame, type GrowthTest } from '../../testing/growth'
import { seeded } from '../../testing/life'
import { give } from '../../world/holdings'
import { travel } from './travel'

const [HAN_YAN, SHU_YING, LU_XI] = [1001, 1002, 1003]
const KEEPSAKE = 508

let game: GrowthTest
beforeEach(async () => {
  game = await enterGame()
  game.grow(40, { pos: 1, vip: 2 })
  for (const partner of game.player.partner) Object.assign(partner, { af: 0, lv: 0 })
})
afterEach(() => game.close())

const partner = (cId: number) => game.player.partner.find((each) => each.cId === cId)!
const points = () => game.player.i.tourPoint.point

test('the first journey of all leads to her who waits for everybody', async () => {
  const before = points()
  const { awds } = await game.ask('nfa.a', { quick: 0 })
  expect(awds).toEqual([{ npc: HAN_YAN, buildingId: 1, eventId: FIRST_MEETING }])
  // A meeting sets intimacy 10 and level 1, and the journey costs one point.
  expect([partner(HAN_YAN), before - points()]).toEqual([{ cId: HAN_YAN, af: 10, lv: 1 }, 1])
})

test('patrons spend all points at once, and nobody travels without one', async () => {
  game.player.i.tourPoint.point = 4
  expect((await game.ask('nfa.a', { quick: 1 })).awds).toHaveLength(4)
  // Even without points one journey is asked for, so the charge fails and is not passed over as
  // zero journeys.
  expect((await game.ask('nfa.a', { quick: 0 })).s).toBe(1054)
  game.player.i.tourPoint.point = 4
  game.player.i.vip = 1
  // The refusal for rank comes before the charge, so all four points remain.
  expect([(await game.ask('nfa.a', { quick: 1 })).s, points()]).toEqual([1, 4])
})

test('what a journey brings is told as the table tells it, and belongs to the player', () => {
  const { player } = game
  const dice = seeded(3)
  // Brings the seeded whole numbers into the range from 0 up to but not including 1, as
  // Math.random gives them.
  const random = () => dice(1_000_000) / 1_000_000
  const kinds = { met: 0, closer: 0, threads: 0, found: 0 }
  player.i.pos = 4
  for (let n = 0; n < 400; n++) {
    const threads = player.i.hc
    const gain = travel(player, random)
    const row = groupNewTravel[gain.eventId]!
    // A find names a thing and a meeting does not, which tells the two apart.
    if (gain.propId) {
      kinds.found++
      expect(row.eventAwards).toContainEqual(expect.objectContaining({ propId: gain.propId, num: gain.num }))
      expect(game.owned(gain.propId)).toBeGreaterThanOrEqual(gain.num!)
      continue
    }
    expect(
      row.npcAwards.some(({ npc, buildingId }) => npc === gain.npc && buildingId === gain.buildingId),
    ).toBe(true)
    // Threads must have reached the player's own count, not just the reply.
    if (gain.toHc) expect(player.i.hc - threads).toBe(gain.toHc)
    kinds[gain.toHc ? 'threads' : gain.num ? 'closer' : 'met']++
  }
  // Whom only higher ranks meet is not among them.
  expect(kinds.met).toBe(2)
  expect(player.partner.filter(({ af }) => af > 0).map(({ cId }) => cId)).toEqual([HAN_YAN, SHU_YING])
  // Intimacy grows by 5 only while it is below 10 * (lv + 5). At level 1 that limit is 60, so the
  // last step starts below 60 and ends below 65.
  for (const { af, lv } of player.partner) expect(af).toBeLessThan(10 * (lv + 5) + 5)
  // Once nobody new is left, the low rolls go to friends too, so 65 in 100 journeys meet people
  // and 35 find things. The check allows a gap of less than 0.05.
  expect(kinds.found / 400).toBeCloseTo(0.35, 1)
  // About 260 of the 400 journeys meet somebody, but each of the two friends needs just ten steps
  // from 10 to 60; after that every meeting gives threads.
  expect(kinds.threads).toBeGreaterThan(100)
})

test('letters win over whom they are from: each once, and all of a list or none', async () => {
  game.have(partnerInvitation(SHU_YING), 2)
  const ids = [partnerInvitation(SHU_YING), partnerInvitation(LU_XI)]
  expect((await game.ask('nfa.o', { ids })).s).toBe(1054)
  // The first letter was good and the second not owned, yet nothing has changed. The route takes
  // letters one by one, so this relies on a refused call being undone as a whole.
  expect([partner(SHU_YING).af, game.owned(ids[0]!)]).toEqual([0, 2])
  game.have(ids[1]!, 1)
  await game.ask('nfa.o', { ids })
  expect([partner(SHU_YING), partner(LU_XI).af]).toEqual([{ cId: SHU_YING, af: 10, lv: 1 }, 20])
  expect((await game.ask('nfa.o', { id: ids[0] })).s).toBe(1)
  // She is already won over, so another letter is refused and kept.
  expect(game.owned(ids[0]!)).toBe(1)
})

test('whoever was met learns, gets gifts and comes home with the player', async () => {
  // Starts her learning item from zero, so that the later counts come from the exchange alone.
  game.have(partnerExpItem(HAN_YAN), 0)
  game.have(937, 3)
  for (const [route, more] of [
    ['nfa.d', {}],
    ['nfa.b', { itemId: 937, num: 1 }],
    ['nfa.m', {}],
  ] as const)
    expect((await game.ask(route, { cId: HAN_YAN, ...more })).s, route).toBe(1)
  Object.assign(partner(HAN_YAN), { af: 10, lv: 1 })

  game.have(963, 3)
  const swap = { id: 963, tId: partnerExpItem(HAN_YAN), num: 2 }
  expect((await game.ask('nfa.n', { ...swap, tId: partnerExpItem(LU_XI) })).s).toBe(1)
  // A negative number is stopped by the range check, with a code of its own; it must not turn the
  // exchange around.
  expect((await game.ask('nfa.n', { ...swap, num: -2 })).s).toBe(100)
  expect((await game.ask('nfa.n', swap)).awds).toEqual([{ propId: partnerExpItem(HAN_YAN), num: 2 }])
  await game.ask('nfa.d', { cId: HAN_YAN })
  // Two notes became two learning items, which just paid for level 2; one of the three notes is
  // left.
  expect([partner(HAN_YAN).lv, game.owned(partnerExpItem(HAN_YAN)), game.owned(963)]).toEqual([2, 0, 1])
  expect((await game.ask('nfa.d', { cId: HAN_YAN })).s).toBe(1054)

  await game.ask('nfa.b', { cId: HAN_YAN, itemId: 937, num: 1 })
  expect((await game.ask('nfa.b', { cId: HAN_YAN, itemId: 963, num: 1 })).s).toBe(1)
  await game.ask('nfa.m', { cId: HAN_YAN })
  // One gift raised the intimacy from 10 to 15, and two of three gifts remain.
  expect([partner(HAN_YAN).af, game.owned(937), game.player.i.npcWife]).toEqual([15, 2, HAN_YAN])
})

test('a keepsake brings her along the first time, and later what she learns by', () => {
  expect(give(game.player, [{ propId: KEEPSAKE, num: 1 }])).toEqual([{ propId: KEEPSAKE, num: 1, isNew: 1 }])
  expect(partner(HAN_YAN).lv).toBe(1)
  const before = game.owned(partnerExpItem(HAN_YAN))
  // She is known by now, so each further keepsake turns into five of her learning items: two give
  // ten.
  expect(give(game.player, [{ propId: KEEPSAKE, num: 2 }])).toEqual([
    { propId: KEEPSAKE, num: 2, toId: partnerExpItem(HAN_YAN), toNum: 10, tranNum: 2 },
  ])
  expect(game.owned(partnerExpItem(HAN_YAN)) - before).toBe(10)
})
