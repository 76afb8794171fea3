import type { Role } from '../../game/shared/guild/roles'
import { enterGuild, foundGuild, type Guild, guildNamed, guildOf, leaveGuild } from '../features/guilds'
import { areaOf } from '../world/areas'
import type { Player } from '../world/player'
import { startTestServer, type TestServer } from '.'
import { BareClient, type Reply } from './bareClient'

/** Somebody who asks for things of guilds as his client does. */
export interface Fellow {
  client: BareClient
  player: Player
  uId: number
  ask(route: string, params?: object): Promise<Reply>
  /** What he was told, of one kind. */
  heard(type: string): Reply[]
  /** From here on he has heard nothing. */
  forget(): Promise<void>
}

/** A game with a few players, who stand in guilds as a test wants it. */
export class GuildTest {
  private constructor(readonly test: TestServer) {}

  static async start(): Promise<GuildTest> {
    const test = await startTestServer({ residents: 0 })
    test.server.clock.set({ now: Date.UTC(2027, 0, 4, 4), speed: 0 })
    return new GuildTest(test)
  }

  get server() {
    return this.test.server
  }

  async enter(name: string): Promise<Fellow> {
    const client = await BareClient.enter(this.test.url, name)
    const { i } = await client.request('u.b')
    await client.request('ac.a')
    return {
      client,
      player: this.server.world.players.get(i.uId)!,
      uId: i.uId,
      ask: (route, params) => client.request(route, params),
      heard: (type) => client.pushes.filter(({ t }) => t === type).map(({ d }) => d),
      async forget() {
        // All that is on its way comes before the answer.
        await client.request('u.c')
        client.pushes.length = 0
      },
    }
  }

  /** Nobody has a guild, and all may join one. */
  clear(): void {
    const { world } = this.server
    for (const player of world.players.values()) {
      leaveGuild(world, player)
      Object.assign(player.i, { lv: 22, gc: 300, guildTime: 0 })
    }
    areaOf(world, 1).guilds = {}
  }

  /** From here on the guild of that name has these members and no others. */
  gather(name: string, members: [Fellow, Role][]): Guild {
    const { world, host } = this.server
    for (const [{ player }] of members) leaveGuild(world, player)
    const guild = guildNamed(world, 1, name) ?? foundGuild(world, 1, name)
    for (const [{ player }, role] of members) host.act(() => enterGuild(host, guild, player, role))
    return guild
  }

  guildOf = ({ player }: Fellow): Guild | undefined => guildOf(this.server.world, player)

  close(): Promise<void> {
    return this.test.close()
  }
}
