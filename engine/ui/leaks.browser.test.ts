/*
 * Opens and closes a screen full of controls in the midst of drags, taps and changes, then checks
 * that the engine's counts, running tweens, pending timers and data listeners have not grown. One
 * stage and one finger serve the whole run. Each round builds new controls over the same
 * collection, so whatever a closed screen still holds adds up over the rounds.
 */
import { afterAll, beforeAll, expect, it } from 'vitest'
import { ArrayCollection } from '../data/arrayCollection'
import { engineCounts, type Stage } from '../display/stage'
import { newTestStage, plainTexture } from '../display/testStage'
import { Label } from '../text/label'
import { pendingTimers } from '../time/timers'
import { activeTweenCount } from '../time/tween'
import { HSlider, ProgressBar, RadioButton } from './controls'
import { Group } from './group'
import { Bitmap } from './image'
import { ItemRenderer, List } from './lists'
import { Scroller } from './scroller'
import { Skin } from './skin'
import { TestFinger } from './testFinger'

let stage: Stage
let finger: TestFinger
beforeAll(async () => {
  stage = await newTestStage()
  finger = new TestFinger(stage)
})
afterAll(() => {
  finger.dispose()
  stage.dispose()
})

const texture = plainTexture('#f00')
/**
 * Outlives every screen. A list that kept listening after leaving the stage would raise its
 * listenerCount with each round.
 */
const data = new ArrayCollection(Array.from({ length: 500 }, (_, i) => i))

class Row extends ItemRenderer {
  private readonly text = this.addChild(new Label())
  constructor() {
    super()
    this.height = 50
    this.addChild(new Bitmap(texture))
  }
  protected override dataChanged() {
    this.text.text = `${this.data}`
  }
}

function screen(): Group {
  const list = Object.assign(new List(), { itemRenderer: Row, dataProvider: data })
  const thumb = Object.assign(new Group(), { width: 20, height: 20 })
  const skin = Object.assign(new Skin(), { thumb, elements: [thumb], partNames: ['thumb'] })
  const bar = Object.assign(new ProgressBar(), { y: 700, width: 300, height: 20, value: 10 })
  const parts = [
    Object.assign(new Scroller(), { width: 300, height: 500, viewport: list }),
    Object.assign(new HSlider(), { y: 600, width: 300, height: 20, skinName: skin }),
    Object.assign(new RadioButton(), { y: 650, width: 50, height: 20 }),
    bar,
  ]
  const group = new Group()
  for (const part of parts) group.addChild(part)
  return group
}

it('leaves nothing behind when a screen goes in the middle of everything', () => {
  const state = () => ({
    ...engineCounts(stage),
    tweens: activeTweenCount(),
    timers: pendingTimers().length,
    data: data.listenerCount,
  })
  const visit = () => {
    const open = screen()
    stage.root.addChild(open)
    finger.frames(1).drag(100, 400, 100, 100).up(100, 100).frames(2)
    ;(open.getChildAt(3) as ProgressBar).value = 90
    // The tap lands on the slider (y 600 to 620). The finger then stays down on the radio button,
    // so the screen goes while a press is open, and the release finds its target gone.
    finger.tap(200, 610).down(10, 655).frames(1)
    stage.root.removeChild(open)
    finger.up(10, 655).frames(2)
  }
  visit()
  // Taken after one full round, so things set up once and kept do not count as growth.
  const before = state()
  for (let i = 0; i < 20; i++) visit()
  expect(state()).toEqual(before)
})
