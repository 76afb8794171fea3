/*
 * Puts the bosses of the current round on a map and opens the info box of the one that is chosen.
 * A change of the cached boss list refreshes the map, and closing the box makes it poll again at
 * once.
 */
import { onCache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { PracticeBossList } from '../../models/bosses/practiceBossList'
import type { TrialBoss } from '../../models/bosses/trialBoss'
import { openInfoBox } from '../../ui/bosses/bossInfoBox'
import { BossMap } from '../../ui/bosses/bossMap'
import { PracticeBossInfoBox } from './practiceBossInfoBox'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    practice_view_init: true
  }
}

/** Where the bosses of the round stand. */
export class PracticeMapView extends BossMap<TrialBoss> {
  constructor(private readonly isAtOnce: boolean) {
    // A function, so that both the map and the request read the list as it is at that moment.
    const bosses = () => PracticeBossList.i.getList()
    super(
      'BloodybattleMapSkin',
      bosses,
      (boss) => void this.showInfo(boss),
      () => PracticeBossList.i.req(bosses().map(({ id }) => id)),
    )
  }

  /**
   * True while the box of a boss is open.
   */
  override isResting = () => UI.hasUIComponent('PracticeBossInfoBox')

  override onReady(): void {
    super.onReady()
    onCache('BloodyBoss.getList', this.refresh, this, this.disposeArr)
    if (this.isAtOnce) this.poll(true)
    put('practice_view_init')
  }

  private async showInfo(boss: TrialBoss): Promise<void> {
    const box = await openInfoBox(PracticeBossList.i, () => new PracticeBossInfoBox(boss))
    // There may be no box, and then nothing has to be resumed.
    box?.exit(() => this.poll(true))
  }
}
