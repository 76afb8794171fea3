/*
 * Gives the stages with guards their common frame: a button for the way on, a subscription to the
 * visit, and places for the monsters. A tap on the button goes to tryWay, and each change of the
 * visit to followVisit, both left to the subclass.
 */
import { cache } from '../../../../framework/data/cache'
import type { Fighter, HeadPlace } from '../../../battle/fighter'
import { FightHeadType } from '../../../shared/fight'
import { VisitCapitalStageView } from '../stage/visitCapitalStageView'
import { Way, type WayButton } from './way'

/** A stage whose monsters stand between the player and the way on. */
export abstract class GuardedStage extends VisitCapitalStageView {
  declare btn_goto: WayButton

  protected way!: Way

  override onReady(): void {
    super.onReady()
    this.way = new Way(this.btn_goto)
    this.tap(this.btn_goto, () => void this.tryWay())
    this.showAutoFight()
    cache.onChange(this.palace.visits.key, this.followVisit, this, this.disposeArr)
    // The subscription tells of changes, so the present state is read once by hand. The way must
    // exist by now, since followVisit opens or closes it.
    this.followVisit()
  }

  override onExit(): void {
    this.way.dispose()
    super.onExit()
  }

  /** The player wants to go on. */
  protected abstract tryWay(): unknown
  protected abstract followVisit(): void

  override isTopBoss({ type }: Fighter): boolean {
    return type === FightHeadType.Monster
  }

  protected placeOfGuard(at: number): HeadPlace {
    return this.inRows(this.grp_up, at)
  }

  /**
   * A monster's place is its rank among the monsters of the scene; one not found there gets the
   * first place instead of -1.
   */
  override getBossPos(role: Fighter): HeadPlace {
    const guards = this._data.ms.filter((one) => this.isTopBoss(one))
    return this.placeOfGuard(
      Math.max(
        0,
        guards.findIndex(({ id }) => id === role.id),
      ),
    )
  }
}
