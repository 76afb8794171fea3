import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { List } from '../../../framework/ui/widgets/lists'
import { setPropertyOpts } from '../../core/attributes/propertyRows'
import { PropertySet } from '../../core/attributes/propertySet'
import { getUserField } from '../../core/player/userField'
import { type HeadView, setHeadView } from '../../core/view/heads'
import { findRow } from '../../models/tableRows'
import { PropertyRowItem } from '../items/propertyRowItem'
import { BGMoHuBehavior } from '../views/bgMoHuBehavior'
import { setListData } from '../widgets/listData'

/** Whoever leads a competition bears it; every title that can be won is shown by it. */
const championTitle = 100031
const shown = ['atk', 'def', 'hp']

/** How the player would look with the champion's title, and what it brings. */
export class TitleRushTopBox extends UIComponent {
  declare cop_head: HeadView
  declare property: List

  static show(): TitleRushTopBox {
    return UI.openBox(new TitleRushTopBox())
  }

  constructor() {
    super()
    this.skinName = 'PanelTitleRushTopSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    setHeadView(this.cop_head, { ...getUserField() })
    this.property.itemRenderer = PropertyRowItem
    const attributes = new PropertySet(findRow('title_new', championTitle))
    const rows = attributes.getPropertys(undefined, shown)
    setListData(this.property, setPropertyOpts(rows, { addPlusSign: true }))
  }
}
