/*
 * Pins down the rules behind a head: how records merge, what a changed fighter hides, when the
 * next end comes, which colour the bar has and how power fills the charges. A few table rows are
 * set once before all tests for the merges to read. The remaining rules get plain objects and a
 * fixed time, so they depend on no clock.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { playAs, setTable } from '../../../core/testing'
import { FightHeadType as Kind } from '../../../shared/fight'
import type { Fighter } from '../../fighter'
import { barColour, type Relation } from './barColour'
import { nextEnd } from './ends'
import { mergeRecord, rowFor } from './mergeRecord'
import { powerSegments } from './powerSegments'

// Empty modules take the place of the network ones, so importing the rules does not load the real
// ones.
vi.mock('../../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../../engine/net/httpRequest', () => ({}))

beforeAll(() => {
  playAs({ uId: 5 })
  setTable('monster', { 137: { id: 137, name: '赤练', lv: 60, icon: 4, hp: 900 } })
  setTable('escort', { 2: { id: 2, icon: 234 } })
  setTable('visit_capital_buff', { 3: { icon: 77, cShow: 101004 } })
  setTable('item', { 101004: { quality: 6 } })
})

/**
 * The same two steps as in setUserInfo: the row is looked up from the update alone, not from the
 * stored record.
 */
const merge = (stored: Partial<Fighter> | null, update: Partial<Fighter>) =>
  mergeRecord(stored as Fighter | null, update, rowFor(update))

test('an update wins over its row, and the row over what was known; without a kind no row is read', () => {
  // The hit points go from 1 over the row's 900 to the update's 300. No maximum is given anywhere,
  // so it is taken from the merged 300 and not from the row.
  const fighter = merge({ name: '蒙面人', hp: 1, target: 9 }, { type: Kind.Boss, cId: 137, id: 4, hp: 300 })
  expect(fighter).toMatchObject({
    id: 4,
    name: '赤练',
    lv: 60,
    hp: 300,
    maxHp: 300,
    target: 9,
    sex: 1,
    kill: 0,
  })
  // This update has no kind, so the row's name does not come back over the new one.
  expect(merge({ ...fighter, name: '甲' }, { isAtk: true })).toMatchObject({
    name: '甲',
    isAtk: true,
    maxHp: 300,
  })
  // An escort is looked up by carId; the cId beside it must not lead to the monster's row.
  expect(merge(null, { type: Kind.Biaoche, carId: 2, cId: 137 })).toMatchObject({ id: 2, icon: 234 })
  // A sex of 0 counts as missing and becomes 1.
  expect(merge(null, { type: Kind.Player, cId: 137, sex: 0 })).toMatchObject({ sex: 1 })
})

test('whoever is changed into another shows nothing of the one below', () => {
  const worn = { token: { cId: 920 }, fashion: [0, 0, 210001], skin: [1], kill: 40, equipMaster: 2 }
  const changed = merge({ ...worn }, { henshin: 3 })
  // equipMaster 6 is the quality of item 101004, which the buff's cShow points to.
  expect(changed).toMatchObject({ icon: 77, cShow: 101004, equipMaster: 6 })
  expect([changed.token, changed.fashion, changed.skin, changed.kill]).toEqual(Array(4).fill(undefined))
  // A disguise replaces only the icon and the skin, so the token stays.
  expect(merge({ ...worn }, { disguiseId: 234 })).toMatchObject({
    icon: 234,
    skin: undefined,
    token: { cId: 920 },
  })
})

test('the next look comes when the first of all ends has come', () => {
  // In milliseconds, so this is second 1000: an end at exactly 1000 is over already. The hunt from
  // 995 lasts 10 seconds and ends at 1005, before the bounty at 1030.
  const now = 1_000_000
  const ends: [Partial<Fighter>, number | null][] = [
    [{}, null],
    [{ bountyTs: 900, hideTs: 1000 }, null],
    [{ bountyTs: 1030, hideTs: 1020 }, 1_020_000],
    [{ huntTime: 995, bountyTs: 1030 }, 1_005_000],
    // A running ultimate keeps no shield beyond its end.
    [{ skill: { 1: { ts: 1060 }, 2: { ts: 1010, cd: 1001 } } }, 1_010_000],
    [{ dieDelay: now + 700, bountyTs: 1001 }, now + 700],
  ]
  for (const [fighter, end] of ends) expect(nextEnd(fighter as Fighter, [], now)).toBe(end)
  // Neither -1 nor a missing duration is an end, which leaves 1030.
  const buffs = [{ id: 1, duration: -1 }, { id: 2 }, { id: 3, duration: 1030 }]
  expect(nextEnd({} as Fighter, buffs, now)).toBe(1_030_000)
})

/**
 * Each case below overrides only what it names. The crossAtkRange of 0 matters: it spares the own
 * guild between servers, but not the own server.
 */
const stranger: Relation = {
  isMe: false,
  isMyGuild: false,
  isMyServer: false,
  isCross: false,
  atkRange: 0,
  crossAtkRange: 0,
}

test.each<[string, Partial<Fighter>, Partial<Relation>]>([
  ['frend_green', { type: Kind.Boss, forceFriend: true }, {}],
  ['enemy_red', { type: Kind.Copy }, {}],
  ['frend_green', { type: Kind.HELP_NPC }, {}],
  ['enemy_red', { type: Kind.HELP_NPC, isAtk: true }, {}],
  ['frend_green', { type: Kind.PickItem, isAtk: true }, {}],
  ['frend_green', { type: Kind.Biaoche }, { isMe: true }],
  ['enemy_blue', { type: Kind.Biaoche }, {}],
  ['enemy_blue', { type: Kind.Player }, {}],
  ['enemy_red', { type: Kind.Player, isAtk: true }, { isMyGuild: true }],
  ['frend_green', { type: Kind.Player }, { isMyGuild: true }],
  ['enemy_blue', { type: Kind.Player }, { isMyGuild: true, atkRange: 1 }],
  ['frend_green', { type: Kind.Player }, { isMe: true, atkRange: 1 }],
  ['frend_green', { type: Kind.Player }, { isCross: true, isMyServer: true, crossAtkRange: 2 }],
  ['enemy_blue', { type: Kind.Player }, { isCross: true, isMyServer: true }],
  ['frend_green', { type: Kind.Player }, { isCross: true, isMyGuild: true, atkRange: 1 }],
  ['enemy_blue', { type: Kind.Player }, { isCross: true, isMyGuild: true, crossAtkRange: 1 }],
])('the bar is %s for %o as %o', (colour, fighter, relation) => {
  expect(barColour(fighter as Fighter, { ...stranger, ...relation })).toBe(colour)
})

test('power fills one charge after the other', () => {
  const fills = (...power: Parameters<typeof powerSegments>) =>
    powerSegments(...power).map(({ fill }) => fill)
  // 75 / 50 is 1.5 charges; the third would get -0.5 and is held at 0.
  expect(fills(75, 50, 3)).toEqual([1, 0.5, 0])
  expect(fills(500, 50, 2)).toEqual([1, 1])
  // A cost of 0 leaves the charge empty instead of dividing by it.
  expect(fills(10, 0, 1)).toEqual([0])
})
