/*
 * Checks who gets a head in a fight, in what order, and where the heads stand. Each case starts
 * from one quiet default scene and overrides just the fields it is about, then mostly compares the
 * ids that come back. The order of those ids matters, as it is the order of the places. No screen
 * or server is needed, since the choice depends on its input alone.
 */
import { expect, test } from 'vitest'
import { FightType, FightHeadType as Kind } from '../../shared/fight'
import type { Fighter } from '../fighter'
import { chooseFighters, type RosterInput } from './chooseFighters'
import { gridPlace, peoplePlace } from './slots'

const me = 1000

const input = (scene: Partial<RosterInput>): RosterInput => ({
  type: FightType.worldboss,
  ps: [],
  ms: [],
  own: { id: me, uId: me, target: 0, guild: 0, name: '沈', role: null },
  isCross: false,
  fightsPlayers: true,
  slots: 15,
  perched: 0,
  free: 0,
  splitsGuild: false,
  hunted: 0,
  picked: {},
  showsCarts: true,
  lastCart: 0,
  redKill: 99,
  now: 1000,
  questFighters: [],
  isTopBoss: ({ type }) => type === Kind.Boss,
  ...scene,
})

/**
 * Strength equals the id unless given, so among players with nothing else to tell them apart the
 * higher id shows first.
 */
const player = (id: number, fields: Partial<Fighter> = {}): Fighter => ({
  id,
  uId: id,
  type: Kind.Player,
  hp: 9,
  fp: id,
  ...fields,
})
const players = (count: number, from: number, fields?: Partial<Fighter>) =>
  Array.from({ length: count }, (_, i) => player(from + i, fields))
const monster = (id: number, fields: Partial<Fighter> = {}): Fighter => ({
  id,
  type: Kind.Monster,
  cId: 5021,
  hp: 9,
  ...fields,
})
const ids = (roles: Fighter[]) => roles.map(({ id }) => id)
const show = (scene: Partial<RosterInput>) => ids(chooseFighters(input(scene)).shown)

test('who matters to the player shows before the strong, and the fallen only where places are left', () => {
  const ps = [
    player(2001, { hp: 0, fp: 9999 }),
    player(2002, { kill: 100 }),
    player(2003, { target: me }),
    player(2004, { fp: 5000 }),
    player(2005, { target: me }),
    player(2006),
  ]
  // The boss is after 2006, which makes that player the owner and puts him ahead of those who
  // attack the player.
  const ms = [monster(1), monster(2, { type: Kind.Boss, target: 2006 })]
  const all = chooseFighters(input({ ps, ms }))
  // Boss, monster, owner, the attackers with the newest first, then 2002, whose 100 kills exceed
  // 99, then 2004 by strength. 2001 is the strongest but has fallen and comes last.
  expect(ids(all.shown)).toEqual([2, 1, 2006, 2005, 2003, 2002, 2004, 2001])
  expect(ids(all.ps)).toEqual([2002, 2003, 2004, 2005, 2006, 2001])
  expect([all.owner?.id, all.targets.get(2005), all.playerMax]).toEqual([2006, me, 14])
  // The boss takes no slot. The monster takes one of five, four players fit, and 2004 is the first
  // to drop out.
  expect(show({ ps, ms, slots: 5 })).toEqual([2, 1, 2006, 2005, 2003, 2002])
})

test('the own guild has places of its own, which others take while nobody needs them', () => {
  const own = { ...input({}).own, guild: 7 }
  // Two people stand in their row.
  const split = { own, free: 3, splitsGuild: true }
  const mates = players(10, 2000, { guild: 7 })
  const others = players(20, 3000)
  const full = chooseFighters(input({ ...split, ps: [...mates, ...others] }))
  // 15 slots and 3 free places make 18. The guild is kept 3 + 5 = 8 of them, so two of its ten
  // drop out and the others get 10.
  expect([full.shown.length, full.shown.filter(({ guild }) => guild === 7).length]).toEqual([18, 8])
  // Strangers may use the five kept slots but not the three places among the people: 18 - 3 = 15.
  expect(show({ ...split, ps: others })).toHaveLength(15)
  // The fallen never lie on the people.
  const fallen = players(20, 4000, { hp: 0 })
  expect(show({ ...split, ps: fallen })).toHaveLength(15)
  // Twenty strangers fill the 15 slots and the rest are skipped; three of the five fallen mates
  // then take the free places.
  expect(show({ ...split, ps: [...fallen, ...players(5, 5000, { hp: 0, guild: 7 })] })).toHaveLength(18)
  expect(show({ ps: fallen, perched: 3 })).toHaveLength(12)
})

test('more than there is room for ends all the same, monsters first', () => {
  const ms = Array.from({ length: 20 }, (_, i) => monster(i + 1))
  const own = { ...input({}).own, guild: 7, target: 2001 }
  // Twenty monsters exceed both 15 and 18 places, so even the player's target finds no room and
  // the list is cut at the limit.
  for (const free of [0, 3]) {
    const crowd = { ms, own, ps: players(9, 2000, { guild: 7 }), free, splitsGuild: true }
    const all = chooseFighters(input(crowd))
    expect([all.shown.length, all.playerMax, all.isCrowded]).toEqual([15 + free, 0, true])
    expect(all.shown.every(({ type }) => type === Kind.Monster)).toBe(true)
  }
})

test('beside the own cart one more shows: the chosen one, or the one least robbed', () => {
  const cart = (id: number, beSnatchCount: number, escortTime = 2000, cId = id) =>
    monster(id, { type: Kind.Biaoche, cId, beSnatchCount, escortTime })
  const ms = [cart(1, 3), cart(2, 1), cart(3, 5), cart(4, 0, 1060), cart(5, 4, 2000, me)]
  const own = { ...input({}).own }
  // The own cart comes first. Cart 4 was never robbed, but its escort ends in 1060 - 1000 = 60
  // seconds, and more than 60 are needed. Of the others, cart 2 has lost least.
  expect(show({ ms })).toEqual([5, 2])
  expect(show({ ms, picked: { [Kind.Biaoche]: ms[0] } })).toEqual([5, 1])
  // Being the target outweighs the robberies: cart 3 ranks 10000 + 5, cart 2 ranks 10000 + 1000 +
  // 1, and the lower number wins.
  expect(show({ ms, own: { ...own, target: 3 } })).toEqual([5, 3])
  expect(show({ ms, showsCarts: false })).toEqual([])
  expect(show({ ms, fightsPlayers: false })).toEqual([])
  // Its owner comes to its aid.
  const ps = players(20, 10)
  // Player 10 is the weakest of twenty and the cart leaves 14 places, so by strength alone he
  // would be missing.
  expect(show({ ms: [cart(1, 0, 2000, 10)], ps, own: { ...own, target: 1 } })).toContain(10)
})

test('a seat shows while nobody else stands for it', () => {
  const shows = (holder: number, ps = [player(7)]) =>
    show({ ms: [monster(1, { type: Kind.PickCrossThread, holder })], ps }).includes(1)
  // Free, held by the player himself, held by somebody absent, held by a standing player, held by
  // a fallen one: the fourth alone hides the seat.
  expect([shows(0), shows(me), shows(8), shows(7), shows(7, [player(7, { hp: 0 })])]).toEqual([
    true,
    true,
    true,
    false,
    true,
  ])
})

test('an owner is named as the kind of scene needs it', () => {
  const owner = (type: FightType, target: number, isCross = false) => {
    const own = { ...input({}).own, sId: 26, guild: 7, role: { name: '蒙面侠', guildName: '听雨' } }
    const ms = [monster(1, { type: Kind.Boss, target })]
    const { owner: found, records } = chooseFighters(input({ type, ms, own, isCross, ps: [player(5)] }))
    return [found?.id, records.get(me)]
  }
  expect(owner(FightType.dailyBoss, me, true)).toEqual([
    me,
    { id: me, group: undefined, name: '蒙面侠', guildName: '听雨', sId: 26, guild: 7 },
  ])
  // The player's own record is made even when somebody else is the owner, here under his plain
  // name.
  expect(owner(FightType.worldboss, 5)).toEqual([5, expect.objectContaining({ name: '沈', sId: 26 })])
  expect(owner(FightType.worldboss, 0)[0]).toBeUndefined()
})

test('rows of five, and below them the people from the right', () => {
  const at = ({ x, y }: { x: number; y: number }) => [x, y]
  // Slots count from 0, so 4 and 9 end a row and 10 starts the third; x runs from -455 to 465.
  expect([0, 4, 9, 10, 15].map((slot) => at(gridPlace(slot)))).toEqual([
    [-455, 252],
    [465, 252],
    [465, 466],
    [-455, 740],
    [-455, 954],
  ])
  // Slot 0 is at the right end and 4 at the left. Slot 5 goes on one row higher, at 740, the
  // height of grid slots 10 to 14.
  expect([0, 4, 5, 9].map((slot) => at(peoplePlace(slot, 15)))).toEqual([
    [465, 1014],
    [-455, 1014],
    [465, 740],
    [-455, 740],
  ])
})
