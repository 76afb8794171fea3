/*
 * Joins the costume table with what the player owns, and answers which costumes to show, which can
 * be worn and what they are worth. A model holds the player's record in p, null while the costume
 * is not owned, and its table row in c. Static methods work from ids and rows, so they also serve
 * costumes nobody owns; the instance methods add ownership and wear, then hand the sums to the
 * static ones. Equipment mastery raises the values in both. Two things outlive a single call:
 * newList, emptied when the session ends, and the item lookup kept for each sex.
 */
import { BaseModel } from '../../../framework/data/models/baseModel'
import { DataCenter } from '../../../framework/data/models/dataCenter'
import { ModelInfo } from '../../../framework/data/models/modelInfo'
import { isRowForPlatform } from '../../core/activity/activityTables'
import { isInTombBossScene } from '../../core/fight/fightScene'
import { getItemRow } from '../../core/items/itemTables'
import { PropModel } from '../../core/items/propModel'
import { getUserField } from '../../core/player/userField'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { registerGlobal } from '../../core/util/registerGlobal'
import { getQualityColor } from '../../core/view/format'
import type { FashionRecord } from '../../shared/growth/holdings'
import { FashionSex, FashionType, fashionPlaces } from '../../shared/growth/kinds'
import type { FashionRow } from '../../shared/growth/rows/fashion'
import { ItemEffectType } from '../../shared/itemKinds'
import { type AttributeKey, percentOf, powerOf, propertyKeys, withBonus } from '../../shared/power'
import type { ItemRow } from '../../shared/tables'
import type { PowerPair } from '../arm/armBookModel'
import { findRow, tableRows } from '../tableRows'
import { getEquipMasterLv } from './equipMaster'

const allRows = () => tableRows.ids('fashion').map((id) => tableRows.row('fashion', id)!)
const isForAll = ({ sex }: FashionRow) => sex === FashionSex.MIXED

/** A costume: clothes, a hair style or a face. */
export class FashionModel extends BaseModel<FashionRecord | null, FashionRow | null> {
  static readonly info = new ModelInfo('Fashion.getList', 'cId', 'cId as id', [], 'l', (id) =>
    tableRows.row('fashion', id),
  )

  /** Clothes activated since the player came, until he has worn something. */
  static newList: number[] = []

  static get(id: number): FashionModel | null {
    return DataCenter.get(FashionModel, 'id', id)
  }

  /**
   * Unlike isShown, this keeps costumes with show '2' even when the player neither owns them nor
   * can activate them.
   */
  static getList(): FashionModel[] {
    return DataCenter.getList(FashionModel).filter(({ c }) => c && c.show !== '3' && isRowForPlatform(c))
  }

  /**
   * An empty place holds 0, which comes back as undefined, as does a missing list.
   */
  static getWear(type: number, wear = getUserField('fashion') as number[] | undefined): number | undefined {
    return wear?.[fashionPlaces[type]!] || undefined
  }

  /** What the player wears, with this costume in the place of its kind. */
  static wornWith(id: number, type: number): number[] {
    const worn = getUserField('fashion') as number[] | undefined
    // With [5, 6, 7] worn and a kind whose place is 1, id 9 gives [5, 9, 7]. Places without a
    // costume are filled with 0, so the list has three entries even when nothing is worn.
    return [0, 1, 2].map((place) => (place === fashionPlaces[type] ? id : (worn?.[place] ?? 0)))
  }

  /** Shown costumes; 0 stands for any grade, kind and sex. */
  static getFashionByType(grade = 0, type = 0, sex = 0): number[] {
    return allRows()
      .filter((row) => isShown(row) && matches(row, grade, type, sex))
      .map(({ id }) => id)
  }

  /**
   * Goes over the models in DataCenter rather than the table, so the ids follow the order of the
   * models.
   */
  static getActiveFashionByType(grade = 0, type = 0, sex = 0): number[] {
    return DataCenter.getList(FashionModel).flatMap(({ c }) =>
      c && isShown(c) && matches(c, grade, type, sex) ? c.id : [],
    )
  }

  static getConf(id: number): FashionRow | undefined {
    return findRow('fashion', id)
  }

  static getItemConf(id: number): ItemRow | undefined {
    return findRow('item', id)
  }

  /**
   * Turns the mastery's percentage for one attribute into a fraction: 10 percent gives 0.1.
   * Without a key there is no bonus.
   */
  static getWeaponFactor(masterLv: number, key?: AttributeKey): number {
    return key ? percentOf(key, tableRows.row('equip_master', masterLv)) / 100 : 0
  }

  /**
   * An id without a row is reckoned from an empty one. The mastery's share stays apart from the
   * costume's own power, so callers must add the two for a total.
   */
  static getPower(id: number, masterLv = getEquipMasterLv()): PowerPair {
    const { base, bonus } = withBonus(FashionModel.getConf(id) ?? {}, tableRows.row('equip_master', masterLv))
    return { normalPower: powerOf(base), masterPower: powerOf(bonus) }
  }

  /** Those of the player's sex first, then those for both, then owned ones, then those he could have. */
  static sortFunc(a: FashionModel, b: FashionModel): number {
    const sex = getUserField('sex')
    const tests = [
      ({ c }: FashionModel) => c?.sex === sex,
      ({ c }: FashionModel) => c !== null && isForAll(c),
      (model: FashionModel) => model.isActive,
      (model: FashionModel) => model.canActive,
    ]
    // The first test on which the two differ decides, and the one that passes goes first. Only
    // when all four agree does the row's order count, so moving a test changes its weight.
    for (const test of tests) if (test(a) !== test(b)) return test(a) ? -1 : 1
    return (a.c?.order ?? 0) - (b.c?.order ?? 0)
  }

  /** The costume that an item is, for somebody of the player's sex. */
  static itemToId(itemId: number): number | undefined {
    const sex = getUserField('sex')
    // Map keys are compared strictly, so an id that arrives as text would never be found without
    // Number.
    const own = costumeItems(sex).get(Number(itemId))
    if (own) return own
    const item = getItemRow(itemId)
    if (item?.effectType !== ItemEffectType.specialnaijiu) return undefined
    // Such an item names its costumes in the second of at least three parts: "1~11|12~5" gives the
    // ids 11 and 12. The row's sex must then equal the player's, so a costume for both sexes is
    // not found this way.
    const [, ids = '', durability] = String(item.value).split('~')
    if (durability === undefined) return undefined
    return ids
      .split('|')
      .map(Number)
      .find((id) => tableRows.row('fashion', id)?.sex === sex)
  }

  /** For previews: as if it were owned. */
  static create(from: number | FashionRecord): FashionModel {
    // The type of null is also 'object', hence the separate test for it.
    if (typeof from !== 'number' && (typeof from !== 'object' || !from)) throw new Error('data error!')
    const model = new FashionModel()
    // Because p is set, isActive is true and canActive false, whatever the player really owns.
    model.p = typeof from === 'number' ? { durability: 0, cId: from } : from
    model.c = tableRows.row('fashion', model.p!.cId) ?? null
    return model
  }

  /**
   * Ids whose model is gone, or which can't be worn in the present scene, stay in the list but
   * don't count.
   */
  static isHasNew(): boolean {
    return FashionModel.newList.some((id) => FashionModel.get(id)?.canWear)
  }

  get data(): FashionRecord | null {
    return this.p
  }

  get conf(): FashionRow | null {
    return this.c
  }

  get id(): number {
    return this.c?.id ?? 0
  }

  get icon(): number | undefined {
    return getItemRow(this.c?.propId ?? 0)?.icon
  }

  get quality(): number {
    return getItemRow(this.c?.propId ?? 0)?.quality ?? 0
  }

  get qualityColor(): number {
    return getQualityColor(this.quality)
  }

  get isActive(): boolean {
    return this.p !== null
  }

  /**
   * Needs at least one of the costume's item in the bag, and ends as soon as the costume is owned.
   */
  get canActive(): boolean {
    return !this.isActive && this.c !== null && PropModel.getNum(this.c.propId) > 0
  }

  get canWear(): boolean {
    return this.isActive && (this.c?.limitScene !== 'tomb' || isInTombBossScene())
  }

  isWear(wear: number[] = getUserField('fashion')): boolean {
    return this.isActive && wear.includes(this.id)
  }

  /** Clothes are worth something only while they are worn. */
  getPower(wear?: number[], masterLv?: number): PowerPair {
    // Arguments left out arrive as undefined, which lets the defaults of isWear and of the static
    // method apply: the present wear and the present mastery.
    if (this.c?.type === FashionType.CLOTHES && !this.isWear(wear)) return { normalPower: 0, masterPower: 0 }
    return FashionModel.getPower(this.id, masterLv)
  }

  getPropertys(masterLv = getEquipMasterLv()): { key: AttributeKey; num: number }[] {
    return propertyKeys.flatMap((key) => {
      const value = this.c?.[key]
      if (value === undefined) return []
      // The bonus is rounded down for each attribute by itself: 155 at a factor of 0.1 gives 155 +
      // 15 = 170. Attributes that the row lacks are left out, while a 0 is kept.
      return [{ key, num: value + Math.floor(value * FashionModel.getWeaponFactor(masterLv, key)) }]
    })
  }
}
DataCenter.injectionModel(FashionModel)
registerGlobal('FashionModel', FashionModel)
onSessionEnd(() => {
  FashionModel.newList = []
})

function isShown(row: FashionRow): boolean {
  if (row.show === '3' || !isRowForPlatform(row)) return false
  // For any show value but '2' model is false, and it is null where DataCenter has no model; the
  // row is shown in both cases.
  const model = row.show === '2' && FashionModel.get(row.id)
  return !model || model.isActive || model.canActive
}

/**
 * Sexes are compared exactly, so asking for one sex leaves out the costumes for both.
 */
function matches(row: FashionRow, grade: number, type: number, sex: number): boolean {
  return (!grade || row.grade === grade) && (!type || row.type === type) && (!sex || row.sex === sex)
}

const itemsBySex = new Map<number, Map<number, number>>()

/** Item cells ask this of everything they show. */
function costumeItems(sex: number): Map<number, number> {
  let items = itemsBySex.get(sex)
  if (!items) {
    const rows = allRows()
    items = new Map(
      rows.filter((row) => isForAll(row) || row.sex === sex).map(({ propId, id }) => [propId, id]),
    )
    // An empty table is not remembered, or a call before the rows are there would leave an empty
    // map for good. A map once kept is not built again.
    if (rows.length) itemsBySex.set(sex, items)
  }
  return items
}
