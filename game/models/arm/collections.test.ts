/*
 * Checks the treasure book, weapon mastery, weapon skins and costumes against a simulated player.
 * Each test starts from a fresh player of level 30, then overwrites single cache blocks or user
 * fields and reads the models again, so the answers have to follow the cache. The power totals are
 * compared with what the shared growth code computes for the same player.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { getUserField } from '../../core/player/userField'
import { setTable } from '../../core/testing'
import { growthOf } from '../../shared/growth/growth'
import type { BookRecord } from '../../shared/growth/holdings'
import { FashionType } from '../../shared/growth/kinds'
import { achievement } from '../../shared/growth/rows/achievement'
import { FashionModel } from '../role/fashionModel'
import { tableRows } from '../tableRows'
import { playTypical, useGrowthTables } from '../testing'
import { ArmBookPropType } from './armBookItems'
import { ArmBookLvUpState, ArmBookModel } from './armBookModel'
import { ArmDataManager } from './armDataManager'

// Vitest hoists these mocks above the imports, so the models load without the real network
// modules.
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

// Has to come before the assignment below, which runs while the module loads and throws if the row
// is missing.
useGrowthTables()
// No skin on sale is for one event only, but the game knows such.
Object.assign(getConfig('shenbing_skin_json', 80114)!, { limitScene: 'tomb' })
setTable('achievement', achievement)

const bag = (...items: [cId: number, num: number][]) =>
  cache.set('Bag.getList', { l: items.map(([cId, num]) => ({ cId, num })) })
/**
 * Replaces the whole block: an entry left out is no longer owned, and fields left out fall back to
 * level 1 with no chips or progress.
 */
const own = (...entries: Partial<BookRecord>[]) =>
  cache.set('Booty.getList', {
    l: entries.map((entry) => ({ lv: 1, num: 0, special: 0, skip: 0, todayNum: 0, ...entry })),
  })
const book = (id: number) => ArmBookModel.get(id)!

// The former player is disposed of first, or state kept outside the cache could leak into the next
// test.
beforeEach(() => {
  put('dispose_game')
  playTypical(30)
})

test.each([30, 50, 100])(
  'the book and the wardrobe of level %i are worth what the game server reckons',
  (lv) => {
    // The hook above has already set up a player of level 30, who must go before another level is
    // played.
    put('dispose_game')
    const { modules } = growthOf(playTypical(lv), tableRows)
    // Goes through the ids of the table, not the player's records, so entries he lacks are asked
    // as well and must not distort the sum. The power of the suits is added once on top.
    const entries = tableRows.ids('booty').map((id) => book(Number(id)).getPower())
    const sum = [...entries, ArmBookModel.getGroupPower()].reduce(
      (power, { normalPower, masterPower }) => power + normalPower + masterPower,
      0,
    )
    expect(sum).toBe(modules.booty.fp)
    const worn = FashionModel.getList().map((model) => model.getPower())
    expect(worn.reduce((power, each) => power + each.normalPower + each.masterPower, 0)).toBe(
      modules.fashion.fp,
    )
  },
)

test('an item leads to its entry, whole, in chips or by a box', () => {
  const types = [140601, 141601, 142601, 101].map(ArmBookModel.getPropType)
  const { FULL, CHIP, OTHER } = ArmBookPropType
  expect(types).toEqual([FULL, CHIP, OTHER, OTHER])
  expect([ArmBookModel.toId(141601), ArmBookModel.toBoxId(141601)]).toEqual([140601, 142601])
})

test('entries rise with chips, and with a box in any case', () => {
  const { DEFAULT, MAX, MATERIAL } = ArmBookLvUpState
  // Four chips are one short for 140601, as the five further down show; 140602 stands at the
  // highest level, and 140603 has no record at all.
  own({ id: 140601, lv: 0, num: 4 }, { id: 140602, lv: 5 })
  expect([book(140601).canActive(), book(140601).canLvUp(), book(140602).canLvUp()]).toEqual([
    MATERIAL,
    MATERIAL,
    MAX,
  ])
  expect([book(140603).canActive(), book(140603).isRed()]).toEqual([MATERIAL, false])
  // One box each is enough, though the chips of 140601 are still four and 140603 is not owned.
  bag([142601, 1], [142603, 1])
  expect([book(140601).canActive(), book(140601).canLvUp(), book(140603).canActive()]).toEqual([
    DEFAULT,
    DEFAULT,
    DEFAULT,
  ])
  own({ id: 140601, lv: 0, num: 5 })
  // With the bag emptied, only the fifth chip can explain the answer.
  bag()
  expect(book(140601).canActive()).toBe(DEFAULT)
})

test('a step can be claimed once it is whole, until the star is full or the day is over', () => {
  const counter = (num: number) =>
    cache.set('Achieve.getList', { l: [{ aId: 2, bId: 1, num, awardIds: [] }] })
  own({ id: 140601, special: 20, skip: 5 })
  counter(34)
  // Of the counter, 20 are claimed and 5 skipped: 34 - 20 - 5 = 9, which is 0.9 of a step of 10.
  // One more makes the step whole, and the negative `sort` shows that the entry can be claimed.
  expect([book(140601).canGet(), book(140601).taskPro]).toEqual([false, 0.9])
  counter(35)
  expect([book(140601).canGet(), book(140601).sort]).toEqual([true, -140601])
  own({ id: 140601, special: 20, skip: 5, todayNum: 3 })
  expect([book(140601).canGet(), book(140601).isDayTaskLimit()]).toEqual([false, true])
  // The day's count is back to 0 here and the counter is far ahead, so only the full star can
  // forbid the claim. The same progress at level 2 is below the limit again.
  own({ id: 140601, special: 100 })
  counter(300)
  expect([book(140601).isUpLimit(), book(140601).canGet(), book(140601).getTaskCount()]).toEqual([
    true,
    false,
    10,
  ])
  own({ id: 140601, lv: 2, special: 100 })
  expect(book(140601).isUpLimit()).toBe(false)
})

test('a suit has the level of its lowest member, and one member replaces another with the same attribute', () => {
  // The levels are 3, 5 and 2, so the suit counts as level 2, which gives the 20 percent.
  own({ id: 140410, lv: 3, special: 1000 }, { id: 140411, lv: 5 }, { id: 140412, lv: 2 })
  expect([ArmBookModel.isGroupActive(1), ArmBookModel.getGroupSalaryAdd(1)]).toEqual([
    true,
    { type: 'attrUp', percentValue: 20 },
  ])
  expect(ArmBookModel.getGroupSalaryAdd(3, 99)).toEqual({ type: 'expPerUp', percentValue: 10 })
  expect([ArmBookModel.isGroupActive(2), ArmBookModel.getGroupPower(2)]).toEqual([
    false,
    { normalPower: 0, masterPower: 0 },
  ])
  expect(Object.keys(ArmBookModel.getGroups())).not.toContain('4')
})

test('the next player begins with his own mastery of the weapon', () => {
  expect([ArmDataManager.Instance.curArmMaster, ArmDataManager.Instance.nextArmMaster]).toEqual([6, 12])
  getUserField().arm = 13
  // The weapon's page still has to show the promotion, but the book is worth more already.
  expect([ArmDataManager.Instance.curArmMaster, ArmBookModel.mmaster]).toEqual([6, 12])
  // Disposing drops the mastery of 6 that the manager still holds; otherwise the player of level 1
  // would start with it.
  put('dispose_game')
  playTypical(1)
  expect(ArmDataManager.Instance.curArmMaster).toBe(0)
  expect(ArmDataManager.Instance.getArmMasterByLv(999)).toBe(54)
})

test('skins are listed by kind; those of an event, and rare ones, only while the player has them', () => {
  const skins = ArmDataManager.Instance
  const listed = () => skins.skinTabs.map((type) => skins.skinIdDic[type])
  const [event, rare] = [80114, 80115]
  bag([80112, 1])
  // Neither the event skin nor the rare one is listed yet, and 80112 leads its tab because its
  // item is in the bag.
  expect(listed()).toEqual([[80113], [80112, 80110, 80111]])
  // It is won as an item, and has to be found to be activated.
  bag([rare, 1], [event, 1])
  // An item in the bag is enough to list the rare skin, but not the one of the event.
  expect(listed()[0]).toEqual([rare, 80113])
  bag()
  // The bag is empty now, so both are listed on the strength of their records alone.
  cache.set('ArmSkin.getList', { l: [event, rare].map((id) => ({ id, du: 1 })) })
  expect(listed()[0]).toEqual([event, rare, 80113])
})

test('costumes: an item is one for its own sex, and clothes count only while they are worn', () => {
  // Item 522 suits both sexes: it leads to 210002 here and to 210012 for the other player below.
  expect([FashionModel.itemToId(210001), FashionModel.itemToId(210011), FashionModel.itemToId(522)]).toEqual([
    210001,
    undefined,
    210002,
  ])
  put('dispose_game')
  playTypical(30, { sex: 2 })
  expect([FashionModel.itemToId(210001), FashionModel.itemToId(210011), FashionModel.itemToId(522)]).toEqual([
    undefined,
    210011,
    210012,
  ])
  const clothes = FashionModel.get(210011)!
  expect(clothes.getPower().normalPower).toBeGreaterThan(0)
  // The argument stands in for what is worn; with zeros in all places the same clothes are worth
  // nothing.
  expect(clothes.getPower([0, 0, 0])).toEqual({ normalPower: 0, masterPower: 0 })
  expect(FashionModel.getWear(FashionType.CLOTHES, [5, 0, 0])).toBeUndefined()
  expect(FashionModel.get(210001)!.isActive).toBe(false)
})
