/*
 * Drives the bag's page and its dialogs on a real stage and checks what they show, ask of the
 * server and tell the player. `play` writes the player's record and bag into the cache, the views
 * read them from there, and a test presses buttons or patches the cache to see them follow. The
 * socket is replaced: requests gather in `asked` and are resolved with `answer`, while tips gather
 * in `told`. These three are shared by the tests and emptied before each one, so a test sets its
 * own cache blocks and answer after that and before it presses.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { TouchEvent } from '../../../engine/display/touch'
import { resources } from '../../../engine/resource/resourceManager'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { on, put } from '../../../framework/runtime/events'
import { JSONParseClass } from '../../../framework/ui/skins/jsonParseClass'
import { UI } from '../../../framework/ui/ui'
import { ComponentType } from '../../../framework/ui/uiComponent'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { PropModel } from '../../core/items/propModel'
import { BagTab } from '../../core/openers/viewTypes'
import { screens } from '../../core/session/screens'
import { getSessionValue, setSessionValue } from '../../core/session/sessionValues'
import { changePlayer, playAs } from '../../core/testing'
import type { BagItem, UserRecord } from '../../shared/userRecord'
import '../../ui/registerViews'
import { tooltip, tooltipTR } from '../../../framework/ui/tooltip'
import { openGameStage } from '../../ui/testing'
import { BagMainPanel } from './bagMainPanel'
import type { DishBagView } from './dishes/dishBagView'
import { BagGetWayBox } from './getWays/bagGetWayBox'
import { fondOf } from './gifts/giftToNpcView'
import { BagChooseBox } from './item/bagChooseBox'
import { BagDetailBox } from './item/bagDetailBox'
import { RenameBox } from './item/renameBox'
import type { NormalBagView } from './normalBagView'
import { PillBagView } from './pills/pillBagView'
import { SynthesisDetailBox } from './synthesis/synthesisDetailBox'

let finger: TestFinger
let asked: { route: string; p: any }[]
let answer: object | null
/** Tips by their keys. */
const told: string[] = []
// With `spy: true` the module keeps its real exports and only wraps them, so the two tips can be
// swapped for a recorder while the rest of the module works as usual.
vi.mock('../../../framework/ui/tooltip', { spy: true })
const tell = (text: string) => void told.push(text)
vi.mocked(tooltip).mockImplementation(tell)
vi.mocked(tooltipTR).mockImplementation(tell)

beforeAll(async () => {
  const tables = [
    'item',
    'equip',
    'equip_entry',
    'equip_master',
    'level',
    'pill',
    'formula',
    'formula_multiple',
    'getway',
    'optional_box',
    'npc_fate',
    'npc',
    'open_level',
    'group_position',
    'cook_private_banquet',
    'booty',
    'fashion',
    'token',
    'gem',
    'skill_talent',
    'main_task',
  ]
  ;({ finger } = await openGameStage(['main', 'common', 'ui', 'base', 'item', 'bag'], tables))
  JSONParseClass.setData(await resources.load('theme_bag_json'))
})

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  // The answer is read when the request is made, not when the test begins, so `answer` has to be
  // set before the press. It serves every route alike until it is changed.
  vi.spyOn(getSocket(), 'request').mockImplementation(async (call) => {
    asked.push(call as (typeof asked)[number])
    return answer as never
  })
  screens.tooltip = (text) => void told.push(text)
  ;[asked, answer] = [[], { s: 0 }]
  // The array is emptied in place because the recorders hold on to this very one; `asked` is
  // looked up at each call and may be replaced.
  told.length = 0
  changePlayer()
  play()
})

// Boxes are closed and sixty frames are drawn, so that the next test counts only boxes of its own.
afterEach(() => {
  UI.clearBox()
  finger.frames(60)
})

/**
 * Replaces the whole bag and empties the equipment, pill and token lists, so a test that needs
 * entries there sets them after this call. Fields in `more` win over the defaults, as they are
 * spread last.
 */
function play(bag: [cId: number, num: number][] = [], more: Partial<UserRecord> = {}): void {
  // Six places with nothing worn, each marked by `cId` 0.
  const equip = Object.fromEntries([1, 2, 3, 4, 5, 6].map((at) => [at, { cId: 0, lv: 0 }]))
  const record = {
    uId: 1,
    lv: 42,
    mlv: 42,
    pos: 1,
    group: 2,
    sc: 10,
    gc: 10,
    equip,
    equipMaster: 1,
    moduleOff: '',
  }
  playAs({ ...record, mainTask: { id: 90, do: 0 }, ...more } as Partial<UserRecord>)
  const l: BagItem[] = bag.map(([cId, num]) => ({ cId, num }))
  cache.set('Bag.getList', { l })
  for (const block of [
    'Equip.getList',
    'TakePill.getList',
    'Token.getList',
    'TokenObtained.getList',
  ] as const)
    cache.set(block, { l: [] })
}

const boxes = () => UI.getUIComponentAll(ComponentType.Box).map((box) => box.constructor.name)
/** Buttons pass over taps that follow too quickly. */
function press(button: DisplayObject): void {
  finger.frames(60)
  button.dispatch(TouchEvent.TAP)
}
/**
 * Draws three frames before each look, since a press may need frames to lead to a request. It is
 * over at once if something has been asked already, so it can't wait for a second request.
 */
const settle = () =>
  vi.waitFor(() => {
    finger.frames(3)
    expect(asked.length).toBeGreaterThan(0)
  })

/**
 * The cast holds only while no other page is noted in `defBag`, because the panel then opens on
 * its first tab.
 */
function openPage(): NormalBagView {
  const panel = BagMainPanel.show()
  finger.frames(5)
  return panel.container.children[0] as unknown as NormalBagView
}
/**
 * Places that merely fill up a row have no `propId` and come out as undefined.
 */
const shown = (page: NormalBagView) =>
  (page.list_item.dataProvider!.source as { propId?: number }[]).map(({ propId }) => propId)
const choose = (page: NormalBagView, index: number) => {
  page.tab.selectedIndex = index
  page.tab.dispatch('change')
  finger.frames(3)
}

test('things lie in the bag by their kinds, the best first, and pills have a page of their own', () => {
  play([
    [1001, 5],
    [7101, 3],
    [172, 9],
    [185, 1],
    [490, 1],
    [174, 1],
    [501, 2],
  ])
  const page = openPage()
  const empty = undefined
  // Rows hold five. Of the seven things the pill 1001 is left out, and the six others need four
  // empty places to fill the second row; the two things of the next tab need three.
  expect(shown(page)).toEqual([490, 174, 501, 185, 7101, 172, empty, empty, empty, empty])
  choose(page, 2)
  expect(shown(page)).toEqual([185, 172, empty, empty, empty])
  choose(page, 4)
  expect([shown(page)[0], page.btn_hecheng.visible]).toEqual([7101, true])
  choose(page, 3)
  expect([page.currentState, page.btn_hecheng.visible]).toEqual(['none', false])
})

test('a bag that changes under the finger stays where it is', () => {
  play(
    [1061, 1062, 1063, 1064, 172, 175, 173, 178, 490, 174, 501, 502, 503, 504, 505, 506].map((id) => [id, 1]),
  )
  const page = openPage()
  // The view is made low so that sixteen stacks overflow it and the list can be scrolled at all.
  page.scr_container.height = 200
  finger.frames(2)
  page.list_item.scrollV = 100
  // The patch finds the entry whose `cId` is 172 and sets only its `num`, as a change from the
  // server would. The list is made again from it and must not jump back to the top.
  cache.update({ 'Bag.getList': { l: { '@f_cId_@172': { '@s.num': 7 } } } })
  finger.frames(5)
  expect([page.list_item.scrollV, PropModel.getNum(172)]).toEqual([100, 7])
})

test('treasures count as seen once the player has left them', () => {
  play([[142410, 1]])
  const changes = vi.fn()
  const listener = on('bag_red_change', changes)
  // Two visits, but one event: leaving the first time marks the treasure as seen, so the second
  // visit has nothing left to change.
  for (let i = 0; i < 2; i++) {
    openPage()
    UI.clearBox()
    finger.frames(30)
  }
  listener.dispose()
  expect(changes).toHaveBeenCalledOnce()
})

test('the bag opens once on the page that somebody has asked for', () => {
  setSessionValue('defBag', BagTab.pill)
  const panel = BagMainPanel.show()
  finger.frames(5)
  // The wish is used up by the opening: `defBag` is 0 again, so the next bag starts on its usual
  // page.
  expect([panel.container.children[0] instanceof PillBagView, getSessionValue('defBag')]).toEqual([true, 0])
})

test('a bag that is switched off takes its dialog along, and says so once', () => {
  play([[485, 250]])
  BagMainPanel.show()
  BagDetailBox.show(PropModel.get(485)!)
  finger.frames(3)
  const isOff = `1${'0'.repeat(36)}`
  cache.update({ 'User.getInfo': { i: { '@s.moduleOff': isOff } } })
  put('fun_open_userInfo')
  finger.frames(3)
  // Both the panel and the dialog above it have to go, yet the tip may be there only once.
  expect([UI.hasUIComponent(BagMainPanel), boxes(), told]).toEqual([false, [], ['main@kickUserTip']])
})

test('as many are used as the player chooses, and what they bring is shown', async () => {
  play([[485, 250]])
  const box = BagDetailBox.show(PropModel.get(485)!)
  finger.frames(3)
  const count = (button: 'btn_add' | 'btn_min' | 'btn_max' | 'btn_reduce') => {
    press(box[button])
    return `${box.lbl_num.text} ${box.btn_min.label}`
  }
  // At 1 the reduce button leaves the number alone and tells the tip. The maximum is all 250, and
  // with so many the other button's label turns from -1 to -100, so its tap leads to 150, the
  // number that is asked for below.
  expect([count('btn_reduce'), count('btn_max'), count('btn_min')]).toEqual(['1 -1', '250 -100', '150 -100'])
  expect(told).toEqual(['main@minNumTip'])
  answer = { s: 0, awds: [{ propId: 108, num: 1500 }] }
  press(box.btn_use)
  await settle()
  expect(asked[0]).toMatchObject({ route: 'b.c', p: { cId: 485, num: 150 } })
  await vi.waitFor(() => expect(boxes()).toContain('CommonRewardPanel'))
})

test('no more pills are offered than the body bears', () => {
  play([[1001, 5]])
  // At this level twenty-one of the first grade.
  cache.set('TakePill.getList', { l: [{ cId: 1001, num: 19 }] })
  // Nineteen of twenty-one are taken, so the maximum is 2 although five pills lie in the bag.
  const box = BagDetailBox.show(PropModel.get(1001)!)
  finger.frames(3)
  press(box.btn_max)
  expect(box.lbl_num.text).toBe('2')
  // With all twenty-one taken the open dialog drops to 0 by itself. Its button stays enabled on
  // purpose of the tip: the tap explains the limit and nothing is asked.
  cache.update({ 'TakePill.getList': { l: { '@f_cId_@1001': { '@s.num': 21 } } } })
  expect([box.lbl_num.text, box.btn_use.visible, box.btn_use.enabled]).toEqual(['0', true, true])
  press(box.btn_use)
  expect([told, asked]).toEqual([['main@pillMax'], []])
})

// The records are functions because this table is built while the file loads, before `play` has
// filled the bag that `PropModel.get` reads.
test.each([
  ['an item that is only told of', () => ({ propId: 485, num: 3 }), 'cailiao'],
  ['one that the caller allows to use', () => ({ propId: 485, num: 3, max: 2 }), 'use'],
  ['a material', () => PropModel.get(175)!, 'cailiao'],
])('%s shows what can be done with it', (_what, record, state) => {
  play([[175, 3]])
  const box = BagDetailBox.show(record())
  finger.frames(3)
  expect(box.currentState).toBe(state)
})

test('of a box the player takes what is better than what he wears', async () => {
  play([[505, 1]])
  // The worn piece is tied to the player by its `cId` 7, which the next line puts into place 1;
  // the other five places stay empty.
  cache.set('Equip.getList', { l: [{ cId: 7, eId: 20916, coe: 100 }] })
  cache.update({ 'User.getInfo': { i: { equip: { 1: { '@s.cId': 7 } } } } })
  const box = BagChooseBox.show(505)
  finger.frames(5)
  const choices = box.list_equip.dataProvider!.source as { propId: number; isBetter: boolean }[]
  // The tens digit tells the choices apart: 20916 gives 2091 and then 1. Only the choice with
  // digit 1 meets a worn piece, so it isn't better and comes last.
  expect(choices.map(({ propId, isBetter }) => [Math.floor(propId / 10) % 10, isBetter])).toEqual([
    [2, true],
    [3, true],
    [4, true],
    [5, true],
    [6, true],
    [1, false],
  ])
  // Pressed twice before the first answer is awaited; a single request must come of it, or the box
  // would be spent twice.
  const go = () => press((box as any).btn_go)
  go()
  go()
  await settle()
  expect(asked).toHaveLength(1)
  expect(asked[0]!.p).toMatchObject({ cId: 505, num: 1, param: choices[0]!.propId })
})

test('a box that was opened under a broken connection closes with the news', () => {
  play([[505, 1]])
  BagChooseBox.show(505)
  finger.frames(5)
  cache.update({ 'Bag.getList': { '@s.l': [] } })
  expect(boxes()).toEqual([])
})

test('a bad name is refused before anybody is asked for ingots', async () => {
  play([[174, 1]])
  const box = RenameBox.show()
  finger.frames(3)
  // Gives back the tips and the names sent so far. Tips are taken out, but requests stay in
  // `asked`, so a name that succeeds has to be the last one tried.
  const rename = async (name: string) => {
    // The former tap has to be over.
    await new Promise((resolve) => setTimeout(resolve))
    box.input.text = name
    press((box as any).btn_ok)
    await vi.waitFor(() => expect(told.length + asked.length).toBeGreaterThan(0))
    return [...told.splice(0), ...asked.map(({ p }) => decodeURIComponent(p.name))]
  }
  expect(await rename('<b>')).toEqual(['common@inputError'])
  expect(await rename('七个字的好名字')).toEqual(['长度不能超过6个字符!'])
  expect(await rename(' ')).toEqual(['不能为空!'])
  // `toContain` compares whole elements, so this also proves that the spaces around the name are
  // cut off before it is sent.
  expect(await rename(' 云中君 ')).toContain('云中君')
})

test('each way belongs to the item of its box, and those that are open come first', async () => {
  // Just one key is locked, so the way that needs it must move to the end of its list while the
  // others keep their order.
  vi.spyOn(FunUnlockManager.i, 'isOpen').mockImplementation((key) => key !== 43)
  for (const id of [175, 175, 172]) await BagGetWayBox.show(id)
  finger.frames(5)
  const open = UI.getUIComponentAll<BagGetWayBox>(BagGetWayBox)
  const ways = open.map(({ list_way, g_height }) => [
    g_height.height,
    ...(list_way.dataProvider!.source as { way: number; itemId: number }[]).map(
      ({ way, itemId }) => `${itemId}:${way}`,
    ),
  ])
  // Item 175 was asked for twice and has one box. Six ways are more than the table of heights has
  // entries, so both boxes get the last height, 850.
  expect(ways).toEqual([
    [850, '175:34', '175:41', '175:10', '175:11', '175:17', '175:28'],
    [850, '172:35', '172:40', '172:10', '172:14', '172:17', '172:28'],
  ])
  // `isOpen` has to be real again for the tests below. The spies on the socket and the console go
  // too, and `beforeEach` sets them up anew.
  vi.restoreAllMocks()
})

test('the one who likes a gift most is asked first', () => {
  expect(fondOf(7302)).toEqual([1002, 1003, 1001])
  // An item that nobody is fond of gives an empty list rather than null.
  expect(fondOf(1)).toEqual([])
})

test('as much is made as the scarcest material allows', async () => {
  play([
    [185, 7],
    [172, 20],
  ])
  const box = SynthesisDetailBox.show({ id: 511, propId: 511, quality: 3, isShow: 1, formula: [] })
  finger.frames(3)
  press(box.btn_max)
  // Seven of 185 and twenty of 172 are enough for three. One more tap tells the tip, and the
  // request below shows that the number has stayed at 3.
  expect(box.lbl_num.text).toBe('3')
  press(box.btn_add)
  expect(told).toEqual(['main@maxNumTip'])
  press(box.btn_hecheng)
  await settle()
  expect(asked[0]).toMatchObject({ route: 'b.g', p: { cId: 511, num: 3 } })
})

// Durability of 301 is enough and exactly 300 is not, so the border is strict. An empty route
// stands for a tap that asks nothing and only tells the tip.
test.each([
  [[81000, 301], 1, 'b.f'],
  [[81000, 300], 1, ''],
  // Whether somebody may make a token that he never had is for the server to say.
  [[], 0, 'b.f'],
])('a token is made of durability that is left over', async (token, known, route) => {
  // For the empty token both values are undefined, and the list is left empty.
  const [cId, du] = token
  cache.set('Token.getList', { l: cId ? [{ cId, du, use: 0 }] : [] })
  cache.set('TokenObtained.getList', { l: known ? [81000, 81001] : [] })
  const box = SynthesisDetailBox.show({ id: 81001, propId: 81001, quality: 3, isShow: 1, formula: [] })
  finger.frames(3)
  expect([box.lbl_num.text, box.lbl_tokenUnOpen.visible]).toEqual(['1', !known])
  press(box.btn_hecheng)
  await Promise.resolve()
  expect([asked[0]?.route ?? '', told]).toEqual([route, route ? [] : ['main@tokenNoEn']])
})

test('all pills of a grade are taken and made with one tap each', async () => {
  play([
    [1001, 7],
    [1002, 2],
  ])
  // Eighteen of twenty-one are taken, so only three of the seven pills 1001 can still go, while
  // both of 1002 do. Making doesn't depend on that limit.
  cache.set('TakePill.getList', { l: [{ cId: 1001, num: 18 }] })
  // The question is answered at once, so no confirming box has to be pressed.
  screens.confirm = async () => 'yes'
  setSessionValue('defBag', BagTab.pill)
  const panel = BagMainPanel.show()
  finger.frames(5)
  const rows = (panel.container.children[0] as unknown as PillBagView).group.children as any[]
  expect(rows.map(({ currentState }) => currentState)).toEqual(['down', 'up', 'up', 'up', 'up'])
  press(rows[0].btn_fuyong)
  press(rows[0].btn_hecheng)
  await vi.waitFor(() => expect(asked).toHaveLength(2))
  expect(asked.map(({ route, p }) => [route, p.props])).toEqual([
    [
      'b.i',
      [
        { propId: 1001, num: 3 },
        { propId: 1002, num: 2 },
      ],
    ],
    ['b.h', [{ propId: 1004, num: 2 }]],
  ])
})

test('dishes are eaten one by one, and a tap tells what they have brought', async () => {
  // A position that adds four percent.
  play([], { pos: 3 })
  cache.set('Food.getCookedList', {
    l: [0, 0, 1].map((status, at) => ({ id: at + 1, fId: 2, hp: 100, status })),
  })
  // The same answer goes to `food.e` and `food.d`, which is enough here, as the page reads its
  // dishes from `food.e` alone.
  answer = { s: 0, l: [{ fId: 2, num: 3, hp: 1000 }] }
  setSessionValue('defBag', BagTab.food)
  const panel = BagMainPanel.show()
  finger.frames(5)
  const page = panel.container.children[0] as unknown as DishBagView
  // Of the three cooked dishes the one with status 1 isn't waiting and is left out.
  await vi.waitFor(() => expect(page.list_dish.dataProvider).toHaveLength(2))
  finger.frames(5)
  // 1000 health with four percent added gives 1040. Only the first line is compared, because
  // dishes not yet eaten follow below.
  expect([asked[0], page.lbl_hp.text.split('\n')[0]]).toMatchObject([
    { route: 'food.e', p: { all: 1 } },
    '血量：1040',
  ])
  press((page.list_dish.getVirtualElementAt(0) as any).btn_use)
  // Eating puts an event on the bus, and the page then asks anew for what was eaten, hence the
  // third request.
  await vi.waitFor(() => expect(asked.map(({ route }) => route)).toEqual(['food.e', 'food.d', 'food.e']))
  // The answer may be lost: then the change comes by itself.
  cache.update({ 'Food.getCookedList': { '@s.l': [] } })
  await vi.waitFor(() => expect([page.grp_no.visible, asked.length]).toEqual([true, 4]))
  // A pressed button keeps further taps away for a moment.
  await new Promise((resolve) => setTimeout(resolve, 250))
  const { x, y } = page.btn_fp.toGlobal(100, 30)
  const tip = (tapX: number, tapY: number) => {
    finger.tap(tapX, tapY).frames(3)
    return page.g_tip.visible
  }
  // Taps on the button open, close and open the tip. The one at 375, 260 leaves it open, and the
  // one in the corner closes it.
  expect([tip(x, y), tip(x, y), tip(x, y), tip(375, 260), tip(10, 10)]).toEqual([
    true,
    false,
    true,
    true,
    false,
  ])
})
