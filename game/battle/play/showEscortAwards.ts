import { type FighterId, FightHeadType } from '../../shared/fight'
import { FlyPropItem } from '../../ui/items/flyPropItem'
import type { PlayedLog } from '../fighter'

/** What the player's own blow has shaken off a cart. */
export function showEscortAwards({ awds, fId }: PlayedLog, myId: FighterId, target: number): void {
  if (awds?.length && fId === myId && target === FightHeadType.Biaoche)
    FlyPropItem.show(awds.map((award) => ({ ...award })))
}
