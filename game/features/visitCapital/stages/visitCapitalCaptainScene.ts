/*
 * Shows the fight against the captain and leads on once he is dead. There are two ways on: closing
 * the result panel after the kill, or finding the visit's progress already past this stage when
 * the view is readied or drawn anew.
 */
import type { HeadPlace } from '../../../battle/fighter'
import { PalaceStage } from '../../../shared/events/palace'
import type { FightSnapshot, FightType } from '../../../shared/fight'
import type { FightDelegate } from '../../../world/delegates/fightDelegate'
import { VisitCapitalStageView } from '../stage/visitCapitalStageView'

/** The camp of the captain, whom all who have come this far fight together. */
export class VisitCapitalCaptainScene extends VisitCapitalStageView {
  constructor(type: FightType, data: FightSnapshot, delegate: FightDelegate) {
    super(type, data, delegate, 'VisitCapitalFightScene3Skin')
  }

  override onReady(): void {
    super.onReady()
    // Waits for the result to be closed, so that the jump doesn't cut it short; without killBoss
    // the player stays for another fight.
    this.on('FightResultPanelExit', () => {
      if (this.palace.actData.killBoss) this.goOn()
    })
  }

  protected override followProgress(): void {
    if (this.isAhead) this.goOn()
  }

  override getBossPos(): HeadPlace {
    return this.from(this.grp_up, 0, 0)
  }

  override plotTick(now: number): void {
    const { _plotDelegate: plot } = this
    const cId = Number(this.palace.stage(PalaceStage.captain)?.bossId)
    if (plot?.canPlotTick()) plot.plot([{ role: 3, cId, desc: 'visitCapital@talk1', dir: 2 }])
    else super.plotTick(now)
  }
}
