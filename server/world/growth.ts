import { type Growth, growthOf } from '../../game/shared/growth/growth'
import { equip, equipTiers } from '../../game/shared/growth/rows/equip'
import { writtenRows } from '../../game/shared/growth/rows/tables'
import type { Attributes } from '../../game/shared/power'
import type { Player } from './player'

export const growthOfPlayer = (player: Player): Growth => growthOf(player, writtenRows)

/** What fights, cards and ranks reckon with. */
export const attributesOf = (player: Player): Attributes => growthOfPlayer(player).total

/** Runs after everything that may have changed a player, so that no route has to think of it. */
export function refreshGrowth(player: Player): void {
  player.i.fp = growthOfPlayer(player).fp
  player.i.equipWearInfo = readyPositions(player)
}

/** How many positions wear what the next tier of the equipment mastery asks for. */
function readyPositions({ i, equipList }: Player): number {
  const next = equipTiers[i.equipMaster] ?? equipTiers.at(-1)!
  return Object.values(i.equip).filter(({ cId }) => {
    const piece = cId ? equipList.find((owned) => owned.cId === cId) : undefined
    return piece && equip[piece.eId]!.lv >= next.lv
  }).length
}
