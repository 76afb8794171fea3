import {
  type AttributeKey,
  type Attributes,
  applyPerBonus,
  type BonusRow,
  percentOf,
  powerBy,
  propertyKeys,
} from '../power'
import type { SlotRecord } from '../userRecord'
import type { GrowthRows } from './growthRows'
import type { Holdings, PieceRecord } from './holdings'
import { EquipEntryType } from './kinds'

/** By position; a slot may name a piece that is not there any more. */
export function wornPieces({ i, equipList }: Pick<Holdings, 'i' | 'equipList'>): Map<string, PieceRecord> {
  const worn = new Map<string, PieceRecord>()
  for (const [position, { cId }] of Object.entries(i.equip)) {
    const piece = cId ? equipList.find((owned) => owned.cId === cId) : undefined
    if (piece) worn.set(position, piece)
  }
  return worn
}

/** Records of what others wear carry their attributes themselves. */
function baseOf(key: AttributeKey, piece: PieceRecord & Attributes, rows: GrowthRows): number {
  return piece[key] ?? rows.row('equip', piece.eId)?.[key] ?? 0
}

/** What the identified entries add to one attribute; `scaled` is what the piece has of it. */
export function entryAdd(key: AttributeKey, piece: PieceRecord, rows: GrowthRows, scaled: number): number {
  let sum = 0
  for (const id of piece.entries ?? []) {
    const entry = id ? rows.row('equip_entry', id) : undefined
    if (entry?.type === EquipEntryType.property && entry.value === key) sum += Number(entry.value1)
    else if (entry?.type === EquipEntryType.addition) sum += scaled * Number(entry.value)
  }
  return sum
}

export interface PieceValueOptions {
  entries?: boolean
  /** What the mastery adds, in percent. */
  masterPer?: number
}

/** 25 raised by 16 percent is 28 here: the factor is made first, and comes out a little below 1.16. */
export function pieceValue(
  key: AttributeKey,
  piece: PieceRecord,
  rows: GrowthRows,
  { entries = false, masterPer = 0 }: PieceValueOptions = {},
): number {
  const scaled = (baseOf(key, piece, rows) * (piece.coe ?? 100)) / 100
  const own = Math.floor(entries ? scaled + entryAdd(key, piece, rows, scaled) : scaled)
  return Math.floor(own * (1 + masterPer / 100))
}

/** By what one piece counts as better than another: neither entries nor mastery matter. */
export function pieceWorth(piece: PieceRecord & Attributes, rows: GrowthRows): number {
  // Asked of hundreds of pieces at a time: their kind's row is looked up once for all attributes.
  const row = rows.row('equip', piece.eId)
  const percent = piece.coe ?? 100
  return powerBy((key) => Math.floor(((piece[key] ?? row?.[key] ?? 0) * percent) / 100))
}

/** What strengthening a position makes of a piece's bare value; `per` is in hundredths of a percent. */
export function strengthValue(value: number, per: number, masterPer: number): number {
  return Math.floor((Math.floor((value * per) / 10000) * (100 + masterPer)) / 100)
}

export const GEM_HOLES = 7
export const gemIn = (slot: SlotRecord, hole: number): number => slot[`gem${hole}` as 'gem1'] ?? 0

/** The gems of a position, raised by the masteries' rows. */
export function gemAttributes(
  slot: SlotRecord,
  rows: GrowthRows,
  masteries: (BonusRow | undefined)[] = [],
): Attributes {
  const sum: Attributes = {}
  for (let hole = 1; hole <= GEM_HOLES; hole++) {
    const id = gemIn(slot, hole)
    const gem = id ? rows.row('gem', id) : undefined
    if (!gem) continue
    for (const key of propertyKeys) if (gem[key] !== undefined) sum[key] = (sum[key] ?? 0) + gem[key]
  }
  return applyPerBonus(sum, masteries)
}

/** Points that the entries of worn pieces add to a meridian. */
export function equipTalentAdd(meridian: number, worn: Iterable<PieceRecord>, rows: GrowthRows): number {
  let points = 0
  for (const piece of worn)
    for (const id of piece.entries ?? []) {
      const entry = id ? rows.row('equip_entry', id) : undefined
      if (entry?.type === EquipEntryType.talent && Number(entry.value) === meridian)
        points += Number(entry.value1)
    }
  return points
}

/** The tier of the equipment mastery; everybody has the first. */
export const equipMasterOf = (record: { equipMaster?: number }): number => record.equipMaster || 1

export function equipMasterPer(key: AttributeKey, tier: number, rows: GrowthRows): number {
  return percentOf(key, rows.row('equip_master', tier))
}
