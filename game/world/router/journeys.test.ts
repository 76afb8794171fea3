/*
 * Tries whether client and server end up in the same place when requests are late, lost or
 * overtaken by new wishes. One test lets a single answer hang; the others roll wishes and troubles
 * from fixed seeds. All share one session, so the preparation before each test clears the scene,
 * enters again and equips the player anew. The fight's screen is reduced to noting its delegate in
 * the session.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { SocketRequestHook } from '../../../framework/net/socketRequestHook'
import { on, put } from '../../../framework/runtime/events'
import { control, startTestServer } from '../../../server/testing'
import { seeded } from '../../../server/testing/life'
import { TestSession } from '../../boot/session/testing'
import { openerPorts } from '../../core/openers/openerPorts'
import { setSessionValue } from '../../core/session/sessionValues'
import { setTable } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import mainTask from '../../resource/config/main_task'
import maps from '../../resource/config/map'
import missions from '../../resource/config/mission'
import regions from '../../resource/config/mission_region'
import type { FightSnapshot } from '../../shared/fight'
import { cityDelegate } from '../delegates/cityDelegate'
import type { FightDelegate } from '../delegates/fightDelegate'
import { standingIn } from '../delegates/standingIn'
import { jumpTo } from './jumpTo'

vi.mock('../../../framework/ui/ui', () => ({ UI: { clearBox: () => {} } }))
vi.mock('../../ui/views/touchLock', () => ({}))
vi.mock('../firstView/firstViewMissionEntrance', () => ({
  FirstViewMissionEntrance: { hasShow: () => true },
}))

setTable('main_task', mainTask)
setTable('map', maps)
setTable('mission', missions)
setTable('mission_region', regions)

const play = new TestSession(() => startTestServer({ residents: 0 }))

/** In place of the fight's screen: it only comes and goes. */
const chapters = {
  showMainFightPanel: (_group: number, _scene: FightSnapshot, delegate: FightDelegate) =>
    setSessionValue('in_fight', delegate),
}
// The server's answer to leaving is not awaited, so the next journey can begin while it is still
// open. The delegate has to be fetched before the session forgets it.
on('fight_force_leave', () => {
  void standingIn()!.leave()
  setSessionValue('in_fight', null)
  put('leave_fight_scene')
})

let uId: number
/**
 * The server's view of the player, against which the client's is held.
 */
const where = () => play.game.server.host.fights.where(uId)

beforeEach(async () => {
  // Its clock began in an earlier test, and stands still since.
  getSocket().replaceHook(new SocketRequestHook())
  openerPorts.findBundle = (name) => (name === 'scenes/chapters' ? async () => chapters : undefined)
  // The scene of the test before would otherwise still count as the present one.
  setSessionValue('in_fight', null)
  await play.enter('wanderer')
  // Some troubles drop requests, and the session has to find its way back without help.
  play.manager.setAutoConnect(true)
  const { i } = await getSocket().request('u.b')
  uId = i.uId
  cache.set('User.getInfo', { i })
  setServerTime(i.nowTime)
  // Quest 30 lies beyond quests 5 and 8, with which newPlayer.test.ts enters main_201 and
  // main_301.
  control(play.game.server, { player: { uId, grow: 30, set: { mainTask: { id: 30, do: 0 } } } })
})

test('whose way to the city was never answered gets there all the same', async () => {
  await getSocket().request({ route: 'm.a', p: { cId: 201 } })
  // Set after the request for 201, which would otherwise use up the one failure.
  play.fail('m.a', 'hang', { times: 1 })
  expect(await jumpTo('none1')).toBe('refused')
  await play.until(() => standingIn() === cityDelegate)
  expect(where()).toBe(cityDelegate.sceneId())
})

test.each([3, 5, 77, 4242])(
  'where wishes and broken answers lead, client and server agree (%i)',
  async (seed) => {
    // The same seed rolls the same wishes and troubles, so a failing run can be repeated.
    const dice = seeded(seed)
    const goals = ['main_201', 'main_202', 'main_301', 'none1', 'main_999']
    const troubles = ['delay', 'drop', 'hang'] as const
    for (let wish = 0; wish < 6; wish++) {
      // There are three troubles but six sides: a 1 gives 'drop', while a 4 finds nothing and the
      // wish goes undisturbed.
      const trouble = troubles[dice(6)]
      // The time is at least 500 and can pass the 5000 milliseconds that a journey waits for a
      // former answer, so both sides of that limit get tried.
      if (trouble) play.fail(['m.a', 'm.b'][dice(2)]!, trouble, { times: 1, ms: 500 + dice(6000) })
      // Not awaited: with the short pauses below, a new wish can come while the former one is
      // still unanswered.
      void jumpTo(goals[dice(goals.length)]!)
      await play.wait([0, 0.05, 1, 4][dice(4)]!)
    }
    // The server must have him somewhere, as two missing places would also be equal.
    await play.until(() => where() && standingIn()?.sceneId() === where())
    // Agreeing once is not enough. Late answers and retries get time to arrive, and must not part
    // the two again.
    await play.wait(30)
    expect(standingIn()?.sceneId()).toBe(where())
  },
)
