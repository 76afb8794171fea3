/*
 * Shows one daily boss before the fight, with its awards, its level range, the fights left and a
 * button to buy more. `show` replaces the box that is open, and `challenge` passes several gates
 * before it jumps to the scene. As the box leaves, it puts `dailyboss_cache_change`, on which the
 * map polls again.
 */
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { activityPorts } from '../../../core/activity/activityPorts'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { wantsDailyFight } from '../../../core/scenes/bosses'
import { DailyBossList, isDailyBossLvOut } from '../../../models/bosses/dailyBossList'
import type { TrialBoss } from '../../../models/bosses/trialBoss'
import { FunKey } from '../../../shared/funKey'
import { DailyBossPropItem, sortAwards } from '../../../ui/bosses/bossAwards'
import { BossInfoBox, openInfoBox } from '../../../ui/bosses/bossInfoBox'
import { jumpTo } from '../../../world/router/jumpTo'

/** One of the bosses that are there every day. */
export class DailyBossInfoPanel extends BossInfoBox {
  static async show(boss: TrialBoss | undefined): Promise<void> {
    UI.remove('DailyBossInfoPanel')
    if (boss) await openInfoBox(DailyBossList.i, () => new DailyBossInfoPanel(boss))
  }

  constructor(boss: TrialBoss) {
    const { c: row, type } = boss
    super(boss, {
      skin: 'DailyBossInfoSkin',
      title: tr(`main@dailyboss_info_${type}`),
      levels: tr('dailyBoss@info_lv', { lv: row.lv, lvLimit: row.lvLimit }),
      tip: tr('dailyBoss@tip'),
      ground: `bg_dailyboss_battle_${type}_jpg`,
      awards: sortAwards(row.showAwards ?? []),
      cell: DailyBossPropItem,
      pause: 5000,
      blocks: ['DailyBoss.getList', 'DailyBoss.getInfo'],
      flag: 'In_DailyBossinfo',
    })
    this.name = 'DailyBossInfoPanel'
  }

  override onReady(): void {
    super.onReady()
    this.on('refresh_dailybossinfo', this.refresh, this)
    // Fights are bought for the whole kind, not for this boss, so the type is passed and not the
    // id.
    this.tap('btn_buy', () => activityPorts.buyBossFights(this.boss.type))
  }

  override onExit(): void {
    super.onExit()
    put('dailyboss_cache_change')
  }

  protected override ask(): Promise<unknown> {
    return DailyBossList.i.req([this.boss.id])
  }

  protected override leftFights(): string {
    // Without a time model for the kind both numbers fall back to 0 and the label reads 0/0. A
    // model with `limitFreeNum` 3 and `freeNum` 5 reads 3/5.
    const { limitFreeNum = 0, freeNum = 0 } = DailyBossList.i.getTimeModel(this.boss.type) ?? {}
    return `${limitFreeNum}/${freeNum}`
  }

  protected override async challenge(): Promise<void> {
    const { boss } = this
    // The checks that give their answer at once come before the one that is awaited, so a locked
    // or outgrown boss ends the matter early.
    if (!FunUnlockManager.i.isOpen(FunKey.dailyBoss, true)) return
    if (isDailyBossLvOut(boss.c, true) || boss.isLock(true)) return
    // The box may be closed while this waits, so `isEnter` is read afterwards; without it a closed
    // box would still start the jump.
    if (!(await wantsDailyFight(boss.type)) || !this.isEnter) return
    if ((await jumpTo(boss.sceneId)) !== 'refused') UI.remove(this)
  }
}
