import { expect, test, vi } from 'vitest'
import { Texture } from '../../../engine/display/texture'
import { tickNames } from '../../../engine/time/frame'
import { pendingTimers } from '../../../engine/time/timers'
import { cache } from '../../../framework/data/cache'
import { bus, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { playFights } from '../../battle/panel/testing'
import { setServerTime } from '../../core/time/serverClock'
import { FightHeadType } from '../../shared/fight'
import { openChapter } from './testing'

const game = playFights(
  () => ({ lv: 60, mainTask: { id: 300, do: 0 }, pvpSets: { atkRange: 1 } as any }),
  ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'],
)

const levels = [201, 302, 701, 901, 1501, 2202]
let seconds = 1000

async function pass(ms: number): Promise<void> {
  seconds += ms / 1000
  setServerTime(seconds)
  await vi.advanceTimersByTimeAsync(ms)
  game.finger.frames(Math.ceil(ms / 100))
}

/** A player comes, fells a monster and the boss, closes the box that tells so, and goes. */
async function fight(level: number): Promise<void> {
  const { panel, sceneId } = openChapter(level)
  await pass(100)
  const strike = (type: FightHeadType, by = 5) => {
    const tId = panel._data.ms.find((role) => role.type === type)?.id
    const blow = { t: 1, fId: by, tId, hp: 0, ht: 100, ct: 1 as const, awds: [{ propId: 105, num: 3 }] }
    if (tId) put('fight_push_fight', { sceneId, logs: [blow, { ...blow, fId: tId, tId: 5, hp: 60 }] })
    return tId
  }
  strike(FightHeadType.Monster)
  const id = strike(FightHeadType.Boss)
  await pass(600)
  if (id) put('fight_push_over', { sceneId, id, owner: 5, awds: [{ propId: 101, num: 9 }] })
  await pass(1500)
  UI.clearBox()
  UI.remove('FightPanel')
  await pass(500)
}

const listeners = () =>
  [...bus.lists.values(), ...cache._updateBoardcast.lists.values()].reduce(
    (sum, { items }) => sum + items.length,
    0,
  )

/** What is left once everything had time to go. */
async function leftovers() {
  // Pictures are kept for a while, in case the player comes back.
  for (let i = 0; i < 5; i++) await pass(20_000)
  return { listeners: listeners(), timers: pendingTimers().length, ticks: tickNames() }
}

/** 80 for five hundred scenes, which take some minutes: nothing grows by then either. */
const ROUNDS = 2

test('scenes fought to the end leave no picture, listener, timer or tick behind', async () => {
  const fightEverywhere = async (rounds: number) => {
    for (let round = 0; round < rounds; round++) for (const level of levels) await fight(level)
    return { ...(await leftovers()), pictures: Texture.liveCount }
  }
  let before = await fightEverywhere(1)
  let after = await fightEverywhere(ROUNDS)
  // A picture that is kept for good may come late, once each. What leaks grows with every round.
  for (let late = 0; late < 3 && after.pictures > before.pictures; late++) {
    before = after
    after = await fightEverywhere(ROUNDS)
  }
  expect(after).toEqual({ ...before, pictures: expect.any(Number) })
  expect(after.pictures).toBeLessThanOrEqual(before.pictures)
})
