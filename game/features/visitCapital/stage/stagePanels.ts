/*
 * Ties each stage of the palace to the class of panel that shows it, so a caller picks the class
 * by stage and builds it without knowing which scene it gets. As a Record over the whole enum, it
 * stops compiling when a stage has no panel.
 */
import type { FightPanel } from '../../../battle/panel/fightPanel'
import { PalaceStage } from '../../../shared/events/palace'
import type { FightSnapshot, FightType } from '../../../shared/fight'
import type { FightDelegate } from '../../../world/delegates/fightDelegate'
import { VisitCapitalCartScene } from '../cart/visitCapitalCartScene'
import { VisitCapitalCaptainScene } from '../stages/visitCapitalCaptainScene'
import { VisitCapitalGateScene } from '../stages/visitCapitalGateScene'
import { VisitCapitalGuardScene } from '../stages/visitCapitalGuardScene'
import { VisitCapitalTreasureScene } from '../stages/visitCapitalTreasureScene'

/**
 * What a scene's constructor must accept to stand in the table; the skin name is no part of it, as
 * a scene passes its own to super.
 */
type Panel = new (type: FightType, data: FightSnapshot, delegate: FightDelegate) => FightPanel

/** By the stage that they show. */
export const stagePanels: Record<PalaceStage, Panel> = {
  [PalaceStage.cart]: VisitCapitalCartScene,
  [PalaceStage.guards]: VisitCapitalGuardScene,
  [PalaceStage.captain]: VisitCapitalCaptainScene,
  [PalaceStage.gate]: VisitCapitalGateScene,
  [PalaceStage.treasure]: VisitCapitalTreasureScene,
}
