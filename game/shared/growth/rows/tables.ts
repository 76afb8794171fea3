/*
 * Gathers the rows that the sibling modules build as they load into one record keyed by table
 * name, and answers lookups from it. A row is read straight from that record, while the id lists
 * are taken from it once, at load. A row added afterwards would therefore be found by its id but
 * missing from the list.
 */
import type { GrowthRows, GrowthTables } from '../growthRows'
import { booty, bootyClassify } from './booty'
import { equip } from './equip'
import { equipEntry } from './equipEntry'
import { equipLv } from './equipLv'
import { equipMaster } from './equipMaster'
import { fashion } from './fashion'
import { gem, gemMaster } from './gem'
import { groupPosition } from './groupPosition'
import { headIcon, titleNew } from './honours'
import { item } from './item'
import { level } from './level'
import { npcPartnerLv } from './partner'
import { pill } from './pill'
import { shenbing, shenbingMaster } from './shenbing'
import { shenbingSkin } from './shenbingSkin'
import { skill, skillMaster, skillTalent } from './skill'
import { yaoyu } from './yaoyu'

/**
 * The mapped type demands an entry for each name in `GrowthTables`, so a table added there fails
 * to compile until its rows are listed here.
 */
export const writtenTables: { [Name in keyof GrowthTables]: Record<string, GrowthTables[Name]> } = {
  item,
  level,
  equip,
  equip_entry: equipEntry,
  equip_lv: equipLv,
  equip_master: equipMaster,
  gem,
  gem_master: gemMaster,
  fashion,
  skill,
  skill_talent: skillTalent,
  skill_master: skillMaster,
  shenbing,
  shenbing_master: shenbingMaster,
  shenbing_skin: shenbingSkin,
  booty,
  booty_classify: bootyClassify,
  npc_partner_lv: npcPartnerLv,
  pill,
  yaoyu,
  group_position: groupPosition,
  title_new: titleNew,
  headicon: headIcon,
}

/**
 * Ids come out as strings, and whole-number ones in ascending order however the rows were written:
 * `skill` gives '1' to '6'.
 */
const idsOf = new Map(Object.entries(writtenTables).map(([name, rows]) => [name, Object.keys(rows)]))

/** The rows as they were written. Only the game server may use them: clients read translated and patched tables. */
export const writtenRows: GrowthRows = {
  // An id without a row gives undefined rather than an error.
  row: (table, id) => writtenTables[table][id],
  // Each call hands out the same array, so sorting or changing it in place would alter it for all
  // callers.
  ids: (table) => idsOf.get(table)!,
}
