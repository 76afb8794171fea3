import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import type { PropertyRowData } from '../../../core/attributes/propertyRows'
import { getItemIcon } from '../../../core/items/itemIcons'
import { getItemRow } from '../../../core/items/itemTables'
import { getPositionRow } from '../../../core/player/sectPosition'
import { getBaseQuality, ItemQuality } from '../../../core/view/format'
import type { cookPrivateBanquet } from '../../../shared/growth/rows/kitchen'
import { powerOf } from '../../../shared/power'
import { parsePrizes } from '../../../shared/prizes'
import type { AwardRow, ItemRow } from '../../../shared/tables'

export type DishKind = (typeof cookPrivateBanquet)[number]

/** What a server's record tells of a dish, at least. */
interface DishData {
  id: number
  fId?: number
}

interface Kind<R extends FoodRecord> {
  new (): R
  readonly s_pool: R[]
}

const unknownDish = 'img_dish_unknow_png'

/** A dish as views show it: the server's record joined with its kind and its item. Lists take theirs from a pool. */
export abstract class FoodRecord<D extends DishData = DishData> {
  private static pits = 0
  private record!: D
  protected kind: DishKind | null = null

  static create<R extends FoodRecord>(this: Kind<R>, data: readonly R['data'][]): R[]
  static create<R extends FoodRecord>(this: Kind<R>, data: R['data']): R
  static create<R extends FoodRecord>(this: Kind<R>, data: R['data'] | readonly R['data'][]): R | R[] {
    const wrap = (one: R['data']): R => {
      const record = this.s_pool.pop() ?? new this()
      record.data = one
      return record
    }
    return Array.isArray(data) ? data.map(wrap) : wrap(data as R['data'])
  }

  /** For records that nothing shows any longer. */
  static recyle<R extends FoodRecord>(this: Kind<R>, records: R | readonly R[]): void {
    this.s_pool.push(...(Array.isArray(records) ? records : [records as R]))
  }

  static getNpcName(nId: number): string {
    return tr(getConfig('npc_json', nId)?.name ?? '')
  }

  static getConf(fId: number): DishKind | null {
    const kind = getConfig<DishKind | null>('cook_private_banquet_json', fId)
    if (!kind) console.error(`no kind of dishes has the id ${fId}`)
    return kind
  }

  static getItemConf(id: number): ItemRow | null {
    const item = getItemRow(id)
    if (!item) console.error(`no item has the id ${id}`)
    return item
  }

  /** Places to cook at. */
  static get MAX_PICK_NUM(): number {
    FoodRecord.pits ||= Object.keys(getConfig('cook_position_cost_json') ?? {}).length
    return FoodRecord.pits
  }

  /** What a table with such a dish costs: things, or else ingots. */
  static establishBanquetCost(fId: number): AwardRow {
    return parsePrizes(FoodRecord.getConf(fId)!.establishBanquetCost)[0]!
  }

  static establishBanquetGold(fId: number): number {
    return FoodRecord.getConf(fId)!.establishBanquetGold
  }

  get data(): D {
    return this.record
  }
  set data(record: D) {
    this.record = record
    this.kind = record.fId ? FoodRecord.getConf(record.fId) : null
  }

  /** The health that it gives this player. */
  abstract get hp(): number

  get id(): number {
    return this.record.id
  }

  private get item(): ItemRow | null {
    return this.kind && FoodRecord.getItemConf(this.kind.food)
  }

  /** Nobody knows a dish before it is done. */
  get isKnown(): boolean {
    return !!this.kind
  }

  get icon(): string {
    return this.kind ? getItemIcon(this.kind.food) : unknownDish
  }

  get bigIcon(): string {
    return this.kind ? `item_dish_${this.kind.food}_png` : unknownDish
  }

  get quality(): number {
    return this.item?.quality ?? ItemQuality.WHITE
  }

  get qualityBg(): string {
    return `box_fashion_quality_${getBaseQuality(this.quality)}_png`
  }

  get name(): string {
    return this.kind ? tr(this.item?.name ?? '') : tr('cook@unknown')
  }

  get power(): number {
    return powerOf({ hp: this.hp })
  }

  getPowerPropertys(): PropertyRowData[] {
    return [healthRow(this.hp)]
  }
}

/** Nobody wants to read of fractions. */
export const healthRow = (hp: number): PropertyRowData => ({ key: 'hp', num: Math.floor(hp) })

/** A position in the sect makes dishes more wholesome. */
export const raisedByPosition = (hp: number): number => (hp * ((getPositionRow().hpPer ?? 0) + 100)) / 100
