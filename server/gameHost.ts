import { randomBytes } from 'node:crypto'
import { ServerClock } from './clock'
import { Faults } from './faults'
import { RequestLog } from './requestLog'
import type { Settings } from './settings'
import { ClientView } from './socket/clientView'
import type { Connection } from './socket/connection'
import type { Player } from './world/player'
import { World } from './world/world'

/** What all connections and services share: the world and who is in it. */
export class GameHost {
  readonly clock = new ServerClock()
  readonly world = new World(this.clock)
  readonly faults = new Faults()
  readonly log = new RequestLog()
  /** Tokens that let a player enter a cross server. */
  readonly crossTokens = new Map<string, Player>()
  private readonly present = new Map<number, Connection>()
  private readonly views = new WeakMap<Player, ClientView>()

  constructor(readonly settings: Settings) {
    this.world.residents = settings.residents
  }

  /** One live session per role: the older one is sent away. */
  arrive(connection: Connection): void {
    const { uId } = connection.player!.i
    const former = this.present.get(uId)
    if (former && former !== connection) former.dismiss('您的账号在别处登录')
    this.present.set(uId, connection)
    this.world.online.add(uId)
  }

  leave(connection: Connection): void {
    const uId = connection.player?.i.uId
    if (uId === undefined || this.present.get(uId) !== connection) return
    this.present.delete(uId)
    this.world.online.delete(uId)
  }

  viewOf(player: Player): ClientView {
    let view = this.views.get(player)
    if (!view) this.views.set(player, (view = new ClientView(this.world, player)))
    return view
  }

  push(uId: number, type: string, data: object, envelope?: object): void {
    this.present.get(uId)?.send(type, data, envelope)
  }

  pushAll(type: string, data: object, envelope?: object): void {
    for (const connection of this.present.values()) connection.send(type, data, envelope)
  }

  /** Changes by one player's request, or from outside the game, reach everybody they concern. */
  tellOthers(except?: Connection): void {
    for (const connection of this.present.values()) if (connection !== except) connection.sendChanges()
  }

  crossToken(player: Player): string {
    const token = randomBytes(8).toString('hex')
    this.crossTokens.set(token, player)
    return token
  }
}
