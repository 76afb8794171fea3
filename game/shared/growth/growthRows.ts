import type { ItemRow, LevelRow } from '../tables'
import type { BootyClassifyRow, BootyRow } from './rows/booty'
import type { EquipRow } from './rows/equip'
import type { EquipEntryRow } from './rows/equipEntry'
import type { EquipLvRow } from './rows/equipLv'
import type { EquipMasterRow } from './rows/equipMaster'
import type { FashionRow } from './rows/fashion'
import type { GemMasterRow, GemRow } from './rows/gem'
import type { PositionRow } from './rows/groupPosition'
import type { HeadIconRow, TitleRow } from './rows/honours'
import type { PartnerRow } from './rows/partner'
import type { PillRow } from './rows/pill'
import type { WeaponMasterRow, WeaponRow } from './rows/shenbing'
import type { WeaponSkinRow } from './rows/shenbingSkin'
import type { SkillMasterRow, SkillRow, SkillTalentRow } from './rows/skill'
import type { BathRow } from './rows/yaoyu'

/** The tables that attributes come from. */
export interface GrowthTables {
  item: ItemRow
  level: LevelRow
  equip: EquipRow
  equip_entry: EquipEntryRow
  equip_lv: EquipLvRow[]
  equip_master: EquipMasterRow
  gem: GemRow
  gem_master: GemMasterRow
  fashion: FashionRow
  skill: SkillRow[]
  skill_talent: SkillTalentRow
  skill_master: SkillMasterRow
  shenbing: WeaponRow
  shenbing_master: WeaponMasterRow
  shenbing_skin: WeaponSkinRow
  booty: BootyRow
  booty_classify: BootyClassifyRow
  npc_partner_lv: PartnerRow
  pill: PillRow
  yaoyu: BathRow
  group_position: PositionRow
  title_new: TitleRow
  headicon: HeadIconRow
}

declare module '../../../framework/data/tables' {
  interface ConfigTables extends GrowthTables {}
}

/**
 * Where formulas read rows. The client's are translated and may be patched for an activity, so it hands in its own;
 * the game server takes the rows as they were written.
 */
export interface GrowthRows {
  row<Name extends keyof GrowthTables>(table: Name, id: number | string): GrowthTables[Name] | undefined
  ids(table: keyof GrowthTables): string[]
}
