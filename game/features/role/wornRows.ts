/*
 * Adds up six attributes over all equipment slots and turns each into a row for display. Pieces
 * and gems make the main number, and strengthening is kept apart as the amount on top.
 */
import { type PropertyRowData, withNext } from '../../core/attributes/propertyRows'
import { getEquipMasterPer } from '../../models/role/equipMaster'
import { EquipSlot } from '../../models/role/equipSlot'
import { tableRows } from '../../models/tableRows'
import { pieceValue } from '../../shared/growth/equipment'
import type { AttributeKey } from '../../shared/power'

/**
 * Also sets the order of the rows.
 */
const shown: AttributeKey[] = ['atk', 'def', 'hp', 'perHit', 'perDodge', 'perCrit']

/** What all that is worn gives: pieces and gems, and what strengthening adds to that. */
export function wornRows(): PropertyRowData[] {
  const slots = EquipSlot.getList()
  // Worked out once per slot, before the loop over attributes; the index ties each result to its
  // slot.
  const gems = slots.map((slot) => slot.getGemProperties())
  return shown.map((key) => {
    const masterPer = getEquipMasterPer(key)
    let num = 0
    let more = 0
    for (const [at, slot] of slots.entries()) {
      const piece = slot.propModel?.p
      if (piece) num += pieceValue(key, piece, tableRows, { entries: true, masterPer })
      // Outside the check for a piece, so gems count even in a slot where nothing is worn.
      num += gems[at]![key] ?? 0
      more += slot.getValue(key)
    }
    const row = { key, num }
    // With 520 from pieces and gems and 30 from strengthening, withNext gets the row of 520 and
    // 30. At 0 the plain row is returned.
    return more ? withNext(row, more) : row
  })
}
