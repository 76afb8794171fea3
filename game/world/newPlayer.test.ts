/*
 * Follows a newcomer through his first two regions, with the client's own jumps against a test
 * server in the same process. The server's controls change his strength and quests, the client has
 * to hear of it, and both sides are then compared. The fight's screen is replaced by a small
 * object that remembers the snapshot in a shared variable and notes the delegate in the session.
 */
import { expect, test, vi } from 'vitest'
import { cache } from '../../framework/data/cache'
import { getSocket } from '../../framework/net/socket'
import { on, put } from '../../framework/runtime/events'
import { control, startTestServer } from '../../server/testing'
import { TestSession } from '../boot/session/testing'
import { openerPorts } from '../core/openers/openerPorts'
import { getUserField } from '../core/player/userField'
import { setSessionValue } from '../core/session/sessionValues'
import { setTable } from '../core/testing'
import { setServerTime } from '../core/time/serverClock'
import mainTask from '../resource/config/main_task'
import maps from '../resource/config/map'
import missions from '../resource/config/mission'
import regions from '../resource/config/mission_region'
import type { FightSnapshot } from '../shared/fight'
import { MissionBossList } from './bosses/missionBossList'
import type { WorldBossMapDelegate } from './delegates/missionMapDelegate'
import { standingIn } from './delegates/standingIn'
import { jumpTo } from './router/jumpTo'

vi.mock('../../framework/ui/ui', () => ({ UI: { clearBox: () => {} } }))
vi.mock('../ui/views/touchLock', () => ({}))
vi.mock('./firstView/firstViewMissionEntrance', () => ({
  FirstViewMissionEntrance: { hasShow: () => true },
}))

setTable('main_task', mainTask)
setTable('map', maps)
setTable('mission', missions)
setTable('mission_region', regions)

const play = new TestSession(() => startTestServer({ residents: 0 }))

/** In place of the fight's screen: it only enters and leaves. */
let scene: FightSnapshot | undefined
const chapters = {
  showMainFightPanel(_group: number, snapshot: FightSnapshot, delegate: WorldBossMapDelegate) {
    scene = snapshot
    setSessionValue('in_fight', delegate)
  },
}
// The delegate is fetched and has left before the session forgets it. The event comes last, when
// nobody is in a fight any more.
on('fight_force_leave', async () => {
  await standingIn()!.leave()
  scene = undefined
  setSessionValue('in_fight', null)
  put('leave_fight_scene')
})

/** Fights go on while the client waits. */
async function fightUntil(done: () => boolean): Promise<void> {
  // Gives up silently after 2000 beats of 250, that is 500000 on the server's clock, so the
  // expectation after the call has to catch a fight that never ended. The setImmediate lets
  // waiting answers reach the client between two beats.
  const { clock, host } = play.game.server
  for (let beats = 0; !done() && beats < 2000; beats++) {
    clock.advance(250)
    host.goOn()
    await new Promise((resolve) => setImmediate(resolve))
  }
}

test('a new player beats the boss of the first map, and the next region appears', async () => {
  // Asked for any other bundle, the port finds nothing.
  openerPorts.findBundle = (name) => (name === 'scenes/chapters' ? async () => chapters : undefined)
  await play.enter('newcomer')
  const { i } = await getSocket().request('u.b')
  // The test puts the answer into the cache itself, and sets the client's clock to the server's
  // time.
  cache.set('User.getInfo', { i })
  setServerTime(i.nowTime)
  const { server } = play.game
  // Where the server has the player, whatever the client believes.
  const where = () => server.host.fights.where(i.uId)

  jumpTo('none1')
  // The jump is not awaited, so the test polls the server. For a newcomer it ends in this first
  // mission.
  await play.until(() => where() === 'main_200003')
  expect(MissionBossList.i.getWorldMapList().map(({ mapId }) => mapId)).toEqual([2])

  // Strong enough, and come to the fifth quest.
  control(server, { player: { uId: i.uId, grow: 12 } })
  control(server, { player: { uId: i.uId, set: { mainTask: { id: 5, do: 0 } } } })
  jumpTo('main_201')
  // The server may have let him in before the screen is shown, and the boss is looked up in the
  // screen's snapshot.
  await play.until(() => !!scene)
  expect(where()).toBe('main_201')
  // The cId finds the boss among the monsters, but a target is chosen by the id he has in this
  // fight.
  const boss = scene!.ms.find(({ cId }) => cId === 137)!
  await standingIn()!.selectTarget(boss.id as number)
  // The quest's count going from 0 to 1 tells that the kill has reached the client.
  await fightUntil(() => getUserField('mainTask.do') === 1)
  expect(getUserField('mainTask')).toMatchObject({ id: 5, do: 1 })
  await MissionBossList.i.req([201])
  expect(MissionBossList.i.getModel(201)!.getBossList()[0]).toMatchObject({ isReal: true, hpPercent: 0 })

  control(server, { player: { uId: i.uId, set: { mainTask: { id: 8, do: 0 } } } })
  // The quest was changed on the server; the list of maps is only worth reading once the client
  // knows of it.
  await play.until(() => getUserField('mainTask.id') === 8)
  // The new map stands before the old one.
  expect(MissionBossList.i.getWorldMapList().map(({ mapId }) => mapId)).toEqual([3, 2])
  jumpTo('main_301')
  await play.until(() => where() === 'main_301')
})
