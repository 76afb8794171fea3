import { UI } from '../../../framework/ui/ui'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { openerPorts } from '../../core/openers/openerPorts'
import { isFight1GuidePending } from '../../core/player/guideProgress'
import { getUserField } from '../../core/player/userField'
import { isOver } from '../../core/time/gameDay'
import { isHanging } from '../../models/newWuxue/idle'
import { FunKey } from '../../shared/funKey'
import { enterTraining } from '../../world/getWayJump'
import { chaseTarget } from '../../world/router/chaseTarget'
import { jumpTo } from '../../world/router/jumpTo'
import { isLoginWaiting } from './mapScenes'
import type { MenuView } from './menuView'

/** After that nobody believes any more that the scene will come. */
const patienceMs = 8000
const retryMs = 3000

/** Where the player finds himself after the login. */
export function enterFirstPlace(menu: MenuView): void {
  const toWorld = () => menu.goto('world', true)
  const enter = firstPlace(menu)
  if (!enter) {
    toWorld()
    return
  }
  void enter().then((hasArrived) => {
    if (!hasArrived && menu.isEnter && isNowhere()) toWorld()
  }, toWorld)
  // A way may also never come to its end, and the login would cover the screen for good.
  void menu.delayFun(() => isNowhere() && toWorld(), patienceMs)
}

const isNowhere = () => isLoginWaiting() && !UI.hasUIComponent('FightPanel')

/** Nothing for the map of the world, which is always there. */
function firstPlace(menu: MenuView): (() => Promise<boolean>) | undefined {
  const { expire, map } = getUserField('bounty') ?? {}
  if (expire && map && !isOver(expire)) return async () => (await chaseTarget(map)) === 'arrived'
  const has = (kind: string) => openerPorts.findBundle(`scenes/${kind}`)
  if (isFight1GuidePending()) return has('city') && (() => goToGuides(menu))
  if (!(getUserField('group') > 0) || !has('sect')) return undefined
  const trains = isHanging() && FunUnlockManager.i.isOpen(FunKey.guaji)
  return trains ? () => enterTraining().then(() => true) : () => menu.route('group')
}

/** Those who show a new player around wait in the city: whoever misses them on a bad connection is led there later. */
async function goToGuides(menu: MenuView): Promise<boolean> {
  const hasArrived = (await jumpTo('city')) === 'arrived'
  if (!hasArrived) void keepTrying(menu)
  return hasArrived
}

async function keepTrying(menu: MenuView): Promise<void> {
  while (isFight1GuidePending()) {
    await menu.delayFun(() => {}, retryMs)
    const isIdle = menu.getCurModule() === 'world' && !UI.hasUIComponent('FightPanel')
    if (isIdle && isFight1GuidePending() && (await jumpTo('city')) === 'arrived') return
  }
}
