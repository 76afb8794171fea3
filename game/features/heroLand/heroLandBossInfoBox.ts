/*
 * Shows one boss of the island and decides whether the player may fight him. `show` hands a way of
 * making the box to `openInfoBox`, together with the boss list; the base class gets the island's
 * texts, awards and token from the constructor. The two overrides supply the boss's state and the
 * permission to enter.
 */
import { tr } from '../../../framework/data/locale'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import { hasHeroLandToken } from '../../models/bosses/guildKills'
import { HeroLandBossList } from '../../models/bosses/heroLandBossList'
import type { TrialBoss } from '../../models/bosses/trialBoss'
import { PropId } from '../../shared/propIds'
import { DailyBossPropItem, markedFirst, sortAwards } from '../../ui/bosses/bossAwards'
import { openInfoBox } from '../../ui/bosses/bossInfoBox'
import { EventBossInfoBox } from '../../world/events/eventBossInfoBox'

/** One boss of the island. Who wins him spends a letter of his guild. */
export class HeroLandBossInfoBox extends EventBossInfoBox {
  static async show(boss: TrialBoss): Promise<void> {
    await openInfoBox(HeroLandBossList.i, () => new HeroLandBossInfoBox(boss))
  }

  constructor(boss: TrialBoss) {
    super(boss, 'heroLand', PropId.hlToken, {
      title: tr('main@heroLand'),
      tip: tr('main@islandTip'),
      ground: 'bg_dailyboss_battle_1_jpg',
      awards: sortAwards(boss.c.showAwards ?? [], markedFirst),
      cell: DailyBossPropItem,
      pause: 1000,
      blocks: ['HeroLand.getList'],
    })
    this.name = 'HeroLandBossInfoBox'
  }

  protected override async ask(): Promise<unknown> {
    // Once the fights are over this yields true without a request; otherwise this one boss is
    // asked for.
    return HeroLandBossList.i.isFightOver() || HeroLandBossList.i.req([this.boss.id])
  }

  /** Without a letter the guild wins nothing. */
  protected override async mayEnter(): Promise<boolean> {
    if (!getUserField('guildId')) {
      screens.tooltip(tr('main@needGuild'))
      return false
    }
    if (hasHeroLandToken()) return true
    const question = { title: 'common@tip', text: 'main@hlTokenLack', showClose: true }
    // Closing the question counts as no; just 'yes' lets the player in without a letter.
    return (await screens.confirm(question)) === 'yes'
  }
}
