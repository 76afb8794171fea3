/*
 * Shows a tip on a tab while its wardrobe has new things and the tab is not selected. It is worked
 * out afresh on new data, on a change of selection and on the bus event put after marks are
 * forgotten.
 */
import type { UIElement } from '../../../engine/ui/uiElement'
import { Item } from '../../../framework/ui/widgets/item'
import type { QuickChangeKind } from './quickChangeKind'
import { wardrobes } from './wardrobes'

/** Tells of new things behind a tab that is not open. */
export class QuickChangeTabItem extends Item {
  declare tip: UIElement

  override onReady(): void {
    this.on('on_up_date_wear', this.refresh, this)
  }

  override onDataUpdate(): void {
    this.refresh()
  }

  override set selected(value: boolean) {
    super.selected = value
    this.refresh()
  }
  override get selected(): boolean {
    return super.selected
  }

  private refresh(): void {
    const { name } = (this.data ?? {}) as { name?: QuickChangeKind }
    // The name is compared with undefined because the first kind is 0.
    if (this.tip)
      this.tip.visible = name !== undefined && !this.selected && wardrobes[name].newOnes().length > 0
  }
}
