/*
 * Plays a logged-in client against a test server and checks that the fight scene survives broken
 * connections. The client starts and logs in once, so the tests share one session and each has to
 * leave its map at the end or the next cannot start from outside. Through game.control a test cuts
 * the sockets, changes fighters on the server or reads its log. Results arrive in their own time,
 * so most expectations are retried until they hold or the limit runs out.
 */
import { beforeAll, expect, test, vi } from 'vitest'
import { getSocket } from '../../../framework/net/socket'
import { put } from '../../../framework/runtime/events'
import { functions } from '../../../framework/runtime/functions'
import { pageGame } from '../../../server/testing/page'
import { find, limit, logInAs, startClient, tap } from '../../boot/login/testing'
import { getUserField } from '../../core/player/userField'
import { FightHeadType } from '../../shared/fight'
import { standingIn } from '../../world/delegates/standingIn'
import { FirstViewMissionEntrance } from '../../world/firstView/firstViewMissionEntrance'
import { jumpTo } from '../../world/router/jumpTo'
import type { FightPanel } from './fightPanel'

const game = pageGame('entry')

beforeAll(async () => {
  await startClient(game)
  await logInAs('xiao')
  FirstViewMissionEntrance.setShown(2)
})

async function enterMap(key: string): Promise<FightPanel> {
  // Two ways out within a moment count as one; no player is as fast as that.
  await functions.delay(900)
  jumpTo(key)
  const panel = await find<FightPanel>('FightPanel')
  // The panel can be found before its view is built, and the parts that the tests read or tap are
  // there only afterwards.
  await vi.waitFor(() => expect(panel._hasInitView).toBe(true), limit)
  return panel
}

const asked = async (name: string, after = 0) => {
  // Counts entries by name from the given point of the server's log on; 0 takes the whole log.
  const { log } = await game.control({ log: { after } })
  return log!.filter((entry) => entry.name === name).length
}

test('a map is entered, held through broken connections, and left by the way back', async () => {
  const panel = await enterMap('main_201')
  expect(panel.cop_top!.lbl_place.text).toContain('枫桥渡口')
  expect(String(panel.bg_fight!.source)).toBe('bg_mission_201_jpg')
  expect(standingIn()?.sceneId()).toBe('main_201')
  const monsters = panel._data.ms.map(({ cId }) => cId)
  expect(monsters.length).toBeGreaterThan(0)

  for (let cut = 1; cut <= 3; cut++) {
    // A reconnection brings a whole new data object, so a changed identity proves that the scene
    // was sent again. The object must be remembered before the cut.
    const before = panel._data
    await game.control({ dropSockets: true })
    await vi.waitFor(() => expect(panel._data).not.toBe(before), limit)
    expect(panel._data.ms.map(({ cId }) => cId)).toEqual(monsters)
    expect([panel._meInfo?.uId, panel._myId]).toEqual([getUserField('uId'), getUserField('uId')])
  }

  tap(panel.btn_back!)
  await vi.waitFor(() => expect(panel.isEnter).toBe(false), limit)
  await vi.waitFor(() => expect(standingIn()).toBeNull(), limit)
  // This counts from the start of the log, so the three cuts must not have added entries, and
  // neither may a test placed before this one.
  expect(await asked('m.b')).toBe(1)
})

test('the way between the levels leads on through a broken connection', async () => {
  const panel = await enterMap('main_201')
  // Kept from the first level, because the panel's data will be replaced on the way. Its cId
  // serves to fell the boss and to recognise him after the return.
  const boss = panel._data.ms.find(({ type }) => type === FightHeadType.Boss)!
  for (const level of [202, 201]) {
    // Whoever sees the boss fall is let in.
    if (level === 202)
      await game.control({ fight: { uId: getUserField('uId'), who: boss.cId, set: { hp: 0 } } })
    put('fight_switch_scene')
    await vi.waitFor(() => expect(panel._delegate.cId).toBe(level), limit)
    // The cut comes when the delegate already names the new level but the panel may not have
    // followed. The move still has to reach its end, with _levelMove back at null.
    await game.control({ dropSockets: true })
    await vi.waitFor(() => expect(panel._level).toBe(level), limit)
    await vi.waitFor(() => expect(panel._levelMove).toBeNull(), limit)
    // The two backgrounds take turns: 202 appears in bg_fight1, and the way back to 201 uses
    // bg_fight again.
    expect(String((level === 202 ? panel.bg_fight1 : panel.bg_fight)!.source)).toBe(`bg_mission_${level}_jpg`)
  }
  // Who is there comes with the connection.
  await vi.waitFor(() => expect(panel._data.ms.some(({ cId }) => cId === boss.cId)).toBe(true), limit)
  tap(panel.btn_back!)
  await vi.waitFor(() => expect(panel.isEnter).toBe(false), limit)
})

test('who leaves while the line is cut is out at once, and finds his place again', async () => {
  const panel = await enterMap('main_201')
  await game.control({ dropSockets: true })
  // The tap must fall into the time without a connection; without this wait it could still go out
  // over the old one.
  await vi.waitFor(() => expect(getSocket().connected).toBe(false), limit)
  tap(panel.btn_back!)
  await vi.waitFor(() => expect(panel.isEnter).toBe(false), limit)
  await vi.waitFor(() => expect(getSocket().connected).toBe(true), limit)
  // Entering again has to build a new panel, not bring back the one that was left.
  expect(await enterMap('main_201')).not.toBe(panel)
})

test('everybody has a place, also after a broken connection, and a tap chooses whom to fight', async () => {
  const panel = await enterMap('main_201')
  const uId = getUserField('uId')
  // Throws until everything fits, so waitFor can repeat it. The ids are sorted because the order
  // of heads need not be that of the records.
  const isComplete = () => {
    const { ps, ms } = panel._data
    expect(panel.playerList.map(({ id }) => id).sort()).toEqual(ps.map(({ id }) => id).sort())
    expect(panel.monsterList.length).toBe(ms.length)
    expect(panel.my!.uId).toBe(uId)
    // The player himself is not among ps, so with 4 others the label shows 5.
    expect(panel.cop_top!.lbl_num_player!.text).toBe(String(ps.length + 1))
  }
  await vi.waitFor(isComplete, limit)
  expect(panel._data.ps.length).toBeGreaterThan(0)

  // An ordinary monster is tapped through its head, and the choice has to show both in the panel's
  // target and in that fighter's own record.
  panel.monsterList.find(({ userType }) => userType === FightHeadType.Monster)!.onSelect()
  await vi.waitFor(() => expect(panel._myTarget).toBeGreaterThan(0), limit)
  expect(panel.getFighter(panel._myTarget)!.getUserInfo?.isChoose).toBe(true)

  // The uId is kept because the record disappears when the resident leaves, and the same one is
  // then sent in again.
  const resident = panel._data.ps[0]!.uId!
  await game.control({ fight: { uId, who: resident, leave: true } })
  await vi.waitFor(() => expect(panel.getPlayerByUID(resident)).toBeNull(), limit)
  await game.control({ fight: { uId, enter: resident } })
  await vi.waitFor(() => expect(panel.getPlayerByUID(resident)).toBeTruthy(), limit)

  const before = panel._data
  await game.control({ dropSockets: true })
  await vi.waitFor(() => expect(panel._data).not.toBe(before), limit)
  // After the cut the same full check must hold for the new data, with no head left over and none
  // lacking.
  await vi.waitFor(isComplete, limit)
  tap(panel.btn_back!)
  await vi.waitFor(() => expect(panel.isEnter).toBe(false), limit)
})
