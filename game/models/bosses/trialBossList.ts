import { cache, getCache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import type { AnswerTo } from '../../core/net/replies'
import { isReply, keepBlock, socketRequest } from '../../core/net/requests'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import type { TrialRow } from '../../shared/tables'
import { askFor } from '../askFor'
import { type BossRecord, TrialBoss, type TrialKind } from './trialBoss'

type ListRoute = 'md.a' | 'lge.a' | 'cr.a'

export type Question<Route extends ListRoute> = [route: Route, p: Record<string, unknown>]

/** The bosses of one kind of trial, with the reminders that the player has set. Views ask for their records. */
export abstract class TrialBossList<Route extends ListRoute> {
  private models: TrialBoss[] | null = null
  private hasReminders = false

  constructor(readonly kind: TrialKind) {
    onSessionEnd(() => this.forget())
  }

  /** Asks the server for these bosses, or for all. */
  protected abstract question(ids: number[]): Question<Route>

  protected recordsOf({ l }: AnswerTo<ListRoute>): Record<string, BossRecord> {
    return l as Record<string, BossRecord>
  }

  /** What else of an answer is kept. */
  protected keep(_reply: AnswerTo<Route>): object {
    return {}
  }

  /** A block of its own that comes with the bosses. */
  protected keepPart(key: string, part: (reply: AnswerTo<Route>) => unknown, reply: AnswerTo<Route>): void {
    keepBlock(key, part(reply), ...this.question([]), part)
  }

  getList(): TrialBoss[] {
    this.models ??= Object.values(getConfig(`${this.kind.table}_json`) ?? {})
      .filter((row) => row.bossId && this.has(row))
      .map((row) => new TrialBoss(row.id, this.kind))
    return this.models
  }

  getModel(id: number): TrialBoss | undefined {
    return this.getList().find((boss) => boss.id === id)
  }

  /** 聚义大会-剑魔(60级) */
  getTitle(bossId: number): string {
    const place = this.getList().find((boss) => boss.bossId === bossId)?.c.name ?? ''
    const { name = '', lv = 1 } = getConfig('monster_json', bossId) ?? {}
    return `${tr(place)}-${tr(name)}(${tr('main@lv', { lv })})`
  }

  /** False when the server refused: nothing has changed then. */
  async req(ids: number[] = []): Promise<boolean> {
    const reply = await askFor<Route>(...this.question(ids))
    if (!reply) return false
    const l = { ...getCache<object | undefined>(this.kind.block, 'l'), ...this.recordsOf(reply) }
    cache.set(this.kind.block, { l, ...this.keep(reply) })
    return true
  }

  /** Whose return the player awaits; asked once, later changes are known. */
  async getRevive(): Promise<boolean> {
    if (this.hasReminders) return true
    const reply = await socketRequest('u.gns', { type: this.kind.reminders })
    if (!isReply(reply)) return false
    const awaited = new Set(reply.l.map(Number))
    for (const boss of this.getList()) boss.isSign = awaited.has(boss.bossId)
    this.hasReminders = true
    if (this.kind.tellsReminders) put('boss_revive_select_change', this.kind.reminders)
    return true
  }

  protected has(_row: TrialRow): boolean {
    return true
  }

  protected forget(): void {
    this.models = null
    this.hasReminders = false
  }
}
