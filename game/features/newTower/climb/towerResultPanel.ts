/*
 * Adds a floor name and two buttons to the general fight result. Both buttons close the panel, but
 * going on sets `fightAgain` first, and the exit handler in climb.ts reads it to choose between
 * the next floor and leaving the fight.
 */
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { FightResultPanel } from '../../../battle/results/fightResultPanel'
import { floorName } from '../../../core/view/floorName'
import type { Climb } from './climb'

/** How a fight for a floor ended, and whether to go on to the next one at once. */
export class TowerResultPanel extends FightResultPanel {
  declare lbl_floor?: Label
  declare btn_give_up?: Button
  declare btn_go_on?: Button

  fightAgain = false

  constructor() {
    super('PanelDayantaJiesuanSkin')
  }

  override onReady(reply: Climb): void {
    super.onReady(reply)
    const { btn_go_on: next, btn_give_up: stop, lbl_floor: passed } = this
    // The parts are optional, so each is checked before use. On LAST_FLOOR `isTowerFight` is false
    // and both buttons vanish, as there is no floor to go on to.
    for (const button of [next, stop]) if (button) button.visible = !!reply.isTowerFight
    if (passed) passed.text = floorName(reply.towerFloor!)
    if (stop) this.tap(stop, () => this.close())
    if (next)
      this.tap(next, () => {
        // Has to come before close(), whose exit handler reads it.
        this.fightAgain = true
        this.close()
      })
  }

  override getAwdhorizontalGap(): number {
    return -2
  }
}
