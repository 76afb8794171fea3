/*
 * Checks the power, badges, sorting, strengthening and gems of equipment against a typical
 * player's cached records. Before each test a level 30 player is played in, and some tests replace
 * him with one of another level. They then change the cached records, through `cache.update`,
 * `cache.set` or by writing into what `getUserField` returns, and ask the models again, which must
 * answer from the changed state.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { getUserField } from '../../core/player/userField'
import { growthOf } from '../../shared/growth/growth'
import type { PieceRecord } from '../../shared/growth/holdings'
import { tableRows } from '../tableRows'
import { playTypical, useGrowthTables } from '../testing'
import { getEquipTalentAdd, getUnwornEquipList } from './equipLists'
import { EquipPropModel } from './equipPropModel'
import { EquipSlot, getStrengthSpecList } from './equipSlot'
import { countInsertedGems, getFitGems, redGemCompose, redGemInsert } from './gems'

// Vitest lifts these mocks above the imports, so the models load without the real network modules.
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

useGrowthTables()
beforeEach(() => {
  playTypical(30)
})

/**
 * Adds to the pieces already owned, so number 1 stays worn at position 1. Given fields override
 * the defaults because they are spread last.
 */
const addPiece = (piece: Partial<PieceRecord>) =>
  cache.update({
    'Equip.getList': { l: { '@a': [{ cId: 99, eId: 20414, coe: 100, entries: [], ...piece }] } },
  })
const find = (cId: number) => EquipPropModel.get(cId)!

test.each([10, 30, 50, 100])('what the panels of level %i show is what the game server reckons', (lv) => {
  const { modules } = growthOf(playTypical(lv), tableRows)
  expect(EquipSlot.getDisplayTotalFp()).toBe(modules.equip.fp)
  expect(EquipSlot.getGemDisplayFp()[0]).toBe(modules.gem.fp)
})

test('a piece is worth more once it is worn, as its preview says', () => {
  addPiece({ eId: 20416, entries: [401] })
  const piece = find(99)
  const { fp, showFp, wearFp, baseFp } = piece
  expect([fp, showFp]).toEqual([baseFp, piece.baseShowFp])
  expect(wearFp).toBeGreaterThan(showFp)
  expect(piece.entryFp).toBeGreaterThanOrEqual(piece.entryBaseFp)
  // Wearing is nothing but the number in the slot, so the same model answers differently from here
  // on: mastery now raises `showFp`, while `baseFp` leaves it out.
  getUserField('equip')[1].cId = 99
  expect([piece.showFp, piece.baseFp]).toEqual([wearFp, baseFp])
  const preview = new EquipPropModel().init({ cId: 0, eId: 20416 })
  // Slot and preview now both have number 0, which must not pass for being worn.
  getUserField('equip')[1].cId = 0
  expect([preview.isDress, preview.showFp]).toEqual([false, showFp])
})

test('better pieces ask to be worn, unknown ones to be compared, and only worse ones may be smelted', () => {
  addPiece({ eId: 20416 })
  expect([find(99).isRed, EquipSlot.get(1).redDress, EquipSlot.get(2).redDress]).toEqual([true, true, false])
  expect(getUnwornEquipList(true)).toEqual([])
  // Unidentified pieces never get `isRed` while something is worn there; this one is also too weak
  // for `isChooseRed`.
  addPiece({ cId: 100, eId: 20411, entries: [0, 0] })
  expect([find(100).isRed, find(100).isChooseRed]).toEqual([false, false])
  addPiece({ cId: 101, eId: 20416, entries: [0] })
  expect([find(101).isRed, find(101).isChooseRed]).toEqual([false, true])
  expect(getUnwornEquipList(true)).toEqual([find(100)])
  // 101 and 99 share a row and `coe`, hence their power; the unidentified one goes first.
  expect(getUnwornEquipList().map(({ cId }) => cId)).toEqual([101, 99, 100])
  addPiece({ cId: 102, eId: 20516 })
  // The worn one leads, whatever its power; what is not for this level stands last.
  expect(
    EquipSlot.get(1)
      .getCanEqupiList(false)
      .map(({ cId }) => cId),
  ).toEqual([1, 101, 99, 100, 102])
})

test('a piece that changes where it lies counts as what it is by then', () => {
  addPiece({ eId: 20414, coe: 10 })
  const change = (record: object) => cache.update({ 'Equip.getList': { l: { '@f_cId_@99': record } } })
  const reds = [find(99).isRed]
  // `baseShowFp` remembers its result for a record, its `eId` and its `coe`. The same record
  // changes here, so comparing the record alone would keep a stale power. Each step moves the
  // piece across the worn one's power: above, below, above.
  for (const record of [{ '@s.coe': 900 }, { '@s.coe': 10 }, { '@s.eId': 20416, '@s.coe': 100 }]) {
    change(record)
    reds.push(find(99).isRed)
  }
  expect(reds).toEqual([false, true, false, true])
})

test('a removed piece can still be asked', () => {
  const piece = find(1)
  piece.p = null
  // Without a record the number falls back to 0, so it is not worn; quality falls back to 1, and
  // an empty list of entries has nothing left to identify.
  expect([piece.fp, piece.useLv, piece.isDress, piece.quality, piece.isEntryOpen]).toEqual([
    0,
    0,
    false,
    1,
    true,
  ])
})

test('talents come from the set that is asked about', () => {
  addPiece({ entries: [2012, 2021] })
  const slots = { 1: { cId: 99, lv: 0 } }
  // A slot with only a number is looked up among the player's pieces; one with an `eId` is the
  // piece itself, so the next set ignores the owned 99 and its entries.
  expect(getEquipTalentAdd(1, slots)).toBe(2)
  expect(getEquipTalentAdd(1, { 1: { cId: 99, lv: 0, eId: 20414, entries: [2011] } })).toBe(1)
  expect(getEquipTalentAdd(1)).toBe(0)
})

test("another player's page reads his pieces, his mastery and nothing of the viewer's", () => {
  const slot = EquipSlot.create(
    { cId: 1, lv: 10, eId: 20414, coe: 100, entries: [] } as PieceRecord & { lv: number },
    1,
  )
  // Both must be set before the piece is first read: the slot builds it once and copies the
  // mastery tier into it.
  slot.isOther = true
  slot.masterLv = 10
  const own = new EquipPropModel().init({ cId: 0, eId: 20414 })
  expect(slot.equipShowFp).toBeGreaterThan(own.showFp)
  expect(slot.strengthPower).toBeGreaterThan(0)
  expect([slot.redDress, slot.propModel!.posModel]).toEqual([false, slot])
})

test('strengthening goes on where it is lowest, and says what it will bring', () => {
  const slots = getUserField('equip')
  // Positions count from 1, the array from 0. Level 2 is lowest at positions 2, 3 and 5, and the
  // first of them wins.
  for (const [at, lv] of [3, 2, 2, 5, 2, 4].entries()) slots[at + 1].lv = lv
  expect(EquipSlot.strengthModel.pos).toBe(2)
  // A position never strengthened has no reached step, so it goes before every other and adds no
  // power.
  slots[4].lv = 0
  expect([EquipSlot.strengthModel.pos, EquipSlot.get(4).strengthPower]).toEqual([4, 0])
  // Shares are in hundredths of a percent: 1250 / 100 gives 12.5%.
  expect(getStrengthSpecList({ ...EquipSlot.get(3).nextStrengthC!, per: 1250 })).toEqual([
    { key: 'def', specStr: '12.5%', opts: undefined },
    { key: 'hp', specStr: '12.5%', opts: undefined },
  ])
})

test('gems: holes open with the mastery, take better ones, and merge when all of a kind are full', () => {
  playTypical(40)
  // Replaces the whole bag, so each call starts the stock afresh.
  const gems = (...l: { cId: number; num: number }[]) => cache.set('Bag.getList', { l })
  expect(countInsertedGems()).toBe(36)
  gems({ cId: 7101, num: 5 })
  expect([redGemInsert(1, 1), redGemCompose(1, 1), redGemCompose(1, 2)]).toEqual([false, true, false])
  gems({ cId: 7101, num: 5 }, { cId: 7102, num: 1 }, { cId: 7112, num: 1 })
  expect(getFitGems(1, 1).map(({ cId }) => cId)).toEqual([7102])
  expect([redGemInsert(1, 1), redGemInsert(1, 4)]).toEqual([true, false])
  // With this hole emptied, the same bag asks for a gem here and no longer for a merge at position
  // 1.
  getUserField('equip')[2].gem5 = 0
  expect([redGemCompose(1, 1), redGemInsert(2, 5)]).toEqual([false, true])
})
