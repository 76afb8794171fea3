/*
 * Checks where each numbered way to an item leads, without opening any page. Openers, boxes and
 * events are replaced or listened to so that each writes its name and arguments into `went`, and
 * the tests compare that list as a whole, order included. `locked` and `off` name the features
 * that the two gates report as closed. Before each test the player, both gates and the list are
 * set afresh.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { on } from '../../framework/runtime/events'
import { funOpen } from '../core/gates/funOpen'
import { FunUnlockManager } from '../core/gates/funUnlock'
import { OpenModule } from '../core/openers/openModule'
import { screens } from '../core/session/screens'
import { getSessionValue, setSessionValue } from '../core/session/sessionValues'
import { changePlayer, playAs, setTable } from '../core/testing'
import { FightType } from '../shared/fight'
import { FunKey } from '../shared/funKey'

const went: unknown[][] = []
const note =
  (name: string) =>
  (...args: unknown[]) =>
    void went.push([name, ...args])

vi.mock('../../framework/ui/tooltip', () => ({ tooltipTR: (text: string) => went.push(['tip', text]) }))
vi.mock('../../framework/ui/ui', () => ({
  UI: { clearBox: () => went.push(['clear']), getUIComponent: () => undefined },
}))
vi.mock('../ui/views/uiOpen', () => ({
  UIOpen: { openBox: (box: object) => went.push([box.constructor.name]) },
}))
vi.mock('../ui/shop/shopMainPanel', () => ({
  ShopMainPanel: { show: (type: string) => went.push(['shop', type]) },
}))
vi.mock('../ui/shop/ticketBuyBox', () => ({
  TicketBuyBox: { show: (id: number) => went.push(['tickets', id]) },
}))
vi.mock('../ui/shop/cashExchangeBox', () => ({ CashExchangeBox: class CashExchangeBox {} }))
vi.mock('./talk/sectMenus', () => ({ talkToZhangMen: () => went.push(['master']) }))
vi.mock('./events/eventPages', () => ({
  openEventPage: (...page: string[]) => went.push(['event', ...page]),
}))
vi.mock('./maps/mapTabView', () => ({ MapTabView: { show: () => went.push(['maps']) } }))
/**
 * Imported last, when the mocks are registered and `went` exists for them to write to.
 */
const { GetWayJump, isWayOpen } = await import('./getWayJump')

let locked: FunKey[]
let off: string[]

beforeEach(() => {
  changePlayer()
  playAs({ lv: 60, mlv: 60, group: 3, guildId: 1, hangId: 0, mainTask: { id: 20, do: 0 } })
  ;[locked, off] = [[], []]
  went.length = 0
  vi.spyOn(FunUnlockManager.i, 'isOpen').mockImplementation((key) => !locked.includes(key!))
  vi.spyOn(funOpen, 'isOpen').mockImplementation((name) => !off.includes(name))
  // Tips shown through `screens` and through `tooltipTR` are both noted as `tip`, so the tests do
  // not tell them apart.
  screens.tooltip = note('tip')
  const openers = OpenModule as unknown as Record<string, () => void>
  // Each opener notes its own name, which is why the table below can list openers by name.
  for (const name of Object.keys(openers)) vi.spyOn(openers, name).mockImplementation(note(name))
})

for (const event of ['goto_module', 'select_bottom_menu', 'double_buff_item_getway'] as const)
  on(event, note(event))

// Way 29 is expected at map 3: the main task is 20, which is past 9 but short of 99, and map 90
// has the other type.
setTable('map', {
  2: { id: 2, type: 1 },
  3: { id: 3, type: 1, entTaskId: 9 },
  4: { id: 4, type: 1, entTaskId: 99 },
  90: { id: 90, type: 2 },
})
// At level 60 the player reaches both rows of type 2 but not the one of type 1, so way 40 is
// expected to ask for type 2.
setTable('mission_daily', { 1: { type: 1, lv: 70 }, 2: { type: 2, lv: 50 }, 3: { type: 2, lv: 40 } })

// After way and item come the entries expected in `went`, in order; a row without any must leave
// the list empty. For way 45 it is the item that decides which event is opened.
test.each<[way: number, item: number, ...where: unknown[][]]>([
  [1, 0, ['openAchievement']],
  [8, 0, ['openNewTower']],
  [11, 0, ['shop', 'pvp']],
  [13, 0, ['openLottery', 3]],
  [16, 0, ['openBag']],
  [19, 486, ['tickets', 486]],
  [20, 0, ['CashExchangeBox']],
  [26, 0, ['openNewJinLan', 'build']],
  [28, 0, ['openEquip', 1]],
  [29, 0, ['jumptoMap', 3]],
  [31, 0, ['maps']],
  [32, 0, ['select_bottom_menu', 'group']],
  [40, 0, ['clear'], ['goto_module', 'dailyBossMain', true, { type: 2 }]],
  [42, 0, ['openDiceDraw']],
  [44, 0, ['openFirstRecharge', { pageType: 2, dayType: 1 }]],
  [45, 902, ['event', 'gift', 'palace']],
  [45, 486, ['event', 'gift', 'practice']],
  [45, 126, ['event', 'gift', 'tomb']],
  [48, 0, ['goto_module', 'guild', true, 'boss']],
  [49, 0, ['double_buff_item_getway']],
  [38, 0],
  [99, 0],
])('way %i leads somewhere', (way, item, ...where) => {
  GetWayJump(way, item)
  expect(went).toEqual(where)
})

test('whoever takes a way too early hears what is missing', () => {
  locked = [FunKey.shop]
  off = ['freeBuy']
  // Neither sect nor guild this time, on top of the locked shop and the closed `freeBuy`.
  playAs({ lv: 60, mlv: 60, group: 0, guildId: 0 })
  for (const way of [14, 21, 43, 48, 39]) GetWayJump(way)
  // Five ways are tried and four tips expected, so at least one way stays silent. Of the last tip
  // only a part is compared.
  expect(went).toEqual([
    ['tip', 'main@AttendGroupFirst'],
    ['tip', 'main@activityTip4'],
    ['tip', 'main@nojoinjianlan1'],
    ['tip', expect.stringContaining('main@needLv')],
  ])
  // Asked under the same closed gates. Way 38, which leads nowhere in the table above, does not
  // count as open.
  expect([2, 10, 14, 20, 38, 43].map(isWayOpen)).toEqual([false, false, true, true, false, false])
})

test('the sect master speaks to those who stand before him, and others are led to him', () => {
  // The player belongs to sect 3 but stands inside sect 5, so this is not the own master. The menu
  // is opened instead, and `open_zhangmen` is left in the session.
  setSessionValue('in_fight', { fightType: () => FightType.group, groupId: 5, isIn: () => true })
  GetWayJump(32)
  expect([went, getSessionValue('open_zhangmen')]).toEqual([[['select_bottom_menu', 'group']], 1])
})
