/*
 * Checks what killing leads to: records of deaths, enemies to be paid back, the list of the wanted
 * and paying off points. Victim and killer are entered once and shared by both tests, so the
 * second sets the killer's points and diamonds itself before it counts on them.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { ChaseKind } from '../../game/shared/fight'
import { killed } from '../features/feuds'
import { type Fellow, GuildTest } from '../testing/guild'

let game: GuildTest
let victim: Fellow
let killer: Fellow
beforeAll(async () => {
  game = await GuildTest.start()
  victim = await game.enter('victim')
  killer = await game.enter('killer')
})
afterAll(() => game.close())

test('a death stands in the records, and its killer among those to be paid back until he hides', async () => {
  const now = game.server.clock.seconds
  // Two deaths in the same second give two records, the later one telling of 2 kills, but one
  // enemy.
  for (let i = 0; i < 2; i++) killed(victim.player, killer.player, { now })
  const [, second] = (await victim.ask('uem.a')).l
  expect(second).toEqual({
    time: now,
    kill_name: killer.player.i.uNa,
    kill_uId: killer.uId,
    kill: 2,
    lose: [],
  })
  const enemy = async () => (await victim.ask('uem.c')).l[0]
  expect(await enemy()).toMatchObject({ uId: killer.uId, bnum: 1, stage: '', isHide: 0, online: 1 })
  // Hidden until ten seconds from now; he stays in the list and is merely marked.
  killer.player.hideTs = now + 10
  expect((await enemy()).isHide).toBe(1)
  killed(killer.player, victim.player, { now, kind: ChaseKind.revenge })
  expect(await enemy()).toBeUndefined()
})

test('only red names are wanted, and a diamond buys a point off', async () => {
  const { i } = killer.player
  const wanted = async () => (await victim.ask('by.c')).l.map(({ uId, kill }: any) => [uId, kill])
  Object.assign(i, { kill: 3, gc: 500 })
  expect(await wanted()).toEqual([])
  i.kill = 300
  expect(await wanted()).toEqual([[killer.uId, 300]])
  const news = async () => (await victim.ask('by.a')).l
  expect(await news()).toEqual({ kill: i.uNa, bounty: '' })
  // An arrest takes 60 points off, from 300 to 240, and makes the victim the one named for
  // bounties.
  killed(killer.player, victim.player, { now: game.server.clock.seconds, kind: ChaseKind.arrest })
  expect([await news(), i.kill]).toEqual([{ kill: i.uNa, bounty: victim.player.i.uNa }, 240])
  i.kill = 300
  const pay = async (decr: number) => (await killer.ask('by.b', { decr })).s
  // More than he has, nothing and less than nothing are all refused, and no diamond is taken.
  expect([await pay(301), await pay(0), await pay(-5), i.gc]).toEqual([100, 100, 100, 500])
  expect([await pay(260), i.kill, i.gc]).toEqual([0, 40, 240])
  // With the last 40 points gone the allowed range is empty, so even one point is refused.
  expect([await pay(40), await pay(1), i.kill]).toEqual([0, 100, 0])
})
