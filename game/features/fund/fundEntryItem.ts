/*
 * Shows one step of a fund and claims its reward. The entry decides what the button says and
 * whether it works; a successful claim lets the rewards fly and tells the tabs to refresh, while
 * the row itself changes when new data is handed to it.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { paidRequest } from '../../core/net/payments'
import { isReply, singly } from '../../core/net/requests'
import { FlyPropItem } from '../../ui/items/flyPropItem'
import { PaperPropItem } from '../../ui/items/propItem'
import { setEnabled } from '../../ui/widgets/greyed'
import { setListData } from '../../ui/widgets/listData'
import type { FundEntry } from './fundModel'

/** A step of a fund, with what it pays. */
export class FundEntryItem extends Item {
  declare lbl_desc: Label
  declare list: List
  declare btn_get: Button & { tip: DisplayObject }
  declare img_got: DisplayObject

  override onReady(): void {
    this.list.itemRenderer = PaperPropItem
    // The entry is read at the moment of the tap, because a row may have been given other data
    // since. A second tap during a claim sends nothing.
    this.tap(
      this.btn_get,
      singly(() => this.claim(this.data)),
    )
  }

  override onDataUpdate(entry: FundEntry | null): void {
    if (!entry) return
    const { desc, awards, isTaken, isAwds, buy } = entry
    this.lbl_desc.text = desc
    setListData(
      this.list,
      awards.map((award) => ({ ...award, opts: { nameVisible: false } })),
    )
    this.img_got.visible = isTaken
    this.btn_get.visible = !isTaken
    // A step that can be claimed has a working button with a badge. Otherwise the button is grey
    // and says whether the goal is not reached yet or the fund is not bought.
    setEnabled(this.btn_get, isAwds)
    this.btn_get.tip.visible = isAwds
    this.btn_get.label = tr(isAwds ? 'main@awd' : buy ? 'fund@canntGet' : 'fund@noBuy')
  }

  private async claim({ fund, id }: FundEntry): Promise<void> {
    const reply = await paidRequest('fd.b', { fund, id })
    // After a refusal the row stays as it was, and nothing flies.
    if (!isReply(reply)) return
    FlyPropItem.show(reply.awards)
    put('fund_refresh_tab')
  }
}
