/*
 * Shows one boss of the pass with his awards, on top of the general box for event bosses. The
 * constructor hands over texts, ground and cells, and ask fetches news of this boss alone. An open
 * box keeps the map below at rest, which ends with onExit.
 */
import { tr } from '../../../framework/data/locale'
import { type YumenPassBoss, YumenPassManager } from '../../models/bosses/yumenPassManager'
import { PropId } from '../../shared/propIds'
import { awardItem, sortAwards } from '../../ui/bosses/bossAwards'
import { EventBossInfoBox } from '../../world/events/eventBossInfoBox'

const CrossTokenAwardItem = awardItem({
  1: { isOwners: true },
  2: { isOwners: true, chance: 'main@hPro' },
  3: { chance: 'main@hPro' },
  4: { chance: 'main@pro' },
})

/** One boss of the pass, who belongs to the player that has hurt him most. */
export class CrossTokenBossInfoBox extends EventBossInfoBox<YumenPassBoss> {
  constructor(boss: YumenPassBoss) {
    // A boss without showAwards gets an empty list.
    super(boss, 'yumenPass', PropId.cBticket, {
      title: tr('crosstoken@actName'),
      tip: tr('crosstoken@info1'),
      ground: 'bg_yumenpass_battle_jpg',
      awards: sortAwards(boss.c.showAwards ?? []),
      cell: CrossTokenAwardItem,
      blocks: ['CrossToken.getList'],
    })
    // CrossTokenManager removes an older box by this very string before it opens another.
    this.name = 'CrossTokenBossInfoBox'
  }

  override onExit(): void {
    super.onExit()
    YumenPassManager.Instance.isBossInfoOpen = false
  }

  protected override ask(): Promise<unknown> {
    return YumenPassManager.Instance.getBossList([this.boss.id])
  }
}
