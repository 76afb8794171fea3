/*
 * Draws faces on a real test stage and reads single pixels back to see which part lies where. The
 * asset adapter is replaced for the whole run: it answers at once while late is null, and
 * otherwise keeps each answer until a test calls arrive. Part pictures are shared between faces by
 * name across the tests, so a test that needs a fresh load uses a name that no earlier one has
 * used.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from 'vitest'
import type { Stage } from '../../../engine/display/stage'
import { colourAt, newTestStage, plainTexture } from '../../../engine/display/testStage'
import { Texture } from '../../../engine/display/texture'
import { assetAdapter } from '../../../engine/ui/image'
import { type FaceParts, FacePicture } from './facePicture'

const { getAsset } = assetAdapter
const [red, green, blue] = [0xff0000, 0x00ff00, 0x0000ff]
/**
 * One texture for each colour, used again for all names that begin with it, so the count of live
 * textures in the last test is not raised by the loads themselves.
 */
const plain = new Map<string, Texture>()
/** Loads on their way, by the name of the picture; null while all pictures are there at once. */
let late: Map<string, (picture: Texture | null) => void> | null
let stage: Stage

/** A picture of the colour that its name begins with. */
function pictureOf(name: string): Texture {
  const colour = name.split(' ')[0]!
  return plain.get(colour) ?? plain.set(colour, plainTexture(colour, 60)).get(colour)!
}

beforeAll(async () => {
  stage = await newTestStage()
  assetAdapter.getAsset = (name, done, ctx) => {
    if (late) late.set(name, (picture) => done.call(ctx, picture, name))
    else done.call(ctx, pictureOf(name), name)
  }
})
beforeEach(() => {
  late = null
})
afterEach(() => stage.root.removeChildren())
afterAll(() => {
  assetAdapter.getAsset = getAsset
  stage.dispose()
})

function show(parts: FaceParts, x = 200): FacePicture {
  const face = stage.root.addChild(new FacePicture())
  Object.assign(face, { x, y: 200 })
  // Set once the face is on the stage, so the parts are composed within this assignment.
  face.parts = parts
  return face
}

/**
 * Passing null plays a load that failed. The name must have been asked for while late was a map,
 * or this throws.
 */
const arrive = (name: string, picture: Texture | null = pictureOf(name)) => late!.get(name)!(picture)

test('parts lie around the eyes, hair above the face, and each face follows its own record', () => {
  const [face, twin] = [show({ f2: '#f00', f5: '#0f0' }), show({ f2: '#f00', f5: '#0f0' }, 500)]
  for (const x of [200, 500]) {
    expect(colourAt(stage, x - 70, 200 - 100)).toBe(red)
    // Both parts cover this point: f2 starts at -77.5, -107.5 and f5 at -41.2, -52.8. Red wins
    // because f2 comes after f5 in the table of places.
    expect(colourAt(stage, x - 30, 200 - 50.5)).toBe(red)
    expect(colourAt(stage, x + 10, 200 - 20)).toBe(green)
  }
  // Only f5 is named, so f2 stays. The other face must keep its green although both began with the
  // same pictures.
  twin.parts = { f5: '#00f' }
  expect([colourAt(stage, 210, 180), colourAt(stage, 510, 180)]).toEqual([green, blue])
  // Leaving the stage gives the pictures back but keeps the names, from which the face is composed
  // anew when it returns.
  stage.root.removeChild(face)
  stage.root.addChild(face)
  expect(colourAt(stage, 210, 180)).toBe(green)
})

test('nobody is seen with the face of somebody else, however late pictures come', () => {
  const face = show({ f5: '#0f0 late' })
  late = new Map()
  face.parts = { f5: '#f00 late' }
  expect(colourAt(stage, 210, 180)).toBe(0)
  face.parts = { f5: '#00f late' }
  arrive('#00f late')
  // The answer for red comes after blue has replaced it, so it must be dropped.
  arrive('#f00 late')
  expect(colourAt(stage, 210, 180)).toBe(blue)
})

test('a part that could not be loaded is asked for again by the next who needs it', () => {
  late = new Map()
  show({ f5: '#0f0 there', f2: '#f00 lost' })
  arrive('#0f0 there')
  arrive('#f00 lost', null)
  // The first point lies in both parts and would be red if f2 had come. The failed part is left
  // out and the rest is still shown.
  expect([colourAt(stage, 170, 150), colourAt(stage, 210, 180)]).toEqual([green, green])
  late = null
  show({ f5: '#0f0 there', f2: '#f00 lost' }, 500)
  expect(colourAt(stage, 470, 150)).toBe(red)
})

test('however many people are seen, few of their parts are remembered', () => {
  const see = (from: number) => {
    const face = show({})
    // Each number makes a new name. At 60 by 60, 300 parts take 1,080,000 pixels, more than the
    // 1,048,576 of one page that the shared pictures are given, so one round is enough to reach
    // the limit.
    for (let i = from; i < from + 300; i++) face.parts = { f5: `#0f0 ${i}` }
    stage.root.removeChildren()
  }
  see(0)
  const before = Texture.liveCount
  see(300)
  see(600)
  expect(Texture.liveCount).toBe(before)
})
