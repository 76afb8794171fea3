import { cache } from '../../../framework/data/cache'
import { singleton } from '../../../framework/runtime/singleton'
import { askFor } from '../askFor'
import { TrialBossList } from './trialBossList'

interface Reply {
  l: object
  /** What the guild has beaten today, and what of it the player has claimed. */
  gInfo?: object[]
  uInfo?: object[]
}

export class GuildBossList extends TrialBossList<Reply> {
  static get i(): GuildBossList {
    return singleton(GuildBossList)
  }

  constructor() {
    super({
      table: 'faction_daily',
      reminders: 'guildFb',
      scene: 'guildFb',
      block: 'GuildBoss.getList',
      figures: 'worldboss_npc_',
      slotPicture: 'role_guildDailyboss_chapter_1_',
      tellsReminders: true,
    })
  }

  protected override ask(mId: number[]): Promise<Reply | undefined> {
    return askFor('lge.a', mId.length ? { mId } : {})
  }

  protected override keep({ gInfo, uInfo }: Reply): object {
    if (gInfo) cache.set('GuildBoss.gInfo', { l: gInfo })
    if (uInfo) cache.set('GuildBoss.uInfo', { l: uInfo })
    return {}
  }
}

export const getGuildBossTitle = (bossId: number): string => GuildBossList.i.getTitle(bossId)
