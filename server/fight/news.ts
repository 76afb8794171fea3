import {
  type FightAnger,
  type FightLog,
  type FightRole,
  FightPushType as Type,
} from '../../game/shared/fight'
import type { Fighter } from './place'

export type PushType = (typeof Type)[keyof typeof Type] | 'push.chat'

/** Who is there, then the blows, then what they led to; results last, since they take the screen. */
const order: readonly PushType[] = [
  Type.role,
  Type.logs,
  Type.player,
  Type.appear,
  Type.monster,
  Type.several,
  Type.dropped,
  Type.timer,
  Type.anger,
  Type.notice,
  Type.bounty,
  Type.lock,
  Type.over,
  'push.chat',
]

export interface Piece {
  type: PushType
  data: object
  to?: Fighter
  except?: Fighter
}

/** What happened in a scene since its players were last told. */
export class News {
  readonly logs: FightLog[] = []
  private readonly pieces: Piece[] = []
  /** What of a blow only one player is told: what he won, what of his wore out. */
  private readonly own = new Map<Fighter, Map<FightLog, Partial<FightLog>>>()
  private readonly changed = new Map<number, Partial<FightRole>>()
  private readonly anger = new Map<number, FightAnger>()
  private readonly dropped: number[] = []

  get isEmpty(): boolean {
    const { logs, pieces, changed, anger, dropped } = this
    return !logs.length && !pieces.length && !changed.size && !anger.size && !dropped.length
  }

  /** To everybody, to one, or to all but one. */
  add(type: PushType, data: object, whom: Pick<Piece, 'to' | 'except'> = {}): void {
    this.pieces.push({ type, data, ...whom })
  }

  /** Joins the blow in this player's copy. */
  addOwn(to: Fighter, log: FightLog, fields: Partial<FightLog>): void {
    const logs = this.own.get(to) ?? new Map<FightLog, Partial<FightLog>>()
    this.own.set(to, logs.set(log, { ...logs.get(log), ...fields }))
  }

  /** Changes that clients show together, with one new order of the heads. */
  change(id: number, fields: Partial<FightRole>): void {
    this.changed.set(id, { ...this.changed.get(id), ...fields })
  }

  /** The beginning of a skill says more than the power alone. */
  power(id: number, anger: FightAnger): void {
    if (anger.id || !this.anger.get(id)?.id) this.anger.set(id, anger)
  }

  drop(id: number): void {
    this.dropped.push(id)
  }

  logsFor(to: Fighter): FightLog[] {
    const own = this.own.get(to)
    return own ? this.logs.map((log) => ({ ...log, ...own.get(log) })) : this.logs
  }

  /** In the order in which clients can follow; a piece of type `logs` marks the place of the blows. */
  inOrder(): Piece[] {
    const pieces = [...this.pieces]
    if (this.logs.length) pieces.push({ type: Type.logs, data: {} })
    const role = [...this.changed].map(([id, fields]) => ({ id, ...fields }))
    if (role.length) pieces.push({ type: Type.several, data: { change: { role } } })
    if (this.anger.size) pieces.push({ type: Type.anger, data: Object.fromEntries(this.anger) })
    if (this.dropped.length) pieces.push({ type: Type.dropped, data: this.dropped })
    return pieces.sort((a, b) => order.indexOf(a.type) - order.indexOf(b.type))
  }
}
