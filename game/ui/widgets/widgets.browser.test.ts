/*
 * Puts delayed images, lazy images, delayed components and a scroller on a test stage and checks
 * when they load, what they show and how far they scroll. Pictures come from a loader that
 * finishes when a test says so, which lets a test choose the order of arrival. The list of loads
 * is emptied before a test, and its resources are destroyed after it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Stage } from '../../../engine/display/stage'
import { newTestStage, plainTexture } from '../../../engine/display/testStage'
import type { Texture } from '../../../engine/display/texture'
import { resources } from '../../../engine/resource/resourceManager'
import { Label } from '../../../engine/text/label'
import { runFrame } from '../../../engine/time/frame'
import { Group } from '../../../engine/ui/group'
import { Skin } from '../../../engine/ui/skin'
import { DelayComponent } from './delayComponent'
import { DelayImage } from './delayImage'
import { GameScroller } from './gameScroller'
import { LazyImage } from './lazyImage'

let stage: Stage
/**
 * Holds for a requested picture the function that completes its load.
 */
const pictures = new Map<string, { texture: Texture; arrive: () => void }>()
const loads: string[] = []

beforeEach(async () => {
  stage = await newTestStage()
  loads.length = 0
  const names = ['stand_in_png', 'first_png', 'second_png']
  resources.mapType('late', {
    load: (_host, { name }) =>
      new Promise((resolve) => {
        // Noted at the request, not at the arrival, so loads tells what was asked for even if it
        // never comes.
        loads.push(name)
        const texture = plainTexture('red')
        pictures.set(name, { texture, arrive: () => resolve(texture) })
      }),
    remove() {},
  })
  resources.addConfig({ groups: [], resources: names.map((name) => ({ name, url: name, type: 'late' })) }, '')
})
afterEach(() => {
  // Without this a picture would still be in memory in the next test and would not be requested
  // again.
  for (const name of pictures.keys()) resources.destroy(name)
  stage.dispose()
})

/**
 * Completes a load, then waits for a timer so that the promise callbacks behind it have run before
 * the test looks. The picture must have been requested, or there is nothing to complete.
 */
async function arrive(name: string): Promise<void> {
  pictures.get(name)!.arrive()
  await new Promise((resolve) => setTimeout(resolve))
}

test('a picture and a skin wait until they are first shown', () => {
  const image = stage.root.addChild(new DelayImage())
  image.source = 'first_png'
  expect(loads).toEqual([])
  image.visible = true
  // Showing it a second time must not load it again, hence the single entry expected in loads.
  image.visible = true
  expect([loads, image.source]).toEqual([['first_png'], 'first_png'])

  const made = vi.fn()
  class Look extends Skin {
    label = new Label()
    override partNames = ['label']
    override elements = [this.label]
    constructor() {
      super()
      made()
    }
  }
  const part = stage.root.addChild(new DelayComponent())
  part.skinName = Look
  // The skin does not exist yet, so the value has to be kept until the label is made. It counts as
  // markup: the tags are gone from the text in the end.
  part.setCompValue('label', 'text', '<b>江</b>湖')
  expect(made).not.toHaveBeenCalled()
  // As layouts write it.
  part.visible = 'true' as unknown as boolean
  expect(made).toHaveBeenCalledTimes(1)
  expect((part as unknown as { label: Label }).label.text).toBe('江湖')
})

test('a row that is used again never shows the picture it was asked for before', async () => {
  const image = stage.root.addChild(new LazyImage())
  image.update('first_png', 'stand_in_png')
  expect(loads).toEqual(['stand_in_png'])
  image.setDisable(false)
  // The row now wants another picture while the first is still on its way.
  image.update('second_png', 'stand_in_png')
  await arrive('second_png')
  expect(image.source).toBe('second_png')
  // The older request finishes last and must not replace the newer picture.
  await arrive('first_png')
  expect(image.source).toBe('second_png')
  image.dispose()
  expect([image.source, resources.get('second_png')]).toEqual(['stand_in_png', undefined])
  image.update('second_png', 'stand_in_png')
  // Disposed before the picture arrives, so the late arrival must change nothing.
  image.dispose()
  await arrive('second_png')
  expect(image.source).toBe('stand_in_png')
  // What is in memory is shown at once, whatever the delay.
  image.delayLoad = 1000
  // This picture arrived earlier in the test and was not freed since, unlike the second one.
  image.update('first_png', 'stand_in_png')
  expect(image.source).toBe('first_png')
})

// With bounce the content may go 20 beyond either end: 1000 in a view of 400 scrolls up to 600, so
// the most is 620. Content that fits has its end at 0, which gives -20 to 20, or no movement at
// all without bounce.
test.each([
  [100, true, [-20, 20]],
  [1000, true, [-20, 620]],
  [100, false, [0, 0]],
])('content of %d in a view of 400 gives way, bouncing %s, within %j', (height, bounces, [least, most]) => {
  const scroller = stage.root.addChild(new GameScroller())
  const drawn = vi.fn()
  scroller.addEventListener(GameScroller.UPDATE_DISPLAY_LIST, drawn)
  const view = new Group()
  Object.assign(scroller, { width: 100, height: 400, scrollPolicyV: 'on', bounces, viewport: view })
  view.addChild(Object.assign(new Group(), { width: 100, height }))
  runFrame(false)
  expect(drawn).toHaveBeenCalled()
  // Dragging by 3000 leads to the least scroll value and by -3000 to the most. The value is read
  // before the animation is stopped, while the content is still held beyond its end.
  const reached = [3000, -3000].map((way) => {
    scroller.takeOver(0, 0, 0)
    scroller.follow(0, way)
    const { scrollV } = view
    scroller.stopAnimation()
    return scrollV
  })
  expect(reached).toEqual([least, most])
})
