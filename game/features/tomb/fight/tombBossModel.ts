/*
 * Lets a find of the tomb be handled like the other trial bosses. The health is not kept here:
 * entry, state and record are built anew from what TombData holds under the find's id, and
 * dataChange writes back into that same record.
 */
import { getConfig } from '../../../../framework/data/tables'
import { type BossEntry, type BossRecord, TrialBoss, TrialState } from '../../../models/bosses/trialBoss'
import type { TombEvent } from '../../../shared/tomb'
import { TombData } from '../data/tombData'

/** Somebody who was found in the tomb. Once he has fallen he never comes back. */
export class TombBossModel extends TrialBoss {
  constructor(private readonly event: Pick<TombEvent, 'id' | 'cId'>) {
    const table = TombData.i.isCross() ? 'cross_tomb_forbidden_area' : 'tomb_forbidden_area'
    super(event.cId, { reminders: 'tomb', table, scene: 'tombBoss', block: '', figures: 'dailyboss_npc_' })
  }

  get maxHp(): number {
    return getConfig('monster_json', this.bossId)?.hp ?? 0
  }

  /**
   * Until a record has come this is undefined, while p already answers with 0 health, so the state
   * reads as dead until then.
   */
  override get pData(): BossRecord | undefined {
    const info = TombData.i.getBoss(this.event.id)
    return info && { ...info, ms: [this.entry(info.hp ?? 0)] }
  }

  override get p(): BossEntry {
    return this.entry(TombData.i.getBoss(this.event.id)?.hp ?? 0)
  }

  private entry(hp: number): BossEntry {
    return { cId: this.bossId, hp, maxHp: this.maxHp, nextTime: 0 }
  }

  override get nextTime(): number {
    return 0
  }

  override get state(): TrialState {
    return this.p.hp > 0 ? TrialState.alive : TrialState.dead
  }

  override get sceneId(): string {
    return `tombBoss_${this.event.id}_${this.event.cId}`
  }

  override dataChange({ hp, cd }: { hp?: number; cd?: number }): void {
    const info = TombData.i.getBoss(this.event.id)
    // Without a cd in the change the stored one stays, since Object.assign passes over the false.
    if (info) Object.assign(info, { hp }, cd !== undefined && { cd })
  }
}
