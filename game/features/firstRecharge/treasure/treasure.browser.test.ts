/*
 * Plays hunts in a browser, with server answers set by hand and a clock that the tests move
 * themselves. All but the sorting test open the box through one helper, tap its buttons, and then
 * look at the requests sent, the boxes open and whether level changes are held back. Pictures and
 * movies also need real frames, so some waits loop over requestAnimationFrame besides moving the
 * clock.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import { resources } from '../../../../engine/resource/resourceManager'
import { cache } from '../../../../framework/data/cache'
import { singleton } from '../../../../framework/runtime/singleton'
import { UI } from '../../../../framework/ui/ui'
import { UserInfoService } from '../../../core/player/userInfoService'
import { screens } from '../../../core/session/screens'
import { playAs, testClock } from '../../../core/testing'
import { boxNames, openBoxes, tapOn, testFeature } from '../../../ui/featureTest'
import { findMovies } from './finds'
import { TreasureBox } from './treasureBox'
import { sortFinds } from './treasureRewardPanel'

const tables = ['booty_draw', 'booty_senior_draw', 'booty', 'item', 'param', 'open_level', 'kill_title']
const game = testFeature(null, ['treasure'], tables)
const NOW = 1_800_000_000
const isHeld = () => singleton(UserInfoService).isLockChange

// Loaded ahead, so that the loading inside a hunt takes no real time that the test's clock would
// not cover.
beforeAll(() => Promise.all(findMovies.map((name) => resources.load(name))))

beforeEach(() => {
  testClock.set(NOW)
  const record = { uId: 1, lv: 60, mlv: 60, gc: 1000, kill: 0, mainTask: { id: 99, do: 0, pg: 0 } }
  playAs(Object.assign(record, { guide: 0, nextDayTime: NOW + 999 }) as never)
  screens.confirm = async () => 'no'
})

/**
 * Moves the server clock and the game's timers together in steps of 50 ms, so neither runs far
 * ahead: pass(1000) makes 20 steps.
 */
async function pass(ms: number): Promise<void> {
  for (let at = 0; at < ms; at += 50) {
    testClock.ms += 50
    await game.pass(50)
  }
}

async function openBox(free: number, maps = 0) {
  cache.set('Bag.getList', { l: maps ? [{ cId: 137, num: maps }] : [] })
  game.answers['bt.d'] = () => ({ free, sFree: 0, guaranteed: 7, sGuaranteed: 99 })
  void TreasureBox.show()
  const find = () => openBoxes().find((box): box is TreasureBox => box instanceof TreasureBox)
  // Pictures take their time, whatever the test's clock says.
  for (let tries = 0; !find() && tries < 200; tries++) {
    await pass(50)
    await new Promise(requestAnimationFrame)
  }
  await pass(1000)
  // Forgets what opening the box asked for: the tests count hunts alone.
  game.told.length = 0
  return find()!
}
const found = (...ids: number[]) => ({ awards: ids.map((propId) => ({ propId, num: 1 })) })

test('the buttons say what a hunt takes: nothing, maps or ingots', async () => {
  const box = await openBox(NOW - 1, 9)
  const look = () => [box.btn_one.label, box.lbl_num_one.text, box.lbl_num_ten.text, box.lbl_num.text]
  expect(look()).toEqual(['本次免费', 'x1', 'x450', '23'])
  tapOn(box.rbtn_2)
  await pass(100)
  // The normal hunt above had 7 counted and 23 left; here 99 are counted, which is past the limit,
  // so the number stops at 0.
  expect(look()).toEqual(['寻宝一次', 'x150', 'x1350', '0'])
  expect(box.grp_free.visible).toBe(false)
})

test.each([1, 2, 10])('%i finds are seen, then shown, and the player can go on', async (count) => {
  const box = await openBox(0, 10)
  // One that nobody knows has no movie.
  const ids = Array.from({ length: count }, (_, at) => (at === 1 ? 999_999_999 : 141410))
  game.answers['bt.c'] = () => found(...ids)
  tapOn(count === 1 ? box.btn_one : box.btn_ten)
  // The second tap comes while the first hunt is still under way and must not send another
  // request.
  tapOn(count === 1 ? box.btn_one : box.btn_ten)
  await pass(400)
  expect(game.told).toEqual([`bt.c {"isTen":${count > 1},"useGc":false}`])
  expect([box.btn_one.enabled, isHeld()]).toEqual([false, true])
  // Long enough for the slowest case: ten finds with one unknown leave nine movies, so 9 * 100 +
  // 4000 ms until they are ended, and 1000 ms more until the rewards show.
  await pass(6000)
  expect([box.btn_one.enabled, box.g_ani.numChildren]).toEqual([true, 0])
  expect(boxNames().filter((name) => name === 'CommonRewardPanel')).toHaveLength(1)
  UI.remove(openBoxes().at(-1)!)
  await pass(100)
  expect(isHeld()).toBe(false)
})

test('a hasty second hunt neither hides the first find nor holds effects back for good', async () => {
  const box = await openBox(0, 10)
  game.answers['bt.c'] = () => found(141410)
  tapOn(box.btn_one)
  await pass(200)
  for (let tries = 0; tries < 600 && !box.btn_one.enabled; tries++) {
    await pass(50)
    await new Promise(requestAnimationFrame)
  }
  expect([box.btn_one.enabled, boxNames()]).toEqual([true, ['TreasureBox']])
  // The buttons work again, but the first find still waits to be shown, so this tap must send
  // nothing. The panel follows within the 1000 ms delay.
  tapOn(box.btn_one)
  await pass(1200)
  expect([game.told.length, boxNames().at(-1)]).toEqual([1, 'CommonRewardPanel'])
  UI.remove(openBoxes().at(-1)!)
  await pass(100)
  expect(isHeld()).toBe(false)
})

test('who is led elsewhere in the middle still sees what he has paid for, and a refusal holds nothing back', async () => {
  const box = await openBox(0, 10)
  // No answer is set for this hunt yet, so it counts as refused.
  tapOn(box.btn_one)
  await pass(300)
  expect([isHeld(), box.btn_one.enabled]).toEqual([false, true])
  game.answers['bt.c'] = () => found(141410)
  tapOn(box.btn_one)
  await pass(200)
  // Closes the box while its movies play; the rewards must then come up without it.
  UI.clearBox()
  await pass(200)
  expect(boxNames()).toEqual(['CommonRewardPanel'])
  UI.clearBox()
  await pass(200)
  expect(isHeld()).toBe(false)
})

test('treasures with a gift of their own stand first, then the better ones', () => {
  expect(sortFinds([185, 140702, 140410, 172, 140601])).toEqual([140601, 140410, 140702, 185, 172])
})
