/*
 * Tests the tip box on a game stage with a simulated finger: one explanation per part, the place
 * of the box, its closing, and a whole view as content. Stage and finger are shared by the tests,
 * so an open box is removed before each one. New targets go to the bottom of the stage, where an
 * open box lies over them.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { Stage } from '../../../engine/display/stage'
import { Group } from '../../../engine/ui/group'
import { assetAdapter } from '../../../engine/ui/image'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import { playTypical } from '../../models/testing'
import { openGameStage } from '../testing'
import { RewardTipView } from './rewardTipView'
import { addTapTip } from './tapTips'

let stage: Stage
let finger: TestFinger
const view = () => singleton(RewardTipView)
const isOpen = () => UI.hasUIComponent(RewardTipView)

beforeAll(async () => {
  ;({ stage, finger } = await openGameStage(['main', 'item', 'base', 'gp'], ['item', 'booty', 'fashion']))
  assetAdapter.getAsset = () => {}
  playTypical(10)
})
beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  UI.remove(RewardTipView)
})
afterAll(() => finger.dispose())

/** Something to be tapped, below the boxes. */
function newTarget(x: number, y: number): Group {
  const target = Object.assign(new Group(), { x, y, width: 60, height: 40 })
  return stage.root.addChildAt(target, 0)
}

/**
 * Taps slightly inside the upper left corner, then lets frames pass, because the box is placed a
 * second time once its layout has settled.
 */
function tap({ x, y }: Group): void {
  finger.tap(x + 5, y + 5).frames(4)
}

test('a part has one explanation, the last one it was given, until it is released', () => {
  const target = newTarget(300, 600)
  expect(addTapTip(target, null)).toBeUndefined()
  const handle = addTapTip(target, '攻击')
  // The second call replaces the text but gives no handle, so the first handle still governs the
  // part.
  expect(addTapTip(target, '<font color=#58b431>防御</font>')).toBeUndefined()
  tap(target)
  expect([isOpen(), view().lbl_content.text, view().list_rewords.visible]).toEqual([true, '防御', false])
  finger.tap(20, 20)
  expect(isOpen()).toBe(false)
  handle!.dispose()
  expect(addTapTip(target, '血量')).toBeDefined()
  // The old handle is used again on purpose: it must not take away the explanation that was given
  // after its release.
  handle!.dispose()
  tap(target)
  expect(view().lbl_content.text).toBe('血量')
  addTapTip(target, null)
  finger.tap(20, 20)
  tap(target)
  expect(isOpen()).toBe(false)
})

test.each([
  ['above it', 300, 600, 'up'],
  ['below it', 300, 600, 'down'],
  ['inside the right edge', 735, 600, 'up'],
  ['inside the upper edge', 300, 5, 'up'],
])('the box stands %s', (_place, x, y, direction) => {
  RewardTipView.show(newTarget(x, y), '出手时造成的伤害', true, direction, { x: 1, y: 2 })
  finger.frames(4)
  const { width, height, x: left, y: top } = view().grp_reward
  expect(width).toBeGreaterThan(150)
  // At y = 5 the place above would be negative, so the margin of 10 is expected instead.
  const above = Math.max(10, y - height - 10)
  // Targets are 60 wide and 40 high. With a box 200 wide, x = 735 would give 665, but the limit of
  // 750 - 200 - 10 = 540 wins, and the offset makes it 541. Below y = 600 the box starts at 650,
  // plus 2.
  expect([left, top]).toEqual([
    Math.min(x + 30 - width / 2, 750 - width - 10) + 1,
    (direction === 'up' ? above : y + 50) + 2,
  ])
})

test('rewards are listed, and go with what they belong to', () => {
  const target = newTarget(300, 900)
  RewardTipView.show(target, [{ propId: 101, num: 5 }, { propId: 175 }])
  finger.frames(4)
  expect([view().list_rewords.numElements, view().lbl_content.visible]).toEqual([2, false])
  stage.root.removeChild(target)
  expect(isOpen()).toBe(false)
})

test('a view that explains a part shows where it lay', () => {
  const panel = stage.root.addChildAt(
    Object.assign(new Group(), { x: 100, y: 200, width: 300, height: 300 }),
    0,
  )
  const hint = panel.addChild(Object.assign(new Group(), { left: 40, top: 30, width: 50, height: 50 }))
  // The panel must lay out the hint before addTapTip hides it, as its place is read later.
  finger.frames(1)
  const target = newTarget(300, 900)
  addTapTip(target, hint, false, 'up', { x: 5, y: 0 })
  expect(hint.visible).toBe(false)
  // The second round finds the hint without a parent, so its place must come from what was
  // remembered in the first.
  for (let i = 0; i < 2; i++) {
    tap(target)
    const { x, y } = hint.toGlobal(0, 0)
    // 145 is 100 + 40 plus the offset of 5, and 230 is 200 + 30.
    expect([hint.visible, x, y]).toEqual([true, 145, 230])
    finger.tap(20, 20)
    expect(hint.stage).toBe(null)
  }
})
