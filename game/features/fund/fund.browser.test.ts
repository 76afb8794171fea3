/*
 * Checks the fund page and its recommendation box against a fake payment platform and hand-written
 * server data. The page is put straight onto the stage after its funds are in the cache; later
 * server changes arrive as deltas, and the tests read labels, tabs, requests and payments. Time is
 * moved by setting the server clock and then letting the game's timers run, since a countdown
 * needs both.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { resources } from '../../../engine/resource/resourceManager'
import { cache } from '../../../framework/data/cache'
import { display } from '../../../framework/runtime/display'
import { on, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { PlatformBase } from '../../boot/platforms/platformBase'
import { setPlatform } from '../../boot/platforms/registry'
import { installLaterAfterReward } from '../../core/flow/laterAfterReward'
import { OpenModule } from '../../core/openers/openModule'
import { getSessionValue, setSessionValue } from '../../core/session/sessionValues'
import { serverNow as now, setServerTime } from '../../core/time/serverClock'
import { playTypical } from '../../models/testing'
import { fund as funds } from '../../shared/offers/rows/funds'
import { DAY } from '../../shared/time'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import { FundMainPanel, FundTipPanel } from './index'

const { answers, told, pass } = testFeature(
  null,
  ['fund'],
  ['item', 'open_level', 'open_entrance', 'recharge', 'fund', 'shenbing'],
)
// The recommendation waits for a free screen through this, so the last test depends on it.
installLaterAfterReward()

/**
 * Builds a fund as the server tells it: each step of its table gets awd 1 if its id is in taken,
 * otherwise 0.
 */
const block = (id: number, buy: 0 | 1, buyTime: number, taken: number[] = []) => ({
  id,
  buy,
  buyTime,
  info: funds[id]!.detail.map(({ uniqId }) => ({ id: uniqId, awd: Number(taken.includes(uniqId)) })),
})
const all = (id: number) => funds[id]!.detail.map(({ uniqId }) => uniqId)

const payment = vi.fn()
const quits = vi.fn()
beforeEach(() => {
  setServerTime(1_800_000_000)
  payment.mockReset().mockResolvedValue({ result: 0 })
  quits.mockReset()
  setPlatform(Object.assign(new PlatformBase(), { payment }))
  playTypical(30, {
    moduleOff: '0',
    loginDays: 5,
    nextDayTime: now() + 5000,
    fund: { levelFund: 1, ingotFund: 5, killFund: 3 },
  })
})

const change = (delta: object) => cache.update({ 'Fund.getList': delta })

/**
 * What a test leaves open; emptied after each one, so that no page or listener reaches the next.
 */
const closings: (() => void)[] = []
afterEach(() => {
  for (const close of closings.splice(0)) close()
})

async function openPage(own: object): Promise<any> {
  cache.set('Fund.getList', own)
  const page = display.stage.addChild(new FundMainPanel())
  // The listener goes before the page does, so closing the page at the end is not counted as a
  // quit.
  closings.push(on('QUIT_RECHAGE', quits).dispose, () => display.removeFromParent(page))
  await pass(300)
  return page
}
const tabNames = (page: any) => page.tab_fund.children.map((tab: any) => [tab.name, tab.lbl_time.text])

test('kinds with something left are listed, each step says what is missing, and a claim is sent once', async () => {
  // Makes the page open on this fund instead of the first tab. The page empties the value when it
  // builds its tabs, as checked below.
  setSessionValue('fundType', 'killFund')
  // The level fund has all its steps taken and so gets no tab. The kill fund ends in 26 hours and
  // 3 minutes: one day on the tab, 01天02时03分 on the page.
  const page = await openPage({
    levelFund: block(1, 1, now() - 5, all(1)),
    ingotFund: block(5, 1, now() - 5, [501]),
    killFund: block(3, 0, now() + 26 * 3600 + 180),
  })
  expect(tabNames(page)).toEqual([
    ['ingotFund', '已购买'],
    ['killFund', '剩余1天'],
  ])
  const row = (at: number) => page.list.getElementAt(at)
  expect([page.lbl_time.text, getSessionValue('fundType')]).toEqual(['01天02时03分', ''])
  // The weapon's levels, not the places in its list of grades.
  expect([row(0).lbl_desc.text, row(0).btn_get.label]).toEqual(['兵器等级达到13级', '未购买'])
  tapOn(page.btn_buy)
  // A second tap while the payment runs must not order again.
  tapOn(page.btn_buy)
  await pass(200)
  expect(payment.mock.calls.map(([order]) => order.id)).toEqual([93])
  page.host.selectByName('ingotFund')
  await pass(200)
  // False stands for a hidden button, which means that the step is already taken.
  const labels = () => [0, 1, 2].map((at) => row(at).btn_get.visible && row(at).btn_get.label)
  expect([labels(), page.g_deadline.visible, page.btn_buy.enabled]).toEqual([
    [false, '领取', '未达成'],
    false,
    false,
  ])
  // The reply comes with a change of the cache, as a claim does: step 502 is now taken, and the
  // kill fund has been bought at the same time.
  answers['fd.b'] = () => {
    change({ '@s.ingotFund': block(5, 1, 1, [501, 502]), '@s.killFund': block(3, 1, 1) })
    return { awards: [] }
  }
  tapOn(row(1).btn_get)
  tapOn(row(1).btn_get)
  await pass(300)
  expect(told.filter((line) => line.startsWith('fd.b'))).toEqual(['fd.b {"fund":"ingotFund","id":502}'])
  expect([labels(), tabNames(page)[1]]).toEqual([
    [false, false, '未达成'],
    ['killFund', '已购买'],
  ])
})

test('an offer that ends while somebody looks at it says so, and the last one closes the shop', async () => {
  // The first offer ends in 2 seconds and the other in 60, so one is still running when the clock
  // jumps by 3.
  const two = { ingotFund: block(5, 0, now() + 2), killFund: block(3, 0, now() + 60) }
  const page = await openPage(two)
  // The clock jumps first, and the passing time then lets the countdown notice it.
  setServerTime(now() + 3)
  await pass(1500)
  expect([page.lbl_time.text, page.btn_buy.label, quits.mock.calls.length]).toEqual([
    '活动已结束',
    '已结束',
    0,
  ])
  // The server takes it away a little later.
  change({ '@d.ingotFund': 1 })
  await pass(300)
  expect(tabNames(page).map(([name]: [string]) => name)).toEqual(['killFund'])
  // Now the last offer has run out too, so the page asks the shop to close, and does so once.
  setServerTime(now() + 100)
  await pass(1500)
  expect(quits).toHaveBeenCalledTimes(1)
})

test('the recommendation waits for a free screen, and leads to its fund', async () => {
  const opened = vi.spyOn(OpenModule, 'openRecharge').mockResolvedValue()
  // Two offers are open for another day; the level fund ended a second ago and must not be
  // recommended.
  answers['fd.a'] = () => ({
    killFund: block(3, 0, now() + DAY),
    ingotFund: block(5, 0, now() + DAY),
    levelFund: block(1, 0, now() - 1),
  })
  vi.spyOn(resources, 'loadGroup').mockResolvedValue()
  // A reward is on the screen, so the recommendation has to wait until it is closed.
  setSessionValue('RewardShow', true)
  void FundTipPanel.show('killFund')
  await pass(300)
  expect(boxNames()).toEqual([])
  setSessionValue('RewardShow', false)
  put('common_reward_closed')
  await pass(1500)
  // One at a time.
  void FundTipPanel.show('ingotFund')
  await pass(300)
  const states = () => openBoxes().map(({ currentState }: any) => currentState)
  expect(states()).toEqual(['killFund'])
  // Leads to the shop and leaves the fund's name in the session, where the fund page picks it up.
  tapOn((openBoxes()[0] as any).btn_go)
  await pass(500)
  expect(boxNames()).toEqual([])
  // The next one leaves the player alone for half an hour.
  setServerTime(now() + 1800)
  // The same half hour as on the server clock above, since the wait runs on a timer.
  vi.advanceTimersByTime(1_800_000)
  await pass(500)
  expect([states(), getSessionValue('fundType'), opened.mock.calls]).toEqual([
    ['ingotFund'],
    'killFund',
    [[5]],
  ])
  UI.clearBox()
  void FundTipPanel.show('levelFund')
  await pass(300)
  expect(boxNames()).toEqual([])
})
