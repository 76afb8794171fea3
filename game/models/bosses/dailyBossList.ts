import { getCache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { singleton } from '../../../framework/runtime/singleton'
import type { BossFights } from '../../core/activity/activityPorts'
import type { AnswerTo } from '../../core/net/replies'
import { screens } from '../../core/session/screens'
import type { TrialRow, TrialTimesRow } from '../../shared/tables'
import { isLvOut, type TrialBoss } from './trialBoss'
import { type Question, TrialBossList } from './trialBossList'

/** Fights for rewards: how many are left today, how many an advert has brought, and how many were bought. */
type Times = AnswerTo<'md.a'>['info'][number]

/** How often the player may still fight one kind of daily bosses for rewards. */
class DailyBossTimesModel implements BossFights {
  constructor(readonly c: TrialTimesRow) {}

  /** As long as nothing is known there is nothing left. */
  get p(): Times {
    const { missionType, ad, pay } = this.c
    return getCache<Times | undefined>('DailyBoss.getInfo', `info.${missionType}`) ?? { num: 0, ad, pay }
  }

  get freeNum(): number {
    return this.c.num
  }

  get limitFreeNum(): number {
    return Math.max(0, this.p.num)
  }

  get limitAdNum(): number {
    return Math.max(0, this.c.ad - this.p.ad)
  }

  get limitPayNum(): number {
    return Math.max(0, this.c.pay - this.p.pay)
  }

  get payNum(): number {
    return this.c.pay
  }

  /** In diamonds; 0 when no more can be bought. */
  get curBuyCost(): number {
    return Number(this.c.cost.split(',')[this.p.pay] ?? 0)
  }
}

export class DailyBossList extends TrialBossList<'md.a'> {
  static get i(): DailyBossList {
    return singleton(DailyBossList)
  }

  private times: DailyBossTimesModel[] | null = null

  constructor() {
    super({
      table: 'mission_daily',
      reminders: 'dailyFb',
      scene: 'dailyBoss',
      block: 'DailyBoss.getList',
      figures: 'dailyboss_npc_',
      tellsReminders: true,
    })
  }

  getListByType(type: number): TrialBoss[] {
    return this.getList().filter(({ c }) => c.type === type)
  }

  getTimeModel(type: number): DailyBossTimesModel | undefined {
    const rows = getConfig('mission_daily_times_json') ?? {}
    this.times ??= Object.values(rows).map((row) => new DailyBossTimesModel(row))
    return this.times.find(({ c }) => c.missionType === type)
  }

  /** Whoever has outgrown a boss is not reminded of it any more. */
  override async getRevive(): Promise<boolean> {
    if (!(await super.getRevive())) return false
    for (const boss of this.getList()) if (boss.isSign && isLvOut(boss.c)) void this.stopReminding(boss)
    return true
  }

  /** Notes that the player wants to hear of the return of the boss with that number, or no more. */
  async changeRevive(key: number, isCheck: 0 | 1): Promise<boolean> {
    return !!(await this.getList()
      .find(({ bossId }) => bossId === key)
      ?.changeRevive(isCheck))
  }

  protected override question(mId: number[]): Question<'md.a'> {
    return ['md.a', mId.length ? { mId } : {}]
  }

  protected override keep(reply: AnswerTo<'md.a'>): object {
    if (reply.info) this.keepPart('DailyBoss.getInfo', ({ info }) => ({ info }), reply)
    return {}
  }

  private async stopReminding(boss: TrialBoss): Promise<void> {
    boss.isSign = false
    await boss.changeRevive(0)
  }
}

/** The player has grown too strong for it. */
export function isDailyBossLvOut(row: TrialRow, showTip = false): boolean {
  const isOut = isLvOut(row)
  if (isOut && showTip) screens.tooltip(tr('main@dailyFbLvOut'))
  return isOut
}
