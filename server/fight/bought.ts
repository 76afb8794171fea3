/*
 * Sells a fallen fighter his return and a living one more attack. Both functions refuse before
 * they charge, and charge before they change anything on the fighter, so a throw from `take`
 * leaves his counters as they were.
 */
import { FightType } from '../../game/shared/fight'
import { cheer, returnPrices } from '../../game/shared/fightPrices'
import { PropId } from '../../game/shared/propIds'
import { Refusal, Status } from '../refusal'
import { count } from '../world/counters'
import { owned, take } from '../world/holdings'
import { rise } from './deaths'
import { isAlive, isBoss } from './fighters'
import type { Fighter } from './place'
import type { Scene } from './scene'

/** The dead buys his return, by an item if he has one. */
export function buyReturn(scene: Scene, fighter: Fighter): void {
  const { own } = fighter
  const player = fighter.player!
  if (isAlive(fighter) || !own.outAt) throw new Refusal(Status.failed, '复活时间已过')
  if (own.reborns >= scene.place.reborns) throw new Refusal(Status.failed, '复活次数不足')
  // The item replaces the price, not the limit, since `reborns` rises either way. The price goes
  // by the returns already bought: the first costs entry 0, and all past the table's end cost its
  // last entry.
  if (owned(player, PropId.rebornItem)) take(player, PropId.rebornItem, 1)
  else take(player, PropId.gc, returnPrices[Math.min(own.reborns, returnPrices.length - 1)]!.cost)
  own.reborns++
  count(player, 'resurrection')
  rise(scene, fighter)
}

/** Courage until the boss falls; answers its new step. */
export function buyCourage(scene: Scene, fighter: Fighter, times: number, pay: 1 | 2): number {
  const { place } = scene
  const step = place.inspire && cheer[place.inspire][times]
  // `times` must match the steps already bought, so a repeated request is refused instead of
  // charged twice.
  if (!step || times !== fighter.own.inspire) throw new Refusal(Status.failed, '攻击加成已达上限')
  if (place.type !== FightType.lunjian && !scene.all().some((one) => isBoss(one) && isAlive(one)))
    throw new Refusal(Status.failed, '首领尚未复活')
  take(fighter.player!, pay === 1 ? PropId.inspireItem : PropId.gc, pay === 1 ? 1 : step.cost)
  scene.strengthen(fighter, 'inspire', { atk: step.atkper / 100 })
  return ++fighter.own.inspire
}
