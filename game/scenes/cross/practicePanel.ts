/*
 * A scene for several servers without a ranking of its own: it shows a ticket and the number of
 * players, and is left when its event ends.
 */
import { put } from '../../../framework/runtime/events'
import { PropId } from '../../shared/propIds'
import { bloodBattleDelegate } from '../../world/delegates/crossSceneDelegates'
import { CrossPanel, entrance } from './crossPanel'

export class PracticePanel extends CrossPanel {
  static enter = entrance(() => PracticePanel, bloodBattleDelegate)

  override onReady(): void {
    put('enter_practice')
    super.onReady()
    if (this.cop_top?.scItem) this.cop_top.scItem.propId = PropId.bBticket
    this.leaveAfter('practice')
  }

  /**
   * Whatever a push brings, only the count is written anew, from the panel's own data.
   */
  override fightInfoChange(): void {
    this.showPlayers()
  }
}

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    enter_practice: true
  }
}
