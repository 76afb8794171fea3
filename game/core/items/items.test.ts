/*
 * Tests prizes, rewards, pill limits, descriptions, icons and the bag's "use" rule against small
 * tables that are set once for all tests. Before each test the cache is emptied and a player of
 * level 10 in position 4 is set up, which fixes the pill limit at 3 and the attack share at 6
 * percent.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { resources } from '../../../engine/resource/resourceManager'
import type { TextElement } from '../../../engine/text/textElement'
import { cache } from '../../../framework/data/cache'
import { ItemEffectType, ItemType } from '../../shared/itemKinds'
import { parsePrizes } from '../../shared/prizes'
import type { ItemRow } from '../../shared/tables'
import { screens } from '../session/screens'
import { playAs, setTable, useTexts } from '../testing'
import type { RewardEntry } from '../types/records'
import { setItemDesc } from './itemDesc'
import { getItemIcon } from './itemIcons'
import { isUsableConsumable } from './itemKinds'
import { itemPorts } from './itemPorts'
import { getPillLeft, isPillLimitReached } from './pills'
import { mergeRewards, showAutoBreakTip, sortByQuality } from './rewards'

const item = (id: number, quality: number, more: Partial<ItemRow> = {}) => ({
  id,
  quality,
  icon: id,
  ...more,
})

setTable('item', { 1: item(1, 4), 2: item(2, 6), 3: item(3, 4) })
setTable('pill', {
  1001: {
    id: 1001,
    quality: 1,
    attr: [
      { type: 'atk', value: 95 },
      { type: 'perCrit', value: 5 },
    ],
  },
})
setTable('gem', { 1104: { id: 1104, type: 2, atk: 120, perCrit: 10 } })
setTable('level', { 10: { pillLimit1: 3 } })
setTable('group_position', { 4: { atkPer: 6 } })
useTexts()

beforeEach(() => {
  cache.reset()
  playAs({ lv: 10, pos: 4 })
})

test('prizes are read from their text, whatever stands in it', () => {
  // The third number of 102 is ignored, 103 without an amount and the empty part give nothing, and
  // x~1.9 becomes item 0 with its amount cut to 1.
  expect(parsePrizes('101~5|102~10~9|103||x~1.9')).toEqual([
    { propId: 101, num: 5 },
    { propId: 102, num: 10 },
    { propId: 0, num: 1 },
  ])
  expect(parsePrizes('')).toEqual([])
})

test('rewards of one item become one, and the given ones stay as they are', () => {
  const given: RewardEntry = { propId: 102, num: 1, isNew: 1 }
  expect(
    mergeRewards([
      given,
      [
        { propId: 101, num: 2 },
        { propId: 102, num: 3 },
      ],
    ]),
  ).toEqual([
    { propId: 101, num: 2 },
    { propId: 102, num: 4, isNew: 1 },
  ])
  // The merge adds 1 and 3 on a copy, so the caller's entry must still say 1.
  expect(given.num).toBe(1)
})

test('the best comes first, and what no table knows last', () => {
  // Item 2 leads with quality 6. The entry with toId 1 counts as item 1, not 3, and both have
  // quality 4, so the lower id goes first. Item 9 has no row and ranks below them all.
  const rows = [{ propId: 9 }, { showPropId: 3 }, { propId: 3, toId: 1 }, { propId: 2 }]
  expect(sortByQuality(rows)).toEqual([
    { propId: 2 },
    { propId: 3, toId: 1 },
    { showPropId: 3 },
    { propId: 9 },
  ])
  const tell = vi.fn()
  // The flying text looks up the tooltip function at the time of the call, so replacing it here is
  // enough to catch the message.
  screens.tooltip = tell
  // Two broken pieces in one list give one message, and a list without any gives none.
  showAutoBreakTip([{}, { eBreak: 1 }, { eBreak: 1 }])
  showAutoBreakTip([{}])
  expect(tell.mock.calls).toEqual([['main@autoBreak']])
})

test('only some consumables are used from the bag', () => {
  const usable = (id: number, type: number, effectType: number) =>
    isUsableConsumable({ id, type, effectType } as ItemRow)
  const { consumables, material } = ItemType
  // Item 177 has the same type and effect as the first case and is refused for its id alone. The
  // number 404 has no row and is refused as well.
  expect([
    usable(5, consumables, ItemEffectType.speedup),
    usable(177, consumables, ItemEffectType.speedup),
    usable(5, consumables, ItemEffectType.naijiu),
    usable(5, consumables, 25),
    usable(5, material, ItemEffectType.speedup),
    isUsableConsumable(404),
  ]).toEqual([true, false, false, false, false, false])
})

test('pills are limited by level and quality', () => {
  // Quality 1 at level 10 allows 3 pills: 2 taken leave 1, and 4 taken leave 0 rather than a
  // negative number.
  const state = () => [isPillLimitReached(1001), getPillLeft(1001)]
  expect(state()).toEqual([false, 3])
  cache.set('TakePill.getList', { l: [{ cId: 1001, num: 2 }] })
  expect(state()).toEqual([false, 1])
  cache.set('TakePill.getList', { l: [{ cId: 1001, num: 4 }] })
  expect(state()).toEqual([true, 0])
})

test('descriptions tell what pills and gems do for this player', () => {
  const label = { text: '', textFlow: null as TextElement[] | null }
  const describe = (id: number, effectType: number) => {
    setItemDesc(label, { id, desc: '说明', type: ItemType.consumables, effectType } as ItemRow)
    // Markup ends up in the flow and plain text in the text field. This reads the right one
    // because a plain description sets the flow to null.
    return label.textFlow?.map(({ text }) => text).join('') ?? label.text
  }
  expect(describe(1001, ItemEffectType.danyao)).toBe('说明攻击+95(+5),暴击+0.50%')
  expect(label.textFlow![1].style?.textColor).toBe(0x386425)
  expect(describe(1104, ItemEffectType.gem)).toBe('说明攻击+120,暴击+1%')
  // Attack rises by 12 and gets a bonus, while the unchanged crit stays without one.
  itemPorts.withMasteries = (gem) => ({ ...gem, atk: 132 })
  expect(describe(1104, ItemEffectType.gem)).toBe('说明攻击+120(+12),暴击+1%')
  expect(describe(404, ItemEffectType.gem)).toBe('说明')
})

test('items without a picture have one that stands for them', () => {
  // Item 2 has a row but no picture and falls back silently; only 404, which has no row, is
  // reported.
  const complain = vi.spyOn(console, 'error').mockImplementation(() => {})
  resources.addEntry({ name: 'item_1_png', url: '', type: 'image', root: '' })
  expect([1, 2, 404].map(getItemIcon)).toEqual(['item_1_png', 'icon_suipian_png', 'icon_suipian_png'])
  expect(complain.mock.calls).toEqual([['配置缺失:404']])
})
