import { mark } from '../../ui/items/marks'
import { PaperPropItem } from '../../ui/items/propItem'

/** An item to choose from: a tap marks it, and opens nothing. */
export class PlainPropItem extends PaperPropItem {
  override get selected(): boolean {
    return super.selected
  }
  override set selected(value: boolean) {
    super.selected = value
    if (this.isSetSkin) mark(this, 'choose', value)
  }

  protected override openDetails(): void {}

  override onDataUpdate(record: unknown): void {
    super.onDataUpdate(record)
    mark(this, 'choose', this.selected)
  }
}
