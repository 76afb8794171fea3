/*
 * Checks pictures and rectangles by the pixels that a real stage draws. For most tests the asset
 * adapter is replaced by one that only notes its callbacks, so each test decides when, in what
 * order and with what a load is answered. The stage is shared and emptied before each test, and
 * the real adapter is put back at the end.
 */
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { Rect } from '../display/geometry'
import type { Stage } from '../display/stage'
import { colourAt, newTestStage, plainTexture } from '../display/testStage'
import { Texture } from '../display/texture'
import { Event } from '../events/event'
import { assetAdapter, Image, RectShape } from './image'

let stage: Stage
let answers: Record<string, (content: Texture | null) => void>
/**
 * Taken before beforeEach replaces it; both the address test and the clean-up need the real one.
 */
const { getAsset } = assetAdapter

beforeAll(async () => {
  stage = await newTestStage()
})
beforeEach(() => {
  stage.root.removeChildren()
  answers = {}
  assetAdapter.getAsset = (source, done, ctx) => {
    // Kept by source: a second load of the same name replaces the callback of the first.
    answers[source] = (content) => done.call(ctx, content, source)
  }
})
afterAll(() => {
  assetAdapter.getAsset = getAsset
  stage.dispose()
})

it('shows the newest source only, and tells when it has come', () => {
  const image = stage.root.addChild(new Image('old'))
  const complete = vi.fn()
  image.addEventListener(Event.COMPLETE, complete)
  image.source = 'new'
  // Contains "null", so the setter ignores it and 'new' stays wanted.
  image.source = 'item_null_png'
  expect(image.source).toBe('new')
  answers.new(plainTexture('#0f0', 20, 30))
  // The older load answers last and must be dropped, without a second COMPLETE.
  answers.old(plainTexture('#f00'))
  expect(complete).toHaveBeenCalledOnce()
  expect([image.width, image.height]).toEqual([20, 30])
  expect(colourAt(stage, 15, 15)).toBe(0x00ff00)
})

it('takes a released picture again when it comes back or its source is set again', () => {
  const image = stage.root.addChild(new Image('a'))
  answers.a(plainTexture('#f00'))
  image.texture!.dispose()
  expect(colourAt(stage, 5, 5)).toBe(0)
  // Emptied so that the next answer exists only if the picture is really asked for again.
  answers = {}
  image.source = 'a'
  answers.a(plainTexture('#0f0'))
  expect(colourAt(stage, 5, 5)).toBe(0x00ff00)
  image.texture!.dispose()
  answers = {}
  // The second way back: no source is set, only the return to the stage starts the load.
  stage.root.removeChild(image)
  stage.root.addChild(image)
  answers.a(plainTexture('#00f'))
  expect(colourAt(stage, 5, 5)).toBe(0x0000ff)
})

it('shows a stand-in and raises the error for what cannot be loaded', () => {
  const image = stage.root.addChild(new Image('lost'))
  const failed = vi.fn()
  image.addEventListener(Event.IO_ERROR, failed)
  answers.lost(null)
  expect(failed).toHaveBeenCalledOnce()
  expect(colourAt(stage, 10, 5)).toBeGreaterThan(0)
})

it('finds addresses by itself', async () => {
  // Real loading for this test alone; the next beforeEach replaces it again.
  assetAdapter.getAsset = getAsset
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = 8
  const image = new Image(canvas.toDataURL())
  await vi.waitFor(() => expect(image.width).toBe(8))
})

it('keeps the borders of a nine-slice picture', () => {
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = 30
  const pen = canvas.getContext('2d')!
  pen.fillStyle = '#f00'
  pen.fillRect(0, 0, 30, 30)
  pen.fillStyle = '#00f'
  pen.fillRect(10, 10, 10, 10)
  const texture = Texture.fromImage(canvas)
  texture.scale9Grid = new Rect(10, 10, 10, 10)
  const image = stage.root.addChild(new Image(texture))
  image.width = 100
  image.x = 50
  // The picture covers 50 to 150. Its borders of 10 keep their width, so red ends at 60 and starts
  // again at 140, with the blue middle stretched between.
  expect([55, 65, 135, 145].map((x) => colourAt(stage, x, 15))).toEqual([
    0xff0000, 0x0000ff, 0x0000ff, 0xff0000,
  ])
  // This one has no grid, so the sprite must change its kind, and back again with the next source.
  image.source = plainTexture('#0f0')
  expect([55, 145].map((x) => colourAt(stage, x, 5))).toEqual([0x00ff00, 0x00ff00])
  image.source = texture
  expect([55, 65, 145, 155].map((x) => colourAt(stage, x, 15))).toEqual([0xff0000, 0x0000ff, 0xff0000, 0])
})

it('masks with its picture as soon as that is there, in every size and form', () => {
  const covered = stage.root.addChild(new Image(plainTexture('#f00', 100)))
  const mask = stage.root.addChild(Object.assign(new Image(), { x: 20, width: 40, height: 40 }))
  // One digit for each sampled x, 1 where the covered picture shows.
  const seen = () => [10, 30, 70, 90].map((x) => +!!colourAt(stage, x, 10)).join('')
  covered.mask = mask
  // A mask without a picture hides everything.
  expect(seen()).toBe('0000')
  mask.source = plainTexture('#fff')
  // From 20 to 60 only the sample at 30 is covered; with width 60 it reaches 80 and takes in 70.
  expect(seen()).toBe('0100')
  mask.width = 60
  expect(seen()).toBe('0110')
  // A grid replaces the mask's node, and the masking has to go over to the new one.
  mask.scale9Grid = new Rect(3, 3, 4, 4)
  expect(seen()).toBe('0110')
})

it('draws rectangles with their outline inside', () => {
  const shape = stage.root.addChild(new RectShape())
  Object.assign(shape, { width: 40, height: 20, fillColor: 0xff0000, strokeColor: 0x00ff00, strokeWeight: 4 })
  // The outline of 4 lies inside: 0 to 4 and 36 to 40 are green, and 41 is already outside.
  expect([2, 10, 38, 41].map((x) => colourAt(stage, x, 10))).toEqual([0x00ff00, 0xff0000, 0x00ff00, 0])
  shape.strokeWeight = 0
  shape.ellipseWidth = 20
  // An ellipse of 20 gives a radius of 10, which cuts off the corner but not the middle of the
  // left side.
  expect([colourAt(stage, 1, 1), colourAt(stage, 1, 10)]).toEqual([0, 0xff0000])
})

it('keeps its colour when it is given something else, and says so once', () => {
  const complain = vi.spyOn(console, 'error').mockReturnValue(undefined)
  for (let i = 0; i < 2; i++) {
    const shape = stage.root.addChild(new RectShape())
    Object.assign(shape, { width: 40, height: 20, fillColor: 0xff0000 })
    for (const colour of ['red', -1]) shape.fillColor = colour as number
    expect(colourAt(stage, 5, 5)).toBe(0xff0000)
  }
  // Two shapes refuse two values each, but a message is reported only once: two calls, not four.
  // The memory belongs to the module, so an earlier test refusing the same fill colours would
  // lower this count.
  expect(complain).toHaveBeenCalledTimes(2)
  complain.mockRestore()
})
