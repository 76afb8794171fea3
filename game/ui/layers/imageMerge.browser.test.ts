/*
 * Follows one list through the whole life of an ImageMergeBehavior: pictures and texts of its rows
 * move to two layers on entering, keep up with rows that come and go, and return on exit. Frames
 * are run after each change so that list and behaviour can catch up before anything is checked.
 * The asset adapter loads nothing, so the pictures are told apart by their source names alone.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { Stage } from '../../../engine/display/stage'
import { newTestStage } from '../../../engine/display/testStage'
import { Label } from '../../../engine/text/label'
import { Group } from '../../../engine/ui/group'
import { assetAdapter, Image } from '../../../engine/ui/image'
import { VerticalLayout } from '../../../engine/ui/layout'
import { ItemRenderer, List } from '../../../engine/ui/lists'
import { TestFinger } from '../../../engine/ui/testFinger'
import { UI } from '../../../framework/ui/ui'
import { ImageMergeBehavior } from './imageMerge'
import { Layer } from './layer'

let stage: Stage
let finger: TestFinger

beforeAll(async () => {
  stage = await newTestStage()
  UI.setRoot(stage.root)
  finger = new TestFinger(stage)
  assetAdapter.getAsset = () => {}
  vi.spyOn(console, 'log').mockImplementation(() => {})
})
afterAll(() => finger.dispose())

class Row extends ItemRenderer {
  readonly ground = new Image('ground')
  readonly words = new Label('text')
  readonly icon = new Image('icon')

  constructor() {
    super()
    this.height = 50
    // The last check expects this same order of children after the exit.
    for (const part of [this.ground, this.words, this.icon]) this.addChild(part)
    this.icon.x = 10
  }
}

test('pictures of all rows are drawn kind by kind, and lie in their rows again afterwards', () => {
  const [images, labels, list] = [new Layer(), new Layer(), new List()]
  // Marked with cloneUnable, this group must stay in its view while the rows are merged.
  const still = Object.assign(new Group(), { cloneUnable: true })
  list.itemRenderer = Row
  list.useVirtualLayout = false
  list.layout = new VerticalLayout()
  list.dataProvider = new ArrayCollection([1, 2])
  const view = new Group()
  for (const part of [list, still]) view.addChild(part)
  for (const part of [view, images, labels]) stage.root.addChild(part)
  finger.frames(2)

  const merging = new ImageMergeBehavior(view, images, labels)
  merging.enter()
  finger.frames(4)
  const sources = () => images.children.map((image) => (image as Image).source)
  // Two rows with two pictures each, sorted by source and not by row.
  expect(sources()).toEqual(['ground', 'ground', 'icon', 'icon'])
  expect([labels.numChildren, still.parent]).toEqual([2, view])
  // Read from where it is drawn: the picture itself still says where it lies in its row.
  const heights = images.children.map((image) => (image as unknown as { _y: number })._y)
  // The last two are the icons of both rows. Rows are 50 high, so the icons must be drawn at least
  // that far apart.
  expect(heights[3]! - heights[2]!).toBeGreaterThanOrEqual(50)

  // Rows that come and go take their pictures with them.
  list.dataProvider.add(3)
  finger.frames(6)
  // Three rows with two pictures each; removing one below brings it back to four.
  expect(sources()).toHaveLength(6)
  list.dataProvider.removeAt(0)
  finger.frames(6)
  expect(sources()).toHaveLength(4)

  // One of the remaining rows was added after entering, and it too must get its parts back.
  merging.exit()
  expect([images.numChildren, labels.numChildren]).toEqual([0, 0])
  for (const row of list.children as unknown as Row[])
    expect(row.children).toEqual([row.ground, row.words, row.icon])
})
