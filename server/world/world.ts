import { playerName } from '../../game/shared/names'
import type { ActivityRecord } from '../../game/shared/userRecord'
import type { ServerClock } from '../clock'
import { begin, type NewRoleKind } from '../features/birth'
import { type Notice, startNotices } from '../features/notices'
import { type Order, Orders } from '../features/purchases'
import { type Account, Accounts, type LoginSession } from './accounts'
import { Agenda, type Entry } from './agenda'
import { type Area, type AreaState, restoredArea, startAreas } from './areas'
import type { Activities } from './blocks'
import { useKeepsakes } from './holdings'
import { newPlayer, type Player, upToDate } from './player'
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
      player = this.addPlayer(account.id, sId, account.gm)
      begin(player, kind)
    }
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

  state(): WorldState {
    return {
      accounts: [...this.accounts.all.values()],
      sessions: [...this.accounts.sessions.values()],
      players: [...this.players.values()],
      areas: [...this.areaStates],
      agenda: this.agenda.entries,
      orders: [...this.orders.open],
      vipExpOfYuan: 1,
    }
  }

  restore(state: WorldState): void {
    for (const account of state.accounts) this.accounts.all.set(account.id, account)
    for (const session of state.sessions) this.accounts.sessions.set(session.digest, session)
    const { vipExpOfYuan = 10 } = state
    for (const saved of state.players) {
      const player = upToDate(saved)
      player.i.vipExp /= vipExpOfYuan
      useKeepsakes(player)
      this.players.set(player.i.uId, player)
    }
    for (const [sId, kept] of state.areas ?? []) this.areaStates.set(sId, restoredArea(kept))
    this.agenda.restore(state.agenda ?? [])
    for (const [id, order] of state.orders ?? []) this.orders.open.set(id, order)
  }
}
