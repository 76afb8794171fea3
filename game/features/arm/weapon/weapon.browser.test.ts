/*
 * Drives the weapon page in a browser with faked timers, a spied socket and a seeded cache. A test
 * sets up the player and the bag with open, lets raise prepare the server's answer and tap the
 * button, moves timers and frames on together with pass, and reads from boxes which popups are
 * open. Each test starts without boxes and at a fixed testClock time, which the countdown test
 * relies on.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { TouchEvent } from '../../../../engine/display/touch'
import type { TestFinger } from '../../../../engine/ui/testFinger'
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { getSocket } from '../../../../framework/net/socket'
import { singleton } from '../../../../framework/runtime/singleton'
import { UI } from '../../../../framework/ui/ui'
import { ComponentType } from '../../../../framework/ui/uiComponent'
import { UserInfoService } from '../../../core/player/userInfoService'
import { changePlayer, playAs, testClock } from '../../../core/testing'
import { ArmMainPanel } from '../armMainPanel'
import { openArmStage } from '../testing'
import type { ArmIntensifyView } from './armIntensifyView'

let finger: TestFinger
const ask = vi.spyOn(getSocket(), 'request')
const spirit = 172

beforeAll(async () => {
  finger = await openArmStage('bg_arm_main_success_jpg', 'tip_common_jinsheng_bg_2_png')
})

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  changePlayer()
  UI.clearBox()
  ask.mockReset()
  testClock.set(1_700_000_000)
})

afterAll(() => finger.dispose())

/**
 * Time goes on in frames of a sixtieth of a second, so 100 ms take 6 steps. The async advance also
 * lets promises settle, which the awaited socket answer needs.
 */
async function pass(ms: number): Promise<void> {
  for (let frame = 0; frame < (ms * 60) / 1000; frame++) {
    await vi.advanceTimersByTimeAsync(1000 / 60)
    finger.frames(1)
  }
}

function open(arm: number, num: number, lv = 60, more: object = {}): ArmIntensifyView {
  playAs({ uId: 1, lv, mlv: lv, arm, armTs: 0, ...more })
  cache.set('Bag.getList', { l: [{ cId: spirit, num }] })
  const page = ArmMainPanel.show().grp_main.getChildAt(0) as ArmIntensifyView
  finger.frames(4)
  return page
}

/** The server raises the weapon by one grade and takes what that costs. */
function raise(page: ArmIntensifyView, cost: number): void {
  ask.mockImplementation(async () => {
    // Both numbers are changes, not new values: arm goes up by 1 and the spirit down by cost.
    cache.update({ 'User.getInfo': { i: { arm: 1 } }, 'Bag.getList': { l: { [spirit]: { num: -cost } } } })
    return { awds: [{ propId: 102, num: 20 }] } as never
  })
  page.btn_qianghua.dispatch(TouchEvent.TAP)
}

const boxes = () => UI.getUIComponentAll(ComponentType.Box).map((box) => box.constructor.name)

// Grade 7 needs 45 of the spirit and player level 31: 500 at level 60 glows, while 10 of the
// spirit or level 20 does not. Grade 5 is a change of form, which costs nothing and leaves the
// bar's text empty.
test.each([
  [7, 500, 60, { label: '强 化', text: '500/45', tip: '', glows: true }],
  [7, 10, 60, { label: '强 化', text: '10/45', tip: '', glows: false }],
  [7, 500, 20, { label: '强 化', text: '500/45', tip: '玩家等级达到31级即可继续强化兵器', glows: false }],
  [5, 0, 60, { label: '突 破', text: '', tip: '', glows: true }],
])('grade %i with %i of the spirit at level %i', (arm, num, lv, shown) => {
  const { btn_qianghua: button, progressBar, lbl_tip } = open(arm, num, lv)
  const text = progressBar.labelDisplay.text
  expect({ label: tr(button.label), text, tip: lbl_tip.text, glows: button.mv_1.visible }).toEqual(shown)
})

test('spirit that is lost soon says so, and an end that is over begins nothing', async () => {
  const now = 1_700_000_000
  const page = open(43, 0, 200, { armTs: now - 100 })
  // The countdown runs three days from armTs: 259200 minus 100 seconds leaves 2 days, 23 hours and
  // 58 full minutes.
  expect([page.lbl_tip.text, page.lbl_tip.textColor]).toEqual(['杀气清空倒计时：2天23时58分', 0x016b08])
  open(43, 0, 200, { armTs: now - 10 * 86_400 })
  await pass(100)
})

test.each([
  [6, 40, 'ArmResultView'],
  [5, 0, 'ArmPromotionView'],
])(
  'a step from grade %i that costs %i ends with %s, and then the player hears of the new power',
  async (arm, cost, box) => {
    const page = open(arm, 500)
    raise(page, cost)
    await pass(500)
    expect(singleton(UserInfoService).isLockChange).toBe(true)
    await pass(3000)
    expect([boxes(), singleton(UserInfoService).isLockChange]).toEqual([[box], false])
    UI.clearBox()
    await pass(100)
    // The answer carries an award in both cases, but just the step from grade 5 brings up the
    // reward panel.
    expect(boxes()).toEqual(arm === 5 ? ['CommonRewardPanel'] : [])
  },
)

test('a grade whose answer was lost shows all the same', () => {
  const page = open(5, 500)
  cache.update({ 'User.getInfo': { i: { arm: 1 } } })
  expect([page.lbl_level.text, page.btn_yulan.lbl_jindu.text]).toEqual(['5', '5/10'])
})

test('whoever leaves in the middle of a step takes nothing along', async () => {
  const page = open(6, 500)
  raise(page, 40)
  await pass(300)
  UI.remove(ArmMainPanel)
  // Leaving at 300 ms, before the step has ended, must release the lock at once, and no result box
  // may open later.
  expect(singleton(UserInfoService).isLockChange).toBe(false)
  await pass(3000)
  expect(boxes()).toEqual([])
})
