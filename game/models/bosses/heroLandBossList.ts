import { singleton } from '../../../framework/runtime/singleton'
import { EventBossList } from './eventBossList'
import type { BossRecord } from './trialBoss'
import type { Question } from './trialBossList'

interface Reply {
  l: Record<string, BossRecord>
  /** 1: the ports of the cross servers are paths; and what lets the player in there. */
  p: number
  t: string
  /** What the guild has won in this round, and what of it the player has claimed. */
  gInfo?: object[]
  uInfo?: object[]
}

/** The bosses of the island, for whom guilds of several servers fight. */
export class HeroLandBossList extends EventBossList<Reply> {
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

  protected override question(id: number[]): Question {
    return ['cr.a', { name: 'heroLand', ...(id.length && { id }), ...this.roundToTest() }]
  }

  protected override keep(reply: Reply): object {
    const { p, t, gInfo, uInfo } = reply
    if (gInfo) this.keepPart('HeroLand.gInfo', ({ gInfo: l }) => ({ l }), reply)
    if (uInfo) this.keepPart('HeroLand.uInfo', ({ uInfo: l }) => ({ l }), reply)
    return { p, t }
  }
}

export const getHeroLandBossTitle = (bossId: number): string => HeroLandBossList.i.getTitle(bossId)
