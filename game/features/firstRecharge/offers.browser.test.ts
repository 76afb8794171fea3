/*
 * Drives the first payment panel through its real buttons, with server time, activity rounds and
 * replies made up here. run puts the rounds into the cache and has the manager read them; open
 * prepares a player, shows the panel and returns it once it has settled. The tests then compare
 * what look reads from the page before and after taps or a shift of the clock.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { Movie } from '../../../framework/movie/movie'
import { UI } from '../../../framework/ui/ui'
import { ActivityManager } from '../../core/activity/activityManager'
import { firstRechargePorts } from '../../core/gates/switchTable'
import { OpenModule } from '../../core/openers/openModule'
import { setServerTime } from '../../core/time/serverClock'
import { FirstRechargeHelper } from '../../models/offers/firstRecharge'
import { playTypical } from '../../models/testing'
import { firstRecharges } from '../../shared/offers/firstRecharge'
import { DAY } from '../../shared/time'
import { boxNames, tapOn, testFeature } from '../../ui/featureTest'
import { FirstRechargePanel } from './index'

const tables = ['item', 'open_level', 'open_entrance', 'first_recharge', 'activity']
const { answers, told, pass } = testFeature(null, ['frecharge'], tables)

/** Ten in the morning where the server is. */
const NOW = 20_000 * DAY + 2 * 3600
const END = 9_999_999_999

function run(...parts: object[]): void {
  // By itself a round is open and unpaid, with ts and vipExp at 0. The parts are laid over the
  // rounds by position, so the first one changes the first offer.
  const round = { idx: 1, cId: 1, start: 1, end: END, awardEnd: END, vipExp: 0, days: [], ts: 0 }
  cache.set('Activity.getList', { l: firstRecharges.map((id, at) => ({ ...round, id, ...parts[at] })), v: 1 })
  ActivityManager.initActMap(true)
}
async function open(...parts: object[]): Promise<any> {
  // Fourteen hours after ten in the morning is the next midnight.
  playTypical(30, { moduleOff: '0', nextDayTime: NOW + 14 * 3600 })
  run(...parts)
  await FirstRechargePanel.show()
  await pass(300)
  return UI.getUIComponent(FirstRechargePanel)
}
/**
 * Reads the state, the label of the button, whether it is free of filters and so not grey, and the
 * tip, or false when that is hidden.
 */
const look = ({ btn_buy_1: button, currentState, lbl_tips: tips }: any) => [
  currentState,
  button.label,
  !button.filters?.length,
  tips.visible && tips.text,
]

beforeEach(() => {
  setServerTime(NOW)
  firstRechargePorts.getDefaultPage = FirstRechargeHelper.getDefaultRechargeType
  // Keeps show from waiting for real movies.
  vi.spyOn(Movie, 'preload').mockResolvedValue(undefined as never)
})

test('who has not paid is led to the shop, and sees when the other days would open', async () => {
  const toShop = vi.spyOn(OpenModule, 'openRecharge').mockResolvedValue()
  const panel = await open()
  expect(look(panel)).toEqual(['first', '前往充值', true, '首充任意金额，免费领三天'])
  // The fourteen hours until midnight have just begun to run down.
  expect([panel.lbl_time_1.visible, panel.lbl_time_2.text]).toEqual([true, '13时59分59秒后可领取奖励'])
  tapOn(panel.btn_buy_1)
  await pass(100)
  expect(toShop).toHaveBeenCalledOnce()
  tapOn(panel.rbtn_third)
  await pass(100)
  expect(look(panel)).toEqual(['third', '前往充值', true, ' 再获得98贵客经验可领取'])
})

test('a day is claimed once, the next one opens at midnight under the eyes of the player', async () => {
  const paid = { vipExp: 6, ts: NOW }
  const panel = await open(paid)
  expect(look(panel)).toEqual(['first', '领取奖励', true, false])
  // The claimed day is noted before the answer goes out, because the panel reads its state again
  // as soon as the reply is there.
  answers['ac.h'] = ({ day }) => {
    run({ ...paid, days: [day] })
    return { awards: [] }
  }
  // Two taps in a row must send one request.
  tapOn(panel.btn_buy_1)
  tapOn(panel.btn_buy_1)
  await pass(300)
  expect(told.filter((line) => line.startsWith('ac.h'))).toEqual(['ac.h {"day":1}'])
  expect([look(panel), panel.img_get_1.visible]).toEqual([['first', '待领取', false, false], true])
  // Nobody touches the panel here, so the new label has to come from the end of its own countdown.
  setServerTime(NOW + 14 * 3600)
  await pass(1200)
  expect(look(panel)[1]).toBe('领取奖励')
})

test('what is all taken is not opened again', async () => {
  // With all three days of all four offers taken there is no page to choose, so show opens no box.
  const done = { vipExp: 198, ts: 1, days: [1, 2, 3] }
  expect([await open(done, done, done, done), boxNames()]).toEqual([undefined, []])
})
