/*
 * Checks the badges for the player's own growth: weapon, equipment, arts, honours and the bag.
 * Each test shows rows for a typical player of level 13, then patches the cached bag or user
 * record and reads the badges again. Some patches are followed by a put, because the row concerned
 * waits for that event and not for the cache. Timers are fake throughout, which the bag's delayed
 * look-through depends on.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../../framework/data/cache'
import { put } from '../../../../framework/runtime/events'
import { setGameSetValue } from '../../../core/player/gameSet'
import { changePlayer, setTable, testClock } from '../../../core/testing'
import { tableRows } from '../../../models/tableRows'
import { playTypical, useGrowthTables } from '../../../models/testing'
import { FunKey } from '../../../shared/funKey'
import { PropId } from '../../../shared/propIds'
import '../../../models/fillPorts'
import { WEAPON_ID } from '../../../shared/growth/kinds'
import { param } from '../../../shared/growth/rows/param'
import { uniqueDefenseSkill, uniqueSkill } from '../../../shared/growth/rows/uniqueSkill'
import { typical } from '../../../shared/growth/typical'
import type { UserRecord } from '../../../shared/userRecord'
import { haveAllFeatures, type Shown, showRow } from '../testing'
import * as bag from './bag'
import * as growth from './growth'
import * as honours from './honours'
import * as wuxue from './wuxue'

vi.mock('../../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../../engine/net/httpRequest', () => ({}))

useGrowthTables()
haveAllFeatures()
setTable('param', param)
setTable('unique_skill', uniqueSkill)
setTable('unique_defense_skill', uniqueDefenseSkill)
// A single made-up row is enough for the manual that the test of arts unpacks.
setTable('unique_skin_skill', { 1511001: { propId: 1511001, grade: 1, show: 1 } })
setTable('token', { 81001: { id: 81001 } })
const functions = [
  'arm',
  'tujian',
  'armSkin',
  'equipStrength',
  'gem',
  'equip',
  'juexue',
  'jingmai',
  'zhaoshi',
  'lingpai',
] as const
// Everything opens at level 5, so the usual player of level 13 has it all, and one of level 4 has
// none of it yet.
setTable(
  'open_level',
  Object.fromEntries(
    [...functions, 'title' as const].map((name) => [FunKey[name], { id: FunKey[name], lv: 5 }]),
  ),
)

beforeEach(() => {
  vi.useFakeTimers()
  testClock.set(1000)
  playTypical(13)
})
afterEach(() => {
  changePlayer()
  vi.runOnlyPendingTimers()
  vi.useRealTimers()
})

const own = (...items: [cId: number, num: number][]) =>
  cache.update({ 'Bag.getList': { l: { '@a': items.map(([cId, num]) => ({ cId, num })) } } })
/**
 * The key names the field to match and its value, so the record with this cId is removed from the
 * list.
 */
const use = (cId: number) => cache.update({ 'Bag.getList': { l: { [`@d_cId_@${cId}`]: 1 } } })
function become(fields: Partial<UserRecord>): void {
  const changes = Object.entries(fields).map(([field, value]) => [`@s.${field}`, value])
  cache.update({ 'User.getInfo': { i: Object.fromEntries(changes) } })
}

/** Lit by something to do, and out when that has been done. */
function expectDone(badge: Shown, wait: () => void, act: () => void): void {
  // Darkness is checked first, since otherwise a badge that had been lit all along would pass.
  // Both steps come as functions so that they run between the checks.
  expect(badge.now).toBe(false)
  wait()
  expect(badge.now).toBe(true)
  act()
  expect(badge.now).toBe(false)
}

test('the weapon waits for its stones and for the level of its next grade', () => {
  const badge = showRow(growth.ArmRed)
  const grades = tableRows.row('shenbing', WEAPON_ID)!.quality
  // The limit is read from grade 10 because a weapon of grade 9 is to rise to it, whereas the
  // stones needed stand in the row of grade 9.
  const { lvLimit } = grades[10]!
  const forge = (arm: number, lv: number) => {
    become({ arm, lv })
    put('user_arm_change')
  }
  forge(9, lvLimit)
  expectDone(
    badge,
    () => own([PropId.ArmIntensify, grades[9]!.need]),
    () => forge(9, lvLimit - 1),
  )
  // The stones are still in the bag, so restoring the level alone lights the badge again.
  forge(9, lvLimit)
  expect(badge.now).toBe(true)
  use(PropId.ArmIntensify)
  expect(badge.now).toBe(false)
  own([PropId.ArmIntensify, 99999])
  // At the last grade there is nothing to rise to, so neither 99,999 stones nor level 999 may
  // light the badge.
  forge(grades.length - 1, 999)
  expect(badge.now).toBe(false)
})

test('treasures, skins and costumes are there to be activated', () => {
  const unpack = (row: typeof growth.ArmBookRed, item: number) =>
    expectDone(
      showRow(row),
      () => own([item, 1]),
      () => use(item),
    )
  cache.set('Booty.getList', { l: [] })
  unpack(growth.ArmBookRed, 142601)
  unpack(growth.ArmSkinRed, 80111)
})

test('equipment: better pieces, stones, and what may be melted', () => {
  cache.set('Equip.getList', { l: [] })
  become({ equip: typical(1).i.equip, sc: 1e6 })
  const [wear, smelt] = [showRow(growth.EquipWearRed), showRow(growth.EquipBreakRed)]
  expect([wear.now, smelt.now]).toEqual([false, false])
  // A better piece lights the badge for wearing, but must not be offered for melting at the same
  // time.
  cache.update({ 'Equip.getList': { l: { '@a': [{ cId: 9, eId: 20111, coe: 100, entries: [] }] } } })
  expect([wear.now, smelt.now]).toEqual([true, false])

  become({ lv: 13 })
  put('user_lv_change')
  const strength = showRow(growth.EquipStrengthRed)
  expectDone(
    strength,
    () => own([PropId.qianghuashi, 9999]),
    () => own([PropId.qianghuashi, 0]),
  )
})

test('arts rise by their cards, and talents and ultimates by what fights leave', () => {
  become({ lv: 60, group: 2, pos: 3, cardSkill: { atk: 1, def: 11 }, cardSkillExp: 0, talentExp: 0 })
  const rise = showRow(wuxue.WuxueLvRed)
  expect(rise.now).toBe(false)
  become({ cards: { 1: { pos: 1, group: 2, num: 9999, lv: 1 } } })
  put('card_num_change')
  expect(rise.now).toBe(true)

  const talent = showRow(wuxue.WuxueTalentRed)
  // 500 is the exact threshold for this player: one point less puts the badge out.
  expectDone(
    talent,
    () => become({ talentExp: 500 }),
    () => become({ talentExp: 499 }),
  )
  const ultimate = showRow(wuxue.JuexueRule)
  expectDone(
    ultimate,
    () => become({ csc: 1 }),
    () => {
      // The setting decides whether the point in csc still counts as news: 2 puts the badge out
      // here, and 1 brings it back below.
      setGameSetValue('atkJuexueRed', 2)
      put('wuxue_juexue_select_tip')
    },
  )
  setGameSetValue('atkJuexueRed', 1)
  put('wuxue_juexue_select_tip')
  expect(ultimate.now).toBe(true)
  // Without a group the badge goes dark, although the point is still unspent.
  become({ group: 0 })
  put('user_group_change')
  expect(ultimate.now).toBe(false)
  const manual = showRow(wuxue.MijiRed)
  expectDone(
    manual,
    () => own([1511001, 1]),
    () => cache.set('cardEsoterica.getList', { l: [{ id: 1511001, durability: 1 }] }),
  )
})

test('points that came early wait without a badge until there is something to do with them', () => {
  playTypical(4)
  const badges = [showRow(wuxue.WuxueTalentRed), showRow(wuxue.JuexueExpRed)]
  const lit = () => badges.map(({ now }) => now)
  // The points are plentiful from the start, so the level is the one thing that holds the badges
  // back; it rises from 4 to 5 below.
  become({ talentExp: 5000, cardSkillExp: 5000 })
  put('user_cardSkillExp_change')
  expect(lit()).toEqual([false, false])
  become({ lv: 5 })
  put('user_lv_change')
  expect(lit()).toEqual([true, true])
})

test('a title and a token are news until they were looked at', () => {
  cache.set('Token.getList', { l: [{ cId: 81001, du: 1, use: 0 }] })
  const token = showRow(honours.TokenNewRed(81001))
  expect(token.now).toBe(true)
  setGameSetValue('TokenVis', 2)
  // The event's name carries the token's id, so the cast lets it through as a plain string.
  put('token_new_change_81001' as string)
  expect(token.now).toBe(false)
})

test('the bag is looked through once for all its pages', () => {
  const { BagRed, BagTypeRed } = bag
  const pages = [
    BagRed,
    BagTypeRed(0),
    BagTypeRed(5),
    BagTypeRed(15),
    BagTypeRed(15, 29, 1),
    BagTypeRed(15, 29, 2),
  ]
  const badges = pages.map((row) => showRow(row))
  const lit = () => {
    // The bag is looked through after a short delay, so the timers have to move on before the
    // badges can tell.
    vi.advanceTimersByTime(50)
    return badges.map(({ now }) => now)
  }
  expect(lit()).toEqual([false, false, false, false, false, false])
  own([142601, 1])
  // The item is of type 5, so it lights the whole bag, the page of type 0 and its own, but none of
  // type 15.
  expect(lit()).toEqual([true, true, true, false, false, false])
  use(142601)
  expect(lit()).toEqual([false, false, false, false, false, false])
})
