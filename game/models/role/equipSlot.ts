import { FunUnlockManager } from '../../core/gates/funUnlock'
import { PropModel } from '../../core/items/propModel'
import { getUserField } from '../../core/player/userField'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { FunKey } from '../../shared/funKey'
import { gemAttributes, gemIn, strengthValue } from '../../shared/growth/equipment'
import type { PieceRecord } from '../../shared/growth/holdings'
import type { EquipRow } from '../../shared/growth/rows/equip'
import type { EquipLvRow } from '../../shared/growth/rows/equipLv'
import {
  type AttributeKey,
  type Attributes,
  isPropertyKey,
  powerBy,
  powerOf,
  propertyKeys,
} from '../../shared/power'
import { PropId } from '../../shared/propIds'
import type { ItemRow } from '../../shared/tables'
import type { SlotRecord } from '../../shared/userRecord'
import { tableRows } from '../tableRows'
import { sortEquip } from './equipLists'
import { getEquipMasterLv, getEquipMasterPer } from './equipMaster'
import { EquipPropModel } from './equipPropModel'
import { type EquipSlotView, fillEquipSlot } from './equipSlotView'
import { gemMasteries, getGemMasterConf, redGemCompose, redGemInsert } from './gems'

/** What a piece would protect that is not there yet. */
const defaultKeys: Record<number, AttributeKey[]> = {
  1: ['def'],
  2: ['hp'],
  3: ['def', 'hp'],
  4: ['def'],
  5: ['hp'],
  6: ['def', 'hp'],
}

/** One of the six positions that equipment is worn in. Strengthening and gems belong to it, whatever is worn. */
export class EquipSlot {
  static readonly MaxPos = 6
  static readonly GemNum = 7
  static readonly equipKeySet = defaultKeys

  private static shared: EquipSlot[] = []

  /** The next player has slots of his own. */
  static readonly forget = (): void => {
    EquipSlot.shared = []
  }

  /** The player's own. */
  static getList(): EquipSlot[] {
    if (!EquipSlot.shared.length)
      for (let pos = 1; pos <= EquipSlot.MaxPos; pos++) EquipSlot.shared.push(new EquipSlot(pos))
    return EquipSlot.shared
  }

  static get(pos: number): EquipSlot {
    return EquipSlot.getList()[pos - 1]!
  }

  /** Somebody else's, over the record of his page. */
  static create(record: SlotRecord, pos: number): EquipSlot {
    return new EquipSlot(pos, record)
  }

  /** To be strengthened next: the first that never was, else the lowest. */
  static get strengthModel(): EquipSlot {
    const slots = EquipSlot.getList()
    const lowest = (a: EquipSlot, b: EquipSlot) => (b.strengthC!.lv < a.strengthC!.lv ? b : a)
    return slots.find(({ strengthC }) => !strengthC) ?? slots.reduce(lowest)
  }

  /** Positions that are ready for the next tier of the mastery. */
  static get masterCount(): number {
    return getUserField('equipWearInfo')
  }

  static getDisplayTotalFp(): number {
    return sumWorn((slot) => slot.equipFp + slot.strengthPower)
  }

  static getDisplayStrengthFp(): number {
    return sumWorn(({ strengthPower }) => strengthPower)
  }

  static getDisplayBaseFp(): number {
    return sumWorn(({ equipBaseShowFp }) => equipBaseShowFp)
  }

  static getDisplayMasterFp(): number {
    return sumWorn(({ equipFp, equipBaseFp }) => equipFp - equipBaseFp)
  }

  static getDisplayEntryFp(): number {
    return sumWorn(({ propModel }) => propModel?.entryBaseFp ?? 0)
  }

  /** Power of all gems: with both masteries, by themselves, and with the gems' own mastery alone. */
  static getGemDisplayFp(): [number, number, number] {
    const sum = (...how: Parameters<EquipSlot['getGemProperties']>) =>
      EquipSlot.getList().reduce((power, slot) => power + powerOf(slot.getGemProperties(...how)), 0)
    return [sum(), sum(false), sum(true, [getGemMasterConf()])]
  }

  isOther = false
  private otherMasterLv = 0
  private otherPiece: EquipPropModel | null = null

  private constructor(
    readonly pos: number,
    private readonly record: SlotRecord | null = null,
  ) {}

  get p(): SlotRecord | null {
    return this.record ?? getUserField(`equip.${this.pos}`)
  }

  get masterLv(): number {
    return this.isOther ? this.otherMasterLv : getEquipMasterLv()
  }
  set masterLv(tier: number) {
    this.otherMasterLv = tier
  }

  get gemMasterLv(): number {
    return 0
  }
  set gemMasterLv(_tier: number) {}

  get cId(): number {
    return this.p?.cId ?? 0
  }

  get propModel(): EquipPropModel | null {
    if (!this.isOther) return this.cId ? EquipPropModel.get(this.cId) : null
    if (!this.otherPiece && this.p) {
      const record = { ...(this.p as SlotRecord & PieceRecord), cId: 0, masterLv: this.masterLv }
      this.otherPiece = new EquipPropModel().init(record)
      this.otherPiece.posModel = this
    }
    return this.otherPiece
  }

  get propId(): number {
    return this.propModel?.propId ?? 0
  }

  get itemC(): ItemRow | null {
    return this.propModel?.itemC ?? null
  }

  get equipC(): EquipRow | null {
    return this.propModel?.c ?? null
  }

  /** The reached step of strengthening, and the next. */
  get strengthC(): EquipLvRow | undefined {
    return this.p?.lv ? tableRows.row('equip_lv', this.pos)?.[this.p.lv - 1] : undefined
  }

  get nextStrengthC(): EquipLvRow | undefined {
    return tableRows.row('equip_lv', this.pos)?.[this.p?.lv ?? 0]
  }

  get strengthPower(): number {
    return powerBy((key) => this.getValue(key))
  }

  get totalPower(): number {
    return this.strengthPower + this.equipFp
  }

  get equipFp(): number {
    return this.propModel?.fp ?? 0
  }

  get equipBaseFp(): number {
    return this.propModel?.baseFp ?? 0
  }

  get equipShowFp(): number {
    return this.propModel?.showFp ?? 0
  }

  get equipBaseShowFp(): number {
    return this.propModel?.baseShowFp ?? 0
  }

  get equipWearFp(): number {
    return this.propModel?.wearFp ?? 0
  }

  getGem(hole: number): number {
    return this.p ? gemIn(this.p, hole) : 0
  }

  /** What strengthening adds. */
  getValue(key: string): number {
    const [piece, step] = [this.propModel, this.strengthC]
    if (!piece || !step || !isPropertyKey(key)) return 0
    return strengthValue(piece.getBareValue(key), step.per, getEquipMasterPer(key, this.masterLv))
  }

  isEmpty(): boolean {
    return this.cId === 0
  }

  isLock(): boolean {
    return !FunUnlockManager.i.isOpen(FunKey.equipStrength)
  }

  get redDress(): boolean {
    if (this.isOther) return false
    const worn = this.equipBaseShowFp
    const mlv = getUserField('mlv')
    return EquipPropModel.getList().some((piece) => {
      if (piece.pos !== this.pos) return false
      // One that is still to be identified may turn out to be better than it looks.
      if (!piece.isEntryOpen) return piece.baseShowFp >= worn
      return piece.baseShowFp > worn && piece.useLv <= mlv && !piece.isDress
    })
  }

  get redStrength(): boolean {
    const next = this.nextStrengthC
    if (!this.p || !next || this.isLock() || EquipSlot.strengthModel !== this) return false
    return PropModel.hasEnough(PropId.qianghuashi, next.need) && PropModel.hasEnoughSc(next.cost)
  }

  get redGem(): boolean {
    for (let hole = 1; hole <= EquipSlot.GemNum; hole++)
      if (redGemInsert(this.pos, hole) || redGemCompose(this.pos, hole)) return true
    return false
  }

  /** What the gems give, raised by the player's masteries or by the given rows. */
  getGemProperties(withBonus = true, rows = gemMasteries()): Attributes {
    return this.p ? gemAttributes(this.p, tableRows, withBonus ? rows : []) : {}
  }

  getGemDisplayProperties(): { key: string; num: number }[] {
    return Object.entries(this.getGemProperties()).map(([key, num]) => ({ key, num }))
  }

  /** Pieces that fit here, the worn one first, then by power. */
  getCanEqupiList(usableOnly = true): EquipPropModel[] {
    const pieces = sortEquip(EquipPropModel.getList().filter(({ pos }) => pos === this.pos))
    const mlv = getUserField('mlv')
    const isUsable = (piece: EquipPropModel) => !piece.isEntryOpen || piece.useLv <= mlv
    const list = pieces.filter(isUsable)
    if (!usableOnly) list.push(...pieces.filter((piece) => !isUsable(piece)))
    const worn = list.findIndex(({ cId }) => cId === this.cId)
    if (worn > 0) list.unshift(...list.splice(worn, 1))
    return list
  }

  refreshView(view: EquipSlotView): void {
    fillEquipSlot(view, this)
  }
}

onSessionEnd(EquipSlot.forget)

// Only slots with a piece show anything; one that has not arrived counts as nothing.
function sumWorn(power: (slot: EquipSlot) => number): number {
  return EquipSlot.getList().reduce((sum, slot) => sum + (slot.isEmpty() ? 0 : power(slot)), 0)
}

/** What a position protects: the attributes of its piece, or what a piece there would have. */
export function getSlotPropKeys(pos: number): AttributeKey[] {
  const piece = EquipSlot.get(pos).propModel
  return piece ? propertyKeys.filter((key) => piece.getBareValue(key) > 0) : defaultKeys[pos]!
}

/** What a step of strengthening adds to each of them, as a share. */
export function getStrengthSpecList(step: EquipLvRow, textColor?: number) {
  return getSlotPropKeys(step.type_id).map((key) => ({
    key,
    specStr: `${(step.per ?? 0) / 100}%`,
    opts: textColor === undefined ? undefined : { textColor },
  }))
}
