/*
 * Checks how MovieView and playMovie start, end and share players, with TestPlayer standing in for
 * real movies. The mocked type lookup makes Movie.create hand out TestPlayers, and each lists
 * itself in `made` when it is initialised, so the tests reach players by the order in which they
 * were taken. Nothing ends until a test calls end(). The stage is shared, so it is emptied along
 * with `made` before each test.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import '../../../framework/ombrel'
import { DisplayContainer } from '../../../engine/display/displayContainer'
import { newTestStage } from '../../../engine/display/testStage'
import { resources } from '../../../engine/resource/resourceManager'
import { Group } from '../../../engine/ui/group'
import { Movie } from '../../../framework/movie/movie'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import { MoviePlayer } from '../../../framework/movie/moviePlayer'
import type { Disposable } from '../../../framework/runtime/disposable'
import * as resourceRelease from '../memory/resourceRelease'
import { releaseRes, retainRes } from '../memory/resourceRelease'
import { MovieView } from './movieView'
import { playMovie } from './playMovie'

// With `spy` the module keeps its exports but records their calls; the two lines below also
// replace what retaining and releasing do, so only the calls count.
vi.mock('../memory/resourceRelease', { spy: true })
vi.mocked(retainRes).mockReturnValue(undefined)
vi.mocked(releaseRes).mockReturnValue(undefined)

/** In the order in which they were taken. */
let made: TestPlayer[]

/** Plays nothing; the test says when a pass and when the movie is over. */
class TestPlayer extends MoviePlayer {
  /**
   * Freezing writes `updateLock` only where the clip already has it, so the field must exist for a
   * test to see a freeze.
   */
  override _mc = { updateLock: false }
  readonly played: unknown[] = []
  override init(name: string): void {
    super.init(name)
    // A pooled player is listed again each time it is taken, so `made` may hold the same object
    // more than once.
    made.push(this)
  }
  play(...action: unknown[]): void {
    this.played.push(action)
  }
  gotoAndStop(): void {}
  gotoAndPlay(): void {}
  end(): void {
    // The pass is told before the end. The other way round, a handle with `onceAutoDispose` would
    // be over already and playMovie would swallow its completeFunc.
    this.reportLoop()
    this.complete()
  }
}

let stage: Awaited<ReturnType<typeof newTestStage>>

beforeAll(async () => {
  stage = await newTestStage()
})

beforeEach(() => {
  stage.root.removeChildren()
  made = []
  vi.spyOn(resources, 'knows').mockImplementation((name) => name !== 'gone_ske_json')
  vi.spyOn(Movie, 'getMovieTypeByName').mockReturnValue(TestPlayer)
})

/**
 * Assigning runs the setters one by one in the order of the keys, as a layout does.
 */
const newView = (settings: Partial<MovieView>) => Object.assign(new MovieView(), settings)

test('what a layout sets one after the other makes one player', () => {
  const view = newView({ file: 'a_ske_json', play: '2', playTime: 1, atLast: true, frameRate: 12 })
  // Off the stage each setter only marks the view as waiting; the one player comes with addChild.
  expect(made).toEqual([])
  stage.root.addChild(view)
  expect([made.length, made[0].played, made[0].atLast, made[0].frameRate]).toEqual([1, [['2', 1]], true, 12])
  // The same file, and the same file with the same action, change nothing.
  view.file = 'a_ske_json'
  view.changeMv('a_ske_json', '2')
  expect(made.length).toBe(1)
  // The `play` setter restarts even for an equal value, which makes the second player; `force`
  // makes the third. Each restart disposes of the player before it, so only made[2] is left as a
  // child.
  view.play = '2'
  view.changeMv('a_ske_json', '2', 0, null, true)
  expect([made.length, view.children]).toEqual([3, [made[2]]])
})

test('a movie view is over when it leaves, unless it is to stay', () => {
  const [gone, kept] = ['1', '0'].map((autoRemove) => newView({ file: 'a_ske_json', autoRemove }))
  const group = stage.root.addChild(new Group())
  group.addChild(gone)
  group.addChild(kept)
  stage.root.removeChild(group)
  expect([gone.numChildren, gone.file, kept.numChildren]).toEqual([0, '', 1])
  stage.root.addChild(group)
  // `gone` played without end, so its return to the stage has already started the file again as
  // the third player. Setting the same file now adds no fourth.
  gone.file = 'a_ske_json'
  expect([made.length, gone.numChildren]).toEqual([3, 1])
})

test('what played without end goes on when it returns, unless it was given something else meanwhile', () => {
  const group = stage.root.addChild(new Group())
  // Each case holds extra settings, what happens to the view while it is off the stage, and how
  // many players it should have once it is back.
  const cases: [Partial<MovieView>, (view: MovieView) => unknown, number][] = [
    [{}, () => {}, 1],
    [{ playTime: 1 }, () => {}, 0],
    [{}, (view) => Object.assign(view, { file: '' }), 0],
    [{}, (view) => view.dispose(), 0],
    // Hidden, it would play for nobody.
    [{}, (view) => view.pause(), 0],
    [{}, (view) => view.changeMv('b_ske_json', '2', 1), 1],
  ]
  const views = cases.map(([more]) => group.addChild(newView({ file: 'a_ske_json', ...more })))
  stage.root.removeChild(group)
  for (const [at, [, change]] of cases.entries()) change(views[at]!)
  stage.root.addChild(group)
  expect(views.map(({ numChildren }) => numChildren)).toEqual(cases.map(([, , playing]) => playing))
  // The first view had its file emptied on leaving and got it back on return; the last keeps what
  // changeMv gave it meanwhile.
  expect([views[0]!.file, views.at(-1)!.file]).toEqual(['a_ske_json', 'b_ske_json'])
})

test('the end is told once, also that of a movie that is not there', () => {
  const done = vi.fn()
  const view = stage.root.addChild(newView({ file: 'gone_ske_json' }))
  expect(made).toEqual([])
  // File and action equal what the view already has, so without `force` the call would return
  // early and drop `done`. Because somebody now waits for the end, a player is made even for the
  // unknown resource.
  view.changeMv('gone_ske_json', '1', 1, done, true)
  made[0].end()
  // This call brings no callback, so a second call of `done` could only come from the first
  // movie's callback having been kept.
  view.changeMv('a_ske_json', '1', 1)
  made[1].end()
  expect(done).toHaveBeenCalledTimes(1)
})

test('whoever ends a movie late leaves the next owner of its player alone', () => {
  const context = { disposeArr: [] as Disposable[] }
  const view = stage.root.addChild(newView({ pool: true, file: 'a_ske_json' }))
  // Ending frees the player for the pool, so the view, the effect with the context and the last
  // effect get the same object in turn.
  made[0].end()
  playMovie({ movie: 'a_ske_json', parent: stage.root, context })
  made[1].end()
  const other = new DisplayContainer()
  playMovie({ movie: 'a_ske_json', parent: other })
  // Without this shared object the checks below would prove nothing.
  expect(new Set(made).size).toBe(1)
  // The view acts only on a player whose parent it still is, and the handle only if `useNumber` is
  // unchanged, so none of these three calls reaches the player now lying in `other`.
  view.pause()
  view.dispose()
  context.disposeArr[0].dispose()
  expect([other.children, made[0]._mc.updateLock]).toEqual([[made[0]], false])
})

test('an effect lies where it is put, and gives its resource back once', () => {
  const { retainRes, releaseRes } = vi.mocked(resourceRelease)
  const parent = stage.root.addChild(new Group())
  parent.addChild(new Group())
  parent.addChild(new Group())
  const passed = vi.fn()
  const options = {
    movie: 'a_ske_json',
    parent,
    depth: 1,
    x: 5,
    rotaiton: 90,
    scale: 2,
    completeFunc: passed,
  }
  // The handle holds the resource only with `autoDestroy` and without the pool, so `pool: false`
  // is needed for retainRes to be called.
  const handle = playMovie({ ...options, pool: false, autoDestroy: true, onceAutoDispose: true })
  const [player] = made
  // Depth 1 puts the player between the two groups.
  expect([parent.getChildIndex(player), player.x, player.rotation, player.scaleY]).toEqual([1, 5, 90, 2])
  expect([player.played, releaseRes.mock.calls.length]).toEqual([[['1', 1]], 0])
  player.end()
  // The end of the movie has already ended the handle, so neither this second dispose nor the late
  // event may release or call back again.
  handle.dispose()
  player.dispatchEvent(new MovieEvent(MovieEvent.LOOP_COMPLETE))
  expect([passed.mock.calls.length, player.parent]).toEqual([1, null])
  expect([retainRes.mock.calls, releaseRes.mock.calls]).toEqual([[['a_ske_json']], [['a_ske_json']]])
})
