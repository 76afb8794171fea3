import { FightPanel } from '../../battle/panel/fightPanel'
import { type FightSnapshot, FightType } from '../../shared/fight'
import type { MissionRow } from '../../shared/world/rows'
import type { FightDelegate } from '../../world/delegates/fightDelegate'
import { ChapterPanel3 } from './chapter3'
import { ChapterPanel11 } from './chapter11'
import { ChapterPanel17 } from './chapter17'
import { ChapterPanel22 } from './chapter22'
import { ChapterPanel23 } from './chapter23'
import { ChapterPanel26 } from './chapter26'
import { ChapterPanel27 } from './chapter27'
import { ChapterPanel30 } from './chapter30'
import { ChapterPanel34 } from './chapter34'
import { ChapterPanel35 } from './chapter35'

/** Regions with rules of their own. */
const panels: Record<number, typeof FightPanel> = {
  3: ChapterPanel3,
  11: ChapterPanel11,
  17: ChapterPanel17,
  22: ChapterPanel22,
  23: ChapterPanel23,
  26: ChapterPanel26,
  27: ChapterPanel27,
  30: ChapterPanel30,
  34: ChapterPanel34,
  35: ChapterPanel35,
}

/** Shows the map that the player has entered, by its region. */
export function showMainFightPanel(
  region: number | MissionRow,
  snapshot: FightSnapshot,
  delegate: FightDelegate,
): void {
  const Panel = panels[typeof region === 'number' ? region : region.groupId] ?? FightPanel
  Panel.show(FightType.worldboss, snapshot, delegate)
}
