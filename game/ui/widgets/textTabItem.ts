import type { Label } from '../../../engine/text/label'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { TabItem } from '../../../framework/ui/widgets/item'

/** A tab that shows its entry's text, and the badge of the rule that it names. */
export class TextTabItem extends TabItem {
  declare labelDisplay?: Label | null
  declare red?: RedPointView

  override onDataUpdate(entry: { name: string; text: string; redName?: string } | null, key: string): void {
    super.onDataUpdate(entry, key)
    if (this.labelDisplay && entry) this.labelDisplay.text = entry.text
    if (this.red && entry) this.red.funName = entry.redName ?? ''
  }
}
