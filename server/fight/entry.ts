import type { Call } from '../routes/route'
import type { Player } from '../world/player'
import type { Chase } from './chases'
import { checkCooling } from './coolings'
import { hasPass } from './doors'
import { checkHosting, isSameMap } from './hosting'
import type { Place } from './place'

/**
 * Refuses who may not come to a place. What lets somebody past a door or a cool-down stands here and nowhere else; whom
 * the place never admits, it refuses on a chase too.
 */
export function checkEntry({ world, player, fights, clock }: Call, place: Place, chase?: Chase): void {
  const now = clock.seconds
  checkHosting(world, player, place, now)
  // There already: his connection broke, or the map has gone over to another server under his feet.
  if (isSameMap(fights.where(player.i.uId), place)) return
  const isHunting = !!chase || isHunted(player, place, now)
  if (!isHunting) checkCooling(player, place.sceneId, now)
  place.admits?.(player, now, isHunting || hasPass(player, place.missionId, now))
}

/** Somebody is after him there, so he has to go back. */
const isHunted = ({ i: { bounty } }: Player, place: Place, now: number): boolean =>
  bounty.expire > now && isSameMap(bounty.map, place)
