/*
 * Plays the chivalry order page in a real panel against canned server answers: claiming, unlocking
 * and buying levels. Each test calls open, which sets up a player and the activity before the shop
 * is shown, then taps widgets and compares what was sent and what is visible. Server changes are
 * imitated by calling run again, either inside an answer or directly, so the page is redrawn
 * through the same activity events as in play.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { UI } from '../../../framework/ui/ui'
import { PlatformBase } from '../../boot/platforms/platformBase'
import { setPlatform } from '../../boot/platforms/registry'
import { ActivityManager } from '../../core/activity/activityManager'
import { OpenModule } from '../../core/openers/openModule'
import { RechargeTabType as Tab } from '../../core/openers/viewTypes'
import { setServerTime } from '../../core/time/serverClock'
import { playTypical } from '../../models/testing'
import { boxNames, tapOn, testFeature } from '../../ui/featureTest'
import { markOf } from '../../ui/items/marks'
import { RechargePanel } from './index'

const tables = ['item', 'open_level', 'open_entrance', 'recharge', 'privilege_card', 'vip', 'activity']
const more = [
  'activity_gift',
  'fund',
  'knight_order',
  'equip',
  'booty',
  'fashion',
  'shenbing',
  'shenbing_master',
]
const { answers, told, pass } = testFeature('recharge', ['shenbing'], [...tables, ...more])

const START = 1_800_000_000
const payment = vi.fn()
/**
 * Compares the first word of each recorded line, so 'ac.ag' finds 'ac.ag {}' whatever the
 * parameters are.
 */
const asked = (...routes: string[]) => told.filter((line) => routes.includes(line.split(' ')[0]!))

/**
 * Replaces the whole activity list; part is spread last and so overrides the untouched state in
 * fresh. A field left out of part falls back to zero or empty and does not keep its earlier value.
 */
function run(part: object): void {
  const round = { id: 'knightOrder', idx: 1, cId: 1, start: START - 10, end: START + 900_000 }
  const fresh = { exp: 0, isBuy: 0, big: 0, buyExp: 0, awardIndexes: {} }
  cache.set('Activity.getList', { l: [{ ...round, ...fresh, ...part }], v: 1 })
  ActivityManager.initActMap(true)
}
async function open(part: object): Promise<any> {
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
  run(part)
  void RechargePanel.show(Tab.xsl)
  await pass(900)
  const panel: any = UI.getUIComponent(RechargePanel)
  return panel.host.getView(Tab.xsl)
}
/**
 * Names come back in the order of this array, not in that of the screen, and the expected lists
 * must follow it.
 */
const buttons = (page: any) =>
  ['btn_unlock', 'btn_big', 'img_got', 'btn_all', 'btn_exp', 'btn_level'].filter((name) => page[name].visible)

beforeEach(() => {
  setServerTime(START)
  payment.mockReset().mockResolvedValue({ result: 0 })
  setPlatform(Object.assign(new PlatformBase(), { payment }))
  answers['fd.a'] = () => ({})
})

test('what can be taken is taken at once; without anything there is a hint where experience comes from', async () => {
  const page = await open({ exp: 1760 })
  expect([buttons(page), page.lbl_level.text, page.pro_exp.value]).toEqual([
    ['btn_unlock', 'btn_all'],
    '17',
    60,
  ])
  // Levels 1 to 17 are marked as taken in the free line only; at starts at 0, hence the + 1.
  const all = Object.fromEntries(Array.from({ length: 17 }, (_, at) => [at + 1, ['awards1']]))
  answers['ac.ag'] = () => {
    run({ exp: 1760, awardIndexes: all })
    return { awards: [] }
  }
  // Starts from the top so that a scrollV above 0 later proves that the page has scrolled by
  // itself.
  page.list.scrollV = 0
  tapOn(page.btn_all)
  tapOn(page.btn_all)
  await pass(500)
  expect([asked('ac.ag'), buttons(page)]).toEqual([['ac.ag {}'], ['btn_unlock', 'btn_exp']])
  // Who has taken all sees the lowest levels again.
  const { lbl_level, cop_item_1: free } = page.preview
  expect([page.list.scrollV > 0, lbl_level.text, markOf(free, 'img_get')?.visible]).toEqual([
    true,
    '10',
    true,
  ])
  run({ exp: 3000 })
  await pass(100)
  expect(page.pro_exp.labelDisplay.text).toBe('MAX')
})

test('buying shows what comes at once, and then celebrates exactly that', async () => {
  const celebrate = vi.spyOn(OpenModule, 'openXSLUnlock').mockResolvedValue()
  const page = await open({ exp: 2000 })
  tapOn(page.btn_unlock)
  await pass(300)
  const box: any = UI.getUIComponentAll<any>(4).at(-1)
  const listed = (list: any) => list.children.map(({ data }: any) => [data.propId, data.num])
  expect([boxNames().at(-1), listed(box.list_now)[0]]).toEqual(['KnightOrderUnlockBox', [80115, 1]])
  const promised = new Map(listed(box.list_now))
  tapOn(box.btn_buy)
  await pass(300)
  expect(payment.mock.calls.map(([{ id }]) => id)).toEqual([2101])
  // The box promised rewards for getLv() + addLv, while the celebration counts from getLv() after
  // the purchase, so the new state must carry the raised experience as well as isBuy.
  run({ exp: 3000, isBuy: 1, big: 1 })
  await pass(300)
  // Amounts are added up per propId, so the order of the celebrated list does not matter.
  const won = new Map<number, number>()
  for (const { propId, num } of celebrate.mock.calls[0]![0] as any[])
    won.set(propId, (won.get(propId) ?? 0) + num)
  expect(won).toEqual(promised)
  expect([box.btn_buy.label, buttons(page)]).toEqual(['已购买', ['img_got', 'btn_all']])
})

test('levels are bought once a day, for ingots', async () => {
  const page = await open({ exp: 1000, isBuy: 1 })
  answers['ac.ab'] = () => {
    run({ exp: 1500, isBuy: 1, buyExp: 1 })
    return {}
  }
  tapOn(page.btn_level)
  await pass(300)
  const box: any = UI.getUIComponentAll<any>(4).at(-1)
  tapOn(box.btn_buy)
  tapOn(box.btn_buy)
  await pass(300)
  // buyExp is 1 by now, so this tap brings a hint instead of a second box, and only the panel
  // remains.
  tapOn(page.btn_level)
  await pass(300)
  expect([asked('ac.ab'), boxNames(), page.lbl_level.text]).toEqual([['ac.ab {}'], ['RechargePanel'], '15'])
})
