import { type Growth, growthOf } from '../../game/shared/growth/growth'
import { equipTiers } from '../../game/shared/growth/rows/equip'
import { writtenRows } from '../../game/shared/growth/rows/tables'
import { readyFor } from '../../game/shared/growth/steps'
import type { Attributes } from '../../game/shared/power'
import type { Player } from '../world/player'

const LAST_TIER = equipTiers.length

export const growthOfPlayer = (player: Player): Growth => growthOf(player, writtenRows)

/** What fights, cards and ranks reckon with. */
export const attributesOf = (player: Player): Attributes => growthOfPlayer(player).total

/** Runs after everything that may have changed a player, so that no route has to think of it. */
export function refreshGrowth(player: Player): void {
  const { i } = player
  const { fp, total } = growthOfPlayer(player)
  i.fp = fp
  i.attr.atk = total.atk ?? 0
  i.attr.hp = total.hp ?? 0
  i.equipWearInfo = readyFor(Math.min(i.equipMaster + 1, LAST_TIER), player, writtenRows)
}
