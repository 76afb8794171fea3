/*
 * Follows a guild through one Tuesday on the island, from before the opening until claiming ends
 * the next morning. In between the cross connection breaks and the server starts anew, and tokens,
 * kills and claims must outlast both.
 */
import { afterEach, expect, test } from 'vitest'
import { EntryRefusal } from '../../game/shared/fight'
import { control } from '../control'
import { guildOf } from '../features/guilds'
import { EventDay, timeOf } from '../testing/eventDay'
import { count } from '../world/counters'

const BOSS = 61701

const day = new EventDay()
afterEach(() => day.close())

/**
 * Fetches the list afresh each time, because the connection to the fight is opened from it. The
 * refusal of an entry is returned and not thrown, so callers can check it.
 */
async function visit() {
  const list = await day.client.request('cr.a', { name: 'heroLand', id: [BOSS] })
  const cross = await day.enterCross(list, BOSS)
  const place = { type: 6, cId: BOSS, gId: list.l[BOSS].gId, name: 'heroLand' }
  return { cross, place, entry: await cross.request('ctr.a', place) }
}

test('a Tuesday on the island, with a broken connection, a new start of the server, and awards until the next morning', async () => {
  await day.start(timeOf(2, 9))
  const { uId } = day.player.i
  control(day.game.server, { player: { uId, grow: 70, guild: '听雨楼' } })
  expect((await visit()).entry.s).toBe(EntryRefusal.notYet)
  day.pass(61)
  count(day.player, 'costPhy', 100)
  day.pass(2)
  const guild = () => guildOf(day.game.server.world, day.player)!
  expect(guild().hlToken).toBe(2)

  const first = await visit()
  expect(first.entry).toMatchObject({ s: 0, scene: `heroLand_${BOSS}_1` })
  control(day.game.server, { dropSockets: 'cross' })
  // Waits until the old connection is really gone, so that the next visit is a true return.
  await first.cross.closed()
  const { entry, cross, place } = await visit()
  const [boss] = entry.ms
  const { fights } = day.game.server.host
  fights.command({ uId, attack: boss.id, blows: 2 })
  // With 1 hit point left the next blow wins, which spends one of the 2 tokens and records one
  // kill.
  fights.command({ uId, who: boss.id, set: { hp: 1 } })
  fights.command({ uId, attack: boss.id, blows: 2 })
  expect([guild().hlToken, guild().island.kills.length]).toEqual([1, 1])
  expect((await cross.request('ctr.b', place)).s).toBe(0)

  await day.start(timeOf(2, 21))
  const { gInfo, l } = await day.client.request('cr.a', { name: 'heroLand' })
  expect([gInfo.length, guild().hlToken, l[BOSS].guild]).toEqual([1, 1, '听雨楼'])
  // From nine in the evening this leads to 22:01, when the island is shut but shares may still be
  // claimed.
  day.pass(61)
  expect((await visit()).entry.s).toBe(EntryRefusal.notYet)
  // Eleven hours on it is 9:01 the next morning and the claim succeeds; 61 minutes later, at
  // 10:02, the event is over.
  day.pass(11 * 60)
  expect((await day.client.request('ac.au', gInfo[0])).s).toBe(0)
  day.pass(61)
  expect((await day.client.request('ac.au', gInfo[0])).msg).toBe('活动已结束')
})
