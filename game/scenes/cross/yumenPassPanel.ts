/*
 * A scene for several servers that ranks single players, so both the snapshot and the pushes are
 * read at `rankPsList`.
 */
import type { HurtRanks } from '../../battle/fighter'
import { HurtRankKind } from '../../battle/results/hurtRanks'
import type { FightSnapshot } from '../../shared/fight'
import { PropId } from '../../shared/propIds'
import { yumenPassDelegate } from '../../world/delegates/crossSceneDelegates'
import { CrossPanel, entrance } from './crossPanel'

export class YumenPassPanel extends CrossPanel {
  static enter = entrance(() => YumenPassPanel, yumenPassDelegate)

  override onReady(): void {
    super.onReady()
    this.createRankView()
    if (this.cop_top?.scItem) this.cop_top.scItem.propId = PropId.cBticket
    this.leaveAfter('yumenPass')
  }

  /**
   * Does nothing if the snapshot has no list; then `getRankList` gives null until a push brings
   * one.
   */
  createRankView(): void {
    this.showRanks(this._data.rankPsList, HurtRankKind.person)
  }

  override getRankList(): HurtRanks | null {
    return this._rankList && { ...this._rankList, type: HurtRankKind.person }
  }

  /**
   * The count is renewed with each call, the ranking only when the push carries one.
   */
  override fightInfoChange(push?: Pick<FightSnapshot, 'rankPsList'> | null): void {
    this.showPlayers()
    this.hearRanks(push?.rankPsList)
  }
}
