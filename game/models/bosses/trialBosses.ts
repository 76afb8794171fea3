import { getCache } from '../../../framework/data/cache'
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { isReply, socketRequest } from '../../core/net/requests'
import { checkCondition } from '../../core/player/conditions'
import { getUserField } from '../../core/player/userField'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { isOver } from '../../core/time/gameDay'
import type { TrialRow } from '../../shared/tables'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** The player awaits other bosses of that kind now. */
    boss_revive_select_change: true
  }
}

interface BossRecord {
  ms: { cId: number; nextTime?: number }[]
}

/** Who returns some time after each defeat. */
export class TrialBoss {
  /** The player wants to hear of the return. */
  isSign = false

  constructor(
    readonly c: TrialRow,
    private readonly block: string,
    /** By which the server knows it, in its records and for reminders. */
    readonly key: number,
  ) {}

  /** Players may come a second before the server's time. */
  get nextTime(): number {
    const records = getCache<BossRecord | undefined>(this.block, `l.${this.c.id}`)?.ms
    return (records?.find(({ cId }) => cId === this.key)?.nextTime ?? 0) - 1
  }

  get isBack(): boolean {
    return isOver(this.nextTime)
  }

  isLock(showTip = false): boolean {
    return !checkCondition(this.c, showTip)
  }
}

/** The bosses of one kind of trial, with the reminders that the player has set. */
abstract class TrialBossList {
  private models: TrialBoss[] | null = null

  constructor(
    private readonly kind: 'dailyFb' | 'guildFb',
    private readonly table: string,
    private readonly block: string,
  ) {
    onSessionEnd(() => {
      this.models = null
    })
  }

  protected abstract keyOf(row: TrialRow): number

  getList(): TrialBoss[] {
    this.models ??= Object.values(getConfig<Record<string, TrialRow> | null>(this.table) ?? {}).map(
      (row) => new TrialBoss(row, this.block, this.keyOf(row)),
    )
    return this.models
  }

  getModel(id: number): TrialBoss | undefined {
    return this.getList().find(({ c }) => c.id === id)
  }

  /** False when the server refused. */
  async changeRevive(key: number, isCheck: 0 | 1): Promise<boolean> {
    const reply = await socketRequest('u.sns', { type: this.kind, bId: key, isCheck })
    if (!isReply(reply)) return false
    const boss = this.getList().find((each) => each.key === key)
    if (boss) boss.isSign = isCheck === 1
    put('boss_revive_select_change', this.kind)
    return true
  }
}

export class DailyBossList extends TrialBossList {
  static get i(): DailyBossList {
    return singleton(DailyBossList)
  }

  constructor() {
    super('dailyFb', 'mission_daily_json', 'DailyBoss.getList')
  }

  getListByType(type: number): TrialBoss[] {
    return this.getList().filter(({ c }) => c.type === type)
  }

  protected keyOf({ id }: TrialRow): number {
    return id
  }
}

export class GuildBossList extends TrialBossList {
  static get i(): GuildBossList {
    return singleton(GuildBossList)
  }

  constructor() {
    super('guildFb', 'faction_daily_json', 'GuildBoss.getList')
  }

  protected keyOf({ bossId = 0 }: TrialRow): number {
    return bossId
  }
}

/** The player has grown too strong for it. */
export const isDailyBossLvOut = ({ lvLimit }: TrialRow): boolean =>
  lvLimit !== undefined && getUserField('lv') > lvLimit
