/*
 * Describes two kinds of boss fight: their music, texts, background, fight type and config row.
 * The shared base holds what both have in common, and each subclass reads its row from its own
 * table by `cId`. One instance of each is made when the module loads and wrapped by `lasting`, so
 * everyone who imports `dbd` or `gbd` works with the same object.
 */
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { FightType } from '../../../shared/fight'
import type { TrialRow } from '../../../shared/tables'
import { lasting } from '../../../world/delegates/fightDelegate'
import { NamedSceneDelegate } from '../../../world/delegates/namedSceneDelegate'

abstract class TrialDelegate extends NamedSceneDelegate {
  override bgm(): string {
    return 'bgm_dailyboss_mp3'
  }

  override costId(): string {
    return tr('dailyBoss@tiaozhan')
  }

  override inspireType(): number {
    return 1
  }
}

/** Fights with the bosses that are there every day. */
class DailyBossDelegate extends TrialDelegate {
  /**
   * Looked up anew at each read, so it follows `cId`; null without a row, hence the `?.` in the
   * readers below.
   */
  get c(): TrialRow | null {
    return getConfig('mission_daily_json', this.cId)
  }

  override sceneName(): string {
    return 'dailyFb'
  }

  override fightType(): FightType {
    return FightType.dailyBoss
  }

  override name(): string {
    return tr(`main@dailyboss_info_${this.c?.type}`)
  }

  override res(): string {
    // A row of type 2 gives `bg_dailyboss_battle_2_jpg`.
    return `bg_dailyboss_battle_${this.c?.type}_jpg`
  }
}

/** Fights of guilds for one boss. */
class GuildDailyBossDelegate extends TrialDelegate {
  get c(): TrialRow | null {
    return getConfig('faction_daily_json', this.cId)
  }

  override sceneName(): string {
    return 'guildFb'
  }

  override fightType(): FightType {
    return FightType.guildDaily
  }

  override name(): string {
    return tr('main@guildDaily_name')
  }

  override res(): string {
    return 'bg_dailyGuildboss_battle_1_jpg'
  }

  override maxRebornTime(): number {
    return 0
  }
}

export const dbd = lasting(new DailyBossDelegate())
export const gbd = lasting(new GuildDailyBossDelegate())
