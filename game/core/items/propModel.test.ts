/*
 * Tests the item model as screens use it: amounts, shortage messages, watchers, bound labels, bag
 * order and badges. Each test starts with fresh models, a player of level 10 whose currencies
 * stand in the user record, and a bag of three items. Messages and questions are collected in one
 * list and opened screens in another, while a variable decides how the player answers. Changes
 * arrive as cache updates, and the tests compare which callbacks ran and in what order.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { DataCenter } from '../../../framework/data/models/dataCenter'
import { put } from '../../../framework/runtime/events'
import { getLocalStorage } from '../../../framework/runtime/storage'
import { bindHandler } from '../../../framework/ui/bindings'
import { ItemEffectType, ItemType } from '../../shared/itemKinds'
import { PropId } from '../../shared/propIds'
import { replaceBag } from '../net/replaceBag'
import { type Answer, screens } from '../session/screens'
import { playAs, setTable, useTexts } from '../testing'
import { itemPorts } from './itemPorts'
import { PropModel } from './propModel'

// Empty modules take the place of the network ones, so that the imports do not load them.
vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))
/**
 * Module mocks are moved above the imports, so the list their factory writes to has to be hoisted
 * as well.
 */
const opened = vi.hoisted(() => [] as unknown[][])
vi.mock('../openers/openModule', () => ({
  OpenModule: {
    openBag: (...args: unknown[]) => void opened.push(['bag', ...args]),
    openRecharge: () => void opened.push(['recharge']),
  },
}))

const { consumables, material, hecheng, currency } = ItemType
setTable('item', {
  ...Object.fromEntries([101, 102, 108].map((id) => [id, { id, name: `钱${id}`, type: currency }])),
  134: { id: 134, name: '侠义值', type: material },
  172: { id: 172, name: '玄铁', type: material, quality: 4, getway: 'shop', tip: 1, lv: 20 },
  175: { id: 175, name: '强化石', type: material, quality: 3 },
  185: { id: 185, name: '残卷', type: hecheng },
  1001: { id: 1001, name: '丹', type: consumables, effectType: ItemEffectType.danyao, value: 0 },
  5001: { id: 5001, name: '宝', type: consumables, effectType: ItemEffectType.qizhen, value: 7 },
  19999: { id: 19999, name: '线索', type: material, getway: 'npc' },
  20000: { id: 20000, name: '无类' },
})
setTable('equip', {
  1: { id: 1, name: '青锋剑', quality: [{ pieceId: 2001 }, { pieceId: 2002 }] },
  2: { id: 2, name: '龙吟剑', quality: [{ pieceId: 2002 }] },
})
useTexts()

const told: string[] = []
let answer: Answer = 'yes'

beforeEach(() => {
  DataCenter.reset()
  cache.reset()
  // Emptied in place, because the mocks hold on to these same arrays.
  told.length = opened.length = 0
  screens.tooltip = (text) => void told.push(text)
  screens.confirm = async ({ text }) => {
    told.push(text)
    return answer
  }
  // Item 108 is counted from the nested phy field, the other currencies here from plain ones.
  playAs({ uId: 1, lv: 10, sc: 50, gc: 5, phyInfo: { phy: 7 } as any })
  cache.set('Bag.getList', {
    l: [
      { cId: 172, num: 3 },
      { cId: 175, num: 9 },
      { cId: 20000, num: 4 },
    ],
  })
})

const change = (l: object) => cache.update({ 'Bag.getList': { l } })

test('currencies count from the record and everything else from the bag', () => {
  // Item 185 has a row but is not in the bag. Item 20000 is in the bag four times but counts as 0,
  // because its row has no type.
  expect([101, 108, 172, 185, 20000, 404].map(PropModel.getNum)).toEqual([50, 7, 3, 0, 0, 0])
  expect(PropModel.getListByType(material).map(({ cId }) => cId)).toEqual([172, 175])
  expect([PropModel.getIdsByType(hecheng), PropModel.getIdsByEffectType(404)]).toEqual([[185], []])
  expect([2001, 2002, 9].map(PropModel.getEquipPiecePart)).toEqual(['青锋剑', '青锋剑', undefined])
  expect(PropModel.getQualityName(172)).toBe('<font color=8551146 strokecolor=2365487>玄铁</font>')
  expect(PropModel.getQualityName(172, 3)).toContain('>玄铁x3<')
})

test('a shortage is told with a way to get more', async () => {
  expect([PropModel.hasEnough(172, 3, true), PropModel.hasEnoughSc(51), told]).toEqual([true, false, []])
  expect(PropModel.hasEnough(172, 4, true)).toBe(false)
  PropModel.hasEnough(175, 10, true, '2')
  PropModel.hasEnough(19999, 1, true)
  // Item 172 has a way to get more, so the bag opens along with the message; 175 has none and only
  // gets the message; 19999 opens the bag without a word. Taking the entries out with splice
  // leaves both lists empty for the next part.
  expect([told.splice(0), opened.splice(0)]).toEqual([
    ['玄铁不足', '强化石数量不足'],
    [
      ['bag', 'getway', 172],
      ['bag', 'getway', 19999],
    ],
  ])
  for (answer of ['no', 'yes'] as const) expect(PropModel.hasEnoughGc(6, true)).toBe(false)
  // The answer is fixed when the question is asked, but the recharge screen opens a microtask
  // later, so the queue has to run before the lists are compared.
  await Promise.resolve()
  expect([told, opened]).toEqual([['main@gcLack', 'main@gcLack'], [['recharge']]])
})

test('watchers hear of real changes, once for each of the server’s', () => {
  const heard: string[] = []
  const watch = (name: string) => () => void heard.push(name)
  const handles = [
    PropModel.watchNum(172, watch('iron')),
    PropModel.watchNum(PropModel.get(PropId.sc)!, watch('coins')),
    PropModel.watchNum(PropId.xyval, watch('honour')),
    PropModel.watchIdList([172, 175, 185], watch('list')),
    PropModel.watchType(hecheng, watch('scrolls')),
  ]
  // Sets the amount to the 3 it already is, so nobody may be called.
  change({ '@f_cId_@172': { '@s.num': 3 } })
  // Two watched items change in one update, and the list's watcher still hears of it once.
  change({ '@f_cId_@172': { num: 1 }, '@f_cId_@175': { num: 1 } })
  cache.update({ 'User.getInfo': { i: { sc: 5 } } })
  change({ '@a': [{ cId: 134, num: 2 }] })
  expect(heard.splice(0)).toEqual(['iron', 'list', 'coins', 'honour'])

  // The new bag has new models, which the old watchers must not miss.
  replaceBag([{ cId: 172, num: 4 }])
  // Iron stays silent, since 3 and 1 had already made 4. Honour drops from 2 to 0, and the list
  // has lost all of item 175.
  expect(heard.splice(0)).toEqual(['honour', 'list'])
  change({ '@a': [{ cId: 185, num: 1 }] })
  cache.update({ 'User.getInfo': { i: { sc: 5 } } })
  expect(heard.splice(0)).toEqual(['list', 'scrolls', 'coins'])

  for (const handle of handles) handle.dispose()
  // Both the bag and the record change once more, to show that neither kind of watcher outlives
  // its handle.
  change({ '@f_cId_@172': { num: 1 } })
  cache.update({ 'User.getInfo': { i: { sc: 5 } } })
  expect(heard).toEqual([])
})

test('a currency that was shown before anybody played follows the player', () => {
  cache.reset()
  const coins = PropModel.get(PropId.sc)!
  const shown: number[] = []
  bindHandler(coins, ['num'], (num) => shown.push(num))
  // The model has to leave the missing record and follow the new one; otherwise the later step
  // from 8 to 9 would go unseen.
  playAs({ uId: 2, sc: 8 })
  cache.update({ 'User.getInfo': { i: { sc: 1 } } })
  expect(shown).toEqual([8, 9])
})

test('labels follow the amount shown, which a view may set itself', () => {
  const coins = PropModel.get(PropId.sc)!
  const shown: string[] = []
  bindHandler(coins, ['numText'], (text) => shown.push(text))
  cache.update({ 'User.getInfo': { i: { sc: 1 } } })
  coins.num = 7
  // Null takes the view's own 7 back, and the label returns to the 51 of the record.
  coins.num = null
  // A reset lets go of the old models, so the next coin no longer reaches this label.
  DataCenter.reset()
  cache.update({ 'User.getInfo': { i: { sc: 1 } } })
  expect(shown).toEqual(['51', '7', '51'])
})

test('a bag is shown by its sort type, then the best first', () => {
  const entry = (sortType: number, quality: number, cId: number) =>
    new PropModel().init({ cId, num: 1, sortType, quality })
  const items = [entry(1, 10, 1), entry(0, 3, 1), entry(0, 10, 5)]
  // Sort type weighs most, then quality counted down from 100, then the id: type 0, quality 10 and
  // id 5 give 90 times 10,000,000 plus 5. Type 1 comes last in spite of its quality.
  expect(items.sort((a, b) => a.sort - b.sort).map(({ sort }) => sort)).toEqual([
    900_000_005, 970_000_001, 1_900_000_001,
  ])
})

test('items ask for attention for reasons of their own', () => {
  const red = (...ids: number[]) => ids.map((id) => PropModel.get(id)!.isRed)
  // At level 10 no pill is due, item 172 asks for level 20, 175 has no tip, and nothing can be
  // made from 185.
  expect(red(1001, 172, 175, 185)).toEqual([false, false, false, false])
  Object.assign(itemPorts, {
    isPillDue: () => true,
    isTreasure: (id: number) => id === 7,
    canMakeFrom: () => true,
  })
  playAs({ uId: 1, lv: 20 })
  // Item 5001 is not in the bag, but its value 7 names a treasure that has not been seen yet,
  // which is enough for a badge.
  expect(red(1001, 172, 175, 185, 5001)).toEqual([true, true, false, true, true])
  setTable('open_level', { 24: { id: 24, lv: 90 } })
  put('user_lv_change')
  // With the treasure noted as seen and the collection locked until level 90, both grounds for its
  // badge are gone.
  getLocalStorage().setItem('armFirstGetRed', '[5001]')
  expect(red(5001)).toEqual([false])
})
