import { UI } from '../../../framework/ui/ui'
import { FunKey } from '../../core/const/funKey'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { openerPorts } from '../../core/openers/openerPorts'
import { isFight1GuidePending } from '../../core/player/guideProgress'
import { getUserField } from '../../core/player/userField'
import { isOver } from '../../core/time/gameDay'
import { isHanging } from '../../models/newWuxue/idle'
import { enterTraining } from '../../world/getWayJump'
import { chaseTarget } from '../../world/router/chaseTarget'
import { jumpTo } from '../../world/router/jumpTo'
import { isLoginWaiting } from './mapScenes'
import type { MenuView } from './menuView'

/** After that nobody believes any more that the scene will come. */
const patienceMs = 8000

/** Where the player finds himself after the login. */
export function enterFirstPlace(menu: MenuView): void {
  const enter = firstPlace(menu)
  enter?.()
  if (!enter) {
    menu.goto('world', true)
    return
  }
  // The way there may be closed, and the login would cover the screen for good.
  void menu.delayFun(() => {
    if (isLoginWaiting() && !UI.hasUIComponent('FightPanel')) menu.goto('world', true)
  }, patienceMs)
}

/** Nothing for the map of the world, which is always there. */
function firstPlace(menu: MenuView): (() => unknown) | undefined {
  const { expire, map } = getUserField('bounty') ?? {}
  if (expire && map && !isOver(expire)) return () => chaseTarget(map)
  const has = (kind: string) => openerPorts.findBundle(`scenes/${kind}`)
  if (isFight1GuidePending()) return has('city') && (() => jumpTo('city'))
  if (!(getUserField('group') > 0) || !has('sect')) return undefined
  const trains = isHanging() && FunUnlockManager.i.isOpen(FunKey.guaji)
  return trains ? () => enterTraining().catch(() => menu.goto('world', true)) : () => menu.goto('group', true)
}
