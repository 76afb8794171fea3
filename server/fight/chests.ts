import { oneOf, type Random } from '../../game/shared/chance'
import { PropId } from '../../game/shared/propIds'
import type { AwardRow } from '../../game/shared/tables'
import { type Player, playerHas } from '../world/player'

declare module '../world/player' {
  interface Player {
    /** Of bosses, that he may still find today. */
    chests: number
  }
}

const oneADay = () => ({ chests: 1 })
playerHas(oneADay, { day: oneADay })

/** Newcomers have enough to look at when a boss falls. */
const FROM = 20
const BAG_OF_WANDERERS = 502

const insides: AwardRow[] = [
  { propId: PropId.gc, num: 30 },
  { propId: PropId.treasure, num: 1 },
  { propId: BAG_OF_WANDERERS, num: 1 },
  // They pay for what costs ingots else.
  { propId: PropId.inspireItem, num: 2 },
  { propId: PropId.rebornItem, num: 2 },
  { propId: PropId.freeSettleItem, num: 1 },
]

/** The first boss of a day who is a player's own leaves him a chest. */
export const chestFor = ({ i, chests }: Player, random: Random): AwardRow[] =>
  chests && i.lv >= FROM ? [oneOf(insides, random)] : []
