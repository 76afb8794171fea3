import { getOption } from '../../../framework/runtime/options'
import { showBust } from './bust'
import * as effects from './effects'
import type { FightHeadBase } from './fightHeadBase'
import * as looks from './looks'

/** From the record to the picture. Other kinds of heads leave some of it out, or draw it another way. */
export function redraw(head: FightHeadBase): void {
  const role = head.getUserInfo
  if (role) {
    looks.showOwnSkills(head, role)
    // The end of the movie draws the rest.
    if (head.checkHideFaceEffect()) {
      looks.showState(head, role)
      looks.showName(head)
      looks.showShields(head)
      looks.showLevel(head, role)
      looks.showMarks(head, role)
      looks.showSeat(head, role)
      looks.showPortrait(head, role)
      showBust(head, role)
      looks.showPick(head, role)
      looks.showCart(head, role)
      looks.showBar(head)
      looks.showToken(head, role)
      looks.showWeapon(head, role)
      effects.showTimes(head)
      effects.showEffects(head, role)
      effects.showBuffs(head)
      effects.waitForNextEnd(head, role)
    }
  }
  hideForTests(head)
}

/** Launch options that show what costs how much. */
export function hideForTests(head: FightHeadBase): void {
  if (getOption('testHideSkin')) head.cmp_playerhead.visible = false
  if (getOption('testHideHead')) head.rootC.visible = false
  if (getOption('testHideHp')) head.pro_hp.visible = false
}
