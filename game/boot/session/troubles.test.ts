import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { platformPort } from '../../../framework/runtime/platformPort'
import { singleton } from '../../../framework/runtime/singleton'
import { startTestServer } from '../../../server/testing'
import { answerLife, blocksFor, type Dice, seeded, told } from '../../../server/testing/life'
import { cachedRequest, directRequest, socketRequest } from '../../core/net/requests'
import { UserInfoService } from '../../core/player/userInfoService'
import { ActListVersion } from '../../core/session/actListVersion'
import { applyEnterData, forgetEnterData, requestEnterData } from '../enter/enterData'
import { isReloading, reload } from './restart'
import { SessionManager } from './sessionManager'
import { sessionPorts } from './sessionPorts'
import { TestSession } from './testing'

/** `npm run endure` tries other ways, through more of them. */
const { SEED = '1', TROUBLES = '40' } = process.env

const play = new TestSession(startTestServer, 20)
const user = singleton(UserInfoService)
let flows = 0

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
  await close()
  await play.wait(seconds)
  play.game = await startTestServer({}, port)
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
  async (seconds) => {
    play.manager.setAutoConnect(false)
    if (seconds > 2) play.game.server.dropSockets()
    await play.wait(seconds)
    play.manager.setAutoConnect(true)
  },
]

/** A restart under way takes the question with it, and no answer comes. */
function answers(): Promise<boolean> {
  const asked = directRequest('test.live', { n: 5 }).then(
    () => SessionManager.inGame && !play.player.locked && !isReloading(),
    () => false,
  )
  return Promise.race([asked, play.wait(6).then(() => false)])
}

test(`${TROUBLES} troubles in a row leave a session that works and shows what the server has (${SEED})`, async () => {
  const dice = seeded(Number(SEED))
  await logInUntilIn()
  save()
  for (let n = 0; n < Number(TROUBLES); n++) {
    for (let i = dice(4); i > 0; i--) {
      const n = 1 + dice(1e6)
      if (SessionManager.inGame) void socketRequest('test.live', { n })
      if (SessionManager.inGame) void cachedRequest('dy.a', 'Tower.getInfo').catch(() => {})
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
  const player = world.players.get(user.info!.uId)!
  await cachedRequest('dy.a', 'Tower.getInfo')
  // What was asked in the last moments may still change something.
  await vi.waitFor(() => {
    expect(cache.get('Tower.getInfo', 'i')).toEqual(player.tower)
    const blocks = blocksFor(world, player)
    for (const [key, block] of blocks.filter(([key]) => key !== 'Activity.getList'))
      expect([key, told(cache.get(key))]).toEqual([key, block])
  })
}, 600_000)
