/*
 * Lets the client's reckoning of idle training run beside a real game server in the same process,
 * and compares what it shows with what the server would pay. Requests of the socket go straight to
 * `game.ask`. The client learns of changes to the player only through `pass`, which moves both
 * clocks and then copies the server's record over.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { getSocket } from '../../../framework/net/socket'
import { enterGame, type GrowthTest } from '../../../server/testing/growth'
import { playAs, setTable, testClock } from '../../core/testing'
import { functions } from '../../shared/growth/rows/functions'
import { groupTrainroom } from '../../shared/growth/rows/groupTrainroom'
import { level } from '../../shared/growth/rows/level'
import { vip } from '../../shared/growth/rows/vip'
import { fetchSettleRewards, forgetSettleRewards, setSettleRewards } from './idle'

let game: GrowthTest
const asked: string[] = []
const record = playAs({})
beforeAll(async () => {
  for (const [name, rows] of Object.entries({
    group_trainroom: groupTrainroom,
    level,
    vip,
    open_level: functions,
    kill_title: { 1: { id: 1, killValue1: 0, killValue2: 9999 } },
  }))
    setTable(name, rows)
  game = await enterGame()
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  vi.spyOn(getSocket(), 'request').mockImplementation(async ({ route, p }: any) => {
    // Only requests of the client land here. The tests' own calls of `game.ask` go past it, so an
    // empty list proves that the client reckoned by itself.
    asked.push(route)
    return (await game.ask(route, p)) as never
  })
})
afterAll(() => game.close())

/** Time goes on for server and client, which hears what has changed of the player. */
function pass(seconds: number): void {
  const { clock } = game.test.server
  clock.advance(1000 * seconds)
  testClock.set(clock.seconds)
  // The detour through JSON gives the client copies, so that nested values changed later on the
  // server stay unknown to it until the next `pass`.
  Object.assign(record, JSON.parse(JSON.stringify(game.player.i)))
}

test('what the player sees growing is what he is paid, whatever room, level and patronage he comes to meanwhile', async () => {
  game.grow(60, { group: 2, pos: 1, hangId: 1, hangTs: game.test.server.clock.seconds, vip: 0 })
  pass(0)
  const changes: (() => unknown)[] = [
    () => {},
    () => game.ask('gp.v'),
    () => game.player.i.lv++,
    () => pass(9 * 3600),
    () => game.player.i.vip++,
    () => game.ask('h.ab'),
  ]
  expect(await fetchSettleRewards()).toContainEqual({ propId: 105, num: 0 })
  for (const [step, change] of changes.entries()) {
    await change()
    pass(157)
    await fetchSettleRewards()
    // Emptied after the fetch that may have to ask, so that it covers only the 1234 seconds that
    // follow.
    asked.length = 0
    pass(1234)
    const shown = (await fetchSettleRewards())!
    expect(asked).toEqual([])
    const { settleX } = await game.ask('h.ae')
    for (const [at, { num }] of settleX.entries()) {
      // The client may lag by one through rounding but must never promise too much: where the
      // server pays 500, it may show 499 or 500.
      expect(shown[at]!.num, `${step}`).toBeLessThanOrEqual(num)
      expect(shown[at]!.num, `${step}`).toBeGreaterThanOrEqual(num - 1)
    }
  }
  expect(game.player.i.hangId).toBe(2)
})

test('only what the server names grows, and after a claim it is asked again', async () => {
  pass(0)
  setSettleRewards([{ propId: 109, num: 3 }])
  pass(600)
  const rewards = await fetchSettleRewards()
  expect(rewards!.map(({ propId }) => propId)).toEqual([109])
  forgetSettleRewards()
  asked.length = 0
  // Nothing is known after the claim, so both calls need the server, yet they must share a single
  // request.
  await Promise.all([fetchSettleRewards(), fetchSettleRewards()])
  expect(asked).toEqual(['h.ae'])
})
