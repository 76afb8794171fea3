import { beforeEach, expect, test, vi } from 'vitest'
import '../../models/register'
import '../../models/fillPorts'
import { useGrowthTables } from '../../models/testing'
import '../../models/chat/chatProxy'
import { pendingTimers } from '../../../engine/time/timers'
import { cache } from '../../../framework/data/cache'
import { bus } from '../../../framework/runtime/events'
import { platformPort } from '../../../framework/runtime/platformPort'
import { singleton } from '../../../framework/runtime/singleton'
import { startTestServer } from '../../../server/testing'
import {
  deeds,
  Hand,
  type KeptBlock,
  keptBlocks,
  openEverything,
  settleIn,
  startOf,
} from '../../../server/testing/deeds'
import { answerLife, blocksFor, type Dice, seeded, told } from '../../../server/testing/life'
import { paidRequest } from '../../core/net/payments'
import { cachedRequest, directRequest, socketRequest } from '../../core/net/requests'
import { UserInfoService } from '../../core/player/userInfoService'
import { ActListVersion } from '../../core/session/actListVersion'
import { applyEnterData, forgetEnterData, requestEnterData } from '../enter/enterData'
import { isReloading, reload } from './restart'
import { SessionManager } from './sessionManager'
import { sessionPorts } from './sessionPorts'
import { TestSession } from './testing'

/** `npm run endure` tries other ways, through more of them. */
const { SEED = '1', TROUBLES = '20' } = process.env

const play = new TestSession(startTestServer, 20)
const user = singleton(UserInfoService)
const HOUR = 3_600_000
let flows = 0
useGrowthTables()

/** As the login does it: again until the player is in, unless a restart has begun anew. */
async function logInUntilIn(): Promise<void> {
  const flow = ++flows
  const isCurrent = () => flow === flows
  SessionManager.inGame = false
  while (isCurrent() && !SessionManager.inGame) {
    try {
      await play.logIn()
      await play.manager.initSockets()
      play.manager.setAutoConnect(true)
      await requestEnterData(isCurrent)
      applyEnterData()
      const activities = await directRequest('ac.a')
      if (!isCurrent()) return
      cache.set('Activity.getList', activities)
      ActListVersion.acv = activities.v
      user.tick()
      SessionManager.inGame = true
    } catch {
      await play.wait(1)
    }
  }
}

beforeEach(() => {
  answerLife()
  sessionPorts.loginFlow = logInUntilIn
  sessionPorts.reLoginFlow = logInUntilIn
  sessionPorts.resetLogin = (forget) => {
    forgetEnterData()
    play.manager.reset(forget)
  }
  const components = { reload: { reload: () => reload(true) } }
  vi.spyOn(platformPort, 'getPlatComp').mockImplementation((name: string) => (components as any)[name])
})

/** What a server that crashes would find. */
let lastSaved = ''
const save = () => {
  lastSaved = JSON.stringify(play.game.server.world.state())
}

/** The server ends, well or badly, and after a while another goes on with what was saved. */
async function restartServer(seconds: number, isCrash: boolean): Promise<void> {
  const { port, close } = play.game
  if (!isCrash) save()
  const now = play.game.server.clock.now()
  await close()
  await play.wait(seconds)
  play.game = await startTestServer({}, port)
  openEverything(play.game.server, now)
  play.game.server.world.restore(JSON.parse(lastSaved))
}

async function tear(seconds: number): Promise<void> {
  play.fail('socket', 'refuse')
  play.game.server.dropSockets()
  await play.wait(seconds)
  play.game.server.faults.clear('socket')
}

const troubles: ((seconds: number, dice: Dice) => unknown)[] = [
  (seconds) => tear(seconds),
  (seconds) => tear(seconds),
  (seconds, dice) => restartServer(seconds, !dice(2)),
  () => play.fail('test.live', 'hang', { times: 1 }),
  () => play.fail('test.live', 'drop', { times: 1 }),
  (seconds) => play.fail('test.live', 'delay', { times: 1, ms: (seconds * 1000) / 20 }),
  () => play.fail('u.y', 'drop', { times: 1 }),
  () => play.fail('socket', 'blackHole', { times: 1 }),
  async (seconds, dice) => {
    play.manager.setAutoConnect(false)
    if (seconds > 2) play.game.server.dropSockets()
    // The device sleeps, and the day goes on without its player.
    play.game.server.clock.advance(dice(8) * HOUR)
    await play.wait(seconds)
    play.manager.setAutoConnect(true)
  },
]

/** The player uses what there is, as far as he may. */
function act(uId: number, dice: Dice): void {
  const { world } = play.game.server
  const player = world.players.get(uId)!
  const [route, params] = deeds[dice(deeds.length)]!
  void paidRequest(route, params?.(new Hand(world, player, dice)))
  const [asked, key, which] = keptBlocks[dice(keptBlocks.length)]!
  void cachedRequest(asked, key, null, which).catch(() => {})
}

/** What came with the answer about a block, but does not belong to it. */
const wrapping = new Set(['s', 'c', 'reqId', '__sc__'])
const unwrapped = (reply: object) =>
  told(Object.fromEntries(Object.entries(reply).filter(([field]) => !wrapping.has(field))))

/** What the player has asked for at some time is as the server would answer it now. */
async function expectFresh([route, key, params]: KeptBlock): Promise<void> {
  const held = unwrapped(cache.get(key))
  // An event has ended, or the guild was left: nobody looks at it any more.
  const now = await directRequest(route, params).catch(() => null)
  if (now) expect([key, held]).toEqual([key, unwrapped(now)])
}

/** How many wait for each event, and for some time to pass. */
function waiting(): Record<string, number> {
  const buses = [bus, cache._updateBoardcast]
  const lists = buses.flatMap(({ lists }) => [...lists])
  const counts = lists.map(([event, { items }]): [string, number] => [event, items.length])
  return { ...Object.fromEntries(counts), timers: pendingTimers().length }
}

async function startOver(): Promise<void> {
  await reload(true)
  await play.until(() => !isReloading() && SessionManager.inGame)
}

/** A restart under way takes the question with it, and no answer comes. */
function answers(): Promise<boolean> {
  const asked = directRequest<object>('test.live', { n: 5 }).then(
    () => SessionManager.inGame && !play.player.locked && !isReloading(),
    () => false,
  )
  return Promise.race([asked, play.wait(6).then(() => false)])
}

test(`${TROUBLES} troubles in a row leave a session that works and shows what the server has (${SEED})`, async () => {
  const dice = seeded(Number(SEED))
  const errors = vi.spyOn(console, 'error')
  openEverything(play.game.server, startOf(Number(SEED)))
  await logInUntilIn()
  const { uId } = user.info!
  settleIn(play.game.server, uId)
  save()
  for (let n = 0; n < Number(TROUBLES); n++) {
    for (let i = dice(4); i > 0; i--) {
      const n = 1 + dice(1e6)
      if (SessionManager.inGame) void socketRequest<object>('test.live', { n })
      for (let deeds = 3; deeds > 0; deeds--) if (SessionManager.inGame) act(uId, dice)
      await play.wait(dice(10) / 10)
    }
    if (!dice(3)) save()
    await troubles[dice(troubles.length)]((1 + dice(50)) / 10, dice)
    play.player.dialogs.pop()?.answer('yes')
  }

  play.game.server.faults.clear()
  while (!(await answers())) {
    play.player.dialogs.pop()?.answer('yes')
    await play.wait(1)
  }
  await user.doSync()
  const { world } = play.game.server
  expect(world.online.size).toBe(1)
  const player = world.players.get(uId)!
  // What was asked in the last moments may still change something.
  await vi.waitFor(() => {
    const blocks = blocksFor(world, player)
    for (const [key, block] of blocks.filter(([key]) => key !== 'Activity.getList'))
      expect([key, told(cache.get(key))]).toEqual([key, block])
  })
  for (const block of keptBlocks.filter(([, key]) => cache.has(key)))
    await vi.waitFor(() => expectFresh(block), { timeout: 5000 })
  expect(errors.mock.calls).toEqual([])

  await startOver()
  const before = waiting()
  await startOver()
  expect(waiting()).toEqual(before)
}, 600_000)
