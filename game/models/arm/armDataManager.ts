import { singleton } from '../../../framework/runtime/singleton'
import { isRowForPlatform } from '../../core/activity/activityTables'
import { getIdsByEffectType, getItemRow } from '../../core/items/itemTables'
import { PropModel } from '../../core/items/propModel'
import { getUserField } from '../../core/player/userField'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { weaponMasterOf } from '../../shared/growth/growth'
import { WEAPON_ID } from '../../shared/growth/kinds'
import type { WeaponMasterRow } from '../../shared/growth/rows/shenbing'
import type { WeaponSkinRow } from '../../shared/growth/rows/shenbingSkin'
import { ItemEffectType } from '../../shared/itemKinds'
import { tableRows } from '../tableRows'
import { ArmSkinModel } from './armSkinModel'

/** The weapon's level that the reached tier of its mastery begins with. */
export function getArmMasterLevel(level: number = getUserField('arm')): number {
  return weaponMasterOf(level, tableRows)
}

/** What the pages of the divine weapon share: its mastery, its forms, and the skins that are listed. */
export class ArmDataManager {
  static get Instance(): ArmDataManager {
    return singleton(ArmDataManager)
  }

  private reached: number | null = null

  constructor() {
    onSessionEnd(() => {
      this.reached = null
    })
  }

  /** The levels with which tiers begin. */
  get armMasterIds(): number[] {
    return tableRows
      .ids('shenbing_master')
      .map(Number)
      .sort((a, b) => a - b)
  }

  /** As it was when `onUpDateMaster` last ran: views tell by it that a tier was reached. */
  get curArmMaster(): number {
    if (this.reached === null) this.onUpDateMaster()
    return this.reached!
  }

  get nextArmMaster(): number {
    const ids = this.armMasterIds
    return ids[ids.indexOf(this.curArmMaster) + 1] ?? this.curArmMaster
  }

  get ArmMasterC(): WeaponMasterRow | undefined {
    return tableRows.row('shenbing_master', this.curArmMaster)
  }

  onUpDateMaster(): void {
    this.reached = this.getArmMasterByLv(getUserField('arm') ?? 0)
  }

  /** The first tier for a weapon below all of them. */
  getArmMasterByLv(level: number): number {
    const ids = this.armMasterIds
    return ids.findLast((id) => id <= level) ?? ids[0]!
  }

  /** The present grade, and those with which the weapon takes on another form. */
  get armGradeIds(): number[] {
    const rows = tableRows.row('shenbing', WEAPON_ID)?.quality ?? []
    const now = getUserField('arm') ?? 0
    return rows
      .map((_, grade) => grade)
      .filter((grade) => grade === now || (grade > now && rows[grade]!.icon !== rows[grade - 1]!.icon))
  }

  /** Listed skins by kind. */
  get skinIdDic(): Record<number, number[]> {
    return Object.fromEntries(listedSkins())
  }

  /** Kinds with listed skins, the finest first. */
  get skinTabs(): number[] {
    return listedSkins().map(([type]) => type)
  }

  /** More of it in the bag makes a worn one whole. */
  getSkinNaiJiuRedById(id: number): boolean {
    return ArmSkinModel.getSkinModelById(id) !== null && PropModel.getNum(id) > 0
  }

  /** Things that restore durability. */
  get naijiuItem(): readonly number[] {
    return getIdsByEffectType(ItemEffectType.naijiu)
  }

  getNaiJiuByQuality(quality: number): number[] {
    return this.naijiuItem.filter((id) => Number.parseInt(String(getItemRow(id)?.value), 10) === quality)
  }
}

function skinRows(): WeaponSkinRow[] {
  return tableRows.ids('shenbing_skin').map((id) => tableRows.row('shenbing_skin', id)!)
}

/** Some are listed for their owners only. They lie in the bag first, and can be activated nowhere else. */
function isListed(row: WeaponSkinRow): boolean {
  if (row.broken === 1 || row.show === 3 || !isRowForPlatform(row)) return false
  if (ArmSkinModel.getSkinModelById(row.id)) return true
  return !row.limitScene && (row.show !== 2 || PropModel.getNum(row.id) > 0)
}

function listedSkins(): [type: number, ids: number[]][] {
  const byKind = new Map<number, number[]>()
  for (const { type, id } of skinRows().filter(isListed)) byKind.set(type, [...(byKind.get(type) ?? []), id])
  const quality = ([id]: number[]) => getItemRow(id!)?.quality ?? 0
  return [...byKind]
    .sort(([, a], [, b]) => quality(b) - quality(a))
    .map(([type, ids]) => [type, sortSkins(ids)])
}

/** Worn-out skins stand behind whole ones, and what the player has never had behind both. */
function sortSkins(ids: number[]): number[] {
  const place = (id: number) => {
    const owned = ArmSkinModel.getSkinModelById(id)
    const missing = owned || PropModel.getNum(id) > 0 ? 0 : 10_000
    return (tableRows.row('shenbing_skin', id)?.order ?? 0) + missing + (owned?.data?.du === 0 ? 1000 : 0)
  }
  const places = new Map(ids.map((id) => [id, place(id)]))
  return ids.sort((a, b) => places.get(a)! - places.get(b)!)
}
