import { getLocalStorage } from '../../../framework/runtime/storage'
import { FunKey } from '../../shared/funKey'
import { ItemType } from '../../shared/itemKinds'
import { FunUnlockManager } from '../gates/funUnlock'
import { checkCondition } from '../player/conditions'
import { isArmBookItem, isPillItem } from './itemKinds'
import { itemPorts } from './itemPorts'
import type { PropModel } from './propModel'

/** Whether an item in the bag asks for the player's attention. */
export function isItemRed({ c: row, cId, num, type }: PropModel): boolean {
  if (!row) return false
  if (isPillItem(row)) return itemPorts.isPillDue()
  if (isArmBookItem(row)) return !seenTreasures().includes(cId) || FunUnlockManager.i.isOpen(FunKey.tujian)
  if (num > 0 && row.tip === 1) return checkCondition(row, false)
  return type === ItemType.hecheng && itemPorts.canMakeFrom(cId)
}

/** Noted when the player last left the bag. */
function seenTreasures(): unknown[] {
  try {
    const seen = JSON.parse(getLocalStorage().getString('armFirstGetRed', '[]'))
    return Array.isArray(seen) ? seen : []
  } catch {
    return []
  }
}
