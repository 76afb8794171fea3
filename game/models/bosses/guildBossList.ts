/*
 * Supplies the guild's trials to TrialBossList: table, scene and picture names, the question for
 * lge.a and what to keep of its answer. Records are merged by the base class, while kills and
 * claims go to blocks of their own.
 */
import { singleton } from '../../../framework/runtime/singleton'
import type { AnswerTo } from '../../core/net/replies'
import { type Question, TrialBossList } from './trialBossList'

export class GuildBossList extends TrialBossList<'lge.a'> {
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

  protected override question(mId: number[]): Question<'lge.a'> {
    return ['lge.a', mId.length ? { mId } : {}]
  }

  /**
   * guildKills.ts reads both blocks under l, hence the renaming. A reply without one of them
   * leaves that block as it was.
   */
  protected override keep(reply: AnswerTo<'lge.a'>): object {
    if (reply.gInfo) this.keepPart('GuildBoss.gInfo', ({ gInfo: l }) => ({ l }), reply)
    if (reply.uInfo) this.keepPart('GuildBoss.uInfo', ({ uInfo: l }) => ({ l }), reply)
    return {}
  }
}

export const getGuildBossTitle = (bossId: number): string => GuildBossList.i.getTitle(bossId)
