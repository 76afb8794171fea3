/*
 * Plays the notice boxes on a test stage with the game's real tables, texts and skins. Resources
 * are loaded once for all tests, while player, boxes and recorded events are reset before each.
 * Only timeouts are faked, so `pass` has to move timers and stage frames together. The tests cover
 * the texts, the rewards, which taps close a box, and the order in which boxes wait for each
 * other.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import '../../../framework/ombrel'
import '../../../engine/resource/pictureTypes'
import { newTestStage } from '../../../engine/display/testStage'
import { resources } from '../../../engine/resource/resourceManager'
import { TestFinger } from '../../../engine/ui/testFinger'
import { cache } from '../../../framework/data/cache'
import { getLocale } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { on, put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { JSONParseClass } from '../../../framework/ui/skins/jsonParseClass'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, UIComponent } from '../../../framework/ui/uiComponent'
import { laterAfterReward } from '../../core/flow/laterAfterReward'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { installCore } from '../../core/installCore'
import { OpenModule } from '../../core/openers/openModule'
import { playerPorts } from '../../core/player/playerPorts'
import { UserInfoService } from '../../core/player/userInfoService'
import { screens } from '../../core/session/screens'
import { changeGuiding } from '../../core/session/sessionValues'
import { changePlayer, playAs } from '../../core/testing'
import { FunKey } from '../../shared/funKey'
import { installUi } from '../installUi'
import '../fillPorts'
import '../registerViews'
import type { PropertyRowItem } from '../items/propertyRowItem'
import { UIOpen } from '../views/uiOpen'
import { FunUnlockPanel, showUnlockBox } from './funUnlockPanel'
import { LevelUpPanel, levelAwards } from './levelUpPanel'

let finger: TestFinger
/**
 * Filled by the listeners at the end of `beforeAll`, so it shows the order in which the two events
 * came.
 */
const events: string[] = []
const boxes = () => UI.getUIComponentAll<UIComponent>(ComponentType.Box)

beforeAll(async () => {
  const stage = await newTestStage()
  UI.setRoot(stage.root)
  for (const folder of ['/resource/', '/resource/locate/zh_cn/'])
    await resources.loadConfig(`${folder}default.res.json`, folder)
  await Promise.all(['main', 'ui', 'item', 'base'].map((name) => getLocale().init(name)))
  const files = [
    'theme_json',
    'level_json',
    'open_level_json',
    'group_position_json',
    'item_json',
    'kill_title_json',
    'main_task_json',
  ]
  // Only the first result is used, so 'theme_json' must stay at the head of the list.
  const [skins] = await Promise.all(files.map((name) => resources.load(name)))
  JSONParseClass.setData(await resources.loadUrl('/resource/default.thm.json'))
  JSONParseClass.setData(skins)
  finger = new TestFinger(stage)
  screens.isOpen = UI.hasUIComponent
  installCore()
  installUi()
  for (const event of ['lvupPanel_remove', 'told']) on(event, () => events.push(event))
})

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  // Intervals, animation frames and `Date` are left real.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  changePlayer()
  UI.clearBox()
  playAs({ uId: 1, lv: 13, pos: 1 })
  // Emptied last, so that events caused by clearing the boxes do not count. The array is kept,
  // since the listeners push into this one.
  events.length = 0
})

afterAll(() => finger.dispose())

/** Timers and frames go on together. */
function pass(ms: number): void {
  vi.advanceTimersByTime(ms)
  // Sixty frames make a second, rounded up: 600 ms gives 36 frames.
  finger.frames(Math.ceil((ms * 60) / 1000))
}

test('a new function stays in view for a while, and waits for its turn', () => {
  const [other, done] = [UIOpen.openBox(new UIComponent()), vi.fn()]
  const cancelled = showUnlockBox(FunKey.arm, done)
  const waiting = showUnlockBox(FunKey.arena, done)
  // Cancelled while the other box still holds it back, so it must never open.
  cancelled.dispose()
  expect(boxes()).toEqual([other])
  UI.remove(other)
  const [box] = boxes() as FunUnlockPanel[]
  expect([box.constructor, box.grp_title.visible]).toEqual([FunUnlockPanel, false])
  // Past the title's 500 ms but short of the 1700 ms lock, so the tap that follows has to be
  // ignored.
  pass(600)
  expect([box.lbl_name.text, box.grp_title.visible]).toEqual(['华山论剑', true])
  finger.tap(375, 200)
  expect(boxes()).toEqual([box])
  // Now 1800 ms have gone by and the lock is off.
  pass(1200)
  finger.tap(375, 200)
  // Both requests share `done`, so a single call also proves that the cancelled one did not
  // report.
  expect([boxes(), done.mock.calls.length]).toEqual([[], 1])
  waiting.dispose()
})

test('a new function waits until no guide leads the player', () => {
  changeGuiding(true)
  const waiting = showUnlockBox(FunKey.arena, () => {})
  const other = UIOpen.openBox(new UIComponent())
  // The guide is over, but the other box is still open, so nothing may come yet.
  changeGuiding(false)
  expect(boxes()).toEqual([other])
  UI.remove(other)
  expect(boxes().map((box) => box.constructor)).toEqual([FunUnlockPanel])
  // Another guide must not bring a second box: the listener is gone once the first has opened.
  changeGuiding(true)
  changeGuiding(false)
  expect(boxes()).toHaveLength(1)
  waiting.dispose()
})

test('a new function waits for all levels to be told', () => {
  LevelUpPanel.show(10, 11)
  LevelUpPanel.show(11, 12)
  // Drops itself at the first event, so the function is asked for once, between the two level-ups.
  const opening = on('lvupPanel_remove', () => {
    opening.dispose()
    showUnlockBox(FunKey.arm, () => {})
  })
  const kinds = () => boxes().map((box) => box.constructor)
  ;(boxes()[0] as LevelUpPanel).removeMe()
  // The second level-up was queued earlier and goes before the function.
  expect(kinds()).toEqual([LevelUpPanel])
  ;(boxes()[0] as LevelUpPanel).removeMe()
  expect(kinds()).toEqual([FunUnlockPanel])
})

test('trials of several servers have words of their own', () => {
  // The value of `crossTrials`, which the panel's module keeps to itself.
  const box = UIOpen.openBox(FunUnlockPanel, -1)
  pass(600)
  expect([box.lbl_name.text, box.lbl_desc.text]).toEqual(['跨服历练', '与其他区服侠士一争高低'])
})

test('levels gained are summed up, one box after the other', () => {
  LevelUpPanel.show(10, 13, () => put('told' as string))
  LevelUpPanel.show(13, 14)
  const [box] = boxes() as LevelUpPanel[]
  // Only the first box is open; the step from 13 to 14 waits behind it.
  expect([boxes().length, box.lbl_previous_1.text, box.lbl_now_1.text]).toEqual([1, '10', '13'])
  // The list needs frames to build its rows before one can be read.
  finger.frames(2)
  const attack = box.list_next.getChildAt(0) as PropertyRowItem
  // The number equals the plain table value only because the position set in `beforeEach` adds
  // nothing to it.
  expect([attack.lbl_icon_name?.text, Number(attack.lbl_icon_num?.text)]).toEqual([
    '攻击',
    getConfig('level_json', '13.atk'),
  ])
  const total = (awards: { propId: number; num: number }[]) => awards.reduce((sum, { num }) => sum + num, 0)
  const single = [11, 12, 13].flatMap((level) => levelAwards(level - 1, level))
  // One step over three levels must give as much as three single steps. The check above zero keeps
  // two empty sums from passing.
  expect([total(levelAwards(10, 13)), total(single) > 0]).toEqual([total(single), true])
  const ids = levelAwards(10, 13).map(({ propId }) => propId)
  // Equal to its own sorted copy without duplicates: each item appears once, in rising order of
  // id.
  expect(ids).toEqual([...new Set(ids)].sort((a, b) => a - b))
  box.removeMe()
  // The event comes before the callback of the closed box, and by then the second box has opened.
  expect([events, boxes().length]).toEqual([['lvupPanel_remove', 'told'], 1])
  put('dispose_game')
  UI.clearBox()
  // After 'dispose_game', closing the second box adds no further event.
  expect(events.length).toBe(2)
})

test('a tap anywhere but on a reward closes the box of a new level', () => {
  const places: [number, number][] = [
    [375, 60],
    [375, 500],
    [50, 860],
    [375, 985],
  ]
  for (const [x, y] of places) {
    LevelUpPanel.show(10, 13)
    pass(600)
    finger.tap(x, y)
    // The coordinates are part of the comparison, so a failure tells which point it was.
    expect([x, y, boxes().length]).toEqual([x, y, 0])
    pass(600)
  }
  LevelUpPanel.show(10, 13)
  pass(600)
  const [box] = boxes() as LevelUpPanel[]
  // A point inside the first reward, turned into stage coordinates for the finger.
  const { x, y } = box.list.getChildAt(0)!.toGlobal(30, 30)
  // Replaced, so that the tap on the reward is counted without opening anything.
  const openBag = vi.spyOn(OpenModule, 'openBag').mockResolvedValue()
  finger.tap(x, y)
  expect([boxes().includes(box), openBag.mock.calls.length]).toEqual([true, 1])
})

// The first case outlasts the panel's own 4000 ms; the second taps after 500 ms, well before that.
test.each([
  ['by itself', () => pass(4000)],
  ['at a tap', () => finger.tap(375, 300)],
])('the warning of a red name goes %s', (_name, wait) => {
  playerPorts.showRedName()
  pass(500)
  expect(boxes().length).toBe(1)
  wait()
  expect(boxes()).toEqual([])
})

test('a level brings its box, then the new function, then what had to wait', () => {
  // Starts one level below 10, so that the update further down is a real level-up.
  playAs({ uId: 1, lv: 9, mlv: 9, kill: 0, pos: 1, mainTask: { id: 1, do: 0 }, bossBuff: { end: 0 } })
  expect(singleton(UserInfoService).info?.lv).toBe(9)
  FunUnlockManager.i.init()
  cache.update({ 'User.getInfo': { i: { '@s.lv': 10, '@s.mlv': 10 } } })
  const step = vi.fn()
  laterAfterReward('guide', step)
  const seen: string[] = []
  // The limit of five rounds ends the loop even if boxes kept coming.
  for (let i = 0; i < 5 && boxes().length; i++) {
    const [box] = boxes()
    seen.push(box.constructor.name)
    // One box at a time, and the postponed step must not run while any is left.
    expect([boxes().length, step.mock.calls.length]).toEqual([1, 0])
    UI.remove(box)
    // Gives the next box time to take its turn.
    pass(500)
  }
  expect([seen, step.mock.calls.length]).toEqual([['LevelUpPanel', 'FunUnlockPanel'], 1])
})
