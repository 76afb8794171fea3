import type { Label } from '../../../engine/text/label'
import { tr } from '../../../framework/data/locale'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { TabItem } from '../../../framework/ui/widgets/item'
import type { TabName, ViewStateEntry } from '../../ui/views/tabHost'

/** No badge, and nothing behind the tab. */
export const NOTHING = '无'

export interface BagSubTab extends ViewStateEntry {
  name: TabName
  /** A locale key. */
  label: string
  /** The badge that it shows. */
  funName: string
}

/** A kind of things within a page of the bag. */
export class BagTabItem extends TabItem {
  declare labelDisplay: Label
  declare tip: RedPointView

  override onDataUpdate(entry: BagSubTab | null, key: string): void {
    if (!entry) return
    super.onDataUpdate({ name: String(entry.name) }, key)
    this.labelDisplay.text = entry.label && tr(entry.label)
    const isEmpty = entry.funName === NOTHING
    // Its place stays free.
    this.visible = this.enabled = this.touchEnabled = !isEmpty
    this.tip.funName = isEmpty ? '' : entry.funName
  }
}
