/*
 * Opens the two limited-time panels against a fixed server time and prepared answers. A round is
 * put into the activity cache and the activity map is rebuilt from it; after that the test reads
 * the rows' states, taps their buttons and compares the requests that were recorded.
 */
import { beforeEach, expect, test } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { ActivityManager } from '../../core/activity/activityManager'
import { getGameSetValue } from '../../core/player/gameSet'
import { setServerTime } from '../../core/time/serverClock'
import { playTypical } from '../../models/testing'
import { boxNames, tapOn, testFeature } from '../../ui/featureTest'
import { LimitCostPanel, LimitRechargePanel } from './index'

const tables = ['item', 'open_level', 'open_entrance', 'activity', 'fashion', 'equip', 'booty']
const { answers, told, pass } = testFeature(null, ['limitActivity'], tables)

const NOW = 1_800_000_000
/**
 * The prefix covers both claiming routes, ac.ac and ac.aw.
 */
const asked = () => told.filter((line) => line.startsWith('ac.a'))

function run(id: string, part: object): void {
  // The round began ten seconds ago; part is spread last and so may override any of these fields.
  const round = { id, idx: 1, cId: 1, start: NOW - 10, end: NOW + 9000, ...part }
  cache.set('Activity.getList', { l: [round], v: 1 })
  ActivityManager.initActMap(true)
}
/** Those in sight. */
const rows = (panel: any) => panel.list_reward.children.map((row: any) => [row.data.id, row.currentState])

beforeEach(() => {
  setServerTime(NOW)
  playTypical(30, { moduleOff: '0', nextDayTime: NOW + 5000 })
})

test('paying: what is taken goes to the end, and the panel with the round', async () => {
  run('limitRecharge', { vipExp: 8, awardExp: [0] })
  await LimitRechargePanel.show()
  await pass(300)
  const panel: any = UI.getUIComponent(LimitRechargePanel)
  // With 8 paid, the tier of 6 can be claimed and the one of 30 cannot. The tier listed in
  // awardExp is taken and moves from first to last.
  expect(rows(panel)).toEqual([
    [2, 'state2'],
    [3, 'state1'],
    [4, 'state1'],
    [1, 'state3'],
  ])
  const [six, thirty, best] = panel.list_reward.children
  expect([thirty.pro_data.labelDisplay.text, best.grp_special.visible, panel.cop_role.visible]).toEqual([
    '8/30',
    true,
    true,
  ])
  expect(getGameSetValue('limitRecharge_start')).toBe(NOW - 10)
  answers['ac.ac'] = () => ({ awards: [] })
  tapOn(six.btn_lingqu)
  // The second tap must not lead to a second request, as a row handles one claim at a time.
  tapOn(six.btn_lingqu)
  await pass(200)
  expect(asked()).toEqual(['ac.ac {"awardExp":6}'])
  // Without a round the next refresh has to remove the panel, which the empty list of boxes below
  // confirms.
  cache.set('Activity.getList', { l: [], v: 2 })
  ActivityManager.initActMap(true)
  put('user_vipExp_change')
  await pass(200)
  expect(boxNames()).toEqual([])
})

test('spending: an advert, something for nothing, and what was spent enough for', async () => {
  run('limitCost', { num: 70, awards: [2] })
  await LimitCostPanel.show()
  await pass(300)
  const panel: any = UI.getUIComponent(LimitCostPanel)
  // Row 2 is taken, so it goes behind the others and is not among the four in sight.
  expect(rows(panel)).toEqual([
    [1, 'state2'],
    [3, 'state2'],
    [4, 'state1'],
    [5, 'state1'],
  ])
  const [advert, sixty] = panel.list_reward.children
  expect([advert.btn_lingqu.g_view.visible, sixty.btn_lingqu.g_view.visible]).toEqual([true, false])
  answers['ac.aw'] = () => ({ awards: [] })
  tapOn(advert.btn_lingqu)
  tapOn(sixty.btn_lingqu)
  await pass(200)
  // Sorted because the advert row waits for its advert before asking, so the order of the two
  // requests does not matter here.
  expect(asked().sort()).toEqual(['ac.aw {"index":1}', 'ac.aw {"index":3}'])
})
