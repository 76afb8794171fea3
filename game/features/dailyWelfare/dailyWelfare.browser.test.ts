/*
 * Opens the panel of daily offers with made-up rounds and checks how its pages show, give and lose
 * rewards. Each test passes its rounds to open, which sets up the player, then the rounds, then
 * the panel, as the panel reads both. Later changes come through run, which replaces the whole
 * list of activities, just as if the server had told of it. Answers that hand out a reward
 * therefore call run themselves, or the test does so afterwards.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { Shape } from '../../../engine/display/shape'
import { RenderTexture } from '../../../engine/display/texture'
import { cache } from '../../../framework/data/cache'
import { display } from '../../../framework/runtime/display'
import { UI } from '../../../framework/ui/ui'
import { ActivityManager } from '../../core/activity/activityManager'
import { putActivityOver } from '../../core/gates/activityWindow'
import { firstRechargePorts } from '../../core/gates/switchTable'
import { OpenModule } from '../../core/openers/openModule'
import { DailyWelfareType as Tab } from '../../core/openers/viewTypes'
import { getGameSetValue } from '../../core/player/gameSet'
import { setServerTime } from '../../core/time/serverClock'
import { playTypical } from '../../models/testing'
import type { TierRow } from '../../shared/offers/rows/activity'
import { DAY } from '../../shared/time'
import { boxNames, tapOn, testFeature } from '../../ui/featureTest'
import { DailyWelfareMainPanel } from './index'

const { answers, told, pass } = testFeature(null, [], ['item', 'open_level', 'open_entrance', 'activity'])

const NOW = 1_800_000_000

function run(...rounds: object[]): void {
  // Defaults for a round that is on, from ten seconds ago for nine days. What a test gives is
  // spread later and wins.
  const times = { idx: 1, cId: 1, start: NOW - 10, end: NOW + 9 * DAY, awardExp: [] }
  cache.set('Activity.getList', { l: rounds.map((round) => ({ ...times, ...round })), v: 1 })
  ActivityManager.initActMap(true)
}
async function open(tab: Tab | undefined, ...rounds: object[]): Promise<any> {
  playTypical(30, { moduleOff: '0', nextDayTime: NOW + 5000 })
  run(...rounds)
  await DailyWelfareMainPanel.show(tab)
  await pass(300)
  return UI.getUIComponent(DailyWelfareMainPanel)
}
const page = (panel: any) => panel.host.getView(panel.host.curSelect.name)
/**
 * Pairs the value of each row with its state in the skin, in the order shown.
 */
const rows = (panel: any) => page(panel).list.children.map((row: any) => [row.data.value1, row.currentState])

beforeEach(() => {
  setServerTime(NOW)
  firstRechargePorts.isFirstDayReceived = () => true
})

test('what can be taken stands first, and two taps take it once', async () => {
  const daily = { id: 'dailyRecharge', vipExp: 40, awardExp: [6] }
  const panel = await open(Tab.leijiRecharge, daily)
  // With 40 points, 30 is reached and can be taken, 98 is still out of reach, and 6 was taken
  // before. The table would have them by value, the page puts the takeable one on top.
  expect(rows(panel)).toEqual([
    [30, 'state2'],
    [98, 'state1'],
    [6, 'state3'],
  ])
  // 98 less the 40 there are.
  expect(page(panel).list.children[1].lbl_tip.text).toBe('再获得58贵客经验可领取')
  answers['ac.g'] = ({ awardExp }) => {
    // The reward just taken joins the one from before, so the page sees it as gone.
    run({ ...daily, awardExp: [6, awardExp] })
    return { awards: [] }
  }
  const [first] = page(panel).list.children
  tapOn(first.btn_lingqu)
  // The second tap comes before any answer and must not send a second request.
  tapOn(first.btn_lingqu)
  // The case is a reward of its own and goes out with awardExp 0, hence the second line expected
  // below.
  tapOn(page(panel).comp_case)
  await pass(300)
  expect(told.filter((line) => line.startsWith('ac.g'))).toEqual([
    'ac.g {"awardExp":30}',
    'ac.g {"awardExp":0}',
  ])
})

test('three days: the next reward that was earned, else the shop', async () => {
  const toShop = vi.spyOn(OpenModule, 'openRecharge').mockResolvedValue()
  const state = (times: number, ...awardNum: number[]) => ({ id: 'dailyWelfare', state: { times, awardNum } })
  // Two paid days and the first reward taken: the second is next and the count reads 1/3. With a
  // single page there is no choice of tabs to show.
  const panel = await open(Tab.rechargeMonth, state(2, 1))
  const { btn_buy: button, lbl_num: count, img_get_1: stamp } = page(panel)
  expect([button.label, count.text, stamp.visible, panel.tab.visible]).toEqual([
    '领取奖励',
    '1/3',
    true,
    false,
  ])
  answers['ac.r'] = () => ({ awards: [] })
  tapOn(button)
  await pass(200)
  // The answer alone changes nothing on the page; this update does. Both earned rewards are gone
  // now and the third day is not paid yet, so the next tap leads to the shop.
  run(state(2, 1, 2))
  await pass(200)
  tapOn(button)
  await pass(200)
  expect([told.filter((line) => line.startsWith('ac.r')), button.label]).toEqual([
    ['ac.r {"value":2}'],
    '前往充值',
  ])
  expect(toShop).toHaveBeenCalledOnce()
})

test('tabs go with their rounds, and the panel with the last one', async () => {
  const days = { id: 'rechargeDay', vipExp: 1 }
  const panel = await open(Tab.totalRecharge, days, { id: 'totalRecharge', vipExp: 0 })
  expect(panel.host.curSelect.name).toBe(Tab.totalRecharge)
  run(days)
  // The list no longer has this round, and its end is told separately. The selection has to move
  // to the tab that is left.
  putActivityOver('totalRecharge')
  await pass(300)
  expect([panel.host.curSelect.name, rows(panel)[0]]).toEqual([Tab.leitianRecharge, [1, 'state2']])
  run()
  // No round is left, so the panel closes by itself.
  putActivityOver('rechargeDay')
  await pass(300)
  expect(boxNames()).toEqual([])
})

test('the month goes by stages: the next one slides in, and lets go when the panel closes', async () => {
  // The sliding takes a picture of the page, which this test does not need to be real.
  vi.spyOn(RenderTexture.prototype, 'draw').mockReturnValue(true)
  // While a page slides, a visible shape directly on the stage keeps taps away.
  const isLocked = () => display.stage.children.some((child) => child instanceof Shape && child.visible)
  let taken = [6, 30, 68]
  // 700 points are more than any stage below asks for, so what can be taken depends on taken
  // alone.
  const month = () => ({ id: 'rechargeMonth', vipExp: 700, awardExp: taken })
  answers['ac.as'] = ({ awardExp }) => {
    taken = [...taken, awardExp]
    run(month())
    return { awards: [] }
  }
  const panel = await open(Tab.rechargeMonth, month())
  const view = page(panel)
  const shown = () => view.list.dataProvider.source.map(({ value1 }: TierRow) => value1)
  expect([shown(), getGameSetValue('rechargeMonth_first_open')]).toEqual([[68, 30, 6], 1])
  tapOn(view.btn_get)
  tapOn(view.btn_get)
  await pass(300)
  expect(told.filter((line) => line.startsWith('ac.as'))).toEqual(['ac.as {"awardExp":98}'])
  // Taking 98 completes the first stage, and the next one with 198 and 328 is still sliding in, so
  // the stage is locked.
  expect([shown(), isLocked(), view.btn_get.visible]).toEqual([[328, 198], true, true])
  // Closing in the middle of the slide must give the screen back, or the player could tap nothing
  // any more.
  UI.remove(panel)
  await pass(100)
  expect([isLocked(), boxNames()]).toEqual([false, []])
})
