/*
 * Runs the helpers for views and widgets against a real test stage, with a simulated finger for
 * touches and frames. The stage and the installed hooks serve all tests, while each test gets its
 * own finger and leaves its views to be closed afterwards. Tests that depend on delays switch to
 * fake timers first and then move the clock by hand. State held in singletons and module variables
 * outlives a test, so some tests undo their own changes before they end.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { DisplayContainer } from '../../../engine/display/displayContainer'
import type { Stage } from '../../../engine/display/stage'
import { newTestStage, plainTexture } from '../../../engine/display/testStage'
import { TouchEvent } from '../../../engine/display/touch'
import { resources } from '../../../engine/resource/resourceManager'
import { Label } from '../../../engine/text/label'
import { Group } from '../../../engine/ui/group'
import { Image } from '../../../engine/ui/image'
import { Skin } from '../../../engine/ui/skin'
import { TestFinger } from '../../../engine/ui/testFinger'
import '../../../framework/ombrel'
import { audio } from '../../../framework/audio/audio'
import { display } from '../../../framework/runtime/display'
import type { Disposable } from '../../../framework/runtime/disposable'
import { on, put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { getStageWidthIn, setImageSource, setTouchable } from '../../core/view/layout'
import { setForeignText, setTruncatedHtml } from '../../core/view/richText'
import { LoadingLockView } from '../loading/loadingLockView'
import { playClickSound } from '../widgets/clickSound'
import { setEnabled } from '../widgets/greyed'
import { snapshotHeadLayers } from '../widgets/headLayers'
import { InlineIconParser } from '../widgets/inlineIcons'
import { LongPressRepeater } from '../widgets/longPress'
import { addPressScale } from '../widgets/pressScale'
import { NoBoxRunner } from './noBoxRunner'
import { installOneTitle } from './oneTitle'
import { closeAllPanels, installTopView, isTopViewOf } from './topView'
import { lockTouch, lockTouchBriefly, lockTouchFor } from './touchLock'

/**
 * Empty on purpose: views are found, removed and compared by class here, so each role needs a
 * class of its own.
 */
class Box extends UIComponent {}
class OtherBox extends UIComponent {}
class Panel extends UIComponent {}

let stage: Stage
let finger: TestFinger

beforeAll(async () => {
  // Once for the whole file: `installTopView` registers hooks and follows the layers that
  // `UI.instance` has at that moment, so the root is set before it.
  stage = await newTestStage()
  UI.setRoot(stage)
  installTopView()
  installOneTitle()
})
beforeEach(() => {
  finger = new TestFinger(stage)
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(console, 'log').mockImplementation(() => {})
})
afterEach(() => {
  // A view left open would still count as the top view in the next test.
  for (const type of [Box, OtherBox, Panel]) UI.remove(type)
  stage.root.removeChildren()
  finger.dispose()
  vi.useRealTimers()
})

const grey = (size = 100) => new Image(plainTexture('#888', size))

test('the top view is told anew after every opening, hiding and closing', () => {
  const tops = () => [Box, OtherBox, Panel].map((type) => isTopViewOf(type))
  UI.showPanel(Panel)
  expect(tops()).toEqual([false, false, true])
  UI.openBox(Box)
  const other = UI.openBox(OtherBox)
  // Looking through `OtherBox` finds the `Box` beneath it. The two questions have separate
  // remembered answers, since the excepted class is the key.
  expect([tops(), isTopViewOf(Box, OtherBox)]).toEqual([[false, true, false], true])
  other.visible = false
  expect(tops()).toEqual([true, false, false])
  UI.remove(Box)
  // `OtherBox` is still open here but hidden, so the search passes over the boxes and reaches the
  // panel.
  expect(tops()).toEqual([false, false, true])
})

test('panels make room, but a fight goes on behind them', () => {
  const open = (name: string) => UI.showPanel(Panel).setName(name)
  const [fight, , mine] = ['FightPanel', 'BagPanel', 'MyPanel', 'JinlanPanel'].map(open)
  // Without a panel to keep, the reason alone spares 'JinlanPanel'. 'FightPanel' is merely hidden,
  // which is why it remains in the list of open panels.
  closeAllPanels(null, 'guildboss')
  const names = () => UI.getUIComponentAll<Panel>(Panel).map(({ name }) => name)
  expect([names(), fight.visible]).toEqual([['FightPanel', 'JinlanPanel'], false])
  UI.showPanel(mine)
  // With a panel to keep, the exception for 'JinlanPanel' no longer counts, so it is closed this
  // time.
  closeAllPanels(mine)
  expect(names()).toEqual(['FightPanel', 'MyPanel'])
})

test('half a title is not seen above a box', () => {
  const titleAt = (view: UIComponent, y: number) => {
    const stroke = view.addChild(Object.assign(new Image('box_title_png'), { y, width: 380, height: 76 }))
    const letters = view.addChild(Object.assign(new Group(), { y, width: 100, height: 40 }))
    return () => [stroke.leftOut, letters.leftOut]
  }
  // Within their views, the first title spans 20 to 96 and ends before the box's own title begins
  // at 150. The second spans 100 to 176 and runs into it, so its stroke and its letters are both
  // expected to be left out.
  const [above, below] = [titleAt(UI.showPanel(Panel), 20), titleAt(UI.showPanel(Panel), 100)]
  const box = UI.openBox(Box)
  const own = titleAt(box, 150)
  finger.frames(1)
  expect([above(), below(), own()]).toEqual([
    [false, false],
    [true, true],
    [false, false],
  ])
  UI.remove(box)
  finger.frames(1)
  expect(below()).toEqual([false, false])
})

test('whoever waits for the last box is told when it goes', () => {
  const boxes = [UI.openBox(Box), UI.openBox(Box)]
  const [callback, never] = [vi.fn(), vi.fn()]
  new NoBoxRunner(callback).execute()
  // Disposed while both boxes are still open, so this one must stay silent when the last box goes.
  new NoBoxRunner(never).execute().dispose()
  UI.remove(boxes[0])
  expect(callback).not.toHaveBeenCalled()
  UI.remove(boxes[1])
  expect([callback.mock.calls.length, never.mock.calls.length]).toEqual([1, 0])
})

test('a pressed part shrinks under the finger and is itself again after it', () => {
  const button = stage.root.addChild(grey())
  button.scaleX = button.scaleY = 2
  const owner = { disposeArr: [] as Disposable[] }
  addPressScale(button, owner, false, true)
  finger.down(10, 10).frames(10)
  // The scale shrinks relative to the button's own: 2 * 0.95 = 1.9. A button at scale 2 shows that
  // the effect neither assumes 1 nor returns to it.
  expect([button.scaleX, button.filters?.length]).toEqual([1.9, 1])
  finger.up(10, 10).frames(5)
  // The filter goes before the scale is back: five frames after release it reads 1.9, and only
  // after ten more is it 2.
  expect([button.scaleX, button.filters]).toEqual([1.9, null])
  finger.frames(10)
  expect(button.scaleX).toBe(2)
  finger.down(10, 10).frames(10)
  expect(owner.disposeArr).toHaveLength(4)
  // Disposed in the middle of a press, the effect must still give back scale and filter, and leave
  // no listener on the button.
  for (const each of owner.disposeArr) each.dispose()
  finger.frames(15)
  expect([button.scaleX, button.filters, button.listenerCount]).toEqual([2, null, 0])
  finger.up(10, 10)
})

test('a held button repeats after half a second, and a tap does not', () => {
  vi.useFakeTimers()
  const button = stage.root.addChild(grey())
  const repeat = vi.fn()
  const repeater = new LongPressRepeater(button, repeat)
  finger.down(10, 10)
  vi.advanceTimersByTime(1050)
  // The second hold below lasts 550 ms and adds no call, so the five calls counted here belong to
  // the time between 550 and 1050 ms.
  expect(repeat).toHaveBeenCalledTimes(5)
  finger.up(10, 10).down(10, 10)
  vi.advanceTimersByTime(550)
  finger.up(10, 10)
  // A timer that survived the release would show up as further calls during this second.
  vi.advanceTimersByTime(1000)
  expect(repeat).toHaveBeenCalledTimes(5)
  repeater.dispose()
  expect(button.listenerCount).toBe(0)
})

test('locks swallow touches until the last of them is open', () => {
  vi.useFakeTimers()
  const tap = vi.fn()
  stage.root.addChild(grey()).addEventListener(TouchEvent.TAP, tap)
  const taps = () => {
    finger.tap(10, 10)
    return tap.mock.calls.length
  }
  const unlock = [lockTouch(), lockTouch()]
  unlock[0]()
  expect(taps()).toBe(0)
  unlock[1]()
  expect(taps()).toBe(1)
  lockTouchFor(1000)
  lockTouchBriefly()
  // The brief lock ended at 200 ms, but the longer one still holds at 999. Touches pass again only
  // at 1000, when the last lock is gone.
  vi.advanceTimersByTime(999)
  expect(taps()).toBe(1)
  vi.advanceTimersByTime(1)
  expect(taps()).toBe(2)
  // Whoever was to open it has left.
  lockTouch()
  // Nobody kept the function that opens this lock, so the end of the session has to open it.
  put('dispose_game')
  expect(taps()).toBe(3)

  // Unlike the locks above, these calls are not counted: a `hide` with nothing shown does not
  // cancel the next `show`, and a single `hide` ends two of them.
  LoadingLockView.hide()
  LoadingLockView.show(300)
  LoadingLockView.show()
  expect(taps()).toBe(3)
  LoadingLockView.hide()
  expect(taps()).toBe(4)
})

test('the loading view locks at once and shows itself after its delay', () => {
  vi.useFakeTimers()
  const view = singleton(LoadingLockView)
  // A skin made by hand with just the two parts whose visibility is checked; `partNames` and
  // `elements` list them in the same order.
  const skin = Object.assign(new Skin(), { rect1: new Group(), shapeGroup: new Group() })
  skin.partNames = ['rect1', 'shapeGroup']
  skin.elements = [skin.rect1, skin.shapeGroup]
  view.skinName = skin
  const shown = () => [skin.rect1.visible, skin.shapeGroup.visible]
  LoadingLockView.show(300)
  vi.advanceTimersByTime(200)
  // The second call starts the delay afresh: the parts are due at 200 + 300 = 500 ms, so they are
  // still hidden at 400, although the first call alone would have shown them at 300.
  LoadingLockView.show(300)
  vi.advanceTimersByTime(200)
  expect(shown()).toEqual([false, false])
  vi.advanceTimersByTime(100)
  expect(shown()).toEqual([true, true])
  // The view is a singleton, so its lock would otherwise stay over the tests that follow.
  LoadingLockView.hide()
})

// The rows show what takes precedence: a `groupName` silences even a button with an `extra` sound,
// and the notice for closing wins over `extra`. Without any of these the normal click is heard.
test.each([
  [{ groupName: 'menu', extra: 'a_mp3' }, null],
  [{ notice: 'common.close', extra: 'a_mp3' }, 'normal_back_mp3'],
  [{ extra: 'a_mp3' }, 'a_mp3'],
  [{ extra: 'noAudio' }, null],
  [{}, 'normal_click_mp3'],
])('the tap on %o sounds like %s', (button, sound) => {
  vi.spyOn(resources, 'knows').mockReturnValue(true)
  const play = vi.spyOn(audio, 'playEffect').mockReturnValue(undefined)
  const tapped = vi.fn()
  const listener = on('btn_click', tapped)
  playClickSound(button)
  listener.dispose()
  // The event is expected in every row, so listeners hear of the tap even when it makes no sound.
  expect([play.mock.calls[0]?.[0] ?? null, tapped.mock.calls]).toEqual([sound, [[button]]])
  vi.restoreAllMocks()
})

test('a text that is too wide ends in dots; markup in it is text', () => {
  const label = new Label()
  setTruncatedHtml(label, '1 <b')
  // The opening bracket turns into a space, so no tag can begin there.
  expect(label.text).toBe('1  b')
  label.text = '一'
  const letter = label.textWidth
  // A width of 4.5 letters has room for four whole ones; the fifth is cut and the dots follow.
  setTruncatedHtml(label, '一二三四五六七八九十', letter * 4.5)
  expect(label.text).toBe('一二三四...')
  const parts = [{ text: '一二' }, { text: '三四五', style: { textColor: 5 } }, { text: '六' }]
  setTruncatedHtml(label, '', letter * 3.5, { ITextArray: parts })
  // The first part takes two of the 3.5 letters, which leaves room for one of the second. The dots
  // take the style of the part that was cut, and the last part is dropped.
  expect(label.textFlow).toEqual([parts[0], { ...parts[1], text: '三' }, { ...parts[1], text: '...' }])
})

test('other people’s words are neither markup nor keys', () => {
  const label = new Label()
  // The words contain both a tag and something shaped like a locale key, and both must come out
  // letter for letter.
  setForeignText(label, '<u>main@none</u>')
  expect(label.text).toBe('<u>main@none</u>')
})

test('a picture comes to the middle of its place, also the second time', () => {
  const place = stage.root.addChild(new Group())
  place.width = place.height = 100
  const image = place.addChild(new Image())
  const texture = plainTexture('#fff', 20)
  // The middle is (100 - 20) / 2 = 40. In the second round the picture already has this texture
  // but has been moved to 7, so centring must not depend on a change of source.
  for (const x of [0, 7]) {
    image.x = x
    setImageSource(image, texture, true)
    expect([image.x, image.y]).toEqual([40, 40])
  }
})

test('the stage is wider in small containers', () => {
  display.stage = stage
  const group = stage.root.addChild(new Group())
  group.scaleX = 0.5
  expect(getStageWidthIn(group.addChild(new Group()))).toBe(1500)
})

test('touches and looks come back as they were', () => {
  const group = new Group()
  Object.assign(group, { touchEnabled: false })
  // The repeated `false` must not replace the remembered state with the disabled one. The group
  // had `touchEnabled` false from the start, so that stays false while `touchChildren` returns to
  // true.
  for (const touchable of [false, false, true]) setTouchable(group, touchable)
  expect([group.touchEnabled, group.touchChildren]).toEqual([false, true])
  setEnabled(group, false, true, { noAnimation: 1 })
  expect([group.filters?.length, Object(group).enabled, Object(group).noAnimation]).toEqual([1, false, true])
  setEnabled(group, true)
  expect([group.filters, Object(group).enabled]).toEqual([null, true])
})

test('the layers around a fighter become one picture, the upper over the lower', () => {
  const scene = stage.root.addChild(new DisplayContainer())
  const newLayer = (colour: string, size: number) => {
    const layer = scene.addChild(new DisplayContainer())
    layer.addChild(new Image(plainTexture(colour, size)))
    return layer
  }
  const grp_1 = newLayer('#f00', 100)
  const layer_label = newLayer('#0f0', 20)
  Object.assign(layer_label, { x: 50, y: 50 })
  const picture = snapshotHeadLayers({ grp_1, layer_label }, { x: 50, y: 50 }, 40, 40)
  const pixels = picture.pixels()
  const at = (x: number, y: number) => [...pixels.subarray((y * 40 + x) * 4, (y * 40 + x) * 4 + 3)]
  // The given point is the middle of the picture: it covers 30 to 70 of the scene in both
  // directions. Pixel 10 is thus scene 40, where only red lies, and pixel 30 is scene 60, inside
  // the green square from 50 to 70.
  expect([picture.width, at(10, 10), at(30, 30)]).toEqual([40, [255, 0, 0], [0, 255, 0]])
  picture.dispose()
})

test('symbols of items become gaps and pictures', () => {
  expect(InlineIconParser.parser('cost [102] x500 [999] [')).toEqual({
    result: 'cost     x500 [999] [',
    emojis: [{ key: 102, symbol: '[102]', index: 5 }],
  })
  const places = InlineIconParser.parser('[174][102][174]').emojis.map(({ key, index }) => [key, index])
  // Positions count in the resulting text, where each symbol has become three spaces: 0, 3 and 6,
  // not 0, 5 and 10 as in the source.
  expect(places).toEqual([
    [174, 0],
    [102, 3],
    [174, 6],
  ])
  const icon = InlineIconParser.fromEmoji(102)
  InlineIconParser.toEmoji(102, icon)
  expect([icon.scaleX, icon.source]).toEqual([1, null])
  // The returned icon is handed out again for another symbol, so its scale and source must have
  // been reset in between.
  expect(InlineIconParser.fromEmoji(174)).toBe(icon)
  expect([icon.scaleX, icon.source]).toEqual([0.4, 'item_50044_png'])
})
