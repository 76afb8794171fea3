/*
 * Two clients share one server here, and their coming and going is checked at both ends: by a
 * listener among the features and by the friend list that one client receives. The listener is
 * registered before anybody enters, since it hears only what happens afterwards.
 */
import { afterAll, expect, test, vi } from 'vitest'
import { startTestServer } from '../testing'
import { BareClient } from '../testing/bareClient'
import { hearOfPlayers } from './presence'

const game = await startTestServer()
afterAll(() => game.close())

test('friends and features hear who comes and goes, and lists when somebody was last seen', async () => {
  const heard: unknown[] = []
  hearOfPlayers((_game, { i }, isHere) => heard.push([i.uId, isHere]))
  const { clock, world } = game.server
  const [one, two] = [await BareClient.enter(game.url, 'one'), await BareClient.enter(game.url, 'two')]
  const [mine, other] = [(await one.request('u.b')).i.uId, (await two.request('u.b')).i.uId]
  // Somebody without an account, who is listed as online though no client entered for him.
  const neighbour = [...world.players.values()].find(({ account, i }) => !account && i.sId === 1)!.i.uId
  world.players.get(mine)!.friends = [other, neighbour]
  const { l } = await one.request('f.a')
  expect(l).toMatchObject([
    { uId: other, online: 1 },
    { uId: neighbour, online: 1 },
  ])

  const told: unknown[] = []
  one.onChanges = (changes) => told.push(changes['Friend.getList'])
  // With the clock stopped, `clock.seconds` below still equals the moment of leaving.
  clock.set({ speed: 0 })
  clock.advance(3_600_000)
  two.socket.close()
  await vi.waitFor(() =>
    expect(told).toEqual([{ l: { [`@f_uId_@${other}`]: { '@s.online': 0, '@s.acTime': clock.seconds } } }]),
  )
  expect(heard).toEqual([
    [mine, true],
    [other, true],
    [other, false],
  ])
})
