/*
 * Opens the growth boxes on a real test stage with the game's own skins and tables, and checks
 * what they show as time goes by. Loading happens once for all tests, while player, boxes and
 * clock start anew before each. Time moves only through the helper that advances faked timers and
 * stage frames together, so the expected values follow from the durations in the boxes. Small
 * subclasses stand in for the abstract boxes and feed them fixed numbers.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import '../../../framework/ombrel'
import '../../../engine/resource/pictureTypes'
import { newTestStage } from '../../../engine/display/testStage'
import { resources } from '../../../engine/resource/resourceManager'
import { Group } from '../../../engine/ui/group'
import { TestFinger } from '../../../engine/ui/testFinger'
import { getLocale } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { JSONParseClass } from '../../../framework/ui/skins/jsonParseClass'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import { installCore } from '../../core/installCore'
import { UserInfoService } from '../../core/player/userInfoService'
import { changePlayer, playAs } from '../../core/testing'
import { installUi } from '../installUi'
import '../fillPorts'
import '../registerViews'
import { UIOpen } from '../views/uiOpen'
import { closed } from './closed'
import { FilledExpBox } from './filledExpBox'
import { GradeUpProgressBox } from './gradeUpProgressBox'
import { PromotionBox } from './promotionBox'

let finger: TestFinger
const boxes = () => UI.getUIComponentAll<UIComponent>(ComponentType.Box)

beforeAll(async () => {
  const stage = await newTestStage()
  UI.setRoot(stage.root)
  for (const folder of ['/resource/', '/resource/locate/zh_cn/'])
    await resources.loadConfig(`${folder}default.res.json`, folder)
  await Promise.all(['main', 'ui', 'item', 'base'].map((name) => getLocale().init(name)))
  // Only the first result, the theme, is kept by name; the other tables just have to be loaded
  // before a box looks into them.
  const [skins] = await Promise.all(
    ['theme_json', 'item_json', 'skill_json', 'skill_master_json'].map((name) => resources.load(name)),
  )
  JSONParseClass.setData(await resources.loadUrl('/resource/default.thm.json'))
  JSONParseClass.setData(skins)
  finger = new TestFinger(stage)
  installCore()
  installUi()
})

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  // Promises stay real, so a test can still await them while the timers stand still.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  changePlayer()
  UI.clearBox()
  playAs({ uId: 1, lv: 13, pos: 1 })
})

afterAll(() => finger.dispose())

/**
 * Goes in steps of a sixtieth of a second, timers first and then one frame: 400 ms are 24 steps.
 * One big jump would let delays fire without the frames that belong between them.
 */
function pass(ms: number): void {
  for (let frame = 0; frame < (ms * 60) / 1000; frame++) {
    vi.advanceTimersByTime(1000 / 60)
    finger.frames(1)
  }
}

test('the step towards a tier runs over the bar, and the box goes by itself', () => {
  const progress = { need: 6, has: 3, pre: 0, c: { name: '二阶装备大师', lv: 2 } }
  const box = UIOpen.openBox(new GradeUpProgressBox(), 'equip', progress)
  const { progress_up: bar } = box
  // Still the state before: 6 steps make 60 units, and pre 0 starts the bar at 0.
  expect([bar.maximum, bar.value, bar.visible]).toEqual([60, 0, false])
  pass(1000)
  // The fade and the filling take 500 ms each; the 100 more leave room for frames, yet end before
  // the box closes.
  pass(1100)
  expect([bar.value, bar.lbl_progress.text, box.lbl_level.text]).toEqual([30, '3/6', '二阶装备大师'])
  expect(boxes()).toEqual([box])
  pass(600)
  expect(boxes()).toEqual([])
})

test('nothing is told of books when none became ready', () => {
  const next = vi.fn()
  GradeUpProgressBox.check(next, null, 'equip')
  expect([next.mock.calls.length, boxes().length]).toEqual([1, 0])
})

/**
 * Brings its own container for the movie, and counts how often the new tier was shown.
 */
class Promotion extends PromotionBox {
  told = 0
  override onEnter(): void {
    this.mv = this.addChild(new Group())
    this.promote('no_such_movie_ske_json')
  }
  protected override reveal(): void {
    this.told++
  }
}

test.each([
  ['its movie never comes', () => [1000, 4100].forEach(pass), 1],
  ['it closes in the middle', () => UI.clearBox(), 0],
])('a promotion gives back touches and effects when %s', (_, happen, told) => {
  const service = singleton(UserInfoService)
  // Set here because the box only takes this lock away and never sets it.
  service.lockChange(true)
  const box = UIOpen.openBox(new Promotion())
  happen()
  expect([box.told, service.isLockChange]).toEqual([told, false])
})

class Exp extends FilledExpBox {
  override onReady(times = 2): void {
    this.fill({ full: 500, from: 100, times, rest: 250, gained: { propId: 166, num: times } })
  }
}

test('experience fills its bar as often as it became full', () => {
  const { pro, rect1 } = UIOpen.openBox(new Exp())
  // From 100 to 500 in 500 ms, so after 400 the bar stands near 420.
  pass(400)
  expect(pro.value).toBeGreaterThan(300)
  // At 1100 ms both fills are over and the last run, 250 ms up to 250, has begun; the box can't be
  // closed yet.
  pass(700)
  expect([pro.value < 300, rect1.touchEnabled]).toEqual([true, false])
  pass(300)
  expect([pro.value, rect1.touchEnabled]).toEqual([250, true])
})

test('nobody waits for minutes because of much saved experience', () => {
  const { pro, rect1 } = UIOpen.openBox(new Exp(), 400)
  // Of 400 fills 30 are shown, at 100 ms each; with 250 ms for the rest that makes 3250.
  pass(3700)
  expect([pro.value, rect1.touchEnabled]).toEqual([250, true])
})

test('a chain of boxes ends with its player', async () => {
  const next = vi.fn()
  void closed(UIOpen.openBox(new Exp())).then(next)
  // The session has to end before the box goes, or its exit would still count as the player's own.
  put('dispose_game')
  UI.clearBox()
  // Gives a promise that had settled after all the chance to call on, so that the check below
  // means something.
  await Promise.resolve()
  expect(next).not.toHaveBeenCalled()
})
