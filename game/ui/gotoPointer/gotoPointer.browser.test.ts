/*
 * Walks the pointer through whole ways on a test stage, with controls put under names, a test
 * finger that taps, and time moved by hand. The pointer is a single object of its module, so its
 * state outlives a test, and the hooks around each test must bring it back to rest. What a walk
 * does is read from outside: by the finger's place, the bus, and the controls' touch flags.
 */
import '../../../framework/ombrel'
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { DisplayContainer } from '../../../engine/display/displayContainer'
import { newTestStage } from '../../../engine/display/testStage'
import { Group } from '../../../engine/ui/group'
import { TestFinger } from '../../../engine/ui/testFinger'
import { display } from '../../../framework/runtime/display'
import { on, pull, put } from '../../../framework/runtime/events'
import { nameTable } from '../../../framework/ui/nameTable'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { bagOpener } from '../../core/openers/bagOpener'
import { screens } from '../../core/session/screens'
import { changeGuiding, resetSessionValues, setSessionValue } from '../../core/session/sessionValues'
import { changePlayer, playAs, setTable, useTexts } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import { FightType } from '../../shared/fight'
import { SERIES_DONE } from '../../shared/growth/sectSeries'
import { ManualLoadingView } from '../loading/manualLoadingView'
import { attachModule } from '../views/moduleBehavior'
import { GotoFingerView } from './gotoFingerView'
import { gGotoAllEnd, setGGotoEnabled, startGGoto, startGGotoByKey, stepOnce } from './gotoPointer'
import { toKeys, toSteps } from './gotoSteps'

let finger: TestFinger
const heard: string[] = []

// The stage and the listeners are made once for all tests; only the list of what was heard is
// emptied before each.
beforeAll(async () => {
  const stage = await newTestStage()
  UI.setRoot(stage.root)
  finger = new TestFinger(stage)
  for (const event of ['gGotoStart', 'gGotoEnd'] as const) on(event, () => heard.push(event))
})

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  heard.length = 0
  resetSessionValues()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  setServerTime(1000)
})

afterEach(() => {
  // The walk ends first, so its target has let go of its control before the controls leave the
  // stage. The pointer is switched on again at the end because a test may have switched it off.
  gGotoAllEnd()
  for (const name of [...nameTable.keys()]) nameTable.get(name)!.parent?.removeChild(nameTable.get(name)!)
  nameTable.clear()
  setGGotoEnabled(true)
  vi.useRealTimers()
})

/**
 * Moves frames and timers on together, a tenth of a second at a time. wait(0.4) makes 24 frames
 * and 400 ms, enough for one poll of the pointer at 300 ms.
 */
function wait(seconds: number): void {
  for (let tenths = 0; tenths < seconds * 10; tenths++) {
    finger.frames(6)
    vi.advanceTimersByTime(100)
  }
}

/** A control of 100 × 60 with that name, which lies in a group of its own. */
function put100(name: string, x: number, y: number, parent: DisplayContainer = display.stage.root): Group {
  const control = Object.assign(new Group(), { name, x, y, width: 100, height: 60 })
  nameTable.set(name, parent.addChild(control))
  return control
}

/**
 * A hidden finger stays on the stage for the next use, so being there is not enough: only a
 * visible one gives a place.
 */
const shownFinger = () => {
  const view = display.stage.children.find((each) => each instanceof GotoFingerView)
  return view?.visible ? [view.x, view.y] : null
}
const walks = () => pull('isGGoto', false)

test('the finger goes from control to control, waits for late ones, and follows those that move', () => {
  put100('a', 100, 100)
  startGGotoByKey('a,,b')
  // The middle of the control: 100 + 50 and 100 + 30.
  expect([walks(), shownFinger()]).toEqual([true, [150, 130]])
  // The pointer judges a touch only after the others have heard of it, hence the frames after a
  // tap.
  finger.tap(120, 110).frames(2)
  expect([walks(), shownFinger()]).toEqual([true, null])
  wait(2)
  const scaled = display.stage.root.addChild(Object.assign(new Group(), { scaleX: 2, scaleY: 2, x: 10 }))
  const b = put100('b', 50, 50, scaled)
  wait(0.4)
  // Inside the scaled group the middle lies at (50 + 50) × 2 + 10 and (50 + 30) × 2.
  expect(shownFinger()).toEqual([210, 160])
  b.x = 100
  wait(0.4)
  expect(shownFinger()).toEqual([310, 160])
  finger.tap(310, 160).frames(2)
  expect([walks(), shownFinger(), heard]).toEqual([false, null, ['gGotoStart', 'gGotoEnd']])
})

test('who touches something else, or waits in vain, is left alone', () => {
  const a = put100('a', 100, 100)
  a.touchChildren = true
  startGGotoByKey('a')
  // While it is the target, a control's children take no touches; the old flag returns when the
  // walk lets go.
  expect(a.touchChildren).toBe(false)
  finger.tap(400, 400).frames(2)
  expect([walks(), a.touchChildren]).toEqual([false, true])
  startGGotoByKey('nowhere')
  // The walk gives up after more than 10 seconds, so at 10 it still goes on and at 12 it is over.
  wait(10)
  expect(walks()).toBe(true)
  wait(2)
  expect(walks()).toBe(false)
})

test('the finger waits while something loads, however long', () => {
  const loading = ManualLoadingView.show(1000, 100)
  wait(0.5)
  put100('a', 100, 100)
  startGGotoByKey('a')
  // Longer than the pointer's patience, but the time does not count while the loading view shows.
  wait(15)
  expect([walks(), shownFinger()]).toEqual([true, null])
  loading.hide()
  wait(0.5)
  expect(shownFinger()).toEqual([150, 130])
})

test('a walk begins with the last control that shows, and not at all for who is there', () => {
  put100('a', 0, 0)
  put100('b', 200, 0)
  put100('c', 400, 0).visible = false
  // Asked for "d", this listener says that the step is done. While the way is looked over that is
  // ignored, else the walk would move on in the middle of the search.
  const askers = on('get_comp_by_name', (name) => (name === 'd' ? stepOnce() : undefined))
  startGGotoByKey('a,b,c,d')
  // The hidden "c" does not count, so the walk starts at "b": 200 + 50 and 0 + 30.
  expect(shownFinger()).toEqual([250, 30])
  askers.dispose()
  gGotoAllEnd()
  heard.length = 0
  // Being in scene 201 is not enough: until the module "wb" is in front, the walk begins all the
  // same.
  setSessionValue('in_fight', { cId: 201, fightType: () => FightType.worldboss })
  startGGotoByKey('a,guide_enter_mission_c|201')
  expect(walks()).toBe(true)
  const view = new UIComponent()
  attachModule(view, 'wb')
  UI.showPanel(view)
  startGGotoByKey('a,guide_enter_mission_c|201')
  expect([walks(), heard.at(-1)]).toEqual([false, 'gGotoEnd'])
  UI.remove(view)
})

test('whoever stands where the home has no bars is led out first', () => {
  put100('guide_menu_world_c', 100, 100)
  startGGotoByKey('guide_menu_role')
  expect(shownFinger()).toEqual([150, 130])
  finger.tap(150, 130).frames(2)
  put100('guide_menu_role', 300, 100)
  wait(0.4)
  expect(shownFinger()).toEqual([350, 130])
  // The role button shows by now, so the way starts there and the step through the world is
  // dropped.
  startGGotoByKey('guide_menu_role')
  expect(shownFinger()).toEqual([350, 130])
})

test('a touch that begins another walk does not end that one', () => {
  const [a] = [put100('a', 100, 100), put100('b', 300, 300)]
  startGGotoByKey('a')
  const button = put100('go', 500, 500)
  button.addEventListener('touchTap', () => startGGotoByKey('b'))
  finger.tap(510, 510).frames(2)
  // The tap on the button lies outside "a" and would end its walk, but by the time it is judged
  // the steps are those of the new walk.
  expect([walks(), shownFinger(), a.touchChildren]).toEqual([true, [350, 330], true])
  // The quest windows begin walks of their own.
  const tracker = put100('TaskView', 0, 600)
  finger.tap(10, 610)
  wait(0.4)
  expect(walks()).toBe(true)
  // The same control under another name is an ordinary place, and touching it ends the walk.
  tracker.name = 'other'
  finger.tap(10, 610).frames(2)
  expect(walks()).toBe(false)
})

test('guides and scenes that must not be left forbid walks; ways to get things open all the same', () => {
  const opened = vi.spyOn(bagOpener, 'openBag').mockResolvedValue()
  put100('a', 100, 100)
  startGGotoByKey('a')
  // The event ends a running walk; the guiding state set below keeps new ones from beginning.
  put('is_guiding', true)
  expect(walks()).toBe(false)
  changeGuiding(true)
  startGGotoByKey('a')
  expect(walks()).toBe(false)
  changeGuiding(false)
  startGGotoByKey('a')
  setGGotoEnabled(false)
  startGGotoByKey('a')
  // Ways to get things are handled before the pointer asks whether it may walk; the number after
  // the bar goes to the bag.
  startGGotoByKey('guide_getWay_c|175')
  expect([walks(), opened.mock.calls]).toEqual([false, [['getway', 175]]])
  // Another player starts with the pointer switched on, although it was off for the one before.
  changePlayer()
  playAs({ uId: 2 })
  startGGotoByKey('a')
  expect(walks()).toBe(true)
})

test('a hint on the way is told, and the way goes on', () => {
  useTexts()
  const tips: string[] = []
  screens.tooltip = (text) => tips.push(text)
  put100('a', 100, 100)
  // The control "a" shows, so the hint and "b" before it are skipped.
  startGGotoByKey('guide_tip_c,b,a')
  // Both show: only what is still to come counts.
  expect(tips).toEqual([])
  gGotoAllEnd()
  startGGotoByKey('guide_tip_c,b')
  expect([tips, walks()]).toEqual([['在战斗中施放一次绝学即可'], true])
})

test('ways are written as rows of a table, and expand for sects', () => {
  setTable('goto', { 5: { key: 'talk_action' }, 7: { key: 'guide_menu_group' } })
  setTable('group', { 1: { id: 1, map: 1001 }, 2: { id: 2, map: 1002 } })
  setTable('map', { 1001: { groupId: 1001 }, 1002: { groupId: 1002 } })
  const levels = (id: number) => ({ missionId: [{ missionId: id + 1 }, { missionId: id + 2 }] })
  setTable('mission_region', { 1001: levels(100), 1002: levels(200) })
  // What follows the bar is kept behind the row's key, and 99, which has no row, drops out.
  expect(toKeys('5|3,99,7')).toBe('talk_action|3,guide_menu_group')
  startGGoto('')
  expect(walks()).toBe(false)
  // Gives the steps for a player of that sect, 0 being none, with the common parts of the names
  // cut off: "guide_enter_mission_c|101" reads "enter_mission|101".
  const way = (args: string, group: number) => {
    playAs({ group })
    return toSteps(`guide_group_mission_c${args}`).map((step) =>
      step.replace(/^guide_|_c\b/g, '').replace('_c|', '|'),
    )
  }
  expect(way('', 0)).toEqual(['menu_group'])
  expect(way('', 1)).toEqual(['menu_group', 'enter_mission|101', 'group_map_btn'])
  expect(way('|0|2', 0)).toEqual(['menu_group'])
  expect(way('|0|2', 1)).toEqual(['menu_group', 'enter_mission|102'])
  // Mission 202 is the second of map 1002. Without a sect the way goes straight to that map; a
  // member of sect 1 passes through mission 101 of his own first.
  expect(way('|2|2', 0)).toEqual(['menu_group', 'btn_map|1002', 'enter_mission|202'])
  expect(way('|1', 1)).toEqual(['menu_group', 'enter_mission|101'])
  expect(way('|2|2', 1)).toEqual([
    'menu_group',
    'enter_mission|101',
    'group_map_btn',
    'btn_map|1002',
    'enter_mission|202',
  ])

  // What he is to do for his sect, its reward, or who has something to do.
  vi.spyOn(FunUnlockManager.i, 'isOpen').mockReturnValue(true)
  setTable('group_task', { 4: { goto: '5', value: '3', nextId: 0 } })
  // Only the last step is compared. Row 4 wants 3: with 0 done the way leads by its goto, with 3
  // done to the quest window.
  const quest = (index: number, num = 0) => {
    playAs({ group: 1, groupTask: { index, cId: 4, num } } as never)
    return toSteps('guide_sect_quest_c').at(-1)
  }
  expect([quest(0), quest(2), quest(2, 3), quest(SERIES_DONE)]).toEqual([
    'talk_action|4',
    'talk_action',
    'guide_task_info_group',
    'guide_group_pos102',
  ])
})
