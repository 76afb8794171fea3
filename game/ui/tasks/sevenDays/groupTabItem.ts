/*
 * Ties a tab's red point to the name in its data; without data the point keeps its last name.
 */
import type { RedPointView } from '../../../../framework/ui/redPointView'
import { TabItem } from '../../../../framework/ui/widgets/item'

/** A group of a day's tasks. */
export class GroupTabItem extends TabItem {
  declare red: RedPointView

  override onDataUpdate(tab: { name: number; redName: string } | null, key: string): void {
    super.onDataUpdate(tab, key)
    if (tab) this.red.funName = tab.redName
  }
}
