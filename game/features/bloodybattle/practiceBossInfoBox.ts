/*
 * Fills the common box for event bosses with the ticket, texts, pictures and awards of the
 * practice grounds. The constructor derives one picture number from the type of the boss; the
 * background uses it at once, the icon only in `onReady`, when the skin's parts are there.
 */
import { tr } from '../../../framework/data/locale'
import { PracticeBossList } from '../../models/bosses/practiceBossList'
import type { TrialBoss } from '../../models/bosses/trialBoss'
import { PropId } from '../../shared/propIds'
import { DailyBossPropItem, markedFirst, sortAwards } from '../../ui/bosses/bossAwards'
import { EventBossInfoBox } from '../../world/events/eventBossInfoBox'

/** Pictures of the maps, by what these are known for. */
const kinds: Record<number, number | undefined> = { 109: 1, 172: 2, 175: 3 }

/** One boss of the practice grounds, who belongs to a guild for a while. */
export class PracticeBossInfoBox extends EventBossInfoBox {
  private readonly kind: number

  constructor(boss: TrialBoss) {
    const { c: row, type } = boss
    // Type 172 gives 2 and so `bg_dailyboss_battle_2_jpg`; a type that is not in the table stands
    // for itself.
    const kind = kinds[type] ?? type
    super(boss, 'practice', PropId.bBticket, {
      title: tr('main@practice'),
      tip: tr('main@practiceTip'),
      ground: `bg_dailyboss_battle_${kind}_jpg`,
      awards: sortAwards(row.showAwards ?? [], markedFirst),
      cell: DailyBossPropItem,
      blocks: ['BloodyBoss.getList'],
    })
    this.name = 'PracticeBossInfoBox'
    this.kind = kind
  }

  override onReady(): void {
    super.onReady()
    this.img_type_place.source = `icon_jianghu_type_${this.kind}_png`
  }

  protected override async ask(): Promise<unknown> {
    // Once the fight is over this yields true without a request; until then just this boss is
    // asked for.
    return PracticeBossList.i.isFightOver() || PracticeBossList.i.req([this.boss.id])
  }
}
