/*
 * Feeds a fight panel with fighters and pushed events and checks whom it lays out, where, and what
 * stays in its data. The events go through the same channel as a push, and time passes only when a
 * test says so, since timeouts are faked and frames are drawn by hand. The waits are therefore
 * chosen against two spans of the layout: its pause of 50 ms and a head's motion of 200 ms.
 */
import { expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { UI } from '../../../framework/ui/ui'
import { UserInfoService } from '../../core/player/userInfoService'
import {
  FightRoleAction as Action,
  type FightRole,
  FightType,
  FightHeadType as Kind,
} from '../../shared/fight'
import type { FightPanel } from './fightPanel'
import { openFightWith, testPlayer as player, playFights, TestPlace } from './testing'

const game = playFights(
  () => ({ lv: 3, mlv: 90, mainTask: { id: 300, do: 0 }, pvpSets: {} as any }),
  ['setTimeout', 'clearTimeout'],
)

/**
 * Due timers fire first, then the frames of the same span are drawn at 60 a second, 15 for 250 ms.
 * A motion begun by one of those timers thus still gets its frames.
 */
async function pass(ms: number): Promise<void> {
  await vi.advanceTimersByTimeAsync(ms)
  game.finger.frames(Math.ceil((ms * 60) / 1000))
}

const openWith = (players: FightRole[], monsters: FightRole[] = [], place?: TestPlace) =>
  openFightWith([...players, ...monsters], place)

const tell = (action: Action, role: Partial<FightRole>, sceneId = 'main_201') =>
  put('fight_push_user', { sceneId, action, role })
const shown = ({ playerList }: FightPanel) => playerList.map(({ id }) => id)
const placeOf = ({ x, y }: { x: number; y: number }) => [x, y]

// Places in the crowd lie 230 apart from x = -225 on: index 1 stands at 5, index 2 at 235. Fighter
// 10 goes from one to the other once 30 and 25 stand before him.
test('whoever stays keeps his head and walks to his new place; whoever leaves is seen leaving first', async () => {
  const panel = openWith([player(10), player(20)])
  expect(shown(panel)).toEqual([20, 10])
  const [, stays] = panel.playerList
  expect(placeOf(stays!)).toEqual([5, 252])

  tell(Action.leave, { id: 20, uId: 20 })
  tell(Action.enter, player(30))
  await pass(250)
  // The one who leaves holds his place a little longer.
  expect(shown(panel)).toEqual([20, 10])
  await pass(100)
  expect(shown(panel)).toEqual([30, 10])
  tell(Action.enter, player(25))
  // Enough for the pause but not for the motion: the order is new by now, the place only after the
  // next wait.
  await pass(60)
  expect(shown(panel)).toEqual([30, 25, 10])
  expect(panel.getPlayer(10)).toBe(stays)
  await pass(250)
  expect(placeOf(stays!)).toEqual([235, 252])
})

test('whoever comes back while nobody looks at the scene is seen afterwards', async () => {
  const panel = openWith([player(10)])
  panel.visible = false
  tell(Action.leave, { id: 10, uId: 10 })
  await pass(2000)
  tell(Action.enter, player(10))
  await pass(100)
  panel.visible = true
  // Forced, so it doesn't wait for the pause; as long as the panel was hidden, onTick gave up
  // before laying anything out.
  panel.onTick(true)
  expect(shown(panel)).toEqual([10])
  expect(panel.getPlayer(10)!.rootC.visible).toBe(true)
})

test('changes of one moment are laid out once, and nobody is taken in twice', async () => {
  cache.update({ 'User.getInfo': { i: { '@s.guildId': 0 } } })
  const panel = openWith([])
  await pass(100)
  const layouts = vi.spyOn(panel, 'playerShowList')
  // The first entry is laid out at once and starts the pause; the other 19 are only counted, and
  // one more layout takes them in together. The second 10 and the 99 of another scene add nobody.
  for (let id = 10; id < 30; id++) tell(Action.enter, player(id))
  tell(Action.enter, player(10))
  tell(Action.enter, player(99), 'main_202')
  expect(layouts).toHaveBeenCalledTimes(1)
  await pass(500)
  expect(layouts).toHaveBeenCalledTimes(2)
  expect([panel._data.ps.length, panel.playerList.length]).toEqual([20, 14])
  // A full scene has no place for one more.
  tell(Action.enter, player(40))
  // Longer than the pause, so a layout that was merely put off would be counted too.
  await pass(100)
  expect(layouts).toHaveBeenCalledTimes(2)
  expect(panel.cop_top!.lbl_num_player!.text).toBe('22')
})

test('a change reaches only what a role may change, also of somebody who just came', () => {
  const panel = openWith([])
  expect(panel.getFighterInfo(10)).toBeUndefined()
  tell(Action.enter, player(10))
  tell(Action.change, { id: 10, hp: 7, guild: 3, target: 5 })
  expect(panel.getFighterInfo(10)).toMatchObject({ hp: 7 })
  expect(panel.getFighterInfo(10)).not.toHaveProperty('guild')
  // This only puts something on, so that the next change has something to take away: 210001
  // becomes 0.
  tell(Action.change, { id: 5, fashion: [0, 0, 210_001] })
  tell(Action.change, { id: 5, fashion: [0, 0, 0], armSkin: { id: 0, du: 0 }, drop: 1 })
  expect(game.tips.slice(-2)).toEqual([
    expect.stringContaining('耐久不足，已卸下'),
    '神兵皮肤耐久不足，已卸下',
  ])
})

test('people stand in their row, the way between the levels keeps its place, and bosses have their own', () => {
  const people = [1, 2].map((n) => ({ id: 100 + n, cId: 20_000 + n, type: Kind.CommonNpc }))
  const boss = { id: 200, cId: 137, type: Kind.Boss, hp: 9, maxHp: 9 }
  class Inner extends TestPlace {
    override isIn = () => true
    override getBossPos = () => ({ x: 5, y: 60, scale: 2 })
  }
  const panel = openWith([player(10, { guild: 7 }), player(11)], [...people, boss], new Inner())
  const at = (id: number) => placeOf(panel.getFighter(id)!)
  // The people fill their row from the right, 235 and then 5, which leaves -225 to the guild mate.
  // Fighter 11 has no such claim and starts the crowd's own count at its first place.
  expect([101, 102, 10, 11, 200].map(at)).toEqual([
    [235, 1014],
    [5, 1014],
    // One of the own guild takes what is left beside the people.
    [-225, 1014],
    [-225, 252],
    [5, 60],
  ])
  expect(panel.getFighter(200)!.scaleX).toBe(2)
})

test('the fallen are not shown to whoever comes where nobody returns', () => {
  const dead = { hp: 0, maxHp: 9 }
  const monsters = [
    { id: 100, cId: 137, type: Kind.Boss, ...dead },
    { id: 101, cId: 137, type: Kind.Boss, ...dead, nextTime: 2000 },
    { id: 102, cId: 5021, type: Kind.Monster, ...dead },
  ]
  const rosterOf = (place: TestPlace) => {
    const { _data } = openWith([player(10, { hp: 0 })], monsters, place)
    UI.remove('FightPanel')
    return [..._data.ps, ..._data.ms].map(({ id }) => id)
  }
  // Fighter 1 comes with the scene. Boss 100 has no nextTime and drops out in all three places;
  // 101 has one and stays. Player 10 stays only where maxRebornTime is 3, and the dead monster 102
  // goes only in the daily boss fight.
  expect(rosterOf(new TestPlace())).toEqual([1, 101, 102])
  class Revives extends TestPlace {
    override maxRebornTime = () => 3
  }
  expect(rosterOf(new Revives())).toEqual([10, 1, 101, 102])
  expect(rosterOf(new TestPlace(FightType.dailyBoss))).toEqual([1, 101])
})

test('the living members of each guild are counted, and bring their formation along', () => {
  const knows = { tacticType: 1, tacticLv: 2 }
  const panel = openWith([
    player(10, { guild: 3, ...knows }),
    player(11, { guild: 3, hp: 0 }),
    player(12, { guild: 7 }),
  ])
  // Guild 7 has two although only 12 was passed in with it: the player himself counts. Guild 3 has
  // one, as 11 is dead.
  expect([...panel._guildMembers!]).toEqual([
    [7, 2],
    [3, 1],
  ])
  expect(singleton(UserInfoService).tacticsObj[3]).toEqual({ act: 1, lv: 2 })
  expect(panel.guildMember()).toBe(2)
})
