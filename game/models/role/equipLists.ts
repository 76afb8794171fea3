import { getUserField } from '../../core/player/userField'
import { countWornEquip as countWorn } from '../../shared/growth/conditions'
import { equipTalentAdd } from '../../shared/growth/equipment'
import type { PieceRecord } from '../../shared/growth/holdings'
import type { SlotRecord } from '../../shared/userRecord'
import { tableRows } from '../tableRows'
import { EquipPropModel, wornPiece } from './equipPropModel'

/** The stronger first; of equal ones the first, unless the second is still to be identified. */
export function compareEquip(a: EquipPropModel, b: EquipPropModel): number {
  return b.baseShowFp - a.baseShowFp || (b.isEntryOpen ? -1 : 1)
}

/** In the order of `compareEquip`, reckoning each power once. Always begin with the list as it is owned. */
export function sortEquip(pieces: readonly EquipPropModel[]): EquipPropModel[] {
  const ranked = pieces.map((piece) => ({ piece, power: piece.baseShowFp, open: piece.isEntryOpen }))
  ranked.sort((a, b) => b.power - a.power || (b.open ? -1 : 1))
  return ranked.map(({ piece }) => piece)
}

/** What may go: with `worseOnly` just what could be worn and is no better than what is worn. */
export function getUnwornEquipList(worseOnly = false): EquipPropModel[] {
  const unworn = EquipPropModel.getBagList()
  if (!worseOnly) return sortEquip(unworn)
  const mlv = getUserField('mlv')
  const worn = new Map<number, number>()
  const wornPower = (pos: number) => {
    if (!worn.has(pos)) worn.set(pos, wornPiece(pos)?.baseShowFp ?? 0)
    return worn.get(pos)!
  }
  return unworn.filter((piece) => {
    const lead = wornPower(piece.pos) - piece.baseShowFp
    return (piece.isEntryOpen ? lead >= 0 : lead > 0) && piece.useLv <= mlv
  })
}

type EquipSet = Record<string, SlotRecord & Partial<PieceRecord>>

/** Points that worn pieces add to a meridian. Somebody else's set carries its pieces itself. */
export function getEquipTalentAdd(talentId: number, set?: EquipSet): number {
  const slots = Object.values(set ?? getUserField<EquipSet>('equip') ?? {})
  const pieces = slots.map((slot) => (slot.eId ? (slot as PieceRecord) : EquipPropModel.get(slot.cId)?.p))
  return equipTalentAdd(
    talentId,
    pieces.filter((piece) => piece != null),
    tableRows,
  )
}

/** Positions with a piece of at least this level and quality. */
export function countWornEquip(leastLv: number, leastQuality: number): number {
  const equipList = EquipPropModel.getList().flatMap(({ p }) => p ?? [])
  return countWorn({ i: getUserField(), equipList }, tableRows, leastLv, leastQuality)
}
