/*
 * Plays visits from VisitCapitalManager.begin to the stage jump or the reward, with the server
 * replaced by functions in answers. Each test shapes the visit first, then calls begin, which
 * opens the box or makes the jump that this visit calls for. Requests that went out are read back
 * from told, and jumps are recorded instead of made.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { ConfirmDialog } from '../../../framework/ui/confirm'
import { ActivityManager } from '../../core/activity/activityManager'
import { PropModel } from '../../core/items/propModel'
import { screens } from '../../core/session/screens'
import { playAs } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import type { PalaceVisit } from '../../shared/events/palace'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import { jumpTo } from '../../world/router/jumpTo'
import type { VisitCapitalIdentityPanel } from './disguise/visitCapitalIdentityPanel'
import { VisitCapitalManager } from './index'
import { VisitCapitalData } from './visit/visitCapitalData'
import type { VisitCapitalMainPanel } from './visit/visitCapitalMainPanel'

/**
 * Collects the keys of the jumps. The mock below answers that each one arrived, so no scene is
 * entered.
 */
const jumps: string[] = []
vi.mock('../../world/router/jumpTo', { spy: true })
vi.mocked(jumpTo).mockImplementation(async (key: string) => {
  jumps.push(key)
  return 'arrived'
})

const tables = [
  'visit_capital',
  'visit_capital_buff',
  'npc',
  'name',
  'count',
  'item',
  'open_level',
  'icon_adjust',
]
const { answers, told, pass } = testFeature('visitCapital', ['visitCapital', 'guide'], tables)

const NOW = 100_000
/**
 * Read only when 'ac.pa' is asked, so a test has to change it before it calls begin.
 */
let visit: Partial<PalaceVisit>
const tips: string[] = []

beforeEach(() => {
  playAs({ uId: 5, uNa: '沈', sex: 1, lv: 60, gc: 1000, nextDayTime: 9e9 })
  setServerTime(NOW)
  const round = {
    id: 'palace',
    idx: 1,
    cId: 1,
    start: NOW - 9,
    end: NOW + 999,
    awardEnd: NOW + 1999,
    level: 60,
  }
  cache.set('Activity.getList', { v: 1, l: [round] })
  ActivityManager.initActMap()
  // Tickets are never lacking here, so a refusal in these tests comes from the server's side.
  vi.spyOn(PropModel, 'hasEnough').mockReturnValue(true)
  visit = { expire: 0, progress: 0, name: '', buff: 1, buffTimes: 0, accomplish: 0 }
  // Each reply is a copy, so nothing done to it reaches the fixture.
  answers['ac.pa'] = () => structuredClone(visit)
  screens.tooltip = (text) => tips.push(text)
  screens.lockTouchBriefly = () => {}
  // Emptied in place, because the mocks hold on to these same arrays.
  tips.length = jumps.length = 0
})

const box = <View>() => openBoxes().at(-1) as View
/**
 * The space after the route keeps a longer route with the same beginning from being counted.
 */
const sent = (route: string) => told.filter((each) => each.startsWith(`${route} `))

/**
 * Not awaited: pass gives the requests and the opening box the time they need.
 */
async function begin(): Promise<void> {
  void VisitCapitalManager.begin('palace')
  await pass(1000)
}

test('who is refused stays before the palace; who has paid once chooses a disguise, and rides as somebody else', async () => {
  await begin()
  const start = () => tapOn(box<VisitCapitalMainPanel>().btn_start)
  // 'ac.pb' has no answer yet, so this first try is refused and no further box opens.
  start()
  await pass(300)
  expect(boxNames()).toEqual(['VisitCapitalMainPanel'])
  answers['ac.pb'] = () => ({})
  start()
  start()
  await pass(600)
  // Two requests for three taps: the refused one, and one for the double tap.
  expect([boxNames().at(-1), sent('ac.pb').length]).toEqual(['VisitCapitalIdentityPanel', 2])

  const panel = box<VisitCapitalIdentityPanel>()
  expect(panel.input.text.length).toBeGreaterThan(1)
  // A blank name, one of seven characters and one with a percent sign are held back before any
  // request.
  for (const name of [' ', '一二三四五六七', '小%']) {
    panel.input.text = name
    tapOn(panel.btn_ready)
    await pass(100)
  }
  expect(sent('ac.pc')).toEqual([])
  answers['ac.pc'] = () => ({})
  panel.input.text = '小李子'
  tapOn(panel.btn_ready)
  await pass(1500)
  expect([sent('ac.pc'), jumps]).toEqual([
    [`ac.pc {"name":"${encodeURIComponent('小李子')}"}`],
    ['visitCapital_10000101'],
  ])
})

test('a visit that runs goes on where it was, whatever level has no row of its own', async () => {
  visit = { ...visit, expire: NOW + 500, progress: 10_000_103 }
  await begin()
  // The player's level is 60 and the row found is 50, the highest that is not above it. The
  // progress goes into the jump key unchanged.
  expect([jumps, VisitCapitalData.Instance.baseData?.id]).toEqual([['visitCapital_10000103'], 50])
})

test('the wheel turns for a draw that was paid, and stops at whom the server has chosen', async () => {
  // A visit that has not expired but has no progress opens the choice of disguise.
  visit = { ...visit, expire: NOW + 500 }
  await begin()
  const panel = box<VisitCapitalIdentityPanel>()
  const draw = () => tapOn(panel.btn_draw)
  const lit = () => (panel.list_head.children as any[]).findIndex(({ choose }) => choose.visible)
  draw()
  await pass(2500)
  // The refused draw leaves the wheel at index 0, which belongs to buff 1.
  expect([lit(), tips.some((tip) => tip.includes('更夫'))]).toEqual([0, false])

  answers['ac.pd'] = () => {
    // The new buff is in the cache before the reply returns, so the wheel can stop at it: buff 6
    // lights index 5.
    cache.set('Palace.getInfo', { ...visit, buff: 6, buffTimes: 1 })
    return {}
  }
  draw()
  await pass(500)
  // Falls into the turning of the wheel and sends nothing; the count of 2 is the refused draw and
  // the paid one.
  draw()
  await pass(2500)
  expect([lit(), panel.lbl_price.text, sent('ac.pd').length]).toEqual([5, 'x20', 2])
  // Nobody is better than him: is that meant?
  const ask = vi.spyOn(ConfirmDialog.prototype, 'promise').mockResolvedValue('no')
  draw()
  await pass(200)
  expect([ask.mock.calls.length, sent('ac.pd').length]).toEqual([1, 2])
})

test('a visit is swept by one tap on any box, once', async () => {
  visit = { ...visit, accomplish: 3 }
  answers['ac.pe'] = () => ({ awds: [{ propId: 101, num: 5 }] })
  await begin()
  const panel = box<VisitCapitalMainPanel>()
  // start reads this flag itself, so setting it is enough to take the way of the sweep.
  panel.btn_yijian.selected = true
  tapOn(panel.btn_start)
  await pass(300)
  const [first, second] = (box<any>().list_box.children as any[]) ?? []
  // Both boxes are tapped at once, yet one request goes out.
  tapOn(first)
  tapOn(second)
  await pass(500)
  expect([sent('ac.pe').length, boxNames().at(-1)]).toEqual([1, 'CommonRewardPanel'])
})
