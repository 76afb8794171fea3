/*
 * Checks a bar and a ring by the colours they paint on a test stage, and the milestone bar by the
 * value it works out. The stage is shared, so what a test adds it also removes. Frames have to run
 * before positions or colours are read.
 */
import { beforeAll, expect, test } from 'vitest'
import { Rect } from '../../../engine/display/geometry'
import type { Stage } from '../../../engine/display/stage'
import { colourAt, newTestStage, plainTexture } from '../../../engine/display/testStage'
import { runFrame } from '../../../engine/time/frame'
import { Image } from '../../../engine/ui/image'
import { Skin } from '../../../engine/ui/skin'
import { CircleProgress } from './circleProgress'
import { ProgressBar } from './progressBar'
import { WeeklyTaskProgress } from './weeklyTaskProgress'

let stage: Stage

beforeAll(async () => {
  stage = await newTestStage()
})

function skinOf(thumb: Image): Skin {
  const skin = new Skin()
  skin.partNames = ['thumb']
  skin.elements = [thumb]
  return Object.assign(skin, { thumb })
}

function frames(): void {
  for (let frame = 0; frame < 3; frame++) runFrame(true)
}

test('a bar keeps its round ends, of which little shows at first', () => {
  const thumb = Object.assign(new Image(plainTexture('#f00', 40, 10)), { left: 0, right: 0 })
  thumb.scale9Grid = new Rect(10, 2, 20, 6)
  const bar = Object.assign(new ProgressBar(), { slideDuration: 0, width: 200, height: 10, x: 20 })
  bar.skinName = skinOf(thumb)
  stage.root.addChild(bar)
  const look = (value: number) => {
    bar.value = value
    frames()
    return [thumb.x, thumb.width, !!thumb.mask, ...[10, 25, 35].map((x) => colourAt(stage, x, 5))]
  }
  // 5 of 100 is 10 of the 200 units. The thumb keeps a width of 23 for its ends, so it is moved to
  // -13, where its right edge is at 10, and a mask hides the rest. With the bar at 20, the point
  // at 10 tests that mask, 25 lies in the filled part and 35 beyond it.
  expect(look(5)).toEqual([-13, 23, true, 0, 0xff0000, 0])
  expect(look(50)).toEqual([0, 100, false, 0, 0xff0000, 0xff0000])
  expect(look(0).slice(2)).toEqual([false, 0, 0, 0])
  // Rows that slide take their bars along, however little these show.
  for (const value of [0, 1, 5]) {
    look(value)
    bar.x++
    expect(frames).not.toThrow()
  }
  stage.root.removeChild(bar)
})

test('a ring fills from the top, either way round', () => {
  const ring = new CircleProgress()
  ring.skinName = skinOf(new Image(plainTexture('#0f0', 100)))
  stage.root.addChild(ring)
  ring.value = 25
  // Upper right, upper left and lower left of a ring centred at 50, 50.
  const corners = [
    [70, 30],
    [30, 30],
    [30, 70],
  ] as const
  const look = () => {
    frames()
    return corners.map(([x, y]) => colourAt(stage, x, y) === 0x00ff00)
  }
  // A quarter, clockwise from the top, covers the upper right only.
  expect(look()).toEqual([true, false, false])
  ring.setShunShiZhen(false)
  expect(look()).toEqual([false, true, false])
  ring.value = 0
  expect(look()).toEqual([false, false, false])
  ring.value = 80
  ring.maximum = 50
  // Lowering the maximum to 50 pulls the value of 80 down with it, so the ring is full.
  expect([ring.value, ...look()]).toEqual([50, true, true, true])
  stage.root.removeChild(ring)
})

test('milestones stand evenly, whatever they take', () => {
  const bar = Object.assign(new WeeklyTaskProgress(), { slideDuration: 0, maximum: 1000 })
  // The real scores stand at 0, 200, 400 and so on up to 1000.
  bar.valueList = [0, 30, 60, 100, 150, 200].map((realValue, at) => ({ realValue, oriValue: 200 * at }))
  const shown = [0, 45, 120, 250].map((score) => {
    bar.setRealValue(score)
    return bar.value
  })
  // 45 is halfway from 30 to 60, so 300; 120 is 20 of the 50 from 100 to 150, so 600 + 80; 250
  // stops at the maximum.
  expect(shown).toEqual([0, 300, 680, 1000])
})
