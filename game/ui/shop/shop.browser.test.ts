/*
 * Drives the shop panel, its dialogs and the item renderers on a real stage, with the server
 * replaced by a queue. A request lands in `asked` and stays open until a test calls `answer`,
 * which settles it and lets the screen catch up. So a test decides whether answers come early,
 * late or as a refusal. Changes that the server would send by itself are written with
 * `cache.update`. Timers are fake and the hour is set through `setServerTime`, so delays and the
 * turn of a day cost no real time. `beforeEach` starts with a typical player and an empty queue.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import '../registerViews'
import '../../models/register'
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Stage } from '../../../engine/display/stage'
import { TouchEvent } from '../../../engine/display/touch'
import { Event } from '../../../engine/events/event'
import { resources } from '../../../engine/resource/resourceManager'
import { assetAdapter } from '../../../engine/ui/image'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { on, pull } from '../../../framework/runtime/events'
import { ConfirmDialog } from '../../../framework/ui/confirm'
import { UI } from '../../../framework/ui/ui'
import { List } from '../../../framework/ui/widgets/lists'
import { getUserField } from '../../core/player/userField'
import { changePlayer } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import { playTypical } from '../../models/testing'
import type { ShopRow } from '../../shared/shops'
import { CommonRewardPanel } from '../rewards/commonRewardPanel'
import { openGameStage } from '../testing'
import { CommonBuyBox } from './commonBuyBox'
import { CommonBuyCountPanel } from './commonBuyCountPanel'
import { ShopBuyBox } from './shopBuyBox'
import { ShopItem } from './shopItem'
import { ShopItemRenderer } from './shopItemRenderer'
import { ShopMainPanel } from './shopMainPanel'

/**
 * In seconds, like `ext` in a block. The countdown shows the difference of the two, so fixed
 * numbers give fixed texts.
 */
const NOW = 1_800_000_000
let stage: Stage
let finger: TestFinger
/** Requests that wait for their answers. */
let asked: { route: string; p: any; answer(reply: object): void; refuse(): void }[] = []

beforeAll(async () => {
  const tables = [
    'item',
    'level',
    'kill_title',
    'open_level',
    'vip',
    'count',
    'brother_contract_store',
    'param',
    'equip',
    'skill',
    'skill_master',
    'skill_talent',
    'equip_master',
    'group_position',
    'cheer',
  ]
  ;({ stage, finger } = await openGameStage(['main', 'common', 'base', 'item', 'equip'], tables))
  // Pictures are not fetched. The tests compare the name in `source`, which needs no loaded image.
  assetAdapter.getAsset = () => {}
})

beforeEach(() => {
  changePlayer()
  // Later sums rest on these values: 1000 gc pay for fifty purchases at 20, and guild level 2 is
  // one short of the goods that open at level 3.
  playTypical(24, {
    gc: 1000,
    vip: 0,
    guildId: 5,
    guildLv: 2,
    guildContri: 500,
    phyAd: 0,
    moduleOff: '',
    tq2: { time: 0, awardTs: 0 },
    phyInfo: { phy: 20, nextTime: NOW + 100, phyCd: 300, payPhy: 0 },
    mainTask: { id: 60, do: 0 },
  })
  setServerTime(NOW)
  asked = []
  // Just these two are faked, so promises go on by themselves and `settle` can flush both kinds of
  // work.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  for (const kind of ['log', 'warn'] as const) vi.spyOn(console, kind).mockImplementation(() => {})
  vi.spyOn(resources, 'loadGroup').mockResolvedValue()
  vi.spyOn(CommonRewardPanel, 'show').mockReturnValue(undefined)
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  // The promise stays pending until the test settles it, which makes the time between a request
  // and its answer something that can be tested.
  vi.spyOn(getSocket(), 'request').mockImplementation(
    ({ route, p }: any) =>
      new Promise((resolve, reject) => {
        asked.push({ route, p, answer: resolve as any, refuse: () => reject({ s: 1, msg: 'no' }) })
      }),
  )
})
afterEach(() => {
  // `UI.remove` tells whether it has closed something, so the empty loop runs until nothing of
  // that type is left for the next test.
  for (const type of [4, 5]) while (UI.remove(type));
  vi.useRealTimers()
})
afterAll(() => finger.dispose())

/**
 * Work is flushed on both sides of the frames: answers must reach the lists before they are laid
 * out, and the layout may start work of its own.
 */
const settle = async () => {
  await vi.advanceTimersByTimeAsync(0)
  finger.frames(3)
  await vi.advanceTimersByTimeAsync(0)
}
/**
 * Rows are copied, because `cache.update` changes them in place of an answer and the shared
 * `stones` must stay as they are for the next test.
 */
const block = (...goods: object[]) => ({
  i: { ext: NOW + 3600, ref: 0, refYb: 0 },
  l: goods.map((row) => ({ ...row })),
})
/**
 * Sent straight to the part, so a test needs no position on the stage.
 */
const tap = (part: DisplayObject) => part.dispatchEvent(new TouchEvent(TouchEvent.TAP, true))

/**
 * Settles the oldest open request, with a refusal for null, and returns its route and parameters
 * for comparison. `once` is left out, so tests need not know it. With no request waiting it
 * throws, which fails a test that expected one.
 */
async function answer(reply: object | null): Promise<any> {
  const request = asked.shift()!
  if (reply) request.answer(reply)
  else request.refuse()
  await settle()
  const { once, ...params } = request.p
  return [request.route, params]
}

/**
 * `show` must not be awaited here: it waits for the goods, and these come from the `answer` two
 * lines further on.
 */
async function openShop(...goods: object[]): Promise<any> {
  void ShopMainPanel.show()
  await settle()
  await answer(block(...goods))
  return UI.getUIComponent(ShopMainPanel)
}

/**
 * Five purchases are left and none is made today, so the dialog shows 5/5. Each purchase gives 10
 * pieces for 20.
 */
const stones = { id: 1, itemId: 175, num: 10, cost: 20, dl: 5, dayBuyNum: 0 }

test('a double tap buys once, and the shop then has less', async () => {
  const panel = await openShop(stones, { ...stones, id: 2, dl: 0 }, { ...stones, id: 3, costPropId: 109 })
  // The goods lie three in a row, so the panel's list has one child here, and the cells belong to
  // the inner list of that row.
  const [row] = panel.list_1.children
  const cells = () => [0, 1].map((at) => row.list_shop._indexToRenderer.get(at))
  expect(cells().map((cell) => [cell.lbl_limit_num.text, cell.grp_buyout.visible])).toEqual([
    ['5', false],
    ['0', true],
  ])
  // Goods that are sold out must not even open the dialog.
  cells()[1].onTap()
  expect(UI.hasUIComponent(ShopBuyBox)).toBe(false)
  cells()[0].onTap()
  await settle()
  const box: any = UI.getUIComponent(ShopBuyBox)
  // The smaller limit wins: five are left, although 1000 / 20 would pay for fifty. Five times 20
  // makes the 100.
  tap(box.btn_max)
  expect([box.lbl_num.text, box.lbl_need.text, box.lbl_limit.text]).toEqual(['5', '100', '5/5'])
  // A typed number counts once the field loses the focus, so the event has to follow the text.
  box.lbl_num.text = '2'
  box.lbl_num.dispatchEvent(new Event(Event.FOCUS_OUT))
  // The second tap comes a whole second after the first, while the first request is still open, so
  // it is the missing answer and not a short pause that must hold it back.
  for (const _ of [1, 2]) {
    tap(box.btn_buy)
    await vi.advanceTimersByTimeAsync(1000)
  }
  expect(asked).toHaveLength(1)
  // The effects arrive before the answer: the row with id 1 has 3 left and 2 bought, which is what
  // the cell shows in the end.
  cache.update({ 'normalShop.getList': { l: { '@f_id_@1': { '@s.dl': 3, '@s.dayBuyNum': 2 } } } } as any)
  expect(await answer({ awds: [] })).toEqual(['shop.me', { id: 1, num: 2, type: 'normal' }])
  expect([UI.hasUIComponent(ShopBuyBox), cells()[0].lbl_limit_num.text]).toEqual([false, '3'])
})

test('a shop that cannot be had leaves the player in the former one', async () => {
  const panel = await openShop(stones)
  const choose = async (index: number) => {
    panel.tab_shop.selectedIndex = index
    panel.tab_shop.dispatchEvent(new Event(Event.CHANGE))
    await settle()
  }
  // The refusal sends the panel back to the tab of the shop whose goods still stand there.
  await choose(1)
  await answer(null)
  expect(panel.shopType).toBe('normal')
  // A late answer must not fill the shop that was chosen meanwhile.
  await choose(1)
  // The player is back in the first shop before the second one answers. Its goods are kept but not
  // shown, so the coin stays 102.
  await choose(0)
  await answer(block({ ...stones, id: 1, cost: 1 }))
  expect([panel.shopType, panel.coinItem.propId]).toEqual(['normal', 102])
  // No answer is given this time: the goods that came late are found in the cache, and the coin
  // changes to 139.
  await choose(1)
  expect([panel.coinItem.propId, panel.btn_refresh.visible]).toEqual([139, false])
})

test('new goods close the dialog about the old ones', async () => {
  const panel = await openShop(stones)
  panel.list_1.children[0].list_shop._indexToRenderer.get(0).onTap()
  await settle()
  // The block's `ext` is reached, and the countdown is then told to look at the hour by hand.
  setServerTime(NOW + 3600)
  panel.clock.coutndown()
  // The dialog goes at once, whereas the new goods are asked for half a second later.
  expect(UI.hasUIComponent('commonShopBuy')).toBe(false)
  await vi.advanceTimersByTimeAsync(500)
  expect(await answer(block({ ...stones, itemId: 172 }))).toEqual(['shop.md', { type: 'normal' }])
  expect(panel.list_1.dataProvider.at(0)[0].itemId).toBe(172)
})

test('a question about the goods goes with them, and with the shop', async () => {
  const panel = await openShop({ ...stones, dl: 5 }, { ...stones, id: 2, costPropId: 109 })
  // The first restocking is free, so its button names no price. The other sum is 5 * 20 = 100, as
  // the second goods cost another coin and stay out of it.
  expect([panel.btn_refresh.label, panel.btn_buy_all.label]).toEqual(['刷新', '全部买下 100'])
  // One restocking is used up, so the next has a price and the button must ask first.
  cache.get('normalShop.getList').i.ref = 1
  const isAsked = () => UI.hasUIComponent(ConfirmDialog)
  // The question has two ways to lose its shop: new goods arrive, or the panel closes. Closing
  // comes last because it ends the panel.
  for (const end of [() => panel.renew(), () => UI.remove(panel)]) {
    tap(panel.btn_refresh)
    await settle()
    expect(isAsked()).toBe(true)
    end()
    expect(isAsked()).toBe(false)
    await vi.advanceTimersByTimeAsync(1000)
  }
})

test('a shop that does not answer when the day turns is asked again, and then counts down anew', async () => {
  const panel = await openShop(stones)
  setServerTime(NOW + 3600)
  panel.clock.coutndown()
  // Half a second passes before the panel asks, and after the refusal ten more before it asks
  // again.
  await vi.advanceTimersByTimeAsync(500)
  await answer(null)
  await vi.advanceTimersByTimeAsync(10_000)
  // The new block ends at 7200 and the hour stands at 3600, which leaves the one hour that the
  // label must show.
  await answer({ i: { ext: NOW + 7200, ref: 0, refYb: 0 }, l: [{ ...stones }] })
  expect(panel.lbl_time.text).toBe('01:00:00')
})

/**
 * Reads the first cell of the first row, which exists only after the lists have been laid out.
 */
const limitOf = (panel: any) => panel.list_1.children[0].list_shop._indexToRenderer.get(0).lbl_limit_num.text

test('a restocking whose answer was lost may have been done, and is looked for', async () => {
  const panel = await openShop({ ...stones, dl: 2 })
  // `ref` is 0, so no question comes up and the request leaves directly.
  tap(panel.btn_refresh)
  await settle()
  expect(await answer(null)).toEqual(['shop.mf', { type: 'normal' }])
  // The refused restocking was done after all: the list that is fetched next has `ref` 1 and five
  // left, so another one costs 20.
  const shop = block(stones)
  expect(await answer({ ...shop, i: { ...shop.i, ref: 1 } })).toEqual(['shop.md', { type: 'normal' }])
  expect([limitOf(panel), panel.btn_refresh.label]).toEqual(['5', '刷新 20'])
  // One that was only late tells its changes by themselves.
  cache.update({ 'normalShop.getList': { i: { '@s.refYb': 1 } } } as any)
  await settle()
  expect(panel.btn_refresh.label).toBe('刷新 40')
})

test('a purchase whose answer was lost shows in the shop and its open dialog', async () => {
  const panel = await openShop(stones)
  panel.list_1.children[0].list_shop._indexToRenderer.get(0).onTap()
  await settle()
  // No purchase was made in this dialog. Three bought and two left arrive on their own, and the
  // dialog must show 2/5 and allow no more than two.
  cache.update({ 'normalShop.getList': { l: { '@f_id_@1': { '@s.dl': 2, '@s.dayBuyNum': 3 } } } } as any)
  const box: any = UI.getUIComponent(ShopBuyBox)
  tap(box.btn_max)
  await settle()
  expect([box.lbl_limit.text, box.lbl_num.text, limitOf(panel)]).toEqual(['2/5', '2', '2'])
})

test('sworn brothers pay more each time, and go on buying', async () => {
  void ShopMainPanel.show('brotherContract')
  await settle()
  // Three purchases today have already raised the first price to 35. The second goods need guild
  // level 3, and the player's guild has level 2.
  await answer(block({ ...stones, dayBuyNum: 3 }, { ...stones, id: 4 }))
  const panel: any = UI.getUIComponent(ShopMainPanel)
  const [first, second] = [0, 1].map((at) => panel.list_1.children[0].list_shop._indexToRenderer.get(at))
  expect([first.lbl_cost.text, second.g_guildlevel.visible, second.lbl_guildlevel.text]).toEqual([
    '35',
    true,
    '帮会3级可解锁',
  ])
  first.onTap()
  await settle()
  const box: any = UI.getUIComponent(ShopBuyBox)
  // Three at once cost 120 and not 3 * 35 = 105, because the price also rises within one purchase.
  for (const _ of [1, 2]) tap(box.btn_add)
  expect(box.lbl_need.text).toBe('120')
  tap(box.btn_buy)
  await answer({ awds: [] })
  // Unlike in other shops the dialog stays open, with the number back at one.
  expect([UI.hasUIComponent(ShopBuyBox), box.lbl_num.text]).toEqual([true, '1'])
  const closed = vi.fn()
  const listener = on('after_shop_buy', closed)
  UI.remove(box)
  // Taken off before the check, so that a failure leaves no listener behind.
  listener.dispose()
  expect(closed).toHaveBeenCalledOnce()
})

test('what can be paid for limits how many are bought', () => {
  const box: any = CommonBuyBox.show(80103)
  // Ten cost 1000, which is all the gc that the player has.
  tap(box.btn_max)
  expect([box.lbl_num.text, box.btn_min.label, box.lbl_need.text]).toEqual(['10', '-10', '1000'])
  // 50 gc do not pay for a single one, so the number is zero, and the button closes the box
  // without a request.
  getUserField().gc = 50
  const poor: any = CommonBuyBox.show(80103)
  expect(poor.lbl_num.text).toBe('0')
  tap(poor.btn_buy)
  expect([asked.length, UI.hasUIComponent(poor)]).toEqual([0, false])
})

test('stamina is bought until the day or the player has enough', async () => {
  const panel: any = CommonBuyCountPanel.show({ type: 'power' })
  await settle()
  expect([panel.lbl_cost_1.text, panel.lbl_get_1.text]).toEqual(['1000/20', 'x50'])
  tap(panel.btn_buy)
  // The effects of the purchase are written by hand: 20 + 50 = 70 stamina, and one purchase today,
  // which raises the next price from 20 to 30.
  Object.assign(getUserField().phyInfo, { phy: 70, payPhy: 1 })
  expect(await answer({})).toEqual(['u.w', { num: 1 }])
  expect(panel.lbl_cost_1.text).toBe('1000/30')
  // Another day begins while the player thinks about it.
  cache.update({ 'User.getInfo': { i: { phyInfo: { '@s.payPhy': 0 } } } } as any)
  expect(panel.lbl_cost_1.text).toBe('1000/20')
  await vi.advanceTimersByTimeAsync(1000)
  // With so much stamina the purchase is turned down before anything is sent.
  getUserField().phyInfo.phy = 520
  tap(panel.btn_buy)
  await settle()
  expect(asked).toHaveLength(0)
  getUserField().phyInfo.phy = 20
  await vi.advanceTimersByTimeAsync(1000)
  // Editions without adverts reward at once.
  tap(panel.btn_view)
  await settle()
  expect((await answer({}))[0]).toBe('u.aa')
})

test('features show goods that say why they cannot be bought', async () => {
  const bought = vi.fn()
  const listener = on('btn_click', bought)
  const list: any = new List()
  Object.assign(list, { itemRenderer: ShopItemRenderer, itemRendererSkinName: 'ShopItemSkin' })
  // Each reading makes the row anew, just as `ShopItem` expects a function and not a fixed row.
  const goods = (row: object, type = 'boss') => new ShopItem(type, () => ({ ...stones, ...row }) as ShopRow)
  list.dataProvider = new ArrayCollection([
    goods({ discount: 8 }, 'normal'),
    goods({ itemId: 2102, cost: 4, dl: 9 }),
    goods({ itemId: 507 }, 'npc'),
  ])
  stage.root.addChild(list)
  finger.frames(1)
  // The card still has nine left by its limit, so it is `out` for want of use: `canBuyNum` also
  // counts what the player can do with it.
  const [plain, card, gift] = list.children
  expect([plain.btn_buy.lbl_cost.text, plain.img_discount.source]).toEqual(['20', 'icon_shop_8_png'])
  expect([card.currentState, gift.img_out.source]).toEqual(['out', 'icon_buy_max_png'])
  // The first goods answer to the guide's name, and a tap on them must then announce that same
  // name.
  expect(pull('get_comp_by_name', 'guide_btn_shopBuy1')).toBe(plain)
  tap(plain)
  await settle()
  expect(UI.hasUIComponent(ShopBuyBox)).toBe(true)
  expect(bought).toHaveBeenCalledWith({ name: 'guide_btn_shopBuy1' })
  listener.dispose()
  stage.root.removeChild(list)
})
