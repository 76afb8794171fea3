/*
 * Drives a drop-down list from which the player picks one kind of dish or all of them. The view
 * lends its parts, and `KindChooser` wires their taps, keeps the choice in `kind` and calls
 * `changed` when it becomes another one. Whoever filters by kind reads `kind` in that callback,
 * where it is already up to date.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import type { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getItemRow } from '../../../core/items/itemTables'
import { addItemTapListener } from '../../../core/util/disposables'
import { setListData } from '../../../ui/widgets/listData'
import type { DishKind } from '../records/foodRecord'

/** The parts of a list that drops down. */
interface KindParts extends Pick<UIComponent, 'disposeArr'> {
  btn_choose: Button
  g_list: DisplayObject
  list_sort: List
  /** Catches taps beside the list. */
  rc_touch: DisplayObject
  tap(part: DisplayObject, fn: () => unknown): unknown
}

export const nameOfKind = (kind: DishKind | null): string =>
  kind ? tr(getItemRow(kind.food)?.name ?? '') : tr('cook@all')

/** Shows dishes of one kind only, or all. */
export class KindChooser {
  kind: DishKind | null = null

  constructor(
    private readonly view: KindParts,
    private readonly changed: () => unknown,
  ) {
    view.list_sort.itemRenderer = DishKindItem
    // Closes the list and writes the first label; `changed` is not called for this.
    this.toggle(false)
    view.tap(view.rc_touch, () => this.toggle(false))
    view.tap(view.btn_choose, () => this.toggle(!view.g_list.visible))
    view.disposeArr.push(addItemTapListener(view.list_sort, ({ item }) => this.choose(item.kind)))
  }

  private toggle(isOpen: boolean): void {
    const { view } = this
    view.g_list.visible = view.rc_touch.visible = isOpen
    // The label comes from `kind`, so `choose` has to store the new kind before it closes the
    // list.
    view.btn_choose.label = nameOfKind(this.kind)
    const kinds = Object.values(getConfig<Record<string, DishKind>>('cook_private_banquet_json'))
    // Entries are made anew at each opening, so the mark follows the current choice. The leading
    // null is the entry for all kinds and is marked while `kind` is null.
    if (isOpen)
      setListData(
        view.list_sort,
        [null, ...kinds].map((kind) => ({ kind, isChosen: kind === this.kind })),
      )
  }

  private choose(kind: DishKind | null): void {
    // Compared before `kind` is overwritten. Picking the same entry again merely closes the list.
    const isOther = kind !== this.kind
    this.kind = kind
    this.toggle(false)
    if (isOther) this.changed()
  }
}

class DishKindItem extends Item {
  declare lbl_name: Label

  override onDataUpdate(entry: { kind: DishKind | null; isChosen: boolean } | null): void {
    if (!entry) return
    this.lbl_name.text = nameOfKind(entry.kind)
    this.lbl_name.textColor = entry.isChosen ? 0xecd08a : 0xfff3d8
  }
}
