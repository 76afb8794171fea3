/*
 * Checks that a client which only merges the changes it is told ends up with the same data as the
 * server. The first test plays many random rounds with lost connections, lost messages and
 * restarts, and compares both sides at the end. The second follows single blocks step by step:
 * when a change is told, what a failing block does to the others, and when following ends.
 */
import { expect, test, vi } from 'vitest'
import { startTestServer, type TestServer } from '../testing'
import { BareClient, type Reply } from '../testing/bareClient'
import { blocksFor, live, seeded, told } from '../testing/life'
import { merge } from '../testing/merge'
import type { Player } from '../world/player'

/** Plays with an account over breaks and restarts, and keeps what it is told. */
class Wanderer {
  game!: TestServer
  client!: BareClient
  player!: Player
  /**
   * The client's copy, by block. It outlives connections and restarts, so a change that is never
   * told stays visible as a difference.
   */
  private readonly held: Record<string, unknown> = {}

  async begin(): Promise<void> {
    this.game = await startTestServer()
    await this.enter()
    await this.client.request('u.b')
    // As the starting state was sent, so the client stores it.
    for (const [key, block] of blocksFor(this.game.server.world, this.player)) this.held[key] = block
    await this.client.request('ac.a')
    await this.askTower()
  }

  async enter(): Promise<void> {
    this.client = await BareClient.enter(this.game.url, 'wanderer')
    this.client.onChanges = (changes) => {
      // Changes are merged into the held block in place, so they fit only if the client has the
      // state they were made from.
      for (const key in changes) merge(this.held[key], changes[key])
    }
    const { players, online } = this.game.server.world
    // Only one client is ever connected, so the first player online is this one.
    this.player = players.get([...online][0]!)!
  }

  async comeBack(): Promise<void> {
    // The old connection has to be gone first, or the player would be entered twice.
    await this.client.closed()
    await this.enter()
    // Nothing held is loaded anew here, so what was missed during the break has to arrive as
    // changes.
    await this.client.request('u.y', { locate: 'zh_cn' })
  }

  /** The game goes on elsewhere, with what was saved. */
  async restart(): Promise<void> {
    // The trip through JSON cuts all ties to the old world's objects and keeps only what can be
    // written down.
    const state = JSON.parse(JSON.stringify(this.game.server.world.state()))
    await this.game.close()
    this.game = await startTestServer()
    this.game.server.world.restore(state)
    await this.comeBack()
    await this.client.request('ac.a')
    await this.askTower()
  }

  /** A block that is asked for later. */
  async askTower(): Promise<void> {
    const { i, ext } = await this.client.request('dy.a')
    this.held['Tower.getInfo'] = { i, ext }
  }

  check(): void {
    // The key is compared as well, so that a failure names the block that differs.
    for (const [key, block] of blocksFor(this.game.server.world, this.player))
      expect([key, told(this.held[key])]).toEqual([key, block])
    const { tower, i } = this.player
    expect(this.held['Tower.getInfo']).toEqual({ i: tower, ext: i.nextDayTime })
  }
}

test.each([7, 8, 9])(
  'whatever breaks on the way, the client ends with the data the server has (%i)',
  async (seed) => {
    const one = new Wanderer()
    await one.begin()
    // The same seed gives the same course, so a failing run can be repeated.
    const dice = seeded(seed)
    // The connection breaks at the client, at the server, or around a request that the server
    // drops.
    const troubles = [
      () => one.client.socket.terminate(),
      () => one.game.server.dropSockets(),
      () => {
        one.game.server.faults.add({ on: 'u.c', kind: 'drop', times: 1 })
        // Sent without waiting, as no answer is expected.
        one.client.send({ route: 'u.c', reqId: 1e6 })
      },
    ]
    for (let round = 0; round < 200; round++) {
      // Makes one to four changes to the player before anything is sent.
      for (let i = dice(4); i >= 0; i--) live(one.player, dice)
      // Out of 20 throws, 10 ask for changes, 4 let the host tell them, 5 break the connection and
      // 1 restarts the server.
      const kind = dice(20)
      if (kind < 10) await one.client.request('u.c')
      else if (kind < 14) one.game.server.host.tellOthers()
      else if (kind < 19) {
        troubles[dice(troubles.length)]!()
        await one.comeBack()
      } else await one.restart()
    }
    // Fetches what the last round left untold; without it the comparison could fail for no fault
    // in the merging.
    await one.client.request('u.c')
    one.check()
    await one.game.close()
  },
)

test('a block asked for later is told from its answer on, until the next start', async () => {
  const { server, url, close } = await startTestServer()
  const client = await BareClient.enter(url, 'follower')
  const { i } = await client.request('u.b')
  const player = server.world.players.get(i.uId)!
  const view = server.host.viewOf(player)
  const changes = async (): Promise<Reply> => (await client.request('u.c')).c
  await client.request('ac.a')

  expect(view.follow('Tower.getInfo', player.tower)).toEqual({ f: 0, mf: 0, t: 0 })
  // A block may be an object or a function; the function is worked out again for each comparison.
  view.follow('Guild.getInfo', () => ({ lv: player.i.lv, seat: player.tower.f }))
  player.tower.f = 2
  // The step to 2 came before the first answer after following began, so it belongs to the
  // starting point. Only the step to 3 is told.
  expect(await changes()).toBeUndefined()
  player.tower.f = 3
  expect(await changes()).toEqual({ 'Tower.getInfo': { '@s.f': 3 }, 'Guild.getInfo': { '@s.seat': 3 } })

  const report = vi.spyOn(console, 'error').mockReturnValue()
  // At floor 3 this block still works; at 5 it throws. The other two must be told all the same,
  // with one report of the error.
  view.follow('Broken.getInfo', () => {
    if (player.tower.f > 3) throw new Error('no such floor')
    return { f: player.tower.f }
  })
  player.tower.f = 5
  expect(await changes()).toEqual({ 'Tower.getInfo': { '@s.f': 5 }, 'Guild.getInfo': { '@s.seat': 5 } })
  expect(report).toHaveBeenCalledOnce()
  report.mockRestore()

  // A new start forgets the followed blocks, so the change to 4 is not told until somebody asks
  // for them again.
  await client.request('u.b')
  await client.request('ac.a')
  player.tower.f = 4
  expect(await changes()).toBeUndefined()
  await close()
})
