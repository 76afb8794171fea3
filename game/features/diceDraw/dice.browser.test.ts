/*
 * Plays whole draws on the dice board against a faked server answer and checks the boxes that are
 * open, the requests told and whether the player's data is still held. The helper seeds the bag
 * and the round, rebuilds the activity map from them and only then shows the panel, because the
 * panel reads both as it gets ready. Time moves on by pass, so each wait picks the stage of the
 * draw that is looked at.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { Movie } from '../../../framework/movie/movie'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import { ActivityManager } from '../../core/activity/activityManager'
import { OpenModule } from '../../core/openers/openModule'
import { UserInfoService } from '../../core/player/userInfoService'
import { serverNow, setServerTime } from '../../core/time/serverClock'
import { playTypical } from '../../models/testing'
import { DICE_LUCK, diceCells, SPECIAL_CELL } from '../../shared/dice'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import type { DiceDrawSpecialPanel } from './diceDrawSpecialPanel'
import { DiceDrawMainPanel } from './index'

const tables = ['item', 'open_level', 'level', 'param', 'booty', 'booty_classify', 'kill_title']
const { answers, told, pass } = testFeature('fuli', ['booty'], tables)

const COIN = 135
const landing = (id: number, at = 0) => ({ id, awd: diceCells[id]!.awards[at]! })
const throws = () => told.filter((line) => line.startsWith('ac.dca'))
const isHeld = () => singleton(UserInfoService).isLockChange

/**
 * The defaults leave the luck short of its goal and the coins ample; a test overrides them to
 * reach the other cases.
 */
async function open(rollTimes = 10, coins = 50): Promise<any> {
  playTypical(42)
  cache.set('Bag.getList', { l: [{ cId: COIN, num: coins }] })
  const list = { luckyValue: [{ value: DICE_LUCK }], detail: diceCells }
  const round = { id: 'dice', idx: 1, cId: 1, start: serverNow() - 10, end: serverNow() + 90_000 }
  cache.set('Activity.getList', { l: [Object.assign(round, { list, rollTimes })], v: 1 })
  ActivityManager.initActMap()
  const panel = DiceDrawMainPanel.show()
  await pass(300)
  return panel
}

beforeEach(() => {
  setServerTime(1_800_000_000)
  // They would come in real time. Whoever waits for one that is not there goes on after a while.
  vi.spyOn(Movie, 'preload').mockResolvedValue(undefined as never)
  answers['ac.dca'] = ({ num }) => {
    // The fourth landing is the special cell, the others count up from 2: ten throws give 2, 3, 4,
    // special, 6 and so on to 11. A single throw lands on 2 and so opens no reel.
    const randCell = Array.from({ length: num }, (_, at) => landing(at === 3 ? SPECIAL_CELL : 2 + (at % 10)))
    return { randCell, awds: randCell.map(({ awd: { propId, num } }) => ({ propId, num })) }
  }
})

test('the board tells the luck, the prizes and what a throw takes', async () => {
  const panel = await open(DICE_LUCK, 5)
  expect([panel.lbl_count.text, panel.lbl_talk.text]).toEqual(['60 / 60', '下次消耗骰子必定获得极品奖励'])
  expect([panel.lbl_one.text, panel.lbl_ten.text, panel.cell_2.diceData]).toEqual([
    'x1',
    'x10',
    diceCells[2]!.awards[0],
  ])
  // The bag holds 5 coins and ten throws take 10, so the draw stops before its request and the bag
  // is opened instead.
  const toMore = vi.spyOn(OpenModule, 'openBag').mockResolvedValue()
  tapOn(panel.btn_ten)
  await pass(100)
  expect([throws(), toMore.mock.calls.length]).toEqual([[], 1])
})

test('one throw shows where it lands, then what was won; two taps are one', async () => {
  const panel = await open()
  tapOn(panel.btn_one)
  tapOn(panel.btn_one)
  await pass(1000)
  expect([throws(), isHeld(), panel.gp_btn.visible]).toEqual([['ac.dca {"num":1}'], true, false])
  await pass(12_000)
  expect([boxNames(), isHeld(), panel.gp_btn.visible]).toEqual([
    ['DiceDrawMainPanel', 'CommonRewardPanel'],
    false,
    true,
  ])
  expect(panel.gp_anim.numChildren).toBe(0)
})

test('ten throws can be skipped, but not the reel between them', async () => {
  const panel = await open()
  tapOn(panel.btn_ten)
  await pass(1000)
  // Skipping runs ahead only as far as the special landing, where the reel opens and has to be
  // skipped by its own button.
  tapOn(panel.btn_skip)
  await pass(1000)
  expect(boxNames()).toEqual(['DiceDrawMainPanel', 'DiceDrawSpecialPanel'])
  tapOn((openBoxes().at(-1) as DiceDrawSpecialPanel).btn_skip)
  await pass(1500)
  expect([boxNames(), isHeld()]).toEqual([['DiceDrawMainPanel', 'CommonRewardPanel'], false])
})

// The rewards come from onExit if a show is running, or from the draw itself if the answer finds
// the panel gone. The last wait checks that no second box follows.
test.each([400, 1500, 4500])('left after %i ms, nothing is held and the rewards still show', async (ms) => {
  const panel = await open()
  tapOn(panel.btn_ten)
  await pass(ms)
  UI.remove(panel)
  await pass(500)
  expect([boxNames(), isHeld()]).toEqual([['CommonRewardPanel'], false])
  await pass(10_000)
  expect(boxNames()).toEqual(['CommonRewardPanel'])
})

test('a reel that is still loading when its board closes never opens', async () => {
  const panel = await open()
  tapOn(panel.btn_ten)
  await pass(1000)
  // The promise hands out its resolve at once, so the test decides when the reel's movies arrive:
  // here only after the board has been removed.
  let arrive = () => {}
  const loading = new Promise<void>((resolve) => {
    arrive = resolve
  })
  vi.mocked(Movie.preload).mockReturnValue(loading as never)
  tapOn(panel.btn_skip)
  await pass(1000)
  UI.remove(panel)
  arrive()
  await pass(1000)
  expect(boxNames()).toEqual(['CommonRewardPanel'])
})

test('a refused throw leaves the board as it was', async () => {
  // Without an answer the draw returns before it switches the buttons off, so there is nothing to
  // put back.
  delete answers['ac.dca']
  const panel = await open()
  tapOn(panel.btn_one)
  await pass(1000)
  expect([isHeld(), panel.btn_one.enabled, panel.gp_btn.visible]).toEqual([false, true, true])
})

test('the round leaves the list while the dice fly: they land, and the board closes', async () => {
  const panel = await open()
  tapOn(panel.btn_one)
  await pass(1000)
  // The round's end is still far off, so the countdown does not close the board; the draw does,
  // once its show is over.
  cache.set('Activity.getList', { l: [], v: 2 })
  ActivityManager.initActMap()
  await pass(12_000)
  expect(boxNames()).toEqual(['CommonRewardPanel'])
})
