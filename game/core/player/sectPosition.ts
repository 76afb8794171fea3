import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { PositionRow } from '../../shared/growth/rows/groupPosition'
import { type AttributeKey, percentOf } from '../../shared/power'
import { getLevelRow } from './levelRow'
import { getUserField } from './userField'

/** The row of the player's position in the sect. */
export function getPositionRow(): PositionRow {
  return getLevelRow('group_position_json', getUserField('pos'))
}

/** What the position does to an attribute: 1.2 is a fifth more. */
export function getPositionBonus(stat: AttributeKey): number {
  return 1 + percentOf(stat, getPositionRow()) / 100
}

/** The title of a position, which some sects have names of their own for and which may differ by sex. */
export function getPositionTitle(sect: number | undefined, sex: number, position: number): string {
  const row = getConfig('group_position_json', position)
  const titles = tr(String(row?.[`name${Number(sect)}_title`] ?? row?.name ?? '')).split(',')
  return titles.length === 1 ? titles[0] : (titles[sex - 1] ?? '')
}

/** With its sect in front when one is given: 武当-大师兄. */
export function getSectPositionTitle(position: number, sex = 1, sect?: number): string {
  const title = getPositionTitle(sect, sex || 1, position)
  if (sect === undefined) return title
  return sect ? `${getConfig('group_json', `${sect}.group`, '')}-${title}` : tr('main@sanRen')
}
