import { FightPanel } from '../../battle/panel/fightPanel'
import { type FightSnapshot, FightType } from '../../shared/fight'
import type { FightDelegate } from '../../world/delegates/fightDelegate'

/** Shows the map that the player has entered, by its region. */
export function showMainFightPanel(_region: number, snapshot: FightSnapshot, delegate: FightDelegate): void {
  FightPanel.show(FightType.worldboss, snapshot, delegate)
}
