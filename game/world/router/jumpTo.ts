import { errorHandler } from '../../../framework/net/errorHandler'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { isReloading } from '../../boot/session/restart'
import { UIEvents } from '../../core/const/events'
import { setSessionValue } from '../../core/session/sessionValues'
import type { FightDelegate } from '../delegates/fightDelegate'
import { standingIn } from '../delegates/standingIn'
import { goHome, goToCity } from './idleScene'
import { mayJump, resetJumpGuard, stillWanted } from './jumpGuard'
import { isSceneFightType, leaveSceneThen } from './leaveScene'
import { engage, findScenes, type Jump, type Road } from './road'
import { roads } from './roads'

/** Keys also come from chats, invitations and bounties: words and numbers, nothing else. */
const keyForm = /^[a-zA-Z0-9]+(_[a-zA-Z0-9:]*)*$/

/** Ways that lead to no scene. */
const exits: Record<string, (done: (() => void) | undefined, toIdle: boolean) => void> = {
  none: () => void goHome(),
  none1: goToCity,
  home: () => {
    UI.clearBox()
    put('goto_module', 'world')
    resetJumpGuard()
  },
  leaveBattle,
}

/**
 * Brings the player to another place of the world, out of the one that holds him now. `done` runs on arrival. With a
 * target he attacks somebody there, for revenge (1) or to arrest him (2).
 */
export function jumpTo(key: string, done?: () => void, target?: number, toIdle = true, btype?: 1 | 2): void {
  if (isReloading()) {
    console.log('reload 屏蔽跳转')
    return
  }
  if (!keyForm.test(key) || !mayJump(key, target)) return
  setSessionValue('jumping', key)
  const [kind = '', ...parts] = key.split('_')
  const jump: Jump = { key, parts, done, target, btype, isWanted: stillWanted() }
  if (Object.hasOwn(exits, key)) exits[key]!(done, toIdle)
  else if (Object.hasOwn(roads, kind)) void travel(roads[kind]!(jump), jump)
}

async function travel(road: Road | undefined, jump: Jump): Promise<void> {
  const now = standingIn()
  if (road && road.check?.() !== false) {
    if (now && road.isHere(now)) {
      if (road.stay) road.stay(now)
      else void engage(now, jump)
      put(UIEvents.unselect_menu_enter_fight, true)
    } else await goThere(road, jump, now)
  }
  if (jump.isWanted()) resetJumpGuard()
}

async function goThere(road: Road, { isWanted }: Jump, now: FightDelegate | null): Promise<void> {
  // Found before the player leaves his place: this build may not have them.
  const load = road.scenes ? findScenes(road.scenes) : () => Promise.resolve()
  if (!load) return
  try {
    const scenes = await load()
    const mustLeave = now && isSceneFightType(now.fightType())
    if (!isWanted() || (mustLeave && !(await leaveSceneThen(() => {}, null, undefined, false)))) return
    await road.enter(scenes)
  } catch (error) {
    errorHandler(error)
    if (isWanted() && !standingIn()) goToCity()
  }
}

function leaveBattle(done: (() => void) | undefined, toIdle: boolean): void {
  const now = standingIn()
  const goOn = () => {
    if (toIdle) jumpTo('none')
    else resetJumpGuard()
    done?.()
  }
  if (now && isSceneFightType(now.fightType())) void leaveSceneThen(goOn)
  else {
    resetJumpGuard()
    done?.()
  }
}
