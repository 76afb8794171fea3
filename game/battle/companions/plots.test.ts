/*
 * Tests `PlotDelegate` against a made-up panel whose heads write down what they say. `said`
 * collects lines and silences in the order in which they happen, while `heads`, `targets` and
 * `groups` are what a test changes to let somebody fall, fight or have something to say. All of it
 * is built anew before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { testClock } from '../../core/testing'
import type { PlotGroup, PlotLine } from '../../shared/world/rows'
import type { FightPanel } from '../panel/fightPanel'
import { PlotDelegate } from './plotDelegate'

interface Speaker {
  id: number
  hp: number
  oneTalk(text: string, side?: string, ms?: number): { dispose(): void }
}

let said: string[]
let heads: Map<number, Speaker>
let targets: Map<number, number>
let groups: PlotGroup[]
let plots: PlotDelegate

beforeEach(() => {
  // Only the timers are faked here. The server's time comes from `testClock`, so `pass` has to
  // move both.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  testClock.set(100)
  said = []
  groups = []
  targets = new Map()
  heads = new Map(
    [7, 9, 12].map((id) => {
      const oneTalk: Speaker['oneTalk'] = (text, side = 'left') => {
        said.push(`${id} ${text} ${side}`)
        // Records when a line is cut off or over, which is how the tests see that the old line
        // ends before the next begins.
        return { dispose: () => said.push(`${id} silent`) }
      }
      return [id, { id, hp: 10, oneTalk }]
    }),
  )
  const panel = {
    _ownerMap: targets,
    getFighterByCId: (id: number) => heads.get(id),
    getFighter: (id: number) => heads.get(id),
  }
  // Reads `groups` at the time of the call, so a test may assign a new array after the delegate
  // was built.
  const place = { plots: () => groups, sceneId: () => 'main_201' }
  plots = new PlotDelegate(panel as unknown as FightPanel, place as never)
  plots.onReady()
})
afterEach(() => vi.useRealTimers())

function pass(ms: number): void {
  // The clock goes first, so that timers which fire already see the later time.
  testClock.ms += ms
  vi.advanceTimersByTime(ms)
}

const line = (cId: number, desc: string, more: object = {}): PlotLine => ({ role: 3, cId, desc, ...more })

test('lines follow each other in their order, and may be said again', () => {
  // Without a `pid`, 'a' sorts before 1 and 3. Without a `dir` no side is passed, and the fake
  // head falls back to 'left'.
  const lines = [line(7, 'c', { pid: 3 }), line(9, 'a', { dir: 2 }), line(7, 'b', { pid: 1, time: 500 })]
  plots.plot(lines)
  pass(2000)
  pass(500)
  expect(said.filter((each) => !each.includes('silent'))).toEqual(['9 a right', '7 b left', '7 c left'])
  // Lets the last line run out, which clears the priority. The length shows that the caller's
  // array was not used up.
  pass(2000)
  expect([plots._priority, lines.length]).toEqual([undefined, 3])
})

test('the more important plot wins, and an equal one unless it was asked to wait', () => {
  plots.plot([line(7, 'idle')], 10)
  plots.plot([line(9, 'scene')])
  // The scene runs with the default of 30: 10 is too little, an equal 30 with `keepsEqual` gives
  // way, and an equal 30 without it takes over.
  plots.plot([line(9, 'blow')], 10)
  plots.plot([line(7, 'waits')], 30, true)
  plots.plot([line(12, 'next')])
  expect(said).toEqual(['7 idle left', '7 silent', '9 scene left', '9 silent', '12 next left'])
})

test('a plot ends before its next line when somebody who has more to say is gone', () => {
  plots.plot([line(7, 'one'), line(9, 'two'), line(12, 'three')])
  // All remaining speakers are checked before each line, so 'two' stays unsaid although 9 is
  // alive.
  heads.get(12)!.hp = 0
  pass(2000)
  expect([said, plots._priority]).toEqual([['7 one left', '7 silent'], undefined])
  // No fighter is found for role 0, so this plot ends without a word.
  plots.plot([{ ...line(7, 'nobody'), role: 0 as never }])
  expect(said.length).toBe(2)
})

test('somebody speaks after five seconds of silence, if all it is about stand idle', () => {
  groups = [{ type: { normal: [7, 9] }, word: [line(7, 'quiet here')] }]
  // With a target 9 is not idle, and the group needs both to be.
  targets.set(9, 5)
  pass(4900)
  plots.plotTick(0)
  pass(100)
  plots.plotTick(0)
  expect(said).toEqual([])
  targets.set(9, 0)
  // A full second must pass, because the delegate looks for a speaker only once in each second.
  pass(1000)
  plots.plotTick(0)
  expect([said, plots._priority]).toEqual([['7 quiet here left'], 10])
})

test('a plot about a fight waits for it', () => {
  const hit = { type: { hit: 7 }, word: [line(7, 'ouch')] }
  expect(plots.randomPlot([hit])).toBeNull()
  // `hit` needs a monster that has a target, whereas `fhit` below only needs one that is alive.
  targets.set(7, 5)
  expect(plots.randomPlot([hit])).toBe(hit)
  groups = [{ type: { fhit: 9 }, word: [line(9, 'who dares')] }]
  plots.msTargetChangePlot(9)
  expect([said, plots._priority]).toEqual([['9 who dares left'], 50])
})
