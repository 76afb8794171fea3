/*
 * Opens replay panels in a running UI, moves faked timers on with `pass`, and compares the hp on
 * the heads and the calls of the result callbacks with what the record holds. `beforeEach` sets
 * player, clock and timers anew for each test, while the finger from `startFights` serves them
 * all.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { UI } from '../../../framework/ui/ui'
import { changePlayer, playAs, testClock, useTexts } from '../../core/testing'
import { type FightLog, FightType } from '../../shared/fight'
import { openFight, pass, snapshot, startFights } from '../panel/testing'
import { fightReplayDelegate } from './fightReplayDelegate'
import { FightReplayPanel } from './fightReplayPanel'

let finger: TestFinger

beforeAll(async () => {
  finger = await startFights()
  useTexts()
})
beforeEach(() => {
  // Just these four are faked, so `Date` stays real; the server's time is set through `testClock`
  // instead.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
  vi.spyOn(console, 'log').mockImplementation(() => {})
  changePlayer()
  testClock.set(5000)
  playAs({ uId: 5, lv: 30, mlv: 30, group: 2, pvpSets: { auto: 0 } as any })
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})
afterAll(() => finger.dispose())

/**
 * One round with a single blow for each number, which is the hp that fighter 1 shows afterwards.
 * Without numbers the record has an empty list of rounds.
 */
const record = (...hps: number[]) => ({
  fightResult: { ...snapshot(), logs: hps.map((hp): FightLog[] => [{ t: 1, fId: 5, tId: 1, hp, ht: 10 }]) },
})

test('a record is played round by round, shows its result, and closes with it', () => {
  const end = vi.fn((close: () => void) => close())
  const panel = FightReplayPanel.show(FightType.arena, record(40, 30, 20), end)
  expect([panel.btn_skip?.visible, panel.btn_back?.visible]).toEqual([true, false])
  const hp = () => panel.getFighter(1)?.hp
  // The looks come at 900, 1700, 2700 and 3700 ms, the rounds at 1000, 2000 and 3000, so the first
  // look still finds the full 50.
  const seen = [900, 800, 1000, 1000].map((ms) => {
    pass(ms)
    return hp()
  })
  expect(seen).toEqual([50, 40, 30, 20])
  // At 4000 ms no fourth round is found, and the end follows 800 ms later: not yet at 4700, but by
  // 4900.
  pass(1000)
  expect(end).not.toHaveBeenCalled()
  pass(200)
  expect([end.mock.calls.length, UI.hasUIComponent(panel)]).toEqual([1, false])
})

test('skipping ends it once, and each record ends with its own result', () => {
  const ends: string[] = []
  const finish = (name: string) => (close: () => void) => {
    ends.push(name)
    close()
  }
  const first = FightReplayPanel.show(FightType.arena, record(40), finish('first'))
  // Overwrites the callback in the shared delegate while the first panel is still open.
  const second = FightReplayPanel.show(FightType.arena, record(40), finish('second'))
  second.skipFight()
  second.onAndroidBack()
  first.skipFight()
  // Both panels have already ended here, so the second request to each must add nothing to `ends`.
  first.onBack()
  pass(3000)
  expect(ends).toEqual(['second', 'first'])
})

test('nothing follows a record that was closed in its last moments, or that has no rounds', () => {
  const end = vi.fn()
  const panel = FightReplayPanel.show(FightType.arena, { fightResult: snapshot() }, end)
  // The missing first round is noticed at 1000 ms and the end is due at 1800, so the panel is
  // removed in between.
  pass(1100)
  UI.remove(panel)
  pass(2000)
  expect(end).not.toHaveBeenCalled()
})

test('a record over an open scene leaves that scene alone', () => {
  const scene = openFight()
  const panel = FightReplayPanel.show(FightType.arena, record(20), (close: () => void) => close())
  pass(2000)
  expect([panel.getFighter(1)?.hp, scene.getFighter(1)?.hp, scene.getFighterInfo(1)?.hp]).toEqual([
    20, 50, 50,
  ])
  panel.skipFight()
  UI.remove(scene)
})

test('storeys of the tower have ten levels', () => {
  // `set` returns the delegate, so the name can be read without a panel. Floor 20 is the tenth
  // level of storey 2, floor 21 the first of storey 3.
  const name = (towerFloor: number) =>
    fightReplayDelegate.set(FightType.tower, { ...record(), towerFloor }).name()
  expect([name(20), name(21)]).toEqual(['2层10关', '3层1关'])
})
