import { FightPanel } from '../../battle/panel/fightPanel'
import { type FightSnapshot, FightType } from '../../shared/fight'
import type { MissionRow } from '../../shared/world/rows'
import type { FightDelegate } from '../../world/delegates/fightDelegate'
import { ChapterPanel3 } from './chapter3'
import { ChapterPanel6 } from './chapter6'
import { ChapterPanel7 } from './chapter7'
import { ChapterPanel9 } from './chapter9'
import { ChapterPanel10 } from './chapter10'
import { ChapterPanel11 } from './chapter11'
import { ChapterPanel12 } from './chapter12'
import { ChapterPanel13 } from './chapter13'
import { ChapterPanel14 } from './chapter14'
import { ChapterPanel15 } from './chapter15'
import { ChapterPanel16 } from './chapter16'
import { ChapterPanel17 } from './chapter17'
import { ChapterPanel18 } from './chapter18'
import { ChapterPanel20 } from './chapter20'
import { ChapterPanel21 } from './chapter21'
import { ChapterPanel22 } from './chapter22'
import { ChapterPanel23 } from './chapter23'
import { ChapterPanel24 } from './chapter24'
import { ChapterPanel26 } from './chapter26'
import { ChapterPanel27 } from './chapter27'
import { ChapterPanel28 } from './chapter28'
import { ChapterPanel29 } from './chapter29'
import { ChapterPanel30 } from './chapter30'
import { ChapterPanel31 } from './chapter31'
import { ChapterPanel32 } from './chapter32'
import { ChapterPanel33 } from './chapter33'
import { ChapterPanel34 } from './chapter34'
import { ChapterPanel35 } from './chapter35'
import { ChapterPanel36 } from './chapter36'
import { ChapterPanel38 } from './chapter38'
import { ChapterPanel39 } from './chapter39'
import { ChapterPanel19, ChapterPanel40 } from './disguise'
import { ChapterPanel37, ChapterPanel43 } from './guardedBoss'
import { ChapterPanel8, ChapterPanel25, ChapterPanel42 } from './timedWeakness'

/** Regions with rules of their own. */
const panels: Record<number, typeof FightPanel> = {
  3: ChapterPanel3,
  6: ChapterPanel6,
  7: ChapterPanel7,
  8: ChapterPanel8,
  9: ChapterPanel9,
  10: ChapterPanel10,
  11: ChapterPanel11,
  12: ChapterPanel12,
  13: ChapterPanel13,
  14: ChapterPanel14,
  15: ChapterPanel15,
  16: ChapterPanel16,
  17: ChapterPanel17,
  18: ChapterPanel18,
  19: ChapterPanel19,
  20: ChapterPanel20,
  21: ChapterPanel21,
  22: ChapterPanel22,
  23: ChapterPanel23,
  24: ChapterPanel24,
  25: ChapterPanel25,
  26: ChapterPanel26,
  27: ChapterPanel27,
  28: ChapterPanel28,
  29: ChapterPanel29,
  30: ChapterPanel30,
  31: ChapterPanel31,
  32: ChapterPanel32,
  33: ChapterPanel33,
  34: ChapterPanel34,
  35: ChapterPanel35,
  36: ChapterPanel36,
  37: ChapterPanel37,
  38: ChapterPanel38,
  39: ChapterPanel39,
  40: ChapterPanel40,
  42: ChapterPanel42,
  43: ChapterPanel43,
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
