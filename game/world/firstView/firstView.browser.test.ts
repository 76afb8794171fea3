/*
 * Opens the first view of real chapters on a game stage and checks when it lets the player go on
 * and when it is gone. `open` returns the view together with `over`, which tells whether the
 * promise of `show` has settled. Timeouts are faked while tweens run on frames, so `pass` moves
 * both by the same span.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { registerThemeAdapter } from '../../../framework/data/resConfig'
import { getConfig } from '../../../framework/data/tables'
import { UI } from '../../../framework/ui/ui'
import { GameThemeAdapter } from '../../boot/resources/themeAdapter'
import { playAs } from '../../core/testing'
import { openGameStage } from '../../ui/testing'
import { FirstViewMissionEntrance } from './firstViewMissionEntrance'

let finger: TestFinger

beforeAll(async () => {
  ;({ finger } = await openGameStage(['mission'], ['mission', 'map']))
  registerThemeAdapter(GameThemeAdapter)
})

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  playAs({ uId: 1 })
})

/** Timers and frames go on together. */
function pass(ms: number): void {
  vi.advanceTimersByTime(ms)
  // Sixty frames to a second: 600 ms make 36 frames.
  finger.frames(Math.ceil((ms * 60) / 1000))
}

async function open(mission: number) {
  const shown = FirstViewMissionEntrance.show(getConfig('mission_json', mission)!)
  let isOver = false
  void shown.then(() => {
    isOver = true
  })
  const view = await vi.waitFor(() => {
    const box = UI.getUIComponent(FirstViewMissionEntrance) as FirstViewMissionEntrance
    // The title is filled in `onReady`, so a text there means that the skin has arrived.
    expect(box.lbl_title.text).not.toBe('')
    return box
  })
  const over = async () => {
    // Gives the chain of promises between closing the view and `isOver` a few turns to run
    // through.
    for (let i = 0; i < 5; i++) await null
    return isOver
  }
  return { view, over }
}

test('the first view closes by itself, after a verse more where there are three', async () => {
  // Two verses close after (2 + 3) s, three after (3 + 3) s. The checks fall 500 ms before that
  // moment, 100 ms after it, when the view is still fading, and 1,200 ms after it, when the fade
  // of one second is over.
  for (const [mission, seconds] of [
    [201, 5],
    [1201, 6],
  ] as const) {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval'] })
    const { view, over } = await open(mission)
    pass(seconds * 1000 - 500)
    expect([await over(), UI.hasUIComponent(FirstViewMissionEntrance)]).toEqual([false, true])
    pass(600)
    expect([await over(), UI.hasUIComponent(FirstViewMissionEntrance)]).toEqual([true, true])
    pass(1100)
    expect(view.isEnter).toBe(false)
    vi.useRealTimers()
  }
})

test('whoever closes the view early lets the player go on', async () => {
  const { view, over } = await open(501)
  // Skips `removeMe`, so it is `onExit` that has to settle the promise.
  UI.remove(view)
  finger.frames(30)
  expect(await over()).toBe(true)
})
