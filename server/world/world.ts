import { playerName } from '../../game/shared/names'
import type { ActivityRecord } from '../../game/shared/userRecord'
import type { ServerClock } from '../clock'
import { begin, beginAnew, mayHaveLost, type NewRoleKind } from '../features/birth'
import { type Notice, startNotices } from '../features/notices'
import { type Delivery, type Order, Orders } from '../features/purchases'
import { type Account, Accounts, type LoginSession } from './accounts'
import { Agenda, type Entry } from './agenda'
import { type Area, type AreaState, startAreas } from './areas'
import type { Activities } from './blocks'
import { newPlayer, type Player } from './player'
import { type Person, Restoration } from './restoration'
import '../features/residents'
import { TrackedMap, TrackedSet, tracked } from './tracked'

/** What is kept over a restart of the server. */
export interface WorldState {
  accounts: Account[]
  sessions: LoginSession[]
  players: Player[]
  areas?: [sId: number, state: AreaState][]
  agenda?: readonly Entry[]
  /** Purchases whose money is still to come. */
  orders?: [id: string, order: Order][]
  delivered?: [id: string, delivery: Delivery][]
  /** All players, shortly: whose record is damaged is known by it. */
  people?: Person[]
  /** Experience of patrons for each yuan; it once was ten. */
  vipExpOfYuan?: number
}

const FIRST_PLAYER = 100001

/** The one model of the game that all handlers read and change. */
export class World {
  readonly accounts: Accounts
  readonly players = new TrackedMap<number, Player>()
  /** Players with an open session. */
  readonly online = new TrackedSet<number>()
  /** Where everybody is who is in a scene, residents too. */
  readonly scenes = tracked<Record<string, string>>({})
  readonly areas: Area[] = startAreas()
  readonly areaStates = new TrackedMap<number, AreaState>()
  readonly agenda = new Agenda()
  /** How many players of the game's own live in each area. */
  residents = 8
  readonly activities: Activities
  /** Rounds and wars come by the calendar; where it stands still, tests say what there is. */
  followsCalendar = false
  /** Residents speak to players and come to their guilds by themselves. */
  isTalkative = false
  readonly orders = new Orders()
  /** What tests put into the schedule of events. */
  schedule: Record<string, unknown> = {}
  /** Announcements of the login centre. */
  notices: Notice[] = startNotices()
  /** Announcements inside the game. */
  gameNotices: { title: string; content: string }[] = []

  constructor(readonly clock: ServerClock) {
    this.accounts = new Accounts(() => clock.seconds)
    // A client may still have the list of a server that has ended: no later one may have its number.
    this.activities = tracked({ list: [], version: clock.seconds, configs: {} })
  }

  rolesOf(account: Account): Player[] {
    const roles = [...this.players.values()].filter((player) => player.account === account.id)
    return roles.sort((a, b) => b.lastPlay - a.lastPlay)
  }

  /** The account's role in an area, made on its first visit. */
  enter(account: Account, sId: number, kind: NewRoleKind = 'complete'): Player {
    let player = this.rolesOf(account).find((role) => role.i.sId === sId)
    if (!player) {
      const hasLost = mayHaveLost(this, account)
      player = this.addPlayer(account.id, sId, account.gm)
      if (hasLost) player.lost = 'untold'
      else begin(player, kind)
    }
    if (player.lost) beginAnew(player, kind)
    this.accounts.settle(account)
    player.lastPlay = this.clock.seconds
    return player
  }

  addPlayer(account: string, sId: number, gm = false): Player {
    const uId = Math.max(FIRST_PLAYER - 1, ...this.players.keys()) + 1
    const sex = uId % 2 ? 1 : 2
    const name = playerName((uId - FIRST_PLAYER) >> 1, sex)
    this.players.set(uId, newPlayer({ account, uId, sId, name, sex, gm, now: this.clock.seconds }))
    return this.players.get(uId)!
  }

  /** Changes the running activities; clients fetch the list when they see its new version. */
  setActivities(list: ActivityRecord[], configs = this.activities.configs): void {
    const version = Math.max(this.activities.version + 1, this.clock.seconds)
    Object.assign(this.activities, { list, configs, version })
    this.agenda.cancel('roundTurns', () => true)
    for (const { start, end } of list) for (const time of [start, end]) this.agenda.at(time, 'roundTurns', {})
  }

  /** Heroes come last: of a file that was cut off, all that they share is left. */
  state(): WorldState {
    return {
      accounts: [...this.accounts.all.values()],
      sessions: [...this.accounts.sessions.values()],
      orders: [...this.orders.open],
      delivered: [...this.orders.delivered],
      agenda: this.agenda.entries,
      areas: [...this.areaStates],
      players: [...this.players.values()],
      vipExpOfYuan: 1,
    }
  }

  /** Brings a world back that is known to be whole. */
  restore(state: WorldState): void {
    const restoration = new Restoration()
    const [fault] = restoration.addAll(state)
    if (fault) throw fault
    restoration.putInto(this)
  }
}
