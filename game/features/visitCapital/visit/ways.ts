import { UI } from '../../../../framework/ui/ui'
import { isInVisitCapitalScene } from '../../../core/fight/fightScene'
import { travel } from '../../../scenes/event/travel'
import { EventUpkeep } from '../../../scenes/event/upkeep'
import { FightType } from '../../../shared/fight'
import { VisitCapitalData } from './visitCapitalData'

/** From one screen of the palace to the next, for those that must not know each other. */

export const upkeep = new EventUpkeep(
  'visitCapital',
  () => UI.hasUIComponent('VisitCapitalMainPanel') || isInVisitCapitalScene(),
)

export const jumpto = (id: number): Promise<void> => travel('visitCapital', FightType.visitCapital, id)

/** Ends the visit. In a stage the server tells what came of it. */
export function leaveVisit(): void {
  void VisitCapitalData.Instance.visits.ask('f')
}
