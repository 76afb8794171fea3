/*
 * Takes the three event scenes through entry, choice of target and leaving, against a test server
 * that logs each request. The delegates are the shared instances of the game, so a test sets the
 * ids it needs before it asks anything. The other two tests need no server and read just the
 * tables set here.
 */
import { expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { singleton } from '../../../framework/runtime/singleton'
import { places, startTestServer } from '../../../server/testing'
import { leaveCrossServer } from '../../boot/session/crossServer'
import { TestSession } from '../../boot/session/testing'
import { UserInfoService } from '../../core/player/userInfoService'
import { setTable } from '../../core/testing'
import { FightType } from '../../shared/fight'
import { islandTrials } from '../../shared/trials'
import { whoMayCome } from '../boxes/invitations'
import { bloodBattleDelegate, heroLandDelegate, yumenPassDelegate } from './crossSceneDelegates'

// Vitest moves this above the imports, so the delegates load with an empty `UI` and without the
// real interface.
vi.mock('../../../framework/ui/ui', () => ({ UI: {} }))
setTable('hero_land_cross', islandTrials)
setTable('yumen_pass_cross', {
  2: { id: 2, area: '瓮城', plot: [{ type: { hit: 1 } }, { type: { die: 7 } }] },
})

test('a scene says from which level on others may come', () => {
  heroLandDelegate.cId = 61702
  const mayCome = whoMayCome(heroLandDelegate)
  const player = { uId: 2, name: '叶知秋', online: 1, fp: 1 }
  const { lv } = islandTrials[61702]!
  // The level of the row itself is enough; one below it is not.
  expect([lv - 1, lv].map((lv) => mayCome?.({ ...player, lv }))).toEqual([false, true])
})

const play = new TestSession(() => startTestServer({ residents: 0 }))

/**
 * `type` is the number expected on entry, and `left` is what leaving should send beside the boss.
 */
const scenes = [
  {
    scene: bloodBattleDelegate,
    name: 'practice',
    list: 'BloodyBoss.getList',
    type: 2,
    left: { name: 'practice' },
  },
  {
    scene: yumenPassDelegate,
    name: 'yumenPass',
    list: 'CrossToken.getList',
    type: 3,
    left: { name: 'yumenPass' },
  },
  { scene: heroLandDelegate, name: 'heroLand', list: 'HeroLand.getList', type: 6, left: {} },
]

test.each(scenes)(
  '$name is entered after somebody once, and left',
  async ({ scene, name, list, type, left }) => {
    await play.enter()
    const { host, world } = play.game.server
    const [uId] = world.online
    const [h, p] = new URL(play.game.url).host.split(':')
    // The test server gives its own address as that of the other server, so both connections end
    // at the same place.
    const entry = { h, p, data: { h, p } }
    // With the list in the cache under its route, the delegate finds server and token there.
    cache.set(list, { l: { 2: entry }, t: host.crossToken(world.players.get(uId!)!) })
    // Requests that name none ask for the first of them.
    for (const key of [`cross ${name}`, 'cross practice'])
      places[key] = () => ({
        key: name,
        sceneId: `${name}_2_4`,
        cId: 2,
        type: FightType.bloodBattle,
        lv: 1,
        reborns: 0,
        cross: true,
        pk: () => 1,
        spawns: [],
        shares: () => [],
      })
    // Gives the parameters of each logged request to a route, in the order they came.
    const asked = (route: string) =>
      play.game.server.log
        .entries()
        .filter((each) => each.name === route)
        .map(({ params }) => params)

    // A mark that must still be there at the end: unlike the chapter's map, these scenes leave the
    // ranking alone.
    singleton(UserInfoService).groupTop = 7
    Object.assign(scene, { cId: 2, groupId: 4, target: uId, btype: 2 })
    // Following somebody is refused the first time. The target moves to `target_clone`, so the
    // second try goes without it and gets in.
    await expect(scene.reconnect(false)).rejects.toMatchObject({ status: expect.any(Number) })
    expect([scene.target, scene.target_clone]).toEqual([undefined, uId])
    expect(await scene.reconnect(false)).toMatchObject({ scene: `${name}_2_4` })
    // The practice scene, type 2, sends no name; the other two do.
    const place = { type, cId: 2, gId: 4, ...(type !== 2 && { name }) }
    // The first request carries the target and `btype`, the second neither of them.
    expect(asked('ctr.a')).toEqual([{ ...place, fUid: uId, btype: 2 }, place])
    // This request follows the entry by itself, so the test waits until the log has it.
    await play.until(() => asked('m.p').length)
    expect(asked('m.p')).toEqual([{ scene: `${name}_2_4`, cId: 2, gId: 4 }])
    expect([scene.sceneId(), singleton(UserInfoService).groupTop]).toEqual([`${name}_2_4`, 7])

    await scene.selectTarget(0, false)
    expect(asked('ctr.d')).toEqual([{ id: 0, name }])
    // Has to send the boss with the scene's own extras and close the connection to the other
    // server.
    await scene.leave()
    expect([asked('ctr.b'), scene.isCrossConnected()]).toEqual([[{ cId: 2, ...left }], false])
    // After this the game's ordinary socket must be connected.
    await leaveCrossServer(scene.params())
    expect(getSocket().connected).toBe(true)
  },
)

test('the pass is called by its part, and its people speak on their occasions', () => {
  yumenPassDelegate.cId = 2
  // Row 2 has two lines; the default occasion finds one of them, and `die` with 7 finds one.
  expect([yumenPassDelegate.name(), yumenPassDelegate.plots().length]).toEqual(['瓮城', 1])
  expect(yumenPassDelegate.plots('die', 7)).toHaveLength(1)
})
