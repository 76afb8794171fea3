/*
 * Drives the loading waits on a test stage and checks when their results are told, compared with
 * when the views come and go. Every wait goes through `note`, which writes its end to the shared
 * `log`, and `pass` moves time on. A test therefore starts a wait, passes part of its duration,
 * and compares the log and the tooltip views at that moment.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import '../../../framework/ombrel'
import { newTestStage } from '../../../engine/display/testStage'
import { pendingTimers } from '../../../engine/time/timers'
import { activeTweenCount } from '../../../engine/time/tween'
import { assetAdapter } from '../../../engine/ui/image'
import { TestFinger } from '../../../engine/ui/testFinger'
import { UI } from '../../../framework/ui/ui'
import { ComponentType } from '../../../framework/ui/uiComponent'
import { openerPorts } from '../../core/openers/openerPorts'
import { changePlayer } from '../../core/testing'
import type { CloudLoadingView } from './cloudLoadingView'
import { ManualLoadingView } from './manualLoadingView'
import { withCloudLoading, withLoadingHold } from './withLoading'

let time: TestFinger
/** What runs as long as the game does. */
let lasting: unknown[]
const log: unknown[] = []
const views = () => UI.getUIComponentAll(ComponentType.Tooltip)

beforeAll(async () => {
  const stage = await newTestStage()
  UI.setRoot(stage.root)
  time = new TestFinger(stage)
  assetAdapter.getAsset = () => {}
  // The port gives the delay first, while `ManualLoadingView.show` takes the period first, so the
  // two change places here.
  openerPorts.showLoading = (delay, period) => {
    const view = ManualLoadingView.show(period, delay)
    return { dispose: () => view.hide() }
  }
  changePlayer()
  lasting = pendingTimers()
})
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  log.length = 0
})
// Each test has to play its waits to the end, closing animations included: a view, tween or extra
// timer left behind fails it here.
afterEach(() => expect([views(), activeTweenCount(), pendingTimers()]).toEqual([[], 0, lasting]))

/**
 * Tweens follow the stage's frames and timers follow the faked clock, so both are moved. 400 ms
 * makes 24 frames at 60 a second, plus one to spare.
 */
async function pass(ms: number): Promise<void> {
  time.frames(Math.ceil((ms * 60) / 1000) + 1)
  await vi.advanceTimersByTimeAsync(ms)
}

/**
 * The same handler serves success and failure, so a rejection's reason lands in the log just as a
 * result does.
 */
const note = (work: Promise<unknown>) => void work.then(...[0, 1].map(() => (end: unknown) => log.push(end)))

test('clouds close whatever has come already, and the first result is told when they open', async () => {
  note(withCloudLoading([Promise.resolve('scene'), Promise.resolve(2)]))
  const [clouds] = views() as CloudLoadingView[]
  await pass(400)
  expect([log, clouds.getChildAt(0)!.x < 0]).toEqual([[], true])
  await pass(100)
  expect([log, clouds.getChildAt(0)!.x]).toEqual([['scene'], 0])
  // Opening takes another 500 ms, so the view is still there after 400 and goes in the last 100.
  await pass(400)
  expect(views()).toEqual([clouds])
  await pass(100)
})

test('a failure behind clouds is told when they have closed', async () => {
  note(withCloudLoading(Promise.reject('lost')))
  await pass(100)
  expect(log).toEqual([])
  await pass(400)
  expect(log).toEqual(['lost'])
  await pass(500)
})

test('clouds go with their player, and nothing comes after them', async () => {
  let arrive = (_scene: string[]): void => {}
  note(withCloudLoading(new Promise((resolve) => (arrive = resolve))))
  await pass(600)
  changePlayer()
  expect(views()).toEqual([])
  arrive(['scene'])
  await pass(600)
  expect(log).toEqual([])
})

test('the loading view stays while the results are put in place', async () => {
  const [first, second] = [vi.fn(), vi.fn()]
  note(withLoadingHold([Promise.resolve(1), Promise.resolve(2)], first))
  // At 90 ms the callback has run, but the hold of 100 ms keeps both the result and the view back.
  await pass(90)
  expect([first.mock.calls.length, log, views().length]).toEqual([1, [], 1])
  await pass(10)
  expect(log).toEqual([[1, 2]])
  note(withLoadingHold(Promise.resolve(3), second, 0))
  await pass(0)
  expect([second.mock.calls.length, log.at(-1)]).toEqual([1, 3])
  // The player changes before the result is handed on, so the callback is not called a second time
  // and 3 stays the last entry.
  note(withLoadingHold(Promise.resolve(4), second))
  changePlayer()
  await pass(200)
  expect([second.mock.calls.length, log.at(-1)]).toEqual([1, 3])
})
