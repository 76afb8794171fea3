import { getCache } from '../../../framework/data/cache'
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import type { AnswerTo, CrossBoss } from '../../core/net/replies'
import { isReply, socketRequest } from '../../core/net/requests'
import { checkCondition } from '../../core/player/conditions'
import { getUserField } from '../../core/player/userField'
import { isOver } from '../../core/time/gameDay'
import type { TrialRow } from '../../shared/tables'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** The player awaits other bosses of that kind now. */
    boss_revive_select_change: true
  }
}

type Own = AnswerTo<'md.a'>['l'][string]

/**
 * A trial as the server has last told of it: its bosses, when the player may come back, and how many fight there now. Times
 * are server seconds.
 */
export interface BossRecord extends Pick<Own, 'ms' | 'cd' | 'onNum'> {
  /** Who has felled him last; of events the guild or player who holds him. */
  kill?: Own['kill']
  guild?: CrossBoss['guild']
  /** The group of servers or guilds for which he lies there. */
  gId?: CrossBoss['gId']
}

export type BossEntry = BossRecord['ms'][number]

/** What a kind of trial has of its own. */
export interface TrialKind {
  /** By which the server knows the reminders; in the tomb there are none, for nobody comes back. */
  reminders: 'dailyFb' | 'guildFb' | 'practice' | 'yumenPass' | 'heroLand' | 'tomb'
  table:
    | 'mission_daily'
    | 'faction_daily'
    | 'cross_experience'
    | 'yumen_pass_cross'
    | 'hero_land_cross'
    | 'tomb_forbidden_area'
    | 'cross_tomb_forbidden_area'
  /** With which the keys of its scenes begin. */
  scene: string
  /** The block that holds its records, by their rows. */
  block: string
  /** With which the names of its figures on the map begin; the slot counts where pictures belong to places. */
  figures: string
  slotPicture?: string
  /** Badges and lists follow what the player awaits. */
  tellsReminders?: true
}

export enum TrialState {
  dead = 1,
  alive = 2,
}

/** Players may come a second before the server's time. */
const EARLY = 1

/** Who returns some time after each defeat. It holds no record: what is asked of it follows from the latest one. */
export class TrialBoss {
  /** The player wants to hear of the return. */
  isSign = false

  constructor(
    readonly id: number,
    readonly kind: TrialKind,
  ) {}

  /** As it is now: rounds of events may bring rows of their own. */
  get c(): TrialRow {
    return getConfig(`${this.kind.table}_json`, this.id)!
  }

  get bossId(): number {
    return this.c.bossId!
  }

  get type(): number {
    return this.c.type
  }

  get bossType(): string {
    return this.kind.reminders
  }

  get name(): string {
    return this.monster?.name ?? ''
  }

  get monsterLv(): number {
    return this.monster?.lv ?? 1
  }

  get monsterIcon(): number {
    return this.monster?.icon ?? 0
  }

  /** The frame of its portrait. */
  get cShow(): number {
    return this.monster?.cShow ?? 0
  }

  private get monster() {
    return getConfig('monster_json', this.bossId)
  }

  iconRes(slot: number): string {
    const { figures, slotPicture } = this.kind
    return slotPicture ? `${slotPicture}${slot}_png` : `${figures}${this.monsterIcon}_png`
  }

  get mvRes(): string {
    return `${this.kind.figures}${this.monsterIcon}_ske_json`
  }

  get pData(): BossRecord | undefined {
    return getCache<BossRecord | undefined>(this.kind.block, `l.${this.id}`)
  }

  /** One of whom nothing is known yet stands there unhurt. */
  get p(): BossEntry {
    const known = this.pData?.ms.find(({ cId }) => cId === this.bossId)
    return known ?? { cId: this.bossId, hp: 100, maxHp: 100, nextTime: 0 }
  }

  get nextTime(): number {
    return (this.p.nextTime ?? 0) - EARLY
  }

  get cd(): number {
    return this.pData?.cd ?? 0
  }

  get kill(): string {
    const { kill, guild } = this.pData ?? {}
    return kill || guild || ''
  }

  get onNum(): number {
    return this.pData?.onNum ?? 0
  }

  get sceneId(): string {
    const { gId } = this.pData ?? {}
    return [this.kind.scene, this.id, ...(gId === undefined ? [] : [gId])].join('_')
  }

  get isBack(): boolean {
    return isOver(this.nextTime)
  }

  get state(): TrialState {
    return this.p.hp > 0 || this.isBack ? TrialState.alive : TrialState.dead
  }

  get isDie(): boolean {
    return this.state === TrialState.dead
  }

  /** Who has fallen long ago is whole again, also before the server says so. */
  get hpPercent(): number {
    if (this.isDie) return 0
    const { hp, maxHp } = this.p
    return hp && maxHp ? hp / maxHp : 1
  }

  /** For this player: whoever has grown too strong finds nobody. */
  isAlive(): boolean {
    return !this.isDie && !isLvOut(this.c)
  }

  isLock(showTip = false): boolean {
    return !checkCondition(this.c, showTip)
  }

  /** The player has fought there a moment ago. */
  cding(): boolean {
    return !isOver(this.cd)
  }

  /** What a view knows before the server tells it. */
  dataChange({ hp, maxHp, nextTime }: Partial<BossEntry>): void {
    Object.assign(this.p, { hp, maxHp }, nextTime !== undefined && { nextTime })
  }

  /** False when the server refused. */
  async changeRevive(isCheck: 0 | 1): Promise<boolean> {
    const { reminders: type, tellsReminders } = this.kind
    const reply = await socketRequest('u.sns', { type, bId: this.bossId, isCheck })
    if (!isReply(reply)) return false
    this.isSign = isCheck === 1
    if (tellsReminders) put('boss_revive_select_change', type)
    return true
  }
}

export const isLvOut = ({ lvLimit = Number.POSITIVE_INFINITY }: TrialRow): boolean =>
  getUserField('lv') > lvLimit
