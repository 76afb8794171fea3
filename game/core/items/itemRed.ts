import { put } from '../../../framework/runtime/events'
import { FunKey } from '../../shared/funKey'
import { ItemType } from '../../shared/itemKinds'
import { FunUnlockManager } from '../gates/funUnlock'
import { checkCondition } from '../player/conditions'
import { store, storedList } from '../util/stored'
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

const seenKey = 'armFirstGetRed'
const seenTreasures = () => storedList<number>(seenKey)

/** The player has looked into the bag: the badges of treasures tell of new ones only. */
export function noteTreasures(owned: readonly number[]): void {
  if (owned.join() === seenTreasures().join()) return
  store(seenKey, owned)
  put('bag_red_change')
}
