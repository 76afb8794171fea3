import { guard } from '../../../engine/events/failures'
import { onCache } from '../../../framework/data/cache'
import type { Disposable } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { FightType } from '../../shared/fight'
import { openScene } from '../fight/fightScene'
import { FunUnlockManager } from '../gates/funUnlock'
import { getUserField } from '../player/userField'
import { UserInfoService } from '../player/userInfoService'
import { onSessionEnd } from '../session/onSessionEnd'
import { getSessionValue } from '../session/sessionValues'
import { callLaterTwice } from '../view/delays'
import { isLevelUpShown } from './levelUps'

/** Steps of guides and tasks that wait for the screen to be free. */
const followUps = new Map<string, () => unknown>()
/** The events that end what is in their way. */
const awaited = new Map<string, Disposable>()
let recheck: Disposable | null = null
/** The level that the player has been told of. */
let knownLevel: number | undefined

/** What is in the way, by the event that ends it. */
const blockers: Record<string, () => unknown> = {
  leave_fight_scene: isFighting,
  lock_change: () => singleton(UserInfoService).isLockChange,
  common_reward_closed: () => getSessionValue('RewardShow') === true,
  module_open_end: () => FunUnlockManager.i.isGuiding(),
  lvupPanel_remove: () => getUserField('lv') !== knownLevel,
}

/** Scenes that players live in. */
const { worldboss, guildBoss, city, group, worldbossServer } = FightType
const places = [worldboss, guildBoss, city, group, worldbossServer]

function isFighting(): boolean {
  const scene = openScene()
  return !!scene && !places.includes(scene.fightType())
}

/**
 * Runs the follow-up, with all others that wait, once no reward, fight or news of the player's progress is on the
 * screen. A later one of the same name takes its place. True when they ran.
 */
export function laterAfterReward(name: string, callback?: () => unknown): boolean {
  console.log('laterAfterReward run : ', name)
  if (callback) followUps.set(name, callback)
  if (awaited.size) return false
  const found = Object.keys(blockers).filter((event) => blockers[event]())
  if (found.length) {
    console.log('触发延迟', found)
    for (const event of found)
      awaited.set(
        event,
        on(event, () => arrived(event, name)),
      )
    return false
  }
  const ready = [...followUps.values()]
  followUps.clear()
  for (const run of ready) guard(run)
  console.log('触发延迟结束')
  return true
}

function arrived(event: string, name: string): void {
  const listener = awaited.get(event)
  if (!listener) return
  listener.dispose()
  awaited.delete(event)
  if (!awaited.size) recheck = callLaterTwice(() => laterAfterReward(name))
}

export function installLaterAfterReward(): void {
  const acknowledge = () => {
    if (!isLevelUpShown()) knownLevel = getUserField('lv')
  }
  onCache('User.getInfo', acknowledge)
  on('lvupPanel_remove', acknowledge)
  // Under a guide levels rise without a box, and nobody would ever close it.
  on('user_lv_change', () => {
    if (isLevelUpShown()) return
    acknowledge()
    arrived('lvupPanel_remove', 'user_lv_change')
  })
}

onSessionEnd(() => {
  for (const listener of awaited.values()) listener.dispose()
  awaited.clear()
  followUps.clear()
  recheck?.dispose()
  recheck = null
})
