/*
 * Checks how the current module is derived from the views on a real test stage, and which events
 * tell of it. Views are bare components with a module attached, and a wildcard listener gathers
 * all bus events in `heard`.
 */
import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest'
import '../../../framework/ombrel'
import { newTestStage } from '../../../engine/display/testStage'
import { runFrame } from '../../../engine/time/frame'
import { on } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { changePlayer } from '../../core/testing'
import { attachModule, ModuleBehavior } from './moduleBehavior'
import { installTopView } from './topView'

const heard: string[] = []

beforeAll(async () => {
  UI.setRoot((await newTestStage()).root)
  installTopView()
  on('*', (event: string) => heard.push(event))
})
beforeEach(() => {
  heard.length = 0
})
afterEach(() => UI.remove(UIComponent))

function view(module?: string): UIComponent {
  const made = new UIComponent()
  if (module) attachModule(made, module)
  return made
}

const current = () => ModuleBehavior.getCurModule()

test('the topmost view that the player sees tells where they are', () => {
  expect(current()).toBe('world')
  const scene = UI.runScene(view('city'))
  const box = UI.openBox(view('equip'))
  UI.openBox(view())
  // The unnamed box is on top, so the top module is empty, while the search for the current one
  // passes over it to 'equip'.
  expect([current(), ModuleBehavior.getTopUIModule()]).toEqual(['equip', ''])
  box.visible = false
  expect(current()).toBe('city')
  scene.visible = false
  // Nothing is seen now, so the topmost covered view counts: the hidden box comes before the
  // scene.
  expect(current()).toBe('equip')
  UI.remove(box)
  expect(current()).toBe('city')
})

test('a fight that goes on behind other views is no place', () => {
  // `fighterDie` is the mark by which a hidden view is taken for a fight and left out.
  const fight = UI.showPanel(Object.assign(view('group'), { fighterDie() {} }))
  expect(current()).toBe('group')
  fight.visible = false
  expect(current()).toBe('world')
})

test('every change is told, and a listener may ask for the top view at once', () => {
  const tops: string[] = []
  const listener = on('cur_module_change', () => tops.push(ModuleBehavior.getTopUIModule()))
  UI.openBox(view('myHome'))
  listener.dispose()
  // 'myHome' is in both task sets, so hiding is told first and showing has the last word.
  expect(heard).toEqual([
    'show_hide_top_bottom',
    'fight_btn_visible',
    'event_reminder_visible',
    'HIDE_TASK_COMP',
    'SHOW_TASK_COMP',
    'cur_module_change',
  ])
  expect(tops).toEqual(['myHome'])
})

test('a place counts from the moment somebody sets out for it until they are there', () => {
  UI.runScene(view('city'))
  heard.length = 0
  ModuleBehavior.preAttendModule('group')
  ModuleBehavior.getCurModule(true)
  // While a module is awaited, even a refresh returns it early and tells nobody; the news waits
  // for the frame.
  expect([current(), heard]).toEqual(['group', []])
  runFrame(false)
  expect([current(), heard.filter((event) => event === 'cur_module_change').length]).toEqual(['group', 1])
  UI.openBox(view('equip'))
  // Entering 'equip' does not end the wait; only a view of 'group' does.
  expect(current()).toBe('group')
  UI.runScene(view('group'))
  UI.remove(ModuleBehavior.getBoxViews()[0])
  expect(current()).toBe('group')
  ModuleBehavior.preAttendModule('city')
  // The change of player drops the awaited 'city', and the views decide again.
  changePlayer()
  expect(current()).toBe('group')
})
