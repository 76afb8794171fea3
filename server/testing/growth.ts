import type { UserRecord } from '../../game/shared/userRecord'
import { control } from '../control'
import { owned } from '../world/holdings'
import type { Player } from '../world/player'
import { startTestServer, type TestServer } from '.'
import { BareClient, type Reply } from './bareClient'

/** One player and what makes him stronger, asked for as his client does. */
export class GrowthTest {
  constructor(
    readonly test: TestServer,
    readonly player: Player,
    private client: BareClient,
  ) {}

  ask(route: string, params: object = {}): Promise<Reply> {
    return this.client.request(route, params)
  }

  /** The server does what it is asked for, but the connection breaks under its answer; the player comes back. */
  async loseAnswer(route: string, params: object = {}): Promise<void> {
    control(this.test.server, { faults: [{ on: route, kind: 'drop', times: 1 }] })
    void this.ask(route, params)
    await this.client.closed()
    await this.comeBack()
  }

  /** Also where another client has taken the player's place. */
  async comeBack(): Promise<void> {
    this.client = await enter(this.test)
  }

  /** Has so many of a thing from now on. */
  have(cId: number, num: number): void {
    const items: [number, number][] = [[cId, num - owned(this.player, cId)]]
    control(this.test.server, { player: { uId: this.player.i.uId, items } })
  }

  owned(itemId: number): number {
    return owned(this.player, itemId)
  }

  /** What is usual at a level, but for some of it. */
  grow(level: number, set: Partial<UserRecord> = {}): void {
    control(this.test.server, { player: { uId: this.player.i.uId, grow: level, set } })
  }

  close(): Promise<void> {
    return this.test.close()
  }
}

export async function enterGame(residents = 0): Promise<GrowthTest> {
  const test = await startTestServer({ residents })
  test.server.clock.set({ speed: 0 })
  return playIn(test)
}

export async function playIn(test: TestServer): Promise<GrowthTest> {
  const client = await enter(test)
  const { i } = await client.request('u.b')
  return new GrowthTest(test, test.server.world.players.get(i.uId)!, client)
}

export const ACCOUNT = 'hero'

const enter = ({ url }: TestServer) => BareClient.enter(url, ACCOUNT)
