import { FightPushType } from '../../game/shared/fight'
import { Refusal, Status } from '../refusal'
import { isAlive, isCommon, isPerson } from './fighters'
import type { Deed, Fighter } from './place'
import { makeWay } from './residents'
import type { Scene } from './scene'
import { aimAt, nextInCrowd, whyNot } from './targets'

/** What a player taps: somebody, 0 for nobody any more, or below 0 something to be done with the place itself. */
export function choose(scene: Scene, fighter: Fighter, id: number): Deed {
  if (!isAlive(fighter)) throw new Refusal(Status.failed, '侠士已倒下')
  if (id > 0) return turnTo(scene, fighter, id)
  return id < 0 ? act(scene, fighter, id) : drop(scene, fighter)
}

function turnTo(scene: Scene, fighter: Fighter, id: number): Deed {
  const target = scene.get(id)
  if (!target || target === fighter) throw new Refusal(Status.fighterGone, '对手已离开')
  // The crowd is back before the first blow.
  if (!isAlive(target) && !isCommon(target)) throw new Refusal(Status.fighterDead, '对手已倒下')
  const answer = scene.place.script?.chosen?.(scene, fighter, target)
  if (answer || isPerson(target)) return answer ?? {}
  const refusal = whyNot(scene, fighter, target)
  if (refusal) throw refusal
  aimAt(scene, fighter, target)
  makeWay(scene)
  return {}
}

function act(scene: Scene, fighter: Fighter, id: number): Deed {
  const action = scene.place.script?.action
  if (!action) throw new Refusal(Status.failed, '此处无事可做')
  return action(scene, fighter, id)
}

function drop(scene: Scene, fighter: Fighter): Deed {
  if (fighter.target) scene.news.add(FightPushType.player, { id: fighter.id, target: 0 }, { except: fighter })
  aimAt(scene, fighter, null)
  return {}
}

/** He fights by himself from now on, beginning with the nearest of the crowd. */
export function goOnAlone(scene: Scene, fighter: Fighter): void {
  if (isAlive(fighter) && !fighter.target) aimAt(scene, fighter, nextInCrowd(scene) ?? null)
}
