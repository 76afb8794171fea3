import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { getSectName, isNpcId } from '../../core/player/players'
import { getPositionTitle } from '../../core/player/sectPosition'
import { getUserField } from '../../core/player/userField'
import { formatBigNumber } from '../../core/view/format'
import type { RankRow } from '../../models/rankDataCache'

/** Somebody on a ranking: a player, one of the game's people, or a guild. */
export interface Ranked extends RankRow {
  gId?: number
  icon?: number
  name?: string
  score?: number
  fp?: number
  lv?: number
  sex?: number
  group?: number
  position?: number
  skin?: unknown[]
}

type Cells = [first: string, second: string, third: string]

/** What is special about a ranking. Texts are locale keys. */
interface Ranking {
  title: string
  columns: Cells
  /** What the first three are praised for. */
  value: string
  praise(row: Ranked): string
  cells(row: Ranked): Cells
}

const text = (value: unknown): string => (value ? String(value) : '')
const points = ({ score = 0 }: Ranked): string => (score > 0 ? String(score) : tr('main@none'))
const greatPoints = ({ score }: Ranked): string => formatBigNumber(score)
const plainCells = (row: Ranked): Cells => [text(row.name), formatBigNumber(row.fp), points(row)]

const STAGES = 10

/** Each floor of the tower has ten stages. */
export function towerPlace(score: number): string {
  return tr('main@floor', { state: Math.ceil(score / STAGES), lv: score % STAGES || STAGES })
}

function positionOf({ group, sex, position = -1 }: Ranked): string {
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
    praise: ({ score = 0 }) => `${score}s`,
    cells: plainCells,
  },
  dyTower: {
    title: 'main@rankTit4',
    columns: ['main@name', 'main@groupTaskTitle', 'main@floorName'],
    value: 'main@floorName',
    praise: ({ score = 0 }) => towerPlace(score),
    cells: ({ name, group, score = 0 }) => [
      text(name),
      getSectName(group),
      score > 0 ? towerPlace(score) : tr('main@none'),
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
    praise: ({ fp }) => formatBigNumber(fp),
    cells: ({ name, lv, fp }) => [text(name), text(lv), formatBigNumber(fp)],
  },
}

export const rankingOf = (type: string): Ranking => rankings[type] ?? arena

/** Rows of the game's own people say only who it is. */
export function personOf(row: Ranked): Ranked {
  if (!row.uId || !isNpcId(row.uId)) return row
  const person = getConfig('npc_json', row.uId)
  if (!person) return row
  const { name, position, sex, group, lv, icon } = person
  return Object.assign({}, row, { name, position, sex, group, lv, icon })
}

/** The player's own row; what the ranking does not tell of him is known here. */
export function ownRow(row: Ranked): Ranked {
  const { uNa, fp, lv, group, sex, pos, skin, cShow, fashion } = getUserField()
  const own = { fp, group, sex, position: pos, skin: row.skin ?? skin, cShow, fashion }
  return Object.assign({}, row, own, { name: row.name || uNa, lv: row.lv || lv })
}
