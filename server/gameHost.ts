import { randomBytes } from 'node:crypto'
import { ServerClock } from './clock'
import { Faults } from './faults'
import { Fights } from './fight/fights'
import { RequestLog } from './requestLog'
import type { Game } from './routes/route'
import type { Settings } from './settings'
import { ClientView } from './socket/clientView'
import type { Connection } from './socket/connection'
import { Stays } from './socket/stays'
import { closedModules } from './world/modules'
import { type Player, passTime } from './world/player'
import { tellOfPlayer } from './world/presence'
import { wholly } from './world/tracked'
import { World } from './world/world'

/** How often the game goes on by itself, in milliseconds. */
const BEAT = 250

/** What all connections and services share: the world and who is in it. */
export class GameHost implements Game {
  readonly clock = new ServerClock()
  readonly world = new World(this.clock)
  readonly faults = new Faults()
  readonly log: RequestLog
  readonly stays = new Stays()
  readonly fights = new Fights(this.world, this.clock, {
    push: (uId, type, data) => this.stays.push(uId, type, data),
    changes: () => this.tellOthers(),
  })
  /** Tokens that let a player enter a cross server. */
  readonly crossTokens = new Map<string, Player>()
  private readonly tokens = new WeakMap<Player, string>()
  private readonly beat: NodeJS.Timeout
  private readonly present = new Map<number, Connection>()
  private readonly views = new WeakMap<Player, ClientView>()
  /** Players whose data was written since they were told of it. */
  private readonly untold = new Set<number>()
  /** What the action under way has to say. */
  private outbox: (() => void)[] | undefined

  /** Settles when all that has happened so far outlives a crash. In memory nothing does. */
  keep: () => Promise<void> = async () => {}

  constructor(readonly settings: Settings) {
    this.world.residents = settings.residents
    this.log = new RequestLog(settings.testing)
    this.stays.onLost = (uId) => this.fights.lost(uId)
    this.beat = setInterval(() => this.goOn(), BEAT)
    this.beat.unref()
  }

  /** Everything happens that is due by now. */
  goOn(): void {
    if (this.world.agenda.run(this)) this.tellOthers()
    this.fights.step()
  }

  /** A new day begins for the world before it does for anybody in it: else what was had today could be had again. */
  passTime(player: Player): void {
    this.world.agenda.run(this)
    passTime(player, this.clock.seconds)
  }

  close(): void {
    clearInterval(this.beat)
  }

  /** One live session per role: the older one is sent away. */
  arrive(connection: Connection): void {
    const player = connection.player!
    const { uId } = player.i
    const former = this.present.get(uId)
    if (former && former !== connection) former.dismiss('您的账号在别处登录')
    this.present.set(uId, connection)
    this.world.online.add(uId)
    player.i.moduleOff = closedModules(player)
    // Also when nobody noticed that the last connection broke: what his client knew of the others is out of date.
    tellOfPlayer(this, player, true)
  }

  /**
   * Bad networks deliver an entry long after its client has given it up and come in by another connection: it must not
   * send him away.
   */
  hasNewer(player: Player, connection: Connection): boolean {
    return (this.present.get(player.i.uId)?.no ?? 0) > connection.no
  }

  leave(connection: Connection): void {
    this.stays.lose(connection)
    const { player } = connection
    if (!player || !this.isPresent(connection)) return
    const { uId } = player.i
    this.present.delete(uId)
    this.world.online.delete(uId)
    player.lastPlay = this.clock.seconds
    tellOfPlayer(this, player, false)
    this.tellOthers()
  }

  /** Whether this is the connection by which its player is in the game. */
  isPresent(connection: Connection): boolean {
    return this.present.get(connection.player?.i.uId ?? 0) === connection
  }

  viewOf(player: Player): ClientView {
    let view = this.views.get(player)
    if (!view) {
      view = new ClientView(this.world, player, () => this.untold.add(player.i.uId))
      this.views.set(player, view)
    }
    return view
  }

  /** Does all of it or, when it fails, nothing. What it says to players goes out when it is done. */
  act<T>(action: () => T): T {
    if (this.outbox) return action()
    const outbox: (() => void)[] = []
    this.outbox = outbox
    let result: T
    try {
      result = wholly(action)
    } finally {
      this.outbox = undefined
    }
    for (const send of outbox) send()
    return result
  }

  /** Sends now, or when the action under way has come to its end. */
  say(send: () => void): void {
    if (this.outbox) this.outbox.push(send)
    else send()
  }

  readonly push = (uId: number, type: string, data: object, envelope?: object): void => {
    this.present.get(uId)?.sendSurely(type, data, envelope)
  }

  pushAll(type: string, data: object, envelope?: object): void {
    for (const connection of this.present.values()) connection.send(type, data, envelope)
  }

  /** Tells a player what is new. Within an action nothing is new yet. */
  tell(uId: number): void {
    if (this.outbox) return
    this.untold.delete(uId)
    this.present.get(uId)?.sendChanges()
  }

  /** Whatever was written, by one player's request or from outside the game, reaches everybody whom it concerns. */
  tellOthers(): void {
    for (const uId of [...this.untold]) this.tell(uId)
  }

  /** The same one each time: lists of servers bring it along with every look. */
  crossToken(player: Player): string {
    const known = this.tokens.get(player)
    if (known) return known
    const token = randomBytes(8).toString('hex')
    this.tokens.set(player, token)
    this.crossTokens.set(token, player)
    return token
  }
}
