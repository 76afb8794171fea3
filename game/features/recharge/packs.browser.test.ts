/*
 * Drives the recharge panel's pack pages through their real views, with server answers, payment
 * and clock under the test's control. Each test caches a set of activities, opens a tab, lets time
 * pass and then looks at rows, requests and payments. `open` needs the clock and the platform that
 * are set before each test, and it prepares the player before it caches the activities and shows
 * the panel.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { UI } from '../../../framework/ui/ui'
import { PlatformBase } from '../../boot/platforms/platformBase'
import { setPlatform } from '../../boot/platforms/registry'
import { ActivityManager } from '../../core/activity/activityManager'
import { RechargeTabType as Tab } from '../../core/openers/viewTypes'
import { setServerTime } from '../../core/time/serverClock'
import { playTypical } from '../../models/testing'
import { giftShopRows } from '../../shared/offers/rows/giftShop'
import { soldPacks } from '../../shared/offers/rows/packs'
import { DAY } from '../../shared/time'
import { boxNames, tapOn, testFeature } from '../../ui/featureTest'
import { RechargePanel } from './index'

const tables = ['item', 'open_level', 'open_entrance', 'recharge', 'privilege_card', 'vip', 'activity']
const { answers, told, pass } = testFeature('recharge', [], [...tables, 'activity_gift', 'gift_shop', 'fund'])

const START = 1_800_000_000
/**
 * A told line starts with its route, followed by a space and the arguments, so the first word is
 * enough to pick it out.
 */
const asked = (...routes: string[]) => told.filter((line) => routes.includes(line.split(' ')[0]!))
const all = Object.values(soldPacks).flat()

/**
 * Builds an activity round in which nothing is bought but what `taken` names by pack id. The
 * default `ext` lies 5000 seconds after the start, so no offer runs out unless a test passes an
 * earlier one.
 */
const unopened = (
  id: 'dailyGift' | 'weeklyGift',
  taken: Record<number, number> = {},
  ext = START + 5000,
) => ({
  id,
  ext,
  l: soldPacks[id].map((pack) => {
    const buyNum = taken[pack.id] ?? 0
    // What is left follows from the pack's total limit: a limit of 1 with 1 taken leaves 0, which
    // sends the chain on to its next pack.
    return { id: pack.id, buyNum, leftNum: Number(pack.limit_content[0]!.totalLimit) - buyNum }
  }),
})
function run(...rounds: object[]): void {
  const times = { idx: 1, cId: 1, start: START - 10, end: START + 9 * DAY }
  // Caching alone is not enough: the activity map is built from the cached list by the call that
  // follows. Fields of a round override the shared times.
  cache.set('Activity.getList', { l: rounds.map((round) => ({ ...times, ...round })), v: 1 })
  ActivityManager.initActMap(true)
}
async function open(tab: Tab, ...rounds: object[]): Promise<any> {
  const none = { time: 0, awardTs: 0 }
  playTypical(30, {
    vip: 0,
    vipExp: 0,
    gc: 1000,
    tq1: none,
    tq2: none,
    nextDayTime: START + 5000,
    moduleOff: '0',
  })
  run(...rounds)
  // The panel is not awaited here, since time has to pass for it to open.
  void RechargePanel.show(tab)
  await pass(900)
  const panel: any = UI.getUIComponent(RechargePanel)
  return panel.host.getView(tab)
}

const payment = vi.fn()
beforeEach(() => {
  setServerTime(START)
  payment.mockReset().mockResolvedValue({ result: 0 })
  setPlatform(Object.assign(new PlatformBase(), { payment }))
  answers['fd.a'] = () => ({})
  answers['ac.z'] = ({ ids }) => ({ conf: all.filter(({ id }) => ids.includes(id)) })
})

/** Rows that are not needed stay for later. */
const titles = ({ list_gift: list }: any) =>
  list.children.slice(0, list.dataProvider.length).map((row: any) => row.lbl_title.text)

test('of each chain one pack shows, and each is asked for in its own way, once', async () => {
  // Pack 3 counts as taken, so its chain offers pack 4, the one the payment below is made for.
  const page = await open(Tab.giftPack, unopened('dailyGift', { 3: 1 }))
  expect(titles(page)).toEqual(['每日赠礼', '每日强化特惠', '每日杀气礼包', '观影赠礼'])
  const [free, dear, paid, watched] = page.list_gift.children
  expect([free, dear, paid, watched].map((row: any) => row.btn_buy.lbl_price.text)).toEqual([
    '免费',
    '60',
    '6元',
    '',
  ])
  for (const route of ['ac.q', 'ac.ap']) answers[route] = () => ({ awards: [] })
  // Each button is tapped twice in a row, and the expectations after it allow one request or
  // payment per pack.
  for (const row of [free, dear, paid, watched]) {
    tapOn(row.btn_buy)
    tapOn(row.btn_buy)
  }
  await pass(500)
  expect(asked('ac.q', 'ac.ap')).toEqual(['ac.q {"gId":1}', 'ac.ap {"gId":2}', 'ac.ap {"gId":5}'])
  expect(payment.mock.calls.map(([{ id, giftId }]) => [id, giftId])).toEqual([[62, 4]])
  // Now 1 and 2 are sold and 3 is free again: the first two move to the end, and 3 takes the place
  // of 4 in its chain.
  run(unopened('dailyGift', { 1: 1, 2: 1 }))
  await pass(500)
  expect(titles(page)).toEqual(['每日强化礼包', '观影赠礼', '每日赠礼', '每日强化特惠'])

  // Whoever taps on where a free one was means that one.
  expect(page.list_gift.touchChildren).toBe(false)
  // Together with the half second before, this goes past the time for which the page holds taps
  // back.
  await pass(1000)
  expect(page.list_gift.touchChildren).toBe(true)
})

test('offers that are over are asked for anew once, and new ones bring their details', async () => {
  const page = await open(Tab.giftPack, unopened('dailyGift', {}, START + 1))
  // The answer is kept open until the test calls this, so the redraw in between happens while the
  // request is still running.
  let answer = () => {}
  answers['ac.w'] = () => new Promise((resolve) => (answer = () => resolve({})))
  // The offers end at START + 1, so the clock now stands one second past them.
  setServerTime(START + 2)
  await pass(1200)
  page.refresh()
  await pass(200)
  expect(asked('ac.w')).toEqual(['ac.w {}'])
  answer()
  // The next offers are others.
  run({ ...unopened('dailyGift'), l: [{ id: 1, buyNum: 0, leftNum: 1 }] })
  await pass(500)
  expect([titles(page), boxNames()]).toEqual([['每日赠礼'], ['RechargePanel']])
})

test('a pack of which the server tells nothing closes everything, and is asked for again the next time', async () => {
  // Without details the page cannot be drawn, and the panel is closed while `open` still waits.
  // Its failure is expected and therefore caught.
  answers['ac.z'] = () => ({ conf: [] })
  await open(Tab.giftPack, unopened('weeklyGift')).catch(() => {})
  expect(boxNames()).toEqual([])
  answers['ac.z'] = ({ ids }) => ({ conf: all.filter(({ id }) => ids.includes(id)) })
  expect(titles(await open(Tab.giftPack, unopened('weeklyGift')))).toHaveLength(4)
})

test('the gift shop: what is on sale now, for ingots, money and patrons', async () => {
  // This base is chosen so that pack 504 starts two seconds after START and the others shown are
  // already running.
  const rows = giftShopRows(START - 4 * DAY + 2)
  answers['ac.u'] = () => ({ conf: rows })
  const page = await open(Tab.giftShop, { id: 'giftShop', l: [{ id: 501, buyNum: 3 }] })
  cache.set('Activity.getList', {
    l: cache.get('Activity.getList', 'l', []),
    v: 1,
    dl: { gift_shop: { giftShop: [{ idx: 1, salt: 'a' }] } },
  })
  // The page asked for its table when it opened, before the list named one, so loading and
  // redrawing are repeated by hand.
  const { checkRes } = await import('../../core/activity/activityConfigs')
  await checkRes('gift_shop_json')
  page.refresh()
  await pass(100)
  const shown = () => page.list.children.map((row: any) => row.data.json.giftId)
  // The one for money begins in two seconds.
  expect(shown()).toEqual([501, 503, 505, 506])
  // Nothing redraws by hand this time: the countdown of pack 504 has to bring it into the list.
  setServerTime(START + 3)
  await pass(2500)
  expect(shown()).toEqual([501, 503, 504, 505, 506])
  const [soldOut, ingots, money, patrons, endless] = page.list.children
  expect([soldOut.img_soldout.visible, endless.lbl_limit.text, money.btn_buy.lbl_cost.text]).toEqual([
    true,
    '限购次数：无限制',
    '¥6',
  ])
  answers['ac.af'] = () => ({ awards: [] })
  // The pack for patrons is tapped too, but this player has level 0, and neither a request nor a
  // payment for 506 may follow.
  for (const row of [ingots, money, patrons]) tapOn(row.btn_buy)
  await pass(500)
  expect(asked('ac.af')).toEqual(['ac.af {"gId":503}'])
  expect(payment.mock.calls.map(([{ id, giftId }]) => [id, giftId])).toEqual([[22, 504]])
})
