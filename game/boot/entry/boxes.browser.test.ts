/*
 * Drives the box animation through the real UI layer, with a clock that the tests move by hand.
 * The setup puts the game's view hooks and box motion in place once, and the tests then open,
 * close and reopen boxes while frames are run between the checks. Time is shared and never set
 * back, so a test counts from wherever the one before it stopped.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { Stage } from '../../../engine/display/stage'
import { newTestStage } from '../../../engine/display/testStage'
import { TouchEvent } from '../../../engine/display/touch'
import { setClock } from '../../../engine/time/clock'
import { runFrame } from '../../../engine/time/frame'
import { Group } from '../../../engine/ui/group'
import { RectShape } from '../../../engine/ui/image'
import { Skin } from '../../../engine/ui/skin'
import { on } from '../../../framework/runtime/events'
import { hooks } from '../../../framework/runtime/hooks'
import { style } from '../../../framework/ui/style'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { GameBoxAnimation } from './boxAnimation'
import { viewHooks } from './viewHooks'

class BoxSkin extends Skin {
  rect = new RectShape()
  contentNode = new Group()
  override partNames = ['rect', 'contentNode']
  override elements = [this.rect, this.contentNode]
}
/**
 * It has neither rect nor contentNode, so the animation has nothing to move and reports its end
 * directly.
 */
class BareSkin extends Skin {}

class Box extends UIComponent {
  /**
   * With "declare" no field is created here that could hide the part that the skin supplies.
   */
  declare rect: RectShape
  declare contentNode: Group
}

let stage: Stage
let time = 0

beforeAll(async () => {
  stage = await newTestStage()
  setClock(() => time)
  UI.setRoot(stage.root)
  hooks.ui.register(viewHooks)
  style.animation.box = new GameBoxAnimation()
})
// A box left open by one test must not be there in the next.
beforeEach(() => UI.clearBox())
afterAll(() => {
  setClock(null)
  stage.dispose()
})

function pass(ms: number): void {
  // Whole steps of 20 ms, rounded up: 320 runs 16 frames, and 30 would run two.
  for (let left = ms; left > 0; left -= 20) {
    time += 20
    runFrame(false)
  }
}

function newBox(skin = BoxSkin as new () => Skin): Box {
  const box = new Box()
  box.skinName = skin
  return box
}

test('a box grows into view, closes by a tap beside it, and opens again whole', () => {
  const free = vi.fn()
  const listening = on('reward_motion_check', free)
  const box = UI.openBox(newBox())
  pass(20)
  expect([box.rect.alpha, box.contentNode.scaleX]).toEqual([0, 0])
  // Longer than both the 300 ms fade and the 280 ms growth.
  pass(320)
  expect([box.rect.alpha, box.contentNode.scaleX, box.contentNode.alpha]).toEqual([1, 1, 1])

  const exit = vi.fn()
  box.exit(exit)
  box.rect.dispatch(TouchEvent.TAP)
  // The box has already done its exit, yet it keeps its parent until the 200 ms of fading are
  // over.
  expect([exit.mock.calls.length, free.mock.calls.length, !!box.parent]).toEqual([1, 2, true])
  pass(220)
  expect(box.parent).toBeNull()

  // A panel opens without the box motion, so the full size and alpha seen here come from the reset
  // at the end of hiding.
  UI.showPanel(box)
  expect([box.contentNode.scaleX, box.contentNode.alpha, box.rect.alpha]).toEqual([1, 1, 1])
  UI.remove(box)
  listening.dispose()
})

test('a box opened while it leaves stays', () => {
  const box = UI.openBox(newBox())
  pass(400)
  UI.remove(box)
  // Half of the 200 ms. Opening again removes the running tweens, and with them the callback that
  // would have taken the box away.
  pass(100)
  UI.openBox(box)
  pass(400)
  expect([!!box.parent, box.contentNode.scaleX, box.touchChildren]).toEqual([true, 1, true])
})

test('a box without moving parts comes and goes at once', () => {
  const box = UI.openBox(newBox(BareSkin))
  pass(20)
  expect(box.visible).toBe(true)
  UI.remove(box)
  expect(box.parent).toBeNull()
})
