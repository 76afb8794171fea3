/*
 * Finds item rows by id and answers the reverse questions: which items have a type or effect type,
 * and which equipment a piece belongs to. The reverse indexes are built on first use and then kept
 * in module variables. When the table is not there yet, nothing is kept, so a later call tries
 * again.
 */
import { getConfig } from '../../../framework/data/tables'
import type { EquipRow } from '../../shared/growth/rows/equip'
import type { ItemRow } from '../../shared/tables'

export function getItemRow(itemId: number | string): ItemRow | null {
  return getConfig('item_json', itemId)
}

const noItems: readonly number[] = []
const indexes = new Map<'type' | 'effectType', Map<number, number[]>>()

/** Items by one of their kinds, in the table's order. */
function idsBy(field: 'type' | 'effectType', value: number): readonly number[] {
  let index = indexes.get(field)
  if (!index) {
    const table = getConfig('item_json')
    if (!table) return noItems
    index = new Map()
    // A row without the field is filed under undefined, which no number finds.
    for (const { id, [field]: kind } of Object.values(table)) {
      const ids = index.get(kind)
      if (ids) ids.push(id)
      else index.set(kind, [id])
    }
    indexes.set(field, index)
  }
  return index.get(value) ?? noItems
}

export const getIdsByType = (type: number): readonly number[] => idsBy('type', type)
export const getIdsByEffectType = (type: number): readonly number[] => idsBy('effectType', type)

let pieces: Map<number, EquipRow> | null = null

/** The first equipment that is made of the piece. */
function equipOfPiece(pieceId: number): EquipRow | undefined {
  if (!pieces) {
    const table = getConfig('equip_json')
    if (!table) return undefined
    pieces = new Map()
    // The first row wins: if equipment 1 and 2 both list piece 2002, it stays with 1.
    for (const row of Object.values(table))
      for (const { pieceId: id } of row.quality) if (!pieces.has(id)) pieces.set(id, row)
  }
  return pieces.get(pieceId)
}

export const getEquipPiecePart = (pieceId: number): string | undefined => equipOfPiece(pieceId)?.name
export const getEquipPieceEquipId = (pieceId: number): number | undefined => equipOfPiece(pieceId)?.id
