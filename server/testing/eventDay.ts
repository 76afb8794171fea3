import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { control } from '../control'
import type { Player } from '../world/player'
import { BareClient, type Reply } from './bareClient'
import { passTime, startTestServer, type TestServer } from './index'

/** In the week that begins on 4 January 2027, a Monday, by the clocks of players. */
export const timeOf = (day: number, hour: number): number => Date.UTC(2027, 0, 3 + day, hour - 8)

/** A game that goes by its calendar and the test's clock, and may start anew in the middle of an event. */
export class EventDay {
  game!: TestServer
  client!: BareClient
  player!: Player
  private folder?: string

  /** Again, with all that was kept of the game before. */
  async start(now: number, residents = 4): Promise<void> {
    await this.game?.close()
    this.folder ??= await mkdtemp(join(tmpdir(), 'event-'))
    this.game = await startTestServer({ residents, stateFile: join(this.folder, 'state.json') })
    this.game.server.clock.set({ now, speed: 0 })
    control(this.game.server, { calendar: true })
    await this.connect()
    this.player = this.game.server.world.players.get((await this.client.request('u.b')).i.uId)!
  }

  async connect(): Promise<void> {
    this.client = await BareClient.enter(this.game.url, 'hero')
  }

  /** A connection that breaks, and the next one. */
  async reconnect(): Promise<void> {
    const { client } = this
    control(this.game.server, { dropSockets: true })
    await client.closed()
    await this.connect()
  }

  /** At a server that several share, which has its own connection. */
  async enterCross({ l, t }: Reply, id: number): Promise<BareClient> {
    const cross = await BareClient.open(`ws://${l[id].h}/${l[id].p}`)
    await cross.request('ctr.enter', { token: t, ver: '1.1.5', locate: 'zh_cn' })
    return cross
  }

  pass(minutes: number): void {
    control(this.game.server, { clock: { advance: minutes * 60_000 } })
    this.game.server.host.goOn()
  }

  /** The same with everything that fights do meanwhile. */
  fight(seconds: number): void {
    passTime(this.game, seconds)
  }

  async close(): Promise<void> {
    await this.game.close()
    await rm(this.folder!, { recursive: true })
  }
}
