/*
 * Takes a new player from an empty list to a paid reward: refused at first, then `control` raises
 * `arm` to 12, two deeds wait, and one of them is claimed. Each test has a server of its own, so
 * nothing claimed carries over.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { control } from '../control'
import { startTestServer, type TestServer } from '../testing'
import { BareClient } from '../testing/bareClient'

let game: TestServer
beforeEach(async () => {
  game = await startTestServer()
})
afterEach(() => game.close())

test('what the weapon is good enough for pays once', async () => {
  const client = await BareClient.enter(game.url, 'smith')
  const { i } = await client.request('u.b')
  expect((await client.request('ach.a')).l).toEqual([])
  expect((await client.request('ach.b', { id: 1 })).s).not.toBe(0)

  control(game.server, { player: { uId: i.uId, set: { arm: 12 } } })
  expect((await client.request('ach.a')).l).toEqual([
    { id: 1, aw: 2 },
    { id: 2, aw: 2 },
  ])
  const { awds, c } = await client.request('ach.b', { id: 1 })
  expect(awds).toContainEqual({ propId: 102, num: 30 })
  // The open list hears of it.
  expect(c).toHaveProperty(['CheckArm.getList'])
  // 1 is refused as already taken; 3 and 99 are refused because the player's list holds only 1 and
  // 2.
  for (const id of [1, 3, 99]) expect((await client.request('ach.b', { id })).s, `deed ${id}`).not.toBe(0)
})
