/*
 * Plays small skeletons and frame clips, made up here as data URLs, on a real stage in the
 * browser. `addMovie` registers a fresh file, `create` puts a player for it on the stage, and the
 * tests then judge by the events the player sends and by the colour of single pixels. Loading is
 * asynchronous, so pixels are polled, while listeners are attached right after the call whose
 * events they await.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Stage } from '../../engine/display/stage'
import { colourAt, newTestStage, plainTexture } from '../../engine/display/testStage'
import type { FrameClipFile, SkeletonFile } from '../../engine/movie/format'
import { resources } from '../../engine/resource/resourceManager'
import { Bitmap } from '../../engine/ui/image'
import { display } from '../runtime/display'
import { DBFaseMovie } from './dbFaseMovie'
import { DBMovie } from './dbMovie'
import { FakeDBMovie } from './fakeDBMovie'
import { Movie } from './movie'
import { MovieClip } from './movieClip'
import { MovieEvent } from './movieEvent'
import type { MoviePlayer } from './moviePlayer'

const RED = 0xff0000
const GREEN = 0x00ff00

let stage: Stage
/**
 * Not reset between tests, so that none meets the resources or use counts of another one's file.
 */
let number = 0

beforeEach(async () => {
  stage = await newTestStage()
  display.stage = stage
})

afterEach(() => {
  vi.restoreAllMocks()
  stage.dispose()
})

/**
 * Escaping keeps characters such as # and % from cutting or garbling the address.
 */
const dataUrl = (content: unknown) => `data:application/json,${encodeURIComponent(JSON.stringify(content))}`

function picture(colour: string): string {
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = 10
  const pen = canvas.getContext('2d')!
  pen.fillStyle = colour
  pen.fillRect(0, 0, 10, 10)
  return canvas.toDataURL()
}

const pictures = [{ name: 'dot', x: 0, y: 0, width: 10, height: 10 }]

/** A file of two frames with a dot at its figure's own place; gives the file's name. */
function addMovie(change: Partial<SkeletonFile> = {}): string {
  const name = `man${number++}`
  // The dot's colour at x 50 or 150 tells which of the two figures is shown. A pass takes two
  // frames at 24 a second, about 83 ms, with the label on frame 1.
  const figure = (figure: string, x: number) => ({
    name: figure,
    bones: [{ name: 'body', x, y: 50 }],
    slots: [{ name: 'dot', bone: 'body', displays: [{ picture: 'dot' }] }],
    animations: [{ name: '1', duration: 2, times: 1, events: [[1, 'hit']] as [number, string][] }],
  })
  // `change` comes last and wins, so `armatures: []` gives a file without a figure.
  const ske: SkeletonFile = {
    format: 'skeleton',
    version: 1,
    name,
    frameRate: 24,
    armatures: [figure(name, 50), figure('other', 150)],
    ...change,
  }
  const file = (part: string, type: string, url: string) => ({ name: name + part, type, url })
  const tex = { name, imagePath: '', width: 10, height: 10, pictures }
  const parts = [
    file('_ske_json', 'json', dataUrl(ske)),
    file('_tex_json', 'json', dataUrl(tex)),
    file('_tex_png', 'image', picture('#f00')),
  ]
  resources.addConfig({ groups: [], resources: parts }, '')
  return name
}

const create = (file: string, pooled = false) =>
  stage.addChild(Movie.create(`${file}_ske_json`, pooled)) as MoviePlayer as DBMovie

/**
 * Resolves with the next such event, so it has to be called before that event can come.
 */
const heard = (player: MoviePlayer, type: string) =>
  new Promise<MovieEvent>((resolve) => player.once(type, resolve))

test('the name tells the kind of player, and missing skeletons get the placeholder', () => {
  // Its resources are registered, unlike those of `gone`, which therefore gets the placeholder.
  const man = addMovie()
  const kinds = [`${man}_ske_json`, 'gone_ske_json', 'http://a/b/x_ske.json', 'x_ske_dbmv', 'x_json', 'x']
  expect(kinds.map((name) => Movie.getMovieTypeByName(name))).toEqual([
    DBMovie,
    FakeDBMovie,
    DBMovie,
    DBFaseMovie,
    MovieClip,
    null,
  ])
})

test('what is asked before loading happens then; a movie reports and leaves, or stays on its last frame', async () => {
  const player = create(addMovie())
  const live = new Bitmap(plainTexture('#0f0', 10))
  player.frameRate = 48
  // There is no armature yet, so the bitmap waits in `waitingSlots` and goes into its slot after
  // the first step has run.
  player.setSlots([{ name: 'dot', display: live }])
  player.loopEvt = true
  player.play('1', 2)
  // All three listeners are attached in the same turn as `play`, whose step runs only after an
  // await.
  const [label] = await Promise.all([
    heard(player, MovieEvent.FRAME_LABEL),
    heard(player, MovieEvent.LOOP_COMPLETE),
    heard(player, MovieEvent.COMPLETE),
  ])
  expect([label.frameLabel, player.parent, live.stage]).toEqual(['hit', null, null])

  const staying = create(addMovie())
  staying.atLast = true
  staying.play('1', 1)
  await heard(staying, MovieEvent.COMPLETE)
  expect([staying.parent, colourAt(stage, 50, 50)]).toEqual([stage, RED])
  // Another figure changes the string that `getMc` compares with `builtFrom`, so the old armature
  // is dropped and the one at 150 is built.
  staying.armatureName = 'other'
  staying.gotoAndStop('1', 0, true)
  await expect.poll(() => colourAt(stage, 150, 50)).toBe(RED)
  expect([colourAt(stage, 50, 50), staying.getMc()?.updateLock]).toEqual([0, true])
})

test('the ends of passes are told by all players, or only by those that ask for it', async () => {
  const player = create(addMovie())
  const other = create(addMovie())
  const ends = vi.fn()
  player.event(MovieEvent.LOOP_COMPLETE, ends)
  // The setter writes a variable shared by all skeleton players, so this silences `player` too;
  // `other` still reports because of `loopEvt`.
  other.autoLoopEvent = false
  other.loopEvt = true
  player.play('1')
  other.play('1')
  await heard(other, MovieEvent.LOOP_COMPLETE)
  // Two passes of `other` give `player` time to end one as well.
  await heard(other, MovieEvent.LOOP_COMPLETE)
  expect(ends).not.toHaveBeenCalled()
  // Turns the reports on again for `player` and also for the tests that follow.
  player.autoLoopEvent = true
  await heard(player, MovieEvent.LOOP_COMPLETE)
  player.dispose()
  other.dispose()
})

test('a pooled player comes back without anything of its last owner', async () => {
  const file = addMovie()
  const first = create(file, true)
  // The first player is still in use, so the pool must not hand it out.
  expect(create(file, true)).not.toBe(first)
  const old = vi.fn()
  first.addEventListener(MovieEvent.COMPLETE, old)
  Object.assign(first, { x: 100, scaleX: 3, frameRate: 96, atLast: true })
  first.setSlots([{ name: 'dot', display: new Bitmap(plainTexture('#0f0', 10)) }])
  first.gotoAndStop('1', 0, true)
  // The dot lies at 100 + 3 × 50 = 250; y is not scaled and stays 50.
  await expect.poll(() => colourAt(stage, 250, 50)).toBe(GREEN)
  const armature = first.getMc()!
  // This request is still pending at `dispose` and must not run for the next owner, who gets the
  // same player.
  first.play('1')
  first.dispose()
  const again = create(file, true)
  expect(again).toBe(first)
  expect([again.x, again.scaleX, again.frameRate, again.atLast]).toEqual([0, 1, undefined, false])
  again.play('1', 1)
  await heard(again, MovieEvent.COMPLETE)
  // The rate of 96 had set the time scale to 4; the armature stays with the pooled player and is
  // back at 1.
  expect([old.mock.calls.length, again._mc, armature.animation.timeScale]).toEqual([0, armature, 1])
})

test('a skeleton is freed only when nobody plays it, and loads again for the next player', async () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {})
  const file = addMovie()
  const player = create(file)
  const other = create(file)
  player.gotoAndStop('1', 0)
  await expect.poll(() => colourAt(stage, 50, 50)).toBe(RED)
  player.dispose()
  // The second call finds `inUse` false and ends no further use; otherwise the skeleton would
  // count as free while `other` still holds it.
  player.dispose()
  DBMovie.disposeMovie(file)
  expect(log).toHaveBeenLastCalledWith(`资源加载完了，但是还没有创建${file}`)
  expect(resources.get(`${file}_tex_png`)).toBeDefined()
  // The name without its first letter shows that a fragment is enough. `other` is the last player,
  // so its end frees the file.
  DBMovie.disposeArr([file.slice(1)])
  other.dispose()
  // Empties the shared list for the tests that follow.
  DBMovie.disposeArr([])
  expect(resources.get(`${file}_tex_png`)).toBeUndefined()
  player.play('1')
  // `whenReady` asks `mayPlay` before its first await, so the message is there right after the
  // call.
  expect(log).toHaveBeenLastCalledWith('资源已释放')
  create(file).gotoAndStop('1', 0)
  await expect.poll(() => colourAt(stage, 50, 50)).toBe(RED)
})

test('pictures that were freed while a movie was away come back with it', async () => {
  const file = addMovie()
  const player = create(file)
  player.play('1')
  await expect.poll(() => colourAt(stage, 50, 50)).toBe(RED)
  stage.removeChild(player)
  resources.destroy(`${file}_tex_png`)
  stage.addChild(player)
  // Coming back to the stage only starts the loading, so nothing is drawn at first.
  expect(colourAt(stage, 50, 50)).toBe(0)
  await expect.poll(() => colourAt(stage, 50, 50)).toBe(RED)
  player.dispose()

  const pooled = create(file, true)
  pooled.gotoAndStop('1', 0)
  await expect.poll(() => colourAt(stage, 50, 50)).toBe(RED)
  pooled.dispose()
  // Here the skeleton is freed and loaded again before the pooled player is taken out, so the
  // player must show its pictures although they were exchanged in between.
  DBMovie.disposeMovie(file)
  await Movie.preload(`${file}_ske_json`)
  create(file, true).gotoAndStop('1', 0)
  await expect.poll(() => colourAt(stage, 50, 50)).toBe(RED)
})

test('a movie that cannot be played is told in one line and ends all the same', async () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {})
  // Without a figure `getMc` gives null, and `pretendPlaying` reports the end after a second.
  const file = addMovie({ armatures: [] })
  const [one, two] = [create(file), create(file)]
  one.play('1', 1)
  two.play('1', 1)
  const missing = stage.addChild(Movie.create('nowhere_ske_json'))
  missing.play('1')
  await Promise.all([one, two, missing].map((player) => heard(player, MovieEvent.COMPLETE)))
  // Both players share one skeleton, for which `reportOnce` prints a single line; the placeholder
  // prints nothing.
  expect([one.parent, missing.parent, error.mock.calls.length]).toEqual([null, null, 1])
})

test('movies named by an address load their parts once', async () => {
  const file = addMovie()
  const load = vi.spyOn(resources, 'loadUrl').mockImplementation((url) => {
    // The picture's address contains `_tex` too, so its ending is tested first.
    const part = url.endsWith('png') ? '_tex_png' : url.includes('_tex') ? '_tex_json' : '_ske_json'
    return resources.load(file + part)
  })
  const address = `https://somewhere/movies/${file}_ske.json`
  // The second round has to find the parts of the first, so three addresses are expected, not six.
  // They are sorted because the order of loading does not matter.
  for (let i = 0; i < 2; i++) {
    const player = stage.addChild(Movie.create(address))
    player.gotoAndStop('1', 0)
    await expect.poll(() => colourAt(stage, 50, 50)).toBe(RED)
    player.dispose()
  }
  expect(load.mock.calls.map(([url]) => url.split('/').pop()).sort()).toEqual(
    ['_ske.json', '_tex.json', '_tex.png'].map((part) => file + part),
  )
})

test('a frame clip shows the first clip it was asked for and never leaves by itself', async () => {
  const clip = (name: string, x: number) => ({ name, frameRate: 24, frames: [{ picture: 'dot', x }] })
  const data: FrameClipFile = {
    format: 'frameClip',
    version: 1,
    pictures,
    clips: [clip('a', 0), clip('b', 90)],
  }
  const parts = [
    { name: 'clip_json', type: 'json', url: dataUrl(data) },
    { name: 'clip_png', type: 'image', url: picture('#f00') },
  ]
  resources.addConfig({ groups: [], resources: parts }, '')
  const player = stage.addChild(Movie.create('clip_json'))
  player.play('a', 1)
  await heard(player, MovieEvent.COMPLETE)
  player.play('b', 1)
  await heard(player, MovieEvent.COMPLETE)
  // Clip `b` would put the dot at 90; red at 5 and nothing at 95 prove that `a` is still shown,
  // though a second end was reported.
  expect([player.parent, colourAt(stage, 5, 5), colourAt(stage, 95, 5)]).toEqual([stage, RED, 0])
})
