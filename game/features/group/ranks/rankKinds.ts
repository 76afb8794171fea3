import { tr } from '../../../../framework/data/locale'
import { getSectName } from '../../../core/player/players'
import { getPositionTitle } from '../../../core/player/sectPosition'
import { timeSecFormat } from '../../../core/time/timeTexts'
import { formatBigNumber } from '../../../core/util/bigNumber'
import type { RankRow } from '../../../models/rankDataCache'

type Cells = [first: string, second: string, third: string]

/** What is special about a ranking. Texts are locale keys; without them the layout has its own. */
interface RankKind {
  title?: string
  columns?: Cells
  /** With it the ranking closes. */
  closing?: 'group_war_close' | 'cityWarClose'
  /** Of anybody, the player himself too; `sect` is the one whose list it is. */
  cells(row: RankRow, sect: number): Cells
}

const name = (row: RankRow): string => row.name ?? ''

const cityWar: RankKind = {
  closing: 'cityWarClose',
  cells: (row) => [name(row), row.sId ? `s${row.sId}` : '', formatBigNumber(row.score ?? 0)],
}

export const rankKinds: Record<string, RankKind> = {
  groupFp: {
    title: 'group@WPPanelTitle',
    columns: ['group@PosTitle', 'group@NameTitle', 'group@WPTitle'],
    cells: (row, sect) => [
      getPositionTitle(sect, row.sex || 1, row.position ?? 0),
      name(row),
      String(row.score ?? 0),
    ],
  },
  groupPro: {
    title: 'group@BroRankTitle',
    columns: ['group@NameTitle', 'group@WPTitle', 'group@UseTime'],
    cells: (row) => [
      name(row),
      String(row.fp ?? 0),
      row.score ? timeSecFormat(row.score, 4) : tr('group@Wu'),
    ],
  },
  groupWar: {
    title: 'main@GroupWarTitle',
    columns: ['group@NameTitle', 'group@Team', 'group@Score'],
    closing: 'group_war_close',
    cells: (row) => [
      name(row),
      row.team ? getSectName(row.team) : tr('main@none'),
      formatBigNumber(row.score ?? 0),
    ],
  },
  xyWar: cityWar,
  xyBossWar: cityWar,
}
