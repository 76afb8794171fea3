/*
 * Holds the two pages of the banquet panel, laying a table and looking at earlier ones, in one
 * skin with two states. Each page is driven by a delegate that gets the whole panel and works on
 * its widgets. Selecting a tab first switches the skin's state, then lets the delegate of that tab
 * redraw.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../../framework/ui/widgets/lists'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { ViewState } from '../../../ui/views/tabHost'
import { UIOpen } from '../../../ui/views/uiOpen'
import { TextTabItem } from '../../../ui/widgets/textTabItem'
import type { PairTable } from '../hall/table'
import { BanquetRecordDelegate } from './banquetRecordDelegate'
import { InviteBanquetDelegate } from './inviteBanquetDelegate'

/**
 * The values serve both as names of the tabs and as indexes into the pages built in onReady, so
 * they must run from 0 in the same order.
 */
enum BanquetInviteTab {
  INVITE = 0,
  RECORD = 1,
}

/** Lays a table for somebody, or for whoever comes; and tells of those that were laid before. */
export class InviteBanquetPanel extends UIComponent {
  declare ct_show: PairTable
  declare tab_banquet: TabBar
  declare grp_no: DisplayObject
  declare list: List
  declare g_price: DisplayObject
  declare img_coin: Image
  declare lbl_coin_num: Label
  declare btn_coin: Button
  declare btn_choose: Button
  declare g_list: DisplayObject
  declare list_sort: List
  declare rc_touch: DisplayObject
  declare list_record: List

  static show(): InviteBanquetPanel {
    return UIOpen.openBox(new InviteBanquetPanel())
  }

  constructor() {
    super()
    this.name = 'InviteBanquetPanel'
    this.skinName = 'PanelInviteBanquetSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    // Both delegates live as long as the panel, so a guest chosen on the first page is still there
    // after a look at the second.
    const pages = [new InviteBanquetDelegate(this), new BanquetRecordDelegate(this)]
    this.tab_banquet.itemRenderer = TextTabItem
    this.disposeArr.push(
      new ViewState({
        tab: this.tab_banquet,
        array: [
          { name: BanquetInviteTab.INVITE, text: tr('cook@personBanquet') },
          { name: BanquetInviteTab.RECORD, text: tr('cook@recordBanquet') },
        ],
        onSelect: (tab) => {
          // The state goes first because isRecord is read from it, and the delegates ask isRecord
          // to know whether their page is shown.
          this.setState(tab === BanquetInviteTab.INVITE ? 'invite' : 'record')
          void pages[tab as BanquetInviteTab]!.refresh()
        },
      }),
    )
  }

  /** Both pages follow what the player owns. */
  get isRecord(): boolean {
    return this.currentState === 'record'
  }
}
