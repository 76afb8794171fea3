/*
 * Opens a box that lists the ways to get an item, with the unlocked ones on top. The set `open` is
 * shared by all boxes and allows one per item: `show` enters the id before it loads the table, and
 * `onExit` or a failure takes it out. Each entry carries its item's id along, so several boxes can
 * stand open without mixing up their items.
 */
import type { Group } from '../../../../engine/ui/group'
import { errorHandler } from '../../../../framework/net/errorHandler'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { checkRes } from '../../../core/activity/activityConfigs'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { getItemRow } from '../../../core/items/itemTables'
import { onSessionEnd } from '../../../core/session/onSessionEnd'
import { setQualityColor } from '../../../core/view/format'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { CHANCE, WayFunKeyTable } from '../../../world/getWayJump'
import { GetWayItem, type WayEntry } from './getWayItem'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    close_getway: true
  }
}

/** By the number of ways; more than three are scrolled. */
const heights = [500, 650, 800, 850]

/** Items whose box is open or about to. */
const open = new Set<number>()
// An id left over from the former session would keep the box of that item shut in the next one.
onSessionEnd(() => open.clear())

/** Tells where an item comes from, and leads there. */
export class BagGetWayBox extends UIComponent {
  declare item: PropItemComp
  declare lbl_name: Label
  declare list_way: List
  declare g_height: Group

  /** One box for each item, however often it is asked for. */
  static async show(itemId: number): Promise<void> {
    if (open.has(itemId)) return
    // Noted before the wait, so that a second call during the loading already returns.
    open.add(itemId)
    try {
      await checkRes('getway_json')
      UIOpen.openBox(new BagGetWayBox(itemId))
    } catch (error) {
      // Without this a failed loading would bar the item for the rest of the session.
      open.delete(itemId)
      errorHandler(error)
    }
  }

  constructor(private readonly itemId: number) {
    super()
    this.skinName = 'CommonGetItemWaySkin'
  }

  override onReady(): void {
    const { itemId } = this
    const row = getItemRow(itemId)
    this.item.setProp({ propId: itemId, opts: { nameVisible: false } })
    this.lbl_name.text = row?.name ?? ''
    setQualityColor(this.lbl_name, row?.quality ?? 1, true)
    if (!row?.getway) console.error(`get way 未配置，proId:${itemId}`)
    // An item without configured ways still gets one entry, `CHANCE`, so the list is never empty
    // and the height below has a valid index.
    const ways = row?.getway ? row.getway.split(',').map(Number) : [CHANCE]
    this.list_way.itemRenderer = GetWayItem
    setListData(
      this.list_way,
      openFirst(ways).map((way): WayEntry => ({ way, itemId })),
    )
    // One way takes the first height, 500; six are capped at four and take the last, 850.
    this.g_height.height = heights[Math.min(ways.length, heights.length) - 1]!
    this.on('close_getway', () => UI.remove(this))
  }

  override onExit(): void {
    open.delete(this.itemId)
    super.onExit()
  }
}

/**
 * A way without a key counts as open. The sort is stable, so the configured order stays within the
 * open and within the locked ways, and the given array isn't changed.
 */
function openFirst(ways: number[]): number[] {
  const isLocked = (way: number) => {
    const key = WayFunKeyTable[way]
    return key !== undefined && !FunUnlockManager.i.isOpen(key)
  }
  return ways.toSorted((a, b) => Number(isLocked(a)) - Number(isLocked(b)))
}
