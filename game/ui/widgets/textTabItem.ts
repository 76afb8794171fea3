import type { Label } from '../../../engine/text/label'
import { TabItem } from '../../../framework/ui/widgets/item'

/** A tab that shows its entry's text. */
export class TextTabItem extends TabItem {
  declare labelDisplay?: Label | null

  override onDataUpdate(entry: { name: string; text: string } | null, key: string): void {
    super.onDataUpdate(entry, key)
    if (this.labelDisplay && entry) this.labelDisplay.text = entry.text
  }
}
