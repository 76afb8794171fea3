/*
 * Opens a box with three ways to grow stronger, as rows with a picture, a title and a button. The
 * box gives the constant table of ways to its list, and a row finds its own way in its data again
 * when the button is tapped. The tap then passes the unlock check, clears the boxes and opens the
 * module.
 */
import type { Image } from '../../../../engine/ui/image'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { OpenModule } from '../../../core/openers/openModule'
import { FunKey } from '../../../shared/funKey'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'

/**
 * The name picks the background picture and the key decides about the unlocking, and the two need
 * not match: 'danyao' goes with FunKey.escort.
 */
const ways = [
  { name: 'position', title: 'main@goto1', key: FunKey.position, open: () => OpenModule.openPosition() },
  { name: 'danyao', title: 'main@goto2', key: FunKey.escort, open: () => OpenModule.openEscort() },
  { name: 'teach', title: 'main@goto3', key: FunKey.teach, open: () => OpenModule.openTeach() },
]

/** Where somebody's own strength comes from, beside his levels. */
export class ContrastGotoBox extends UIComponent {
  declare list_goto: List

  static show(): ContrastGotoBox {
    return UIOpen.openBox(new ContrastGotoBox())
  }

  constructor() {
    super()
    this.skinName = 'PanelOtherDataGotoSkin'
  }

  override onReady(): void {
    this.list_goto.itemRenderer = ContrastGotoRow
    setListData(this.list_goto, ways)
  }
}

class ContrastGotoRow extends Item {
  declare img_bg: Image
  declare lbl_title: Label
  declare btn_goto: Button

  override onReady(): void {
    this.tap(this.btn_goto, () => {
      // Read at the tap and not in onReady, so that it is the entry the row holds at that moment.
      const { key, open } = this.data as (typeof ways)[number]
      if (!FunUnlockManager.i.isOpen(key, true)) return
      // The boxes go first; in the reverse order a module that opens as a box would be cleared
      // along with them. A locked function returns before this, and the box stays.
      UI.clearBox()
      void open()
    })
  }

  override onDataUpdate(way: (typeof ways)[number] | null): void {
    if (!way) return
    this.img_bg.source = `bg_personaldata_${way.name}_png`
    this.lbl_title.text = way.title
  }
}
