import { getConfig } from '../../framework/data/tables'
import { isNpcId } from '../core/player/players'
import { getUserField } from '../core/player/userField'
import type { RankRow } from './rankDataCache'

/** Rows of the game's own people say only who it is. */
export function personOf(row: RankRow): RankRow {
  if (!row.uId || !isNpcId(row.uId)) return row
  const person = getConfig('npc_json', row.uId)
  if (!person) return row
  const { name, position, sex, group, lv, icon } = person
  return Object.assign({}, row, { name, position, sex, group, lv, icon })
}

/** The player's own row; what the ranking does not tell of him is known here. */
export function ownRow(row: RankRow): RankRow {
  const { uNa, fp, lv, group, sex, pos, skin, cShow, fashion } = getUserField()
  const own = { fp, group, sex, position: pos, skin: row.skin ?? skin, cShow, fashion }
  return Object.assign({}, row, own, { name: row.name || uNa, lv: row.lv || lv })
}
