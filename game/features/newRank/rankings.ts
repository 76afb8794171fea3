/*
 * Describes each ranking as data: its title, its three columns, the caption for the podium, and
 * two functions that turn a row into texts. The panel looks an entry up by type and needs no
 * branches for columns or figures. Small helpers shared by the entries settle how missing values
 * appear.
 */
import { tr } from '../../../framework/data/locale'
import { getSectName } from '../../core/player/players'
import { getPositionTitle } from '../../core/player/sectPosition'
import { formatBigNumber } from '../../core/util/bigNumber'
import { floorName } from '../../core/view/floorName'
import type { RankRow } from '../../models/rankDataCache'

/**
 * Columns and cells share this shape, so the text at an index belongs under the title at the same
 * index.
 */
type Cells = [first: string, second: string, third: string]

/** What is special about a ranking. Texts are locale keys. */
interface Ranking {
  title: string
  columns: Cells
  /** What the first three are praised for. */
  value: string
  praise(row: RankRow): string
  cells(row: RankRow): Cells
}

/**
 * Zero counts as missing here too: a level of 0 gives an empty cell, not '0'.
 */
const text = (value: unknown): string => (value ? String(value) : '')
/**
 * A missing, zero or negative score shows the word for none.
 */
const points = ({ score = 0 }: RankRow): string => (score > 0 ? String(score) : tr('main@none'))
const greatPoints = ({ score }: RankRow): string => formatBigNumber(score)
const plainCells = (row: RankRow): Cells => [text(row.name), formatBigNumber(row.fp), points(row)]

/**
 * Position 0 is valid, so it is compared with zero instead of tested for truth; a missing one
 * becomes -1 and gives no title.
 */
function positionOf({ group, sex, position = -1 }: RankRow): string {
  return group && sex && position >= 0 ? getPositionTitle(group, sex, position) : ''
}

const arena: Ranking = {
  title: 'main@rankTit3',
  columns: ['main@name', 'main@fp2', 'main@jifen'],
  value: 'main@jifen',
  praise: ({ score = 0 }) => String(score),
  cells: plainCells,
}

const rankings: Record<string, Ranking> = {
  arena,
  groupFp: {
    title: 'main@rankTit1',
    columns: ['main@module11', 'main@name', 'main@fp2'],
    value: 'main@fp2',
    praise: greatPoints,
    cells: (row) => [positionOf(row), text(row.name), greatPoints(row)],
  },
  groupPro: {
    title: 'main@rankTit2',
    columns: ['main@name', 'main@fp2', 'main@UseTime'],
    value: 'main@UseTime',
    // The podium shows the score with its unit: 95 becomes '95s'.
    praise: ({ score = 0 }) => `${score}s`,
    cells: plainCells,
  },
  dyTower: {
    title: 'main@rankTit4',
    columns: ['main@name', 'main@groupTaskTitle', 'main@floorName'],
    value: 'main@floorName',
    praise: ({ score = 0 }) => floorName(score),
    cells: ({ name, group, score = 0 }) => [
      text(name),
      getSectName(group),
      score > 0 ? floorName(score) : tr('main@none'),
    ],
  },
  svFp: {
    title: 'main@rankTit5',
    columns: ['main@name', 'main@module1', 'main@fp2'],
    value: 'main@fp2',
    praise: greatPoints,
    cells: (row) => [text(row.name), text(row.lv), greatPoints(row)],
  },
  guild2: {
    title: 'main@rankTit6',
    columns: ['main@name', 'main@module1', 'main@fp2'],
    value: 'main@fp2',
    // Guilds are praised for fp, where the player rankings use score.
    praise: ({ fp }) => formatBigNumber(fp),
    cells: ({ name, lv, fp }) => [text(name), text(lv), formatBigNumber(fp)],
  },
}

/**
 * An unknown type is treated as arena, so callers always get an entry.
 */
export const rankingOf = (type: string): Ranking => rankings[type] ?? arena
