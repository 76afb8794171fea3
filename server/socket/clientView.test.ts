import { expect, test } from 'vitest'
import { startTestServer } from '../testing'
import { BareClient, type Reply } from '../testing/bareClient'
import { merge, unordered } from '../testing/merge'
import { addItem, gainExp } from '../world/player'

test('whatever breaks on the way, the client ends with the data the server has', async () => {
  const { server, url, close } = await startTestServer()
  let client = await BareClient.enter(url, 'wanderer')
  const start = await client.request('u.b')
  const held: Reply = { 'User.getInfo': { i: start.i }, 'Bag.getList': { l: start.props } }
  const player = server.world.players.get(start.i.uId)!
  const take = (c?: Reply) => {
    for (const key in c) merge(held[key], c[key])
  }
  await client.request('ac.a')

  let seed = 7
  const dice = (sides: number) => (seed = (seed * 48271) % 2147483647) % sides
  for (let round = 0; round < 200; round++) {
    player.i.sc += dice(100)
    gainExp(player, dice(300))
    addItem(player, 1 + dice(8), dice(9) - 4)
    if (dice(3)) take((await client.request('u.c', { v: 1 })).c)
    else {
      // Either the answer is lost on the way, or the connection goes before anything was asked.
      if (dice(2)) {
        server.faults.add({ on: 'u.c', kind: 'drop', times: 1 })
        client.send({ route: 'u.c', reqId: 1e6, v: 1 })
      } else client.socket.terminate()
      await client.closed()
      client = await BareClient.enter(url, 'wanderer')
      take((await client.request('u.y', { locate: 'zh_cn' })).c)
    }
  }
  const { nowTime: _a, gameData: _b, ...told } = held['User.getInfo'].i
  const { nowTime: _c, gameData: _d, ...now } = player.i
  expect(told).toEqual(now)
  expect(unordered(held['Bag.getList'].l)).toEqual(unordered(player.props))
  await close()
})

test('a block asked for later is told from its answer on, until the next start', async () => {
  const { server, url, close } = await startTestServer()
  const client = await BareClient.enter(url, 'follower')
  const { i } = await client.request('u.b')
  const player = server.world.players.get(i.uId)!
  const view = server.host.viewOf(player)
  const changes = async () => (await client.request('u.c', { v: 1 })).c
  await client.request('ac.a')

  expect(view.follow('Tower.getInfo', player.tower)).toEqual({ f: 0, mf: 0, t: 0 })
  view.follow('Guild.getInfo', () => ({ lv: player.i.lv, seat: player.tower.f }))
  player.tower.f = 2
  expect(await changes()).toBeUndefined()
  player.tower.f = 3
  expect(await changes()).toEqual({ 'Tower.getInfo': { '@s.f': 3 }, 'Guild.getInfo': { '@s.seat': 3 } })

  await client.request('u.b')
  await client.request('ac.a')
  player.tower.f = 4
  expect(await changes()).toBeUndefined()
  await close()
})
