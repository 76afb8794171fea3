/*
 * Drives skeletal movies, fast movies and frame clips on a real stage and reads back pixel
 * colours. Each test gets a new stage, factory and clock, so no parsed file reaches the next one.
 * Most figures come from one small skeleton whose tracks the test supplies, and the clock is
 * advanced by hand: at 24 frames per second, 0.5 seconds are 12 frames. Frame clips are the
 * exception, as they run on the stage's own ticks.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Stage } from '../display/stage'
import { colourAt, newTestStage, plainTexture } from '../display/testStage'
import { Texture } from '../display/texture'
import { Event } from '../events/event'
import { Bitmap } from '../ui/image'
import { Armature } from './armature'
import { FastMovie } from './fastMovie'
import type { AnimationData, AtlasFile, SkeletonFile } from './format'
import { FrameClipFactory } from './frameClip'
import { SkeletonFactory } from './skeletonFactory'
import { WorldClock } from './worldClock'

const RED = 0xff0000
const BLUE = 0x0000ff
const GREEN = 0x00ff00
const NOTHING = 0x000000

let stage: Stage
let factory: SkeletonFactory
let clock: WorldClock

/** 20 × 10 pixels, red and blue halves. */
function halves(left = '#f00', right = '#00f', scale = 1): Texture {
  const canvas = document.createElement('canvas')
  canvas.width = 20 * scale
  canvas.height = 10 * scale
  const pen = canvas.getContext('2d')!
  pen.fillStyle = left
  pen.fillRect(0, 0, 10 * scale, 10 * scale)
  pen.fillStyle = right
  pen.fillRect(10 * scale, 0, 10 * scale, 10 * scale)
  return Texture.fromImage(canvas)
}

const atlas: AtlasFile = {
  name: 'man',
  imagePath: 'man_tex.png',
  width: 20,
  height: 10,
  pictures: [
    { name: 'red', x: 0, y: 0, width: 10, height: 10 },
    { name: 'blue', x: 10, y: 0, width: 10, height: 10 },
  ],
}

/** A red square that lies on a blue one, both around 100,100 of the figure. */
function man(...animations: Partial<AnimationData>[]): SkeletonFile {
  // Blue is doubled to 20 pixels and covers 90 to 110, red covers 95 to 105. Hence 100 reads the
  // upper slot and 108 the lower one. Animations are named '1', '2' and so on by their place, and
  // last 24 frames without end unless the test says otherwise.
  return {
    format: 'skeleton',
    version: 1,
    name: 'man',
    frameRate: 24,
    armatures: [
      {
        name: 'man',
        bones: [
          { name: 'body', x: 100, y: 100 },
          { name: 'arm', parent: 'body' },
        ],
        slots: [
          { name: 'below', bone: 'body', displays: [{ picture: 'blue', scaleX: 2, scaleY: 2 }] },
          { name: 'above', bone: 'arm', displays: [{ picture: 'red' }, { picture: 'blue' }] },
        ],
        animations: animations.map((each, i) => ({ name: `${i + 1}`, duration: 24, times: 0, ...each })),
      },
    ],
  }
}

function show(...animations: Partial<AnimationData>[]): Armature {
  factory.parseSkeleton(man(...animations), 'man')
  factory.parseAtlas(atlas, halves(), 'man')
  const armature = factory.build('man')!
  stage.addChild(armature.display)
  clock.add(armature)
  armature.animation.play('1')
  return armature
}

beforeEach(async () => {
  stage = await newTestStage()
  factory = new SkeletonFactory()
  clock = new WorldClock()
})

afterEach(() => stage.dispose())

test('light adds its colours to what lies below, and goes out together with it', () => {
  const file = man({})
  file.armatures[0]!.slots[1]!.blend = 'add'
  factory.parseSkeleton(file, 'man')
  factory.parseAtlas(atlas, halves(), 'man')
  const { display } = factory.build('man')!
  stage.addChild(display)
  // The first drawing happens before the spy is set, so that only the redraw after a move is
  // counted.
  stage.render()
  // Asking a canvas again for the same kind of context returns the same object, so the spy sees
  // the renderer's own calls.
  const calls = vi.spyOn(stage.canvas.getContext('webgl2')!, 'drawElements')
  display.x++
  stage.render()
  // A single call shows that the covering and the adding picture are drawn in one batch.
  expect(calls).toHaveBeenCalledTimes(1)
  // The figure has moved by one pixel: red now covers 96 to 106 and blue 91 to 111. At 101 both
  // add up to 0xff00ff, at 109 only blue is left.
  expect([colourAt(stage, 101, 100), colourAt(stage, 109, 100)]).toEqual([RED + BLUE, BLUE])
  display.alpha = 0.5
  expect(colourAt(stage, 101, 100)).toBe(0x7f007f)
})

test('bones carry their children and pictures along their tracks', () => {
  show({
    bones: [
      {
        bone: 'body',
        x: [
          [0, 0],
          [24, 200],
        ],
      },
      {
        bone: 'arm',
        y: [
          [0, 0, 'step'],
          [12, 50],
        ],
      },
    ],
  })
  expect([colourAt(stage, 100, 100), colourAt(stage, 108, 100)]).toEqual([RED, BLUE])
  clock.advanceTime(0.5)
  // At frame 12 the body is halfway, 100 further right, and takes both pictures to 200. The arm's
  // step curve holds 0 until its second key and then jumps to 50, so red has left blue and lies at
  // 150.
  expect([colourAt(stage, 200, 100), colourAt(stage, 200, 150), colourAt(stage, 100, 100)]).toEqual([
    BLUE,
    RED,
    NOTHING,
  ])
})

test('equal figures stand each at a moment of its own', () => {
  const run: [number, number][] = [
    [0, 0],
    [24, 200],
  ]
  const first = show({ bones: [{ bone: 'body', x: run }] })
  // Built from the same parsed file, so both figures play the same action. A `Pose` keeps the
  // places of one frame only, and here frames 12 and 24 are wanted at the same time.
  const second = factory.build('man')!
  stage.addChild(second.display)
  second.display.y = 100
  second.animation.stopAt('1', 24)
  clock.advanceTime(0.5)
  // The first stands at 100 + 100. The second was stopped at frame 24, at 100 + 200, and its
  // display lies 100 lower; it was not added to the clock.
  expect([colourAt(stage, 200, 100), colourAt(stage, 300, 200)]).toEqual([RED, RED])
  first.animation.stopAt('1', 0)
  expect([colourAt(stage, 100, 100), colourAt(stage, 300, 200)]).toEqual([RED, RED])
})

test('a turned and stretched parent places its child as the display tree would', () => {
  factory.parseSkeleton(
    {
      format: 'skeleton',
      version: 1,
      name: 'man',
      frameRate: 24,
      armatures: [
        {
          name: 'man',
          bones: [
            { name: 'body', x: 100, y: 100, rotation: 90, scaleX: 2 },
            { name: 'hand', parent: 'body', x: 30 },
          ],
          slots: [{ name: 'hand', bone: 'hand', displays: [{ picture: 'red', pivot: [0, 0.5] }] }],
          animations: [],
        },
      ],
    },
    'man',
  )
  factory.parseAtlas(atlas, halves(), 'man')
  stage.addChild(factory.build('man')!.display)
  // 30 along the body's own x axis, which points down and is twice as long; the picture goes on from there.
  expect([158, 162, 178, 182].map((y) => colourAt(stage, 100, y))).toEqual([NOTHING, RED, RED, NOTHING])
})

test('slots change picture, opacity, colour and order', () => {
  const armature = show(
    {
      slots: [
        {
          slot: 'above',
          show: [
            [0, 1],
            [6, -1],
          ],
        },
        { slot: 'below', colour: [[0, 0x000080]] },
      ],
    },
    { order: [[12, ['above', 'below']]] },
    { slots: [{ slot: 'above', alpha: [[0, 0]] }] },
  )
  // The upper slot shows its second picture, blue, from frame 0. The lower one is blue multiplied
  // by 0x000080, which leaves only the darker blue.
  expect([colourAt(stage, 100, 100), colourAt(stage, 108, 100)]).toEqual([BLUE, 0x000080])
  clock.advanceTime(0.5)
  // Frame 12 is past the key at 6 that hides the upper slot, so the tinted one below is seen.
  expect(colourAt(stage, 100, 100)).toBe(0x000080)
  armature.animation.play('2')
  // The second animation has no slot tracks: the upper slot must return to its first picture, and
  // its order key at frame 12 is not yet due.
  expect(colourAt(stage, 100, 100)).toBe(RED)
  clock.advanceTime(0.6)
  // 0.6 seconds are 14.4 frames, past the order key, so the lower slot now lies on top. It is full
  // blue, as the tint went with the first animation.
  expect(colourAt(stage, 100, 100)).toBe(BLUE)
  armature.animation.stopAt('3', 0)
  expect(colourAt(stage, 100, 100)).toBe(BLUE)
})

test('a live object is carried between the pictures and goes on changing', () => {
  const armature = show({
    bones: [
      {
        bone: 'body',
        x: [
          [0, 0],
          [24, 200],
        ],
      },
    ],
  })
  const live = new Bitmap(plainTexture('#0f0', 30))
  live.anchorOffsetX = live.anchorOffsetY = 15
  // The slot takes over the placement, so this value must have no effect on where the object
  // appears.
  live.x = 300
  armature.getSlot('below')!.displayList = [live]
  clock.advanceTime(0.5)
  // 212 lies outside the file's own picture, which reaches from 190 to 210 by now. Green there can
  // only come from the live object, while red still lies above it at 200.
  expect([colourAt(stage, 200, 100), colourAt(stage, 212, 100)]).toEqual([RED, GREEN])
  // The clock is not advanced after this: a change to the live object must be seen without a step
  // of the animation.
  live.texture = plainTexture('#00f', 30)
  expect(colourAt(stage, 212, 100)).toBe(BLUE)
  expect(live.toGlobal(15, 15)).toMatchObject({ x: 200, y: 100 })
  // `null` in the first place brings back the file's own picture and lets go of the live object,
  // which loses its parent.
  armature.getSlot('below')!.displayList = [null]
  expect([live.parent, colourAt(stage, 208, 100), colourAt(stage, 212, 100)]).toEqual([null, BLUE, NOTHING])
})

test('a live object that the animation hides for some frames stays on the stage', () => {
  const armature = show({
    slots: [
      {
        slot: 'below',
        show: [
          [0, 0],
          [6, -1],
          [18, 0],
        ],
      },
    ],
  })
  const live = new Bitmap(plainTexture('#0f0', 30))
  const log: string[] = []
  for (const type of [Event.ADDED_TO_STAGE, Event.REMOVED_FROM_STAGE])
    live.addEventListener(type, () => log.push(type))
  armature.getSlot('below')!.displayList = [live]
  // The steps add up to frames 2.4, 12 and 21.6, which fall before, within and after the hidden
  // stretch from 6 to 18.
  const seen = [0.1, 0.4, 0.4].map((seconds) => {
    clock.advanceTime(seconds)
    return colourAt(stage, 120, 120)
  })
  expect(seen).toEqual([GREEN, NOTHING, GREEN])
  // Hiding must not take the object off the stage, or its listeners would hear a removal and a
  // second arrival.
  expect(log).toEqual(['addedToStage'])
  armature.getSlot('below')!.displayList = []
  expect(live.parent).toBeNull()
})

test('another picture sheet can take the place of the own one, and a released one comes back', () => {
  const armature = show({})
  // This sheet is three times as large, 60 × 30, yet the atlas for 20 × 10 must still cut it into
  // the same halves. The picture named red is now green, and the one named blue is red.
  armature.replaceTexture(halves('#0f0', '#f00', 3))
  expect([colourAt(stage, 100, 100), colourAt(stage, 108, 100)]).toEqual([GREEN, RED])
  armature.replaceTexture(null)
  expect(colourAt(stage, 100, 100)).toBe(RED)
  factory.textureOf('man')!.dispose()
  expect(colourAt(stage, 100, 100)).toBe(NOTHING)
  factory.parseAtlas(atlas, halves(), 'man')
  clock.advanceTime(0.01)
  expect(colourAt(stage, 100, 100)).toBe(RED)
})

test('named frames, pass ends and the last end are told in order, and listeners may start anew', () => {
  const armature = show({
    duration: 12,
    times: 2,
    events: [
      [0, 'start'],
      [12, 'end'],
    ],
  })
  const heard: string[] = []
  armature.addEventListener(Armature.FRAME_EVENT, (event) => heard.push(event.data))
  armature.addEventListener(Event.LOOP_COMPLETE, () => heard.push('pass'))
  armature.once(Event.COMPLETE, () => {
    heard.push('done')
    armature.animation.play('1', 1)
  })
  // Six frames at normal speed: only the name at frame 0 is told.
  clock.advanceTime(0.25)
  armature.updateLock = true
  // The lock swallows these ten seconds; they are not made up later.
  clock.advanceTime(10)
  armature.updateLock = false
  armature.animation.timeScale = 2
  clock.advanceTime(0.2)
  // 0.2 seconds at double speed are 9.6 frames, from 6 to 15.6. That crosses the end at 12 and
  // goes on at 3.6 in the second pass, which tells 'start' again.
  expect(heard.splice(0)).toEqual(['start', 'end', 'pass', 'start'])
  clock.advanceTime(600)
  clock.advanceTime(600)
  // The first long step ends the last pass, and its COMPLETE listener starts a new one, which must
  // not use up what is left of that step. The second long step plays the new pass through. 'done'
  // comes once because the listener was added with `once`.
  expect(heard).toEqual(['end', 'pass', 'done', 'start', 'end', 'pass'])
  expect(armature.animation.playing).toBeNull()
})

test('a broken skeleton is told in one line', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {})
  // No bone is called leg, so building the action throws; `parseSkeleton` turns that into one
  // logged line and `false`.
  const broken = man({ bones: [{ bone: 'leg' }] })
  expect(factory.parseSkeleton(broken, 'man')).toBe(false)
  expect(factory.parseSkeleton(null as unknown as SkeletonFile, 'none')).toBe(false)
  expect(error.mock.calls).toEqual([
    ['movie "man" cannot be played: there is no "leg" before it is used'],
    ['movie "none" cannot be played: this is no skeleton file'],
  ])
  expect(factory.build('man')).toBeNull()
  error.mockRestore()
})

test('fast movies and frame clips show the frame that is due', async () => {
  const fast = new FastMovie(
    {
      format: 'fastMovie',
      version: 1,
      name: 'crowd',
      frameRate: 24,
      pictures: atlas.pictures,
      clips: [{ name: '1', times: 1, frames: [[[0, 1, 0, 0, 1, 0, 0, 1]], [[1, 1, 0, 0, 1, 10, 0, 1]], []] }],
    },
    halves(),
  )
  const ended = vi.fn()
  fast.addEventListener(Event.COMPLETE, ended)
  stage.addChild(fast)
  clock.add(fast)
  fast.play('1')
  expect(colourAt(stage, 5, 5)).toBe(RED)
  // 1.2 frames, so the second frame is due: blue, moved 10 to the right.
  clock.advanceTime(1 / 20)
  expect([colourAt(stage, 5, 5), colourAt(stage, 15, 5)]).toEqual([NOTHING, BLUE])
  clock.advanceTime(1)
  // The clip has one pass of three frames and stays on its last one, which holds no sprites.
  expect([colourAt(stage, 15, 5), ended.mock.calls.length]).toEqual([NOTHING, 1])

  const clip = new FrameClipFactory(
    {
      format: 'frameClip',
      version: 1,
      pictures: atlas.pictures,
      clips: [{ name: 'a', frameRate: 24, frames: [{ picture: 'red', hold: 2 }, { picture: 'blue' }] }],
    },
    halves(),
  ).build('a')!
  stage.addChild(clip)
  clip.stopAt(1)
  expect(colourAt(stage, 5, 5)).toBe(RED)
  // Frame 2 is blue, as red is held for frames 0 and 1. One pass is asked for because an endless
  // clip would not raise COMPLETE.
  clip.playFrom(2, 1)
  expect(colourAt(stage, 5, 5)).toBe(BLUE)
  // No clock is advanced here: the clip is on the stage and runs out by real ticks.
  await new Promise((resolve) => clip.addEventListener(Event.COMPLETE, resolve))
})
