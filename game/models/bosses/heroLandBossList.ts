import { cache } from '../../../framework/data/cache'
import { singleton } from '../../../framework/runtime/singleton'
import { askFor } from '../askFor'
import { EventBossList } from './eventBossList'
import type { BossRecord } from './trialBoss'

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

  protected override ask(id: number[]): Promise<Reply | undefined> {
    return askFor('cr.a', { name: 'heroLand', ...(id.length && { id }), ...this.roundToTest() })
  }

  protected override keep({ p, t, gInfo, uInfo }: Reply): object {
    if (gInfo) cache.set('HeroLand.gInfo', { l: gInfo })
    if (uInfo) cache.set('HeroLand.uInfo', { l: uInfo })
    return { p, t }
  }
}

export const getHeroLandBossTitle = (bossId: number): string => HeroLandBossList.i.getTitle(bossId)
