import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest'
import '../../../framework/ombrel'
import { newTestStage } from '../../../engine/display/testStage'
import { runFrame } from '../../../engine/time/frame'
import { on } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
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
  expect(current()).toBe('equip')
  box.visible = false
  expect(current()).toBe('city')
  scene.visible = false
  expect(current()).toBe('equip')
  UI.remove(box)
  expect(current()).toBe('city')
})

test('a fight that goes on behind other views is no place', () => {
  const fight = UI.showPanel(Object.assign(view('group'), { fighterDie() {} }))
  expect(current()).toBe('group')
  fight.visible = false
  expect(current()).toBe('world')
})

test('every change is told, and a listener may ask for the module at once', () => {
  const places: string[] = []
  const listener = on('cur_module_change', () => places.push(current()))
  UI.openBox(view('myHome'))
  listener.dispose()
  expect(heard).toEqual([
    'show_hide_top_bottom',
    'fight_btn_visible',
    'event_reminder_visible',
    'HIDE_TASK_COMP',
    'SHOW_TASK_COMP',
    'cur_module_change',
  ])
  expect(places).toEqual(['myHome'])
})

test('whoever asks anew lets everybody hear in the next frame, once', () => {
  UI.runScene(view('city'))
  heard.length = 0
  for (const _ of [1, 2]) ModuleBehavior.getCurModule(true)
  expect([current(), heard]).toEqual(['city', []])
  runFrame(false)
  expect(heard.filter((event) => event === 'cur_module_change')).toHaveLength(1)
})
