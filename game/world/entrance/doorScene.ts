import type { Group } from '../../../engine/ui/group'
import type { UIElement } from '../../../engine/ui/uiElement'
import type { FighterId, FightRole } from '../../shared/fight'
import type { PlotLine } from '../../shared/world/rows'

/** What the doors of a map need of the fight around them. */
export interface DoorScene {
  _data: { ms: Partial<FightRole>[] }
  _plotDelegate: { plot(lines: PlotLine[], priority?: number, keepsEqual?: boolean): void } | null
  grp_1: Group
  getBossHeadList(): UIElement[]
  getFighter(id: FighterId): unknown
  getNPCPos(slot: number): { x: number; y: number }
  isBossDead(): boolean
  selectTarget(id: number, sceneId: string): Promise<void>
  /** Where people go in disguise: whether the player may pass, and whether he wears one. */
  canSwitch?(): boolean
  _hasTrans?: boolean
}
