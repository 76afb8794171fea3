import { errorHandler } from '../../../framework/net/errorHandler'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { isReloading } from '../../boot/session/restart'
import { UIEvents } from '../../core/const/events'
import { setSessionValue } from '../../core/session/sessionValues'
import { standingIn } from '../delegates/standingIn'
import { goHome, goToCity } from './idleScene'
import { Journey, type Outcome } from './journey'
import { guardJump, isSameJump, resetJumpGuard } from './jumpGuard'
import { isHeld, isInScene, isLeaving, isSceneFightType, leaveSceneThen } from './leaveScene'
import { engage, findScenes, type Jump, type Road } from './road'
import { roads } from './roads'

/** Keys also come from chats, invitations and bounties: words and numbers, nothing else. */
const keyForm = /^[a-zA-Z0-9]+(_[a-zA-Z0-9:]*)*$/

/** Ways that lead to no scene. */
const exits: Record<string, (done: (() => void) | undefined, toIdle: boolean) => Promise<Outcome>> = {
  // The scene that he leaves would stay behind his panels, without anybody in it.
  none: (done) => (isInScene() ? leaveBattle(done, true) : goHome()),
  none1: goToCity,
  home: async () => {
    Journey.begin()
    UI.clearBox()
    put('goto_module', 'world')
    resetJumpGuard()
    return 'arrived'
  },
  leaveBattle,
}

/**
 * Brings the player to another place of the world, out of the one that holds him now. `done` runs on arrival. With a
 * target he attacks somebody there, for revenge (1) or to arrest him (2). What is refused at once changes nothing: if he
 * is on his way to somewhere else, he gets there.
 */
export async function jumpTo(
  key: string,
  done?: () => void,
  target?: number,
  toIdle = true,
  btype?: 1 | 2,
): Promise<Outcome> {
  if (isReloading()) {
    console.log('reload 屏蔽跳转')
    return 'refused'
  }
  if (!keyForm.test(key) || isSameJump(key, target)) return 'refused'
  setSessionValue('jumping', key)
  if (Object.hasOwn(exits, key)) return exits[key]!(done, toIdle)
  const [kind = '', ...parts] = key.split('_')
  const jump: Jump = { key, parts, done, target, btype }
  const road = Object.hasOwn(roads, kind) ? roads[kind]!(jump) : undefined
  return road && road.check?.() !== false ? travel(road, jump) : 'refused'
}

async function travel(road: Road, jump: Jump): Promise<Outcome> {
  const now = standingIn()
  if (now && !isLeaving() && road.isHere(now)) {
    Journey.begin()
    const staying = road.stay ? road.stay(now) : engage(now, jump)
    put(UIEvents.unselect_menu_enter_fight, true)
    resetJumpGuard()
    return (await staying) === false ? 'refused' : 'arrived'
  }
  // Found before the player leaves his place: this build may not have them.
  const load = road.scenes ? findScenes(road.scenes) : () => Promise.resolve()
  if (!load || (mustLeave() && isHeld(jump.key))) return 'refused'
  const journey = Journey.begin()
  guardJump(jump.key, jump.target)
  try {
    const scenes = await load()
    if (journey.isWanted() && (await leaveFor(jump)) && journey.isWanted()) await road.enter(scenes, journey)
  } catch (error) {
    errorHandler(error)
    if (journey.isWanted() && !standingIn()) void goToCity()
  }
  if (journey.isWanted()) resetJumpGuard()
  return journey.hasArrived ? 'arrived' : 'refused'
}

function mustLeave(): boolean {
  const now = standingIn()
  return !!now && isSceneFightType(now.fightType())
}

async function leaveFor({ key }: Jump): Promise<boolean> {
  if (!mustLeave()) return true
  // Another wish may have been refused meanwhile.
  setSessionValue('jumping', key)
  return leaveSceneThen(() => {}, null, undefined, false)
}

async function leaveBattle(done: (() => void) | undefined, toIdle: boolean): Promise<Outcome> {
  if (!mustLeave()) {
    resetJumpGuard()
    done?.()
    return 'arrived'
  }
  if (isHeld('leaveBattle')) return 'refused'
  Journey.begin()
  const goOn = () => {
    if (toIdle) void jumpTo('none')
    else resetJumpGuard()
    done?.()
  }
  return (await leaveSceneThen(goOn)) ? 'arrived' : 'refused'
}
