import { singleton } from '../../../framework/runtime/singleton'
import { type Question, TrialBossList } from './trialBossList'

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

  protected override question(mId: number[]): Question {
    return ['lge.a', mId.length ? { mId } : {}]
  }

  protected override keep(reply: Reply): object {
    if (reply.gInfo) this.keepPart('GuildBoss.gInfo', ({ gInfo: l }) => ({ l }), reply)
    if (reply.uInfo) this.keepPart('GuildBoss.uInfo', ({ uInfo: l }) => ({ l }), reply)
    return {}
  }
}

export const getGuildBossTitle = (bossId: number): string => GuildBossList.i.getTitle(bossId)
