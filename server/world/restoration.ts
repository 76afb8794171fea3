import { allIsLost } from '../features/birth'
import { agreeOnMembers } from '../features/guilds'
import type { Delivery, Order } from '../features/purchases'
import type { Account, LoginSession } from './accounts'
import type { Entry } from './agenda'
import { type AreaState, restoredArea } from './areas'
import { useKeepsakes } from './holdings'
import { newPlayer, type Player, upToDate } from './player'
import type { World, WorldState } from './world'

/** Who somebody is, known even where his record is damaged. */
export interface Person {
  uId: number
  account: string
  sId: number
  name: string
  sex: number
}

export const personOf = ({ account, i }: Player): Person => ({
  uId: i.uId,
  account,
  sId: i.sId,
  name: i.uNa,
  sex: i.sex,
})

/** What is read from a saved game, by the names under which it lies there. */
const kinds = ['people', 'accounts', 'sessions', 'orders', 'delivered', 'agenda', 'areas', 'players'] as const
type Kind = (typeof kinds)[number]
/** Once there, always there. */
const lasting = new Set<string>(['people', 'accounts', 'areas', 'players'] satisfies Kind[])

/**
 * A saved game on its way into the world, which has nothing of it before all is read. A record that is damaged, or that
 * this game fails to bring up to date, costs nobody else his.
 */
export class Restoration {
  private readonly people = new Map<number, Person>()
  private readonly accounts = new Map<string, Account>()
  private readonly sessions = new Map<string, LoginSession>()
  private readonly orders = new Map<string, Order>()
  private readonly delivered = new Map<string, Delivery>()
  private readonly agenda: Entry[] = []
  private readonly areas = new Map<number, AreaState>()
  private readonly players = new Map<number, Player>()
  /** Experience of patrons for each yuan; it once was ten. */
  vipExpOfYuan = 1

  /** How each kind of record is read. It throws at what is damaged. */
  private readonly readers: Record<Kind, (record: any) => void> = {
    people: (person: Person) => put(this.people, person.uId, known(person)),
    accounts: (account: Account) => put(this.accounts, account.id, provable(account)),
    sessions: (session: LoginSession) => put(this.sessions, session.digest, session),
    orders: ([id, order]: [string, Order]) => put(this.orders, id, order),
    delivered: ([id, delivery]: [string, Delivery]) => put(this.delivered, id, delivery),
    agenda: (entry: Entry) => entry.kind && this.agenda.push(entry),
    areas: ([sId, area]: [number, AreaState]) => put(this.areas, sId, restoredArea(area)),
    players: (saved: Player) => this.readPlayer(saved),
  }

  /** Kinds of which a damaged game has had anything. */
  private known: Set<string> | undefined
  private readonly read = new Set<string>()

  /** Takes a record in, unless there is one in its place already. */
  add(kind: string, record: unknown): void {
    if (!Object.hasOwn(this.readers, kind)) return
    if (this.known?.has(kind) && !lasting.has(kind)) return
    this.readers[kind as Kind](record)
    this.read.add(kind)
  }

  /**
   * From here on come records of an older save, in place of those that were damaged. What comes and goes all the time, as
   * orders do, is taken from there only where nothing of it was left.
   */
  beginMending(): void {
    this.known = new Set(this.read)
  }

  /** All records of a state, and what is wrong with some of them. */
  addAll(state: WorldState): unknown[] {
    this.vipExpOfYuan = state.vipExpOfYuan ?? 10
    const faults: unknown[] = []
    for (const kind of kinds)
      for (const record of state[kind] ?? [])
        try {
          this.add(kind, record)
        } catch (error) {
          faults.push(error)
        }
    return faults
  }

  /** Whoever is known and has no record any more keeps his place among the others, and is told when he comes. */
  putInto(world: World): Person[] {
    const lost = [...this.people.values()].filter(({ uId }) => !this.players.has(uId))
    const now = world.clock.seconds
    for (const person of lost) {
      const standIn = newPlayer({ ...person, gm: false, now })
      standIn.lost = 'untold'
      this.players.set(person.uId, standIn)
    }
    world.agenda.restore(this.agenda)
    for (const [id, account] of this.accounts) world.accounts.all.set(id, account)
    for (const [digest, session] of this.sessions) world.accounts.sessions.set(digest, session)
    for (const [id, order] of this.orders) world.orders.open.set(id, order)
    for (const [id, delivery] of this.delivered) world.orders.delivered.set(id, delivery)
    for (const [sId, area] of this.areas) world.areaStates.set(sId, area)
    for (const [uId, player] of this.players) world.players.set(uId, player)
    agreeOnMembers(world)
    if (this.known && !this.accounts.size) allIsLost(world)
    return lost
  }

  private readPlayer(saved: Player): void {
    const person = known(personOf(saved))
    const { uId } = person
    if (this.players.has(uId)) return
    if (!this.people.has(uId)) this.people.set(uId, person)
    const player = upToDate(saved)
    player.i.vipExp /= this.vipExpOfYuan
    useKeepsakes(player)
    put(this.players, uId, player)
  }
}

/** Somebody of whom nobody could say who he is would be lost without a word. */
function known(person: Person): Person {
  const { uId, sId, account, name } = person
  if (typeof uId === 'number' && typeof sId === 'number' && typeof account === 'string' && name) return person
  throw new Error(`somebody has no name or account: ${JSON.stringify(person)}`)
}

/** One whose password cannot be proven would lock its player out. */
function provable(account: Account): Account {
  const { id, salt, passwordHash } = account
  if (typeof id === 'string' && typeof salt === typeof passwordHash && /^(\w{64})?$/.test(passwordHash ?? ''))
    return account
  throw new Error(`the account ${id} is damaged`)
}

function put<K extends string | number, V>(records: Map<K, V>, key: K, record: V): void {
  if (key === undefined || typeof record !== 'object' || !record) throw new Error('a record is damaged')
  if (!records.has(key)) records.set(key, record)
}
