/*
 * Runs the staged fight with its own builder and view under fake timers, while the test sends the
 * events of the guide by hand. One test plays all fourteen rounds and checks places, remaining
 * life and the moment of the end. The other skips the fight and checks that a removed view no
 * longer listens.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { TestFinger } from '../../../../engine/ui/testFinger'
import { on, put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { pass, startFights } from '../../../battle/panel/testing'
import { changePlayer, playAs, testClock, useTexts } from '../../../core/testing'
import { tapOn } from '../../../ui/featureTest'
import { GuideFightBuilder } from './guideFightBuilder'
import { GuideFightView } from './guideFightView'

let finger: TestFinger

beforeAll(async () => {
  finger = await startFights()
  useTexts()
})
beforeEach(() => {
  // Only the timers are faked. Date is left alone, and the game's time is set through testClock.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
  vi.spyOn(console, 'log').mockImplementation(() => {})
  changePlayer()
  testClock.set(5000)
  playAs({ uId: 5, uNa: '叶知秋', lv: 1, group: 0, skin: [1, 1, 1, 1, 1, 1], pvpSets: { auto: 0 } as any })
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})
afterAll(() => finger.dispose())

function begin(): GuideFightView {
  new GuideFightBuilder().execute()
  const view = UI.getUIComponent<GuideFightView>(GuideFightView)!
  pass(1100)
  return view
}

test('all rounds are seen, and nobody falls', () => {
  const done = vi.fn()
  const heard = on('guide_fight2_done', done)
  const view = begin()
  const step = (times: number) => {
    for (let i = 0; i < times; i++) {
      put('replay_one_step')
      pass(1200)
    }
  }
  expect(view.playerList.map(({ id }) => id)).toEqual([10, 2])
  // Master 3 strikes in round seven and the traitor in round thirteen, so the first wave comes
  // after three rounds and the second after twelve.
  step(3)
  put('guide_fighter_appear', 1)
  step(9)
  put('guide_fighter_appear', 2)
  step(1)
  expect(view.playerList.map(({ id, x, y }) => [id, x, y])).toEqual([
    [10, -200, 700],
    [2, 200, 700],
    [3, -408, 974],
    [4, -136, 974],
    [5, 136, 974],
    [6, 408, 974],
    [7, 0, 1248],
    [8, 272, 1248],
  ])
  // Plays round fourteen and lets the fight run on, so the end comes without another step.
  put('replay_start')
  pass(900)
  expect(done).not.toHaveBeenCalled()
  pass(200)
  expect(done).toHaveBeenCalledOnce()
  // Master 2 ends with 4,728,352 - 5 * 70,925 - 472,835 - 1,654,923 - 1,891,341 = 354,628; master
  // 7 takes only the two blows aimed at everybody.
  const life = [1, 2, 7].map((id) => view.getFighter(id)?.hp)
  expect(life).toEqual([14_185_056 - 5 * 47_284 - 6 * 236_418, 354_628, 2_364_176])
  heard.dispose()
  UI.remove(view)
})

test('skipping it tells the guide once, and the next player hears nothing of it', () => {
  const skipped = vi.fn()
  const joined = vi.fn()
  const heard = [on('guide_skip_fight', skipped), on('guide_user_change', joined)]
  const view = begin()
  tapOn(view.btn_juqing_skip)
  view.onAndroidBack()
  expect(skipped).toHaveBeenCalledOnce()
  UI.remove(view)
  put('guide_fighter_appear', 1)
  expect(joined).not.toHaveBeenCalled()
  for (const each of heard) each.dispose()
})
