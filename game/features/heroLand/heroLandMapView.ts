/*
 * Draws the island's bosses on their map and keeps them up to date. The base class gets the list,
 * what a tap does and how to ask for all bosses; changes to the cached list refresh the view.
 * Closing a boss's box polls at once.
 */
import { onCache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { HeroLandBossList } from '../../models/bosses/heroLandBossList'
import type { TrialBoss } from '../../models/bosses/trialBoss'
import { openInfoBox } from '../../ui/bosses/bossInfoBox'
import { BossMap } from '../../ui/bosses/bossMap'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { HeroLandBossInfoBox } from './heroLandBossInfoBox'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    heroLand_view_init: true
  }
}

/** The rocks in the sea on which the island's bosses wait. */
export class HeroLandMapView extends BossMap<TrialBoss> {
  constructor(private readonly isAtOnce: boolean) {
    // A function, not a list: each use reads the bosses anew, also for the ids that are asked for.
    const bosses = () => HeroLandBossList.i.getList()
    super(
      'HeroLandMapSkin',
      bosses,
      (boss) => void this.showInfo(boss),
      () => HeroLandBossList.i.req(bosses().map(({ id }) => id)),
    )
  }

  /**
   * Found by the name which the box gives itself in its constructor; the two must stay the same.
   */
  override isResting = () => UI.hasUIComponent('HeroLandBossInfoBox')

  override onReady(): void {
    super.onReady()
    onCache('HeroLand.getList', this.refresh, this, this.disposeArr)
    if (this.isAtOnce) this.poll(true)
    put('heroLand_view_init')
  }

  override onExit(): void {
    super.onExit()
    releaseFeatureRes('', ['bg_heroLand_1_jpg'])
  }

  private async showInfo(boss: TrialBoss): Promise<void> {
    const box = await openInfoBox(HeroLandBossList.i, () => new HeroLandBossInfoBox(boss))
    box?.exit(() => this.poll(true))
  }
}
