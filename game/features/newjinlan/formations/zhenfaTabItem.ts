/*
 * Draws one tab of the formations view from a FormationTab: its two icons, the mark for the
 * formation in use and the hint that it can be raised. The view works out these flags; the tab
 * just shows them.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Image } from '../../../../engine/ui/image'
import { TabItem } from '../../../../framework/ui/widgets/item'

export interface FormationTab {
  id: number
  isInUse: boolean
  /** The player can raise it now. */
  canRise: boolean
}

export class JinLanZhenfaTabItem extends TabItem {
  declare img_up: Image
  declare img_down: Image
  declare img_chuzhan: DisplayObject
  declare img: DisplayObject

  override onDataUpdate(tab: FormationTab | null): void {
    if (!tab) return
    // The name carries the id, such as zhenfa1, so it doesn't depend on the tab's position.
    this.name = `zhenfa${tab.id}`
    this.img_up.source = `icon_zhenfa_${tab.id}_up_png`
    this.img_down.source = `icon_zhenfa_${tab.id}_down_png`
    this.img_chuzhan.visible = tab.isInUse
    this.img.visible = tab.canRise
  }
}
