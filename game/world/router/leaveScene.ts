import { tr } from '../../../framework/data/locale'
import { on, pull, put } from '../../../framework/runtime/events'
import { FightEvents } from '../../core/fight/fightEvents'
import { kindOf } from '../../core/fight/fightKinds'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { screens } from '../../core/session/screens'
import { getSessionValue } from '../../core/session/sessionValues'
import { FightType } from '../../shared/fight'
import type { FightDelegate } from '../delegates/fightDelegate'
import { standingIn } from '../delegates/standingIn'
import { isLeaveLocked, showLeaveLockTip } from './leaveLocks'

/** A scene that holds the player: another one can be entered only when it is left. */
export function isSceneFightType(type: FightType): boolean {
  return type in FightType && !kindOf(type).holdsNobody
}

let isServerGone = false

/** Lets the player out of a scene whose server is gone, whatever keeps him there. */
export function withoutServer(leave: () => void): void {
  isServerGone = true
  try {
    leave()
  } finally {
    isServerGone = false
  }
}

export function canJumpFromActivityScene(key = ''): boolean {
  const scene = standingIn()
  const { keepsPlayers, module = '' } = scene ? kindOf(scene.fightType()) : {}
  if (!keepsPlayers || !key || key.includes(module) || isServerGone) return true
  screens.tooltip(tr(`${module}@tip18`))
  return false
}

/** Whether a fight, a chase or an event keeps the player where he is; he has been told then. */
export function isHeld(key = ''): boolean {
  // Nobody fights where the server is gone.
  if (isServerGone) return false
  if (isLeaveLocked()) {
    showLeaveLockTip()
    return true
  }
  const scene = standingIn()
  return !(scene && isWithoutPanel(scene)) && !canJumpFromActivityScene(key)
}

/** What goes on when the old scene is left. Only the newest wish counts: two would enter two scenes. */
let waiting: { drop(): void } | undefined

onSessionEnd(() => waiting?.drop())

/** The player is on his way out of the scene that he still stands in. */
export const isLeaving = (): boolean => !!waiting

/** Goes on once the player stands nowhere any more. False: he had to stay, or wanted something else meanwhile. */
export function leaveSceneThen(
  next: () => void,
  context: unknown = null,
  event = 'leave_fight_scene',
  force = true,
): Promise<boolean> {
  if (isHeld(getSessionValue('jumping'))) return Promise.resolve(false)
  const scene = standingIn()
  return new Promise((resolve) => {
    waiting?.drop()
    const listener = on(event, () => goOn(true))
    const goOn = (hasLeft: boolean) => {
      if (waiting !== mine) return
      waiting = undefined
      listener.dispose()
      resolve(hasLeft)
      if (hasLeft) next.call(context)
    }
    const mine = { drop: () => goOn(false) }
    waiting = mine
    if (!scene) goOn(true)
    else if (!isWithoutPanel(scene)) put(FightEvents.fight_force_leave, force)
    else if (scene.fightType() === FightType.group && !scene.cId) goOn(true)
    else void scene.leave().finally(() => goOn(true))
  })
}

/** The player stands in a scene that he can see, or come back to. */
export function isInScene(): boolean {
  const scene = standingIn()
  return !!scene && isSceneFightType(scene.fightType()) && !isWithoutPanel(scene)
}

/** The player stands there for the server only: nobody will tell that he has left. */
function isWithoutPanel(scene: FightDelegate): boolean {
  const type = scene.fightType()
  if (type === FightType.city) return pull('in_city') !== true
  return type === FightType.group && pull<unknown>('in_group_scene', -1) !== true
}
