/*
 * Shows a heal half a second after it is executed, as a number and a movie on the healed head, and
 * leaves the change of health to afterAtk.
 */
import { DamageNumber } from '../effects/damageNumber'
import { FightLogAction } from './fightLogAction'

const landing = 500

/** Somebody is healed. */
export class HealLogAction extends FightLogAction {
  override execute(_delay = 0): void {
    this.later(() => this.realAdd(), landing)
  }

  realAdd(): void {
    if (this.sceneChange() || !this.log.addHp) return
    const { def, log } = this
    if (def) {
      DamageNumber.show({ x: def.x, y: def.y, data: { ...log, isAtk: true } }, def.parent)
      def.addMovie('fight_heal_1', 1)
    }
    this.afterAtk()
  }
}
