import { put } from '../../../framework/runtime/events'
import { functions } from '../../../framework/runtime/functions'
import { UIEvents } from '../../core/const/events'
import { whileInSession } from '../../core/session/onSessionEnd'
import type { FightType } from '../../shared/fight'
import { withCloudLoading } from '../../ui/loading/withLoading'
import { lockTouchBriefly } from '../../ui/views/touchLock'
import { standingIn } from '../../world/delegates/standingIn'
import { jumpTo } from '../../world/router/jumpTo'

/** Milliseconds until clouds have closed, and after which they open whether somebody has arrived or not. */
const [CLOSING, PATIENCE] = [500, 3000]

/** From one place of an event to another one, behind clouds. */
export async function travel(module: string, type: FightType, id: number): Promise<void> {
  lockTouchBriefly()
  const scene = standingIn()
  if (scene?.fightType() === type && scene.cId === id) put(UIEvents.unselect_menu_enter_fight, true)
  else await withCloudLoading(go(`${module}_${id}`))
}

async function go(key: string): Promise<void> {
  await whileInSession(functions.delay(CLOSING))
  await functions.within(jumpTo(key), PATIENCE)
}
