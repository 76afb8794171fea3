/*
 * Checks how PlayerInfoData turns the cached page into what the views read: the two halves, the
 * powers, the meridians and the treasure groups. Each test puts a page into the cache and then
 * reads the getters, with the real growth tables behind them.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { singleton } from '../../../framework/runtime/singleton'
import { useGrowthTables } from '../../models/testing'
import { booty } from '../../shared/growth/rows/booty'
import type { PlayerCard } from '../../shared/playerCard'
import { PLAYER_INFO, PlayerInfoData } from './playerInfoData'

// Vitest lifts these mocks above the imports, so the network modules are never really loaded.
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

useGrowthTables()
// Otherwise the page of one test would still be there in the next.
beforeEach(() => cache.reset())

/**
 * One instance serves all tests, because its getters read the cache anew each time.
 */
const data = singleton(PlayerInfoData)
const show = (page: { u?: Partial<PlayerCard>; f?: Partial<PlayerCard> }) => cache.set(PLAYER_INFO, page)
/**
 * Ids are taken from the table by grade, so the tests need not name any.
 */
const idsOfGrade = (grade: number) =>
  Object.values(booty).flatMap(({ id, group }) => (group === grade ? id : []))
const treasure = (id: number, lv: number) => ({ id, lv, num: 0, special: 0, skip: 0, todayNum: 0 })

test('on the own page there is nobody else', () => {
  show({ u: { i: { uId: 100_001, bootys: [treasure(idsOfGrade(1)[0]!, 1)] } } })
  expect([data.otherRoleData, data.otherAttr, data.otherEquip, data.otherTalent]).toEqual([{}, {}, {}, {}])
  expect([data.otherGroup, data.otherDress, data.otherUseToken]).toEqual([0, [], undefined])
  // With no uId on the other side, the list falls back to the viewer's own treasures.
  expect(data.getBootyList()).toMatchObject([{ num: 1 }])
})

test('levels, baths and titles are the power of the role itself', () => {
  show({ u: { moduleAttrs: { level: { atk: 10 }, title: { def: 2 } } } })
  // Attack 10 and defence 2 together come to a power of 50, all under role.
  expect(data.myFormatAttrs).toEqual({ role: { fp: 50 } })
  const equip = { id: 3, equip: { fp: 7 }, gem: { fp: 1 } }
  // The lines are merged in order, so the later equip replaces 7 by 9 while gem stays. The plain
  // id is merged in too, which is why only a part of the result is matched.
  show({ f: { formatAttrs: { equip, later: { equip: { fp: 9 } } } } })
  expect(data.otherFormatAttrs).toMatchObject({ equip: { fp: 9 }, gem: { fp: 1 }, role: { fp: 0 } })
})

test('meridians count what the same player wears, never what the other does', () => {
  const cardTalents = { 1: { pos: 1, val: 4 }, 2: { pos: 2, val: 5 } }
  const opensFirst = 2012
  const equip = { 3: { cId: 8, lv: 0, eId: 20411, entries: [opensFirst] } }
  show({ u: { i: { cardTalents, equip } }, f: { i: { cardTalents } } })
  // The entry adds 2 to the first meridian, 4 + 2 = 6, and nothing to the second. The other player
  // has the same points but no equipment, so his stay at 4 and 5.
  expect(data.myTalent).toEqual({ 1: { pos: 1, val: 6 }, 2: { pos: 2, val: 5 } })
  expect(data.otherTalent).toEqual(cardTalents)
})

test('treasures lie by grade, the youngest first; those that are not active yet are not shown', () => {
  const [first, second] = [1, 4].map((grade) => idsOfGrade(grade))
  const owned = [first![0]!, second![0]!, second![1]!].map((id) => treasure(id, 2))
  // Two must drop out: the one of level 0, and id 7, which has a level but no row in the table.
  show({ f: { i: { uId: 100_002, bootys: [...owned, treasure(first![1]!, 0), treasure(7, 3)] } } })
  // Maximum and minimum state the falling order of ids without relying on the order of the table.
  expect(data.getBootyList().map(({ key, num, data }) => [key, num, data.map(({ id }) => id)])).toEqual([
    ['1', 1, [first![0]]],
    ['4', 2, [Math.max(...second!.slice(0, 2)), Math.min(...second!.slice(0, 2))]],
  ])
})
