/*
 * Checks that a view class opened through `UIOpen` stands for one view, which takes new arguments
 * each time it opens, and that `reparentKeepPosition` keeps an object's place on screen across
 * parents of different scale.
 */
import { beforeAll, expect, test } from 'vitest'
import { DisplayContainer } from '../../../engine/display/displayContainer'
import { newTestStage } from '../../../engine/display/testStage'
import '../../../framework/ombrel'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { reparentKeepPosition } from '../../core/util/display'
import { UIOpen } from './uiOpen'

class Panel extends UIComponent {
  args: unknown[] = []
  override init(...args: unknown[]): void {
    this.args = args
  }
}

beforeAll(async () => {
  UI.setRoot((await newTestStage()).root)
})

test('a class has one view, which opens again and closes whole', () => {
  const first = UIOpen.openBox(Panel, 1)
  expect(UIOpen.openBox(Panel, 2)).toBe(first)
  expect([first.args, UI.getUIComponentAll(Panel)]).toEqual([[2], [first]])
  UI.remove(first)
  expect(UI.hasUIComponent(Panel)).toBe(false)
  expect([UIOpen.showPanel(first) === first, first.touchEnabled]).toEqual([true, true])
  UI.remove(first)
})

test('what changes its parent stays where it is', () => {
  const [root, from, to, child] = Array.from({ length: 4 }, () => new DisplayContainer())
  root.addChild(from)
  root.addChild(to)
  Object.assign(from, { x: 100, y: 100 })
  Object.assign(to, { x: 50, y: 0, scaleX: 0.5 })
  Object.assign(child, { x: 10, y: 20, anchorOffsetX: 5 })
  from.addChild(child)
  const { x, y } = child.toGlobal(0, 0)
  reparentKeepPosition(child, to)
  // The anchor point is what stays: 100 + 10 = 110 across, and (110 - 50) / 0.5 = 120 in the new
  // parent. Local 0 does move, from 105 to 107.5, because the scale halves, so x is compared at
  // local 5, the anchor.
  expect([child.x, child.y, child.parent]).toEqual([120, 120, to])
  expect([child.toGlobal(5, 0).x, child.toGlobal(0, 0).y]).toEqual([x + 5, y])
})
