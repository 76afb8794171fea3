/*
 * Follows fighters from the blow that leaves them nothing to the moment their record and head are
 * gone, or kept. Each test opens a panel with a boss, his escort and another player, pushes a
 * fight log with strike, and lets time run with pass until the blow has landed or the fall has
 * ended. Records in _data and heads in the lists are compared separately, since they can disappear
 * at different times.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { put } from '../../../framework/runtime/events'
import { testClock } from '../../core/testing'
import { isDoingTask, setDoingTask } from '../../models/quests/doingTask'
import { type FightLog, FightHeadType as Kind } from '../../shared/fight'
import type { FightPanel } from './fightPanel'
import { openFightWith, pass, playFights, TestPlace, testPlayer } from './testing'

playFights(() => ({ lv: 30, group: 2 }), ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'])

const [ME, MONSTER, BOSS, ESCORT, OTHER] = [5, 1, 2, 3, 9]
let place: TestPlace
let panel: FightPanel

function open(reborns = 0): void {
  place = new TestPlace()
  // This has to be set before the panel opens with the place.
  place.maxRebornTime = () => reborns
  panel = openFightWith(
    [
      { id: BOSS, cId: 5011, type: Kind.Boss, hp: 500, maxHp: 500, connect: 8 },
      { id: ESCORT, cId: 5021, type: Kind.Monster, hp: 50, maxHp: 50, connect: 8 },
      testPlayer(OTHER),
    ],
    place,
  )
  pass(100)
}

beforeEach(() => {
  testClock.set(5000)
})

const strike = (tId: number, more: Partial<FightLog> = {}) =>
  put('fight_push_fight', {
    sceneId: 'main_201',
    ua: 1,
    logs: [{ t: 1, fId: ME, tId, hp: 0, ht: 10, ...more }],
  })
const ids = () => [...panel.monsterList, ...panel.playerList].map(({ id }) => id)
const records = () => [...panel._data.ms, ...panel._data.ps].map(({ id }) => id)

test('the crowd keeps its record and stands there again; escorts go with their boss', async () => {
  open()
  const head = panel.getFighter(MONSTER)
  strike(MONSTER)
  pass(600)
  expect(head?.dying).toBe(true)
  // Life comes back while the old head is still falling. The record is looked at again when the
  // fall ends, so it stays and gets a new head.
  put('monster_property_change', { sceneId: 'main_201', id: MONSTER, hp: 50, target: 0 })
  pass(4000)
  expect([records().includes(MONSTER), panel.getFighter(MONSTER)?.hp]).toEqual([true, 50])
  strike(BOSS)
  pass(600)
  // The escort's record goes as soon as the boss is struck down, while the boss keeps his own
  // until his fall is over.
  expect(records()).toEqual([MONSTER, BOSS, OTHER])
  // The movie of his end has to load first.
  await vi.waitFor(() => {
    pass(200)
    expect([records(), ids()]).toEqual([
      [MONSTER, OTHER],
      [MONSTER, OTHER],
    ])
  })
})

test('a boss with a time to return lies there until then', () => {
  open()
  strike(BOSS)
  // The time to return arrives before the blow lands, so the landing already finds a record that
  // must not be removed.
  put('monster_property_change', { sceneId: 'main_201', id: BOSS, nextTime: 6000, target: 0 })
  pass(3000)
  expect([records().includes(BOSS), panel.getMonster(BOSS)?.grp_dead?.visible]).toEqual([true, true])
})

test.each([
  [0, false],
  [3, true],
])('a player who may return %i times stays: %s', (reborns, stays) => {
  open(reborns)
  const layouts = vi.spyOn(panel, 'afterTick')
  strike(OTHER)
  pass(560)
  // Layouts up to the landing don't count. What is left to see is the single one that the timer
  // set at the fall brings.
  layouts.mockClear()
  pass(2000)
  expect(layouts).toHaveBeenCalledTimes(1)
  expect([records().includes(OTHER), ids().includes(OTHER)]).toEqual([stays, stays])
})

test('who has struck his target down is shown the way on', () => {
  open()
  // Only the fall of the chosen target clears the target and ends the quest task, so the monster
  // has to be chosen first.
  panel.setMyTarget(MONSTER)
  setDoingTask(true)
  strike(MONSTER)
  pass(600)
  expect([panel._myTarget, isDoingTask()]).toEqual([0, false])
})

test('behind a menu the fallen are gone at once, and a fighter of another scene falls there alone', () => {
  open()
  // Without a fall to play, record and head go in the same step as the landing.
  panel.visible = false
  strike(ESCORT)
  pass(600)
  expect([records().includes(ESCORT), ids().includes(ESCORT)]).toEqual([false, false])
  const before = records()
  // This object is in none of the panel's lists, and heads are compared by identity, so the shared
  // id 9 must not touch the player here.
  put('fighter_die', { id: OTHER } as never, { pushTime: 0 }, ME)
  expect(records()).toEqual(before)
})

test('nobody comes back while the scene closes in the middle of a fall', () => {
  open()
  strike(MONSTER)
  pass(600)
  const layOut = vi.spyOn(panel, 'afterTick')
  // Leaving the stage in mid-fall must not start a layout, which would give the monster a head
  // again.
  panel.parent?.removeChild(panel)
  expect(layOut).not.toHaveBeenCalled()
  expect(panel.monsterList).toEqual([])
})
