/*
 * Drives the pointing overlay through real click steps, a simulated finger and passing time, and
 * checks which taps reach the buttons. The buttons are entered in the table of names by hand, so
 * that the overlay can find them, and note their taps in one shared list. After each test the game
 * is disposed and table and list are emptied, so that nothing carries over. The last test calls
 * the placing of the bubble directly and checks it by numbers.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { TouchEvent } from '../../../../engine/display/touch'
import { Group } from '../../../../engine/ui/group'
import { display } from '../../../../framework/runtime/display'
import { on, put } from '../../../../framework/runtime/events'
import { nameTable } from '../../../../framework/ui/nameTable'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import { isGuideActive, setSessionValue } from '../../../core/session/sessionValues'
import { playAs } from '../../../core/testing'
import { boxNames, testFeature } from '../../../ui/featureTest'
import { CleanBoxClickStep, ClickStep } from '../steps/clickStep'
import { formatSteps } from '../steps/formatSteps'
import { CountInStep } from '../steps/waitSteps'
import { placeBubble } from './bubblePlace'
import { DimLayer } from './dimLayer'
import type { GuideClick1View } from './guideClick1View'

const game = testFeature(null, ['npc'], ['npc', 'icon_adjust'])
const taps: string[] = []

beforeEach(() => playAs({ guide: 0 }))

afterEach(() => {
  put('dispose_game')
  // Walks a copy of the keys, so the table may change meanwhile. Clearing the table alone would
  // leave the controls with their parents.
  for (const name of [...nameTable.keys()]) nameTable.get(name)?.parent?.removeChild(nameTable.get(name)!)
  nameTable.clear()
  taps.length = 0
})

class Home extends UIComponent {}

/** A button of the home, or of a box, that tells of its tap as all buttons do. */
function button(name: string, x: number, y: number, parent = UI.showPanel(new Home())): Group {
  // The size decides what the taps below hit: a button at 300, 600 reaches to 400, 660, so 320,
  // 620 lies in it.
  const control = Object.assign(new Group(), { name, x, y, width: 100, height: 60 })
  control.addEventListener(TouchEvent.TAP, () => {
    taps.push(name)
    // In a forced guide the overlay leaves it to the control to tell of its tap; without this
    // event the step would not end.
    put('btn_click', { name })
  })
  nameTable.set(name, parent.addChild(control))
  return control
}

const overlay = () => UI.getUIComponent<GuideClick1View>('GuideClickView')

/**
 * Runs the step behind a CountInStep and gives a mock that is called when the step is over. The
 * wait leaves time for several looks of the overlay, which come every 50 ms.
 */
async function lead(step: ClickStep): Promise<ReturnType<typeof vi.fn>> {
  const over = vi.fn()
  const { first, last } = await formatSteps([new CountInStep(), step])
  last!.setCallback(over)
  first!.execute()
  await game.pass(500)
  return over
}

test('only the tap on the control goes through, and ends the step', async () => {
  const target = button('guide_a', 300, 600)
  button('other', 300, 900, target.parent as Home)
  const over = await lead(new ClickStep('guide_a', '点这里'))
  expect(overlay()!.dialog.visible).toBe(true)
  game.finger.tap(320, 920)
  expect([taps, over.mock.calls.length]).toEqual([[], 0])
  game.finger.tap(320, 620)
  expect([taps, over.mock.calls.length, overlay()]).toEqual([['guide_a'], 1, undefined])
  expect([isGuideActive(), target.touchChildren]).toEqual([false, true])
})

test('who finds nothing to tap may look for himself, and is led on from there', async () => {
  const other = button('other', 300, 900)
  // No control of this name exists yet, so the overlay has nothing to show and at first holds back
  // all taps.
  await lead(new ClickStep('guide_a'))
  game.finger.tap(320, 920)
  expect(taps).toEqual([])
  // Sixty looks of 50 ms without the control use up the patience of 3000 ms, after which touches
  // pass.
  await game.pass(3000)
  game.finger.tap(320, 920)
  expect([taps.splice(0), overlay()!.visible]).toEqual([['other'], false])
  // Meanwhile his quests may lead him.
  expect(isGuideActive()).toBe(false)
  const target = button('guide_a', 300, 600, other.parent as Home)
  // Two looks are time enough: the first that finds the control sets the count of misses back to
  // zero.
  await game.pass(100)
  game.finger.tap(320, 920)
  expect([taps, overlay()!.visible, isGuideActive()]).toEqual([[], true, true])
  // Scrolled away it can't be tapped either.
  target.y = -500
  // Off the screen the control counts as missing, and the sixty looks are counted anew.
  await game.pass(3100)
  game.finger.tap(320, 920)
  expect(taps).toEqual(['other'])
})

test('a box over the control can be used, and is closed where the way must be free; dialogs stay', async () => {
  button('guide_a', 300, 600)
  class Question extends UIComponent {}
  await lead(new ClickStep('guide_a'))
  // The control lies in no box and so has level -1; any open box is above that, which leaves its
  // buttons free.
  const box = UI.openBox(new Question())
  button('yes', 300, 900, box)
  await game.pass(500)
  game.finger.tap(320, 920)
  expect(taps).toEqual(['yes'])
  put('dispose_game')
  playAs({})
  // Opened before the step begins, so that the clearing of boxes has a dialog to spare.
  UI.openTopBox(new Question())
  await lead(new CleanBoxClickStep('guide_a'))
  expect(boxNames()).toEqual(['Question'])
  expect(UI.isTopBoxChild(UI.getUIComponent(Question)!)).toBe(true)
})

test('who leaves a weak guide is rid of it, and taps nothing by that', async () => {
  const home = button('guide_a', 300, 600).parent as Home
  button('other', 300, 900, home)
  const gone = vi.fn()
  const heard = on('one_guide_over', gone)
  const over = await lead(new ClickStep('guide_a', '', false))
  game.finger.tap(320, 920)
  // Leaving tells that the guide is over, but does not count as finishing the step: its callback
  // stays uncalled.
  expect([taps, gone.mock.calls.length, over.mock.calls.length]).toEqual([[], 1, 0])
  expect([isGuideActive(), overlay()]).toEqual([false, undefined])
  heard.dispose()
})

test('an area is shown until the first touch, which taps nothing; a question about the end is answered', async () => {
  button('guide_a', 300, 600)
  const over = await lead(new ClickStep('guide_a').setRect())
  // While this value is 1 the overlay lets touches through, even where it shows an area.
  setSessionValue('TopConfirm', 1)
  game.finger.tap(320, 620)
  expect(taps.splice(0)).toEqual(['guide_a'])
  setSessionValue('TopConfirm', 0)
  // The button got the tap and told of it, which ended the step.
  expect(over).toHaveBeenCalledOnce()
  const again = await lead(new ClickStep('guide_a').setRect())
  game.finger.tap(100, 100)
  // The touch was taken, yet the step ends a little later; the 250 ms below cover that.
  expect(again).not.toHaveBeenCalled()
  await game.pass(250)
  expect([taps, again.mock.calls.length]).toEqual([[], 1])
})

test('the hole follows its control, and is drawn only when that has moved', async () => {
  const cut = vi.spyOn(DimLayer.prototype, 'cut')
  const target = button('guide_a', 300, 600)
  await lead(new ClickStep('guide_a'))
  // About forty looks go by, and the hole is still the one drawn first.
  await game.pass(2000)
  expect(cut).toHaveBeenCalledTimes(1)
  target.x = 500
  await game.pass(100)
  expect(cut).toHaveBeenCalledTimes(2)
})

test('words stand above or below what they are about, and never leave the screen', () => {
  const bubble = { width: 560, height: 530 }
  const view = { width: 750, scaleX: 1 }
  vi.spyOn(display, 'stageH', 'get').mockReturnValue(1334)
  const at = (name: string, x: number, y: number) =>
    placeBubble(name, { x, y, width: 100, height: 60 }, view, bubble)
  // Above: 1000 is past the 830 needed, and 1000 - 530 + 250 = 720.
  expect(at('', 350, 1000)).toEqual({ x: 120, y: 720 })
  // Below: 500 is too high up for a bubble above, so it starts at 500 + 60 = 560.
  expect(at('', 350, 500)).toEqual({ x: 120, y: 560 })
  // Below would be 80, which the upper limit turns into 250.
  expect(at('', 20, 20)).toEqual({ x: 120, y: 250 })
  // Centred it would begin at 640 - 230 = 410; the view's width allows 750 - 560 = 190.
  expect(at('', 640, 1250)).toEqual({ x: 190, y: 804 })
  // The column gives -120, held at 0; the correction takes off 50, and the second limit brings it
  // back to 0.
  expect(at('guide_wuxue_item1', 110, 500)).toEqual({ x: 0, y: 560 })
  // No room below something that is itself high.
  expect(placeBubble('', { x: 350, y: 800, width: 100, height: 300 }, view, bubble).y).toBe(520)
})
