/*
 * Sets up the event boss list for the island, which shares the route cr.a with other events and
 * marks its questions with a name. Round times and servers come from EventBossList, merging of
 * records from TrialBossList.
 */
import { singleton } from '../../../framework/runtime/singleton'
import type { AnswerTo } from '../../core/net/replies'
import { EventBossList } from './eventBossList'
import type { Question } from './trialBossList'

/** The bosses of the island, for whom guilds of several servers fight. */
export class HeroLandBossList extends EventBossList {
  static get i(): HeroLandBossList {
    return singleton(HeroLandBossList)
  }

  constructor() {
    super({
      table: 'hero_land_cross',
      reminders: 'heroLand',
      scene: 'heroLand',
      block: 'HeroLand.getList',
      figures: 'heroLand_npc_',
      slotPicture: 'heroLand_chapter_1_',
    })
  }

  protected override question(id: number[]): Question<'cr.a'> {
    // With no ids, id.length is 0, and spreading 0 adds nothing: the question then covers all
    // bosses.
    return ['cr.a', { name: 'heroLand', ...(id.length && { id }), ...this.roundToTest() }]
  }

  /**
   * p and t are stored beside l in the list's block; kills and claims get blocks that
   * guildKills.ts reads.
   */
  protected override keep(reply: AnswerTo<'cr.a'>): object {
    const { p, t, gInfo, uInfo } = reply
    if (gInfo) this.keepPart('HeroLand.gInfo', ({ gInfo: l }) => ({ l }), reply)
    if (uInfo) this.keepPart('HeroLand.uInfo', ({ uInfo: l }) => ({ l }), reply)
    return { p, t }
  }
}

export const getHeroLandBossTitle = (bossId: number): string => HeroLandBossList.i.getTitle(bossId)
