/*
 * Fills the player's data in the running game with what is typical at level 60 and opens detail
 * boxes on it. details.ts calls growUp before the function that shows a box, so that level,
 * equipment and bag are set by then.
 */
import { cache } from '../../framework/data/cache'
import { getUserField } from '../../game/core/player/userField'
import { EquipPropModel } from '../../game/models/equipPropModel'
import { EquipSlot } from '../../game/models/equipSlot'
import { typical } from '../../game/shared/growth/typical'
import { EquipDetailPanel } from '../../game/ui/details/equipDetailPanel'
import { GemDetailPanel } from '../../game/ui/details/gemDetailPanel'
import { showItemDetails } from '../../game/ui/details/itemDetails'

/** Without the boxes that greet every level on the way. */
export function growUp(): void {
  const { i, equipList } = typical(60, 60)
  Object.assign(getUserField(), { ...i, lv: 60, mlv: 60 })
  cache.set('Equip.getList', { l: equipList })
  cache.set('Bag.getList', { l: [{ cId: 7103, num: 5 }] })
}

export const showItem = (propId: number): void => showItemDetails({ propId })

/** Strengthened, with gems and all entries. */
export function showWornPiece(): void {
  // Slot 1 must hold a piece here; the exclamation mark quiets the type checker and checks
  // nothing.
  EquipDetailPanel.show(EquipSlot.get(1).propModel!)
}

export function showBagPiece(): void {
  // Made from plain data, so it need not lie in the bag.
  const piece = { cId: 9, eId: 20736, coe: 110, qlty: 8, entries: [701, 0, 3002] }
  EquipDetailPanel.show(new EquipPropModel().init(piece), true, true, true)
}

export function showSetGem(): void {
  GemDetailPanel.show(EquipSlot.get(1).getGem(1), { operable: true, pos: 1, grid: 1 })
}
