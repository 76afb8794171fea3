import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import type { PropertyRowData } from '../../../core/attributes/propertyRows'
import { DEEP_GREEN } from '../../../core/view/colours'
import { ATTACKING, type FormationLevelRow, MOST_TOGETHER } from '../../../shared/guild/formations'

const [NOTHING, GAIN] = [0x868686, DEEP_GREEN]

/** What the view shows of a formation: its level as it is, or what the next one would bring. */
export interface ShownLevel {
  row: FormationLevelRow
  /** Above what the guild has. */
  isPreview: boolean
  canActivate: boolean
  isActive: boolean
  isTop: boolean
  canUpgrade: boolean
  /** To the level that the guild has, and to the next one. */
  left: boolean
  right: 'hidden' | 'grey' | 'open'
}

/** `level` is the guild's own, 0 for none yet, `viewed` the one that the player looks at. */
export function shownLevel(
  rows: FormationLevelRow[],
  { level, viewed, isInUse }: { level: number; viewed: number; isInUse: boolean },
): ShownLevel {
  const row = rows[Math.max(0, viewed - 1)]!
  const isCurrent = viewed === level
  const isTop = level >= rows.length
  return {
    row,
    isPreview: row.lv > level,
    canActivate: isCurrent && !isInUse,
    isActive: isCurrent && isInUse,
    isTop,
    canUpgrade: row.lv === level && !isTop,
    left: !isCurrent,
    right: viewed >= rows.length ? 'hidden' : isCurrent ? 'open' : 'grey',
  }
}

/** What so many members together are stronger by: nobody alone. */
export function bonusRows(id: number, { row, isPreview }: ShownLevel): PropertyRowData[] {
  const key = id === ATTACKING ? 'atk' : 'hp'
  return Array.from({ length: MOST_TOGETHER }, (_, at) => {
    const members = at + 1
    const custom = { name: tr('jinlan@together', { num: members }) }
    if (members === 1)
      return { key, num: 0, custom, specStr: 'main@btnUnActivite', opts: { textColor: NOTHING } }
    const percent = (row[`${id}_${members}`]! - 10_000) / 100
    return { key, num: 0, custom, specStr: `+${percent}%`, opts: isPreview ? { textColor: GAIN } : {} }
  })
}

export const formationRows = (id: number): FormationLevelRow[] => getConfig('faction_zf_lv_json', id) ?? []
