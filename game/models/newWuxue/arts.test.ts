/*
 * Plays the six arts, the tier of their mastery and the shop rules through one shared player
 * record. Most cases lay cards with `learn` and then change single fields. The models are made
 * once and look the record up at every call, so a model fetched early in a case answers for
 * whatever was written last. Tooltips and the opening of the bag are recorders that are emptied
 * before each case.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { getLocale } from '../../../framework/data/locale'
import { singleton } from '../../../framework/runtime/singleton'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import { useTexts } from '../../core/testing'
import wuxueTexts from '../../resource/locate/zh_cn/wuxue.json'
import { growthOf } from '../../shared/growth/growth'
import { tableRows } from '../tableRows'
import { playTypical, useGrowthTables } from '../testing'
import { NewWuxueModel, WuxueLack } from './newWuxueModel'
import { WuxueMasterModel } from './wuxueMasterModel'

// Vitest lifts these two above the imports, so the engine's modules are already empty objects when
// the models are loaded.
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))

useGrowthTables()
useTexts()
getLocale().add({ module: 'wuxue', ...wuxueTexts })

const told = vi.fn()
screens.tooltip = told
const opened = vi.spyOn(OpenModule, 'openBag').mockResolvedValue(undefined)

/** All six arts at a level, with so many cards for each. */
function learn(lv: number, num = 0, group = 2): NewWuxueModel[] {
  const cards = [1, 2, 3, 4, 5, 6].map((pos) => [pos, { pos, group, lv, num }])
  // Only cards and sect are replaced. Player level, mastery and the rest stay as the case has left
  // them.
  Object.assign(getUserField(), { cards: Object.fromEntries(cards), group })
  return NewWuxueModel.getList()
}

beforeEach(() => {
  playTypical(50)
  told.mockClear()
  opened.mockClear()
})

test.each([10, 30, 50, 100])('the arts of level %i are worth what the game server reckons', (lv) => {
  // `playTypical` both sets the player up, over the 50 of `beforeEach`, and hands back what
  // `growthOf` reckons from, so both sums come from the same player.
  const { modules } = growthOf(playTypical(lv), tableRows)
  expect(NewWuxueModel.fp).toBe(modules.newCard.fp)
})

test("somebody else's arts count with his mastery and sect, and leave the player's own alone", () => {
  const [own] = learn(60)
  const { cards } = getUserField()
  // With his own cards gone the player's art is at level 0, which has no row and so counts as
  // quality 8: sect 2, position 1, quality 8 make 2108. The other's card at level 60 has quality 3
  // and makes 4103.
  getUserField().cards = {}
  const [his] = NewWuxueModel.getOtherUserList(cards, { 1: { pos: 1, val: 5 } }, 4, 'other', 3)
  expect([his!.propId(), own!.propId(), his!.talentP().val]).toEqual([4103, 2108, 5])
  expect(his!.getValue('atk')).toBeGreaterThan(own!.getValue('atk'))
})

test('a card is that of the sect, of the last sect for who has left, and the first ones are for all', () => {
  const [art] = learn(60)
  expect(art!.propId()).toBe(2103)
  // With sect 0 the id falls back on the `group` kept in the card itself, which is still 2.
  getUserField().group = 0
  expect(art!.propId()).toBe(2103)
  expect(learn(30)[2]!.propId()).toBe(69301)
})

test('an art rises with cards and level, and from 30 on only in a sect', () => {
  const [art] = learn(30, 99, 0)
  expect(art!.canLvUp(true)).toBe(false)
  expect(told).toHaveBeenLastCalledWith('请先加入门派')
  getUserField().group = 2
  expect(art!.canLvUp()).toBe(true)
  getUserField().lv = 20
  // `onekey` leaves the player's level out of account, so it finds cards where both `canLvUp`
  // calls fail at level 20.
  expect([art!.canLvUp(true), NewWuxueModel.canLvUp(), NewWuxueModel.onekey()]).toEqual([false, false, true])
  expect(told).toHaveBeenLastCalledWith('等级达到26')
  // `onekey` sets `ignoreLv` on these same models while it looks; this shows that it was taken
  // back.
  expect(art!.canLvUp()).toBe(false)
})

// Lacking cards give no tooltip text, because that case goes through `tellShortage`, which opens
// the bag with item 19999 instead.
test.each([
  [WuxueLack.allFull, 240, 0, '等级已满', undefined],
  [WuxueLack.cards, 40, 0, undefined, 19999],
  [WuxueLack.userLv, 61, 99, '请大侠提升等级', undefined],
])('players hear why no art can rise (%i)', (lack, lv, num, text, item) => {
  learn(lv, num)
  expect(NewWuxueModel.lackType()).toBe(lack)
  NewWuxueModel.lackTip()
  expect(told.mock.lastCall?.[0]).toBe(text)
  if (item) expect(opened).toHaveBeenCalledWith('getway', item)
})

test('shops sell cards as long as the player has use for them, and say when that will be', () => {
  const [art] = learn(40)
  const item = art!.propId()
  getUserField().cardAc = 10
  const useful = NewWuxueModel.getMaxBuyNum(item)
  expect([NewWuxueModel.canBuy(item), NewWuxueModel.canBuy(item + 1)]).toEqual([true, false])
  // The grade of level 40 ends at 54, so its last row is followed by 55, the level named in the
  // tip.
  expect(NewWuxueModel.buyLockTip(item + 1)).toBe('刚猛武学达到\n55级可购买')
  // Whoever holds all that the grade takes needs the next mastery, and no more of these cards.
  learn(40, useful)
  expect(NewWuxueModel.getMaxBuyNum(item)).toBe(0)
  getUserField().cardAc = 1
  expect([NewWuxueModel.canBuy(item), NewWuxueModel.buyLockTip(item)]).toEqual([
    false,
    '武学大师达到\n2阶可购买',
  ])
  // Both calls look ahead by adding levels to the model. The addition must be gone afterwards, or
  // the art would show more than its 40.
  expect(art!.lv).toBe(40)
  learn(239)
  expect(NewWuxueModel.buyLockTip(item)).toContain('武学大师')
  // With mastery and player level out of the way the tip names the next grade. After 240 there is
  // no row, so it falls back on the highest level plus one, 241.
  Object.assign(getUserField(), { cardAc: 10, lv: 200 })
  expect(NewWuxueModel.buyLockTip(item)).toContain('241级')
})

test('the mastery rises once all six arts and the player are ready', () => {
  const master = singleton(WuxueMasterModel)
  learn(30)
  getUserField().cardAc = 1
  expect(master.getLastPropertys()).toEqual(master.getPropertys())
  expect([master.progress().has, master.canLvUp(), master.previewList().length]).toEqual([0, false, 2])
  master.before()
  expect(master.check()).toBe(false)
  // Nothing but the arts changes here: at 30 none of them counted, at 31 the mastery may rise.
  learn(31)
  expect([master.check(), master.canLvUp()]).toEqual([true, true])
  // The arts still stand at 31, so the player's level alone turns the answer.
  getUserField().lv = 25
  expect(master.canLvUp()).toBe(false)
  getUserField().cardAc = 10
  expect([master.isMaxLv(), master.progress().has, master.headIcon().id]).toEqual([true, 0, 90110])
})

test('without a record there are no arts and nothing fails', () => {
  cache.set('User.getInfo', { i: { lv: 1, group: 0 } })
  const [art] = NewWuxueModel.getList()
  // A missing card reads as level 0. No row belongs to that, so every value is 0 and so is the
  // power.
  expect([art!.lv, art!.fp, art!.getPropertys()[0]]).toEqual([0, 0, { key: 'atk', num: 0 }])
})
