import { BaseModel } from '../../../framework/data/models/baseModel'
import { DataCenter } from '../../../framework/data/models/dataCenter'
import { ModelInfo } from '../../../framework/data/models/modelInfo'
import { getItemRow } from '../../core/items/itemTables'
import { getUserField } from '../../core/player/userField'
import { registerGlobal } from '../../core/util/registerGlobal'
import { ItemQuality } from '../../core/view/format'
import { entryAdd, pieceValue, pieceWorth } from '../../shared/growth/equipment'
import type { PieceRecord } from '../../shared/growth/holdings'
import type { EquipRow } from '../../shared/growth/rows/equip'
import { wearLevel } from '../../shared/growth/steps'
import { ItemType } from '../../shared/itemKinds'
import { type AttributeKey, type Attributes, isPropertyKey, powerOf, propertyKeys } from '../../shared/power'
import type { ItemRow } from '../../shared/tables'
import { tableRows } from '../tableRows'
import { getEquipMasterLv, getEquipMasterPer } from './equipMaster'
import { EquipSlot } from './equipSlot'

/** What counts for a piece's attributes: the mastery while it is worn, its entries, the mastery in any case. */
interface Switches {
  isAddition: boolean
  includeEntry: boolean
  includeMaster: boolean
}

/** A piece's bare power and all that it depends on: badges and lists ask hundreds of pieces for it at a time. */
interface BarePower {
  piece: PieceRecord
  eId: number
  coe: number | undefined
  power: number
}

const cellOptions = { numVisible: false, levelVisible: true }

const noSwitches: Switches = { isAddition: false, includeEntry: false, includeMaster: false }

/** A piece of equipment; each the player owns is a model of its own. Others' are made with `init`. */
export class EquipPropModel extends BaseModel<PieceRecord | null, EquipRow | null> implements Switches {
  static readonly info = new ModelInfo(
    'Equip.getList',
    'cId',
    'eId as id',
    [],
    'l',
    (id) => tableRows.row('equip', id),
    null,
    true,
  )

  static get(cId: number): EquipPropModel | null {
    return DataCenter.get(EquipPropModel, 'cId', cId)
  }

  static getList(): EquipPropModel[] {
    return DataCenter.getList(EquipPropModel)
  }

  /** Those that are not worn. */
  static getBagList(): EquipPropModel[] {
    const slots = Object.values(getUserField('equip') ?? {})
    const worn = new Set(slots.map(({ cId }) => cId))
    return EquipPropModel.getList().filter(({ cId }) => !worn.has(cId))
  }

  isAddition = true
  includeEntry = false
  includeMaster = false
  /** Chosen for smelting. */
  inBreak = false
  private slot: EquipSlot | null = null
  private bare: BarePower | null = null

  /** For a piece that is not among the player's own. */
  init(record: PieceRecord): this {
    this.p = record
    this.c = tableRows.row('equip', record.eId) ?? null
    return this
  }

  /** The position it is made for, or the one where somebody else wears it. */
  get posModel(): EquipSlot {
    return this.slot ?? EquipSlot.get(this.pos)
  }
  set posModel(slot: EquipSlot) {
    this.slot = slot
  }

  get cId(): number {
    return this.p?.cId ?? 0
  }

  get propId(): number {
    return this.p?.eId ?? 0
  }

  get type(): number {
    return ItemType.equip
  }

  get num(): number {
    return 1
  }

  /** Cells show its level in place of a number. */
  get opts(): typeof cellOptions {
    return cellOptions
  }

  get itemC(): ItemRow | null {
    return getItemRow(this.propId)
  }

  get ratio(): number {
    return this.p?.coe ?? 100
  }

  get quality(): number {
    return this.p?.qlty ?? this.itemC?.quality ?? 1
  }

  get entries(): number[] {
    return this.p?.entries ?? []
  }

  /** Nothing of it is left to identify. */
  get isEntryOpen(): boolean {
    return !this.entries.includes(0)
  }

  get lv(): number {
    return this.c?.lv ?? 0
  }

  get pos(): number {
    return this.c?.type ?? 0
  }

  get useLv(): number {
    if (!this.p) return 0
    return this.p.entries?.length ? wearLevel(this.p, tableRows) : this.lv
  }

  get masterLv(): number {
    return this.p?.masterLv || getEquipMasterLv()
  }

  get isDress(): boolean {
    // Previews have no number of their own, and neither has an empty position.
    return this.cId !== 0 && getUserField(`equip.${this.pos}.cId`) === this.cId
  }

  override getValue(key: string, def?: unknown): any {
    return isPropertyKey(key) ? this.attribute(key, this) : super.getValue(key, def)
  }

  /** Without its entries. */
  getValue1(key: string): number {
    if (!isPropertyKey(key)) return super.getValue(key)
    const { isAddition, includeMaster } = this
    return this.attribute(key, { isAddition, includeMaster, includeEntry: false })
  }

  /** What the piece has by itself, whatever is worn and identified. */
  getBareValue(key: AttributeKey): number {
    return this.attribute(key, noSwitches)
  }

  getEntryAddVal(key: AttributeKey): number {
    if (!this.p) return 0
    const scaled = ((super.getValue(key) ?? 0) * this.ratio) / 100
    return entryAdd(key, this.p, tableRows, scaled)
  }

  get fp(): number {
    return this.power({ isAddition: true, includeEntry: true })
  }

  get showFp(): number {
    return this.power({ isAddition: true })
  }

  /** As if it were worn. */
  get wearFp(): number {
    return this.power({ isAddition: true, includeMaster: true })
  }

  get baseFp(): number {
    return this.power({ includeEntry: true })
  }

  get baseShowFp(): number {
    const { p: piece, bare } = this
    if (!piece) return 0
    if (bare?.piece === piece && bare.eId === piece.eId && bare.coe === piece.coe) return bare.power
    const { eId, coe } = piece
    const power = pieceWorth(piece, tableRows)
    this.bare = { piece, eId, coe, power }
    return power
  }

  get entryFp(): number {
    const worn = { isAddition: true, includeMaster: true }
    return this.power({ ...worn, includeEntry: true }) - this.power(worn)
  }

  get entryBaseFp(): number {
    return this.baseFp - this.baseShowFp
  }

  getPropertys(includeMaster = false): { key: string; num: number }[] {
    const attributes = this.attributes({ ...noSwitches, isAddition: true, includeMaster })
    return propertyKeys.filter((key) => attributes[key]).map((key) => ({ key, num: attributes[key]! }))
  }

  getEntriesDatas(): { entryId: number; model: EquipPropModel }[] {
    return this.entries.map((entryId) => ({ entryId, model: this }))
  }

  /** The better choice for its position. */
  get isRed(): boolean {
    if (this.useLv > getUserField('mlv')) return false
    const worn = wornPiece(this.pos)
    return (!worn || this.isEntryOpen) && this.baseShowFp > (worn?.baseShowFp ?? 0)
  }

  /** May turn out to be better once it is identified. */
  get isChooseRed(): boolean {
    return !this.isEntryOpen && this.baseShowFp >= (wornPiece(this.pos)?.baseShowFp ?? 0)
  }

  private power(switches: Partial<Switches>): number {
    return powerOf(this.attributes({ ...noSwitches, ...switches }))
  }

  private attributes(switches: Switches): Attributes {
    const attributes: Attributes = {}
    const own = this.p as Attributes | null
    const row = this.c
    // Lists ask hundreds of pieces, and most have one or two attributes.
    for (const key of propertyKeys)
      if (switches.includeEntry || own?.[key] || row?.[key]) attributes[key] = this.attribute(key, switches)
    return attributes
  }

  private attribute(key: AttributeKey, { isAddition, includeEntry, includeMaster }: Switches): number {
    if (!this.p) return 0
    const mastered = includeMaster || (isAddition && (this.slot?.isOther || this.isDress))
    const masterPer = mastered ? getEquipMasterPer(key, this.masterLv) : 0
    return pieceValue(key, this.p, tableRows, { entries: includeEntry, masterPer })
  }
}
DataCenter.injectionModel(EquipPropModel)
registerGlobal('EquipPropModel', EquipPropModel)

const hidden: [quality: number, entries: number][] = [
  [ItemQuality.ORANGE, 3],
  [ItemQuality.GOLD, 2],
  [ItemQuality.PURPLE, 1],
]

/** What a new piece can do beside its attributes, before anybody has identified it. */
export function hiddenEntries(quality: number): number[] {
  return new Array<number>(hidden.find(([least]) => quality >= least)?.[1] ?? 0).fill(0)
}

/** What the player wears there, once it has arrived. */
export function wornPiece(position: number): EquipPropModel | null {
  const cId = getUserField(`equip.${position}.cId`)
  return cId ? EquipPropModel.get(cId) : null
}
