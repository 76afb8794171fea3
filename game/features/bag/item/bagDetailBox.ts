/*
 * Describes one item and, for something the player holds and may use, offers to use it. Two rows
 * are at work: the item that is used decides about the button and the count, while the one it
 * turns into, if `toId` names one, supplies the name, quality and text. CountChooser asks `max`
 * for the limit and reports to `showUse`, which sets the button. A tap goes through `use`, which
 * does the last checks and passes the item and count to `useItem`.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Label } from '../../../../engine/text/label'
import { cache } from '../../../../framework/data/cache'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import { setItemDesc } from '../../../core/items/itemDesc'
import { isPillItem, isUsableConsumable } from '../../../core/items/itemKinds'
import { getItemRow } from '../../../core/items/itemTables'
import { getPillLeft, isPillLimitReached } from '../../../core/items/pills'
import { PropModel } from '../../../core/items/propModel'
import { checkCondition } from '../../../core/player/conditions'
import { setQualityColor } from '../../../core/view/format'
import { ItemEffectType, ItemType } from '../../../shared/itemKinds'
import type { ItemRow } from '../../../shared/tables'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import type { PropItemData } from '../../../ui/items/propItemData'
import { closeOnSwitchOff } from '../../../ui/views/closeOnSwitchOff'
import { UIOpen } from '../../../ui/views/uiOpen'
import { CountChooser } from '../../../ui/widgets/countChooser'
import { showItemLines } from './itemLines'
import { DISGUISE, useItem } from './useItem'

/** The bag's own item, or one that is only told of. `max`: so many of it may be used all the same. */
type DetailRecord = PropModel | (PropItemData & { max?: number; type?: unknown })

const { single, rename, gift, disguise } = ItemEffectType
const nobodyKnows = 15
/** They are used one at a time. */
const singly = new Set<number>([single, rename, gift, nobodyKnows, disguise])

/** Tells what an item is. Whoever owns it can use it here. */
export class BagDetailBox extends UIComponent {
  declare pros: PropItemComp
  declare lbl_name: Label
  declare lbl_type1: Label
  declare lbl_info1: Label
  declare lbl_type2: Label
  declare lbl_info2: Label
  declare lbl_detail: Label
  declare grp_num: DisplayObject
  declare btn_reduce: Button
  declare btn_min: Button
  declare btn_add: Button
  declare btn_max: Button
  declare lbl_num: Label
  declare btn_use: Button
  /**
   * Made in `onReady` for usable items only, so whoever reads it must allow for null.
   */
  private chooser: CountChooser | null = null

  static show(record: DetailRecord): BagDetailBox {
    return UIOpen.openBox(new BagDetailBox(record))
  }

  constructor(private readonly record: DetailRecord) {
    super()
    this.skinName = 'BagDetailSkin'
  }

  /** What is used; the box may show what it has become. */
  private get itemId(): number {
    // `||` is meant to skip a 0 as well as a missing id, so `cId` serves when `propId` is 0.
    // Without either the id is 0.
    return this.record.propId || this.record.cId || 0
  }

  override onReady(): void {
    this.disposeArr.push(closeOnSwitchOff('bag', this))
    const { record, itemId } = this
    const used = getItemRow(itemId)
    const shown = getItemRow((record as PropItemData).toId || itemId)
    if (!used || !shown) return
    const { toId, num } = record as PropItemData
    // The name stands beside it.
    this.pros.setProp({ propId: itemId, toId, num, opts: { nameVisible: false } })
    this.lbl_name.text = shown.name
    setQualityColor(this.lbl_name, shown.quality, true)
    setItemDesc(this.lbl_detail, shown)
    showItemLines(this, shown)
    const isUsable = this.isUsable(used)
    // An equipment piece gets the button even when it isn't usable, and then the label speaks of
    // merging. Everything else is merely described, and `onReady` ends before a tap is set.
    this.currentState = isUsable || used.type === ItemType.equipPiece ? 'use' : 'cailiao'
    if (this.currentState === 'cailiao') return
    this.btn_use.label = isUsable ? 'bag@use' : 'bag@merge'
    // The count is hidden for what is used one at a time. DISGUISE is named by its id in addition
    // to the effect types.
    this.grp_num.visible = isUsable && !singly.has(used.effectType) && itemId !== DISGUISE
    this.tap(this.btn_use, this.use, this)
    if (!isUsable) return
    // The limit is passed as a function, so that it is worked out anew from the bag instead of
    // being fixed when the box opens.
    this.chooser = new CountChooser(
      this,
      () => this.max(used),
      (count) => this.showUse(used, count),
    )
    const { chooser } = this
    // Owned numbers and pills taken can change while the box is open, and so can the level; each
    // of these makes the chooser count again. The cache listeners end with the view through
    // `disposeArr`.
    for (const block of ['Bag.getList', 'TakePill.getList'] as const)
      cache.onChange(block, chooser.refresh, chooser, this.disposeArr)
    this.on('user_lv_change', chooser.refresh, chooser)
  }

  private isUsable(row: ItemRow): boolean {
    const { record } = this
    // A PropModel is an item from the bag. Any other record counts as held only with a `max` above
    // 0; a missing `max` becomes NaN and fails the test. The type 'detail' forbids use in either
    // case.
    const isHeld = record instanceof PropModel || Number(record.max) > 0
    return isHeld && (record as { type?: unknown }).type !== 'detail' && isUsableConsumable(row)
  }

  private max(row: ItemRow): number {
    const { record } = this
    if (!(record instanceof PropModel)) return Number(record.max)
    const owned = PropModel.getNum(row.id)
    // With 10 pills owned and 3 still allowed the limit is 3.
    return isPillItem(row) ? Math.min(owned, getPillLeft(row.id)) : owned
  }

  /** A pill says itself why it cannot be taken. */
  private showUse(row: ItemRow, count: number): void {
    const isPill = isPillItem(row)
    this.btn_use.visible = isPill || this.max(row) > 0
    // A pill's button stays alive at a count of 0, so that the tap reaches the message in `use`.
    // Other items lose the button when there are none to use, and have it disabled while the count
    // is 0.
    this.btn_use.enabled = isPill || count > 0
  }

  private use(): void {
    // The tap is set only after `onReady` has found this row, hence the `!`.
    const row = getItemRow(this.itemId)!
    if (!checkCondition(row)) return
    if (isPillItem(row) && (isPillLimitReached(row.id) || !this.chooser?.count)) {
      tooltipTR('main@pillMax')
      return
    }
    // `useItem` decides when the box closes: it may refuse, and then the box stays. Without a
    // chooser one item is used.
    if (row.type === ItemType.consumables) void useItem(row, this.chooser?.count ?? 1, () => UI.remove(this))
  }
}
