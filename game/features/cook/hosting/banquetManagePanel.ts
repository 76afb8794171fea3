/*
 * Opens a box with two tabs, one for the player's own tables and one for the calls of others. Each
 * tab has a delegate that fills its list, reports the number of tables to the panel and refreshes
 * when its cached list changes, provided that its state is the current one. Selecting a tab
 * switches the state first and then refreshes the delegate belonging to it.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { tr } from '../../../../framework/data/locale'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { List, TabBar } from '../../../../framework/ui/widgets/lists'
import { getCookedList } from '../../../models/food'
import { FoodService } from '../../../models/foodService'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { followPossessions } from '../../../ui/views/followPossessions'
import { ViewState } from '../../../ui/views/tabHost'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { TextTabItem } from '../../../ui/widgets/textTabItem'
import { BanquetInvite } from '../records/banquetInvite'
import { CookedDish } from '../records/cookedDish'
import { BanquetInvitationItem } from './banquetInvitationItem'
import { MyBanquetItem } from './myBanquetItem'

/**
 * The values are also indices into `pages`, so their order and that of the delegates must agree.
 */
enum BanquetManageTab {
  INVITE = 0,
  GO = 1,
}

/** So many tables stand above the lake at the hall's end. */
const ABOVE_SHORE = 2

/** The tables that the player has laid, and those that he is called to. */
export class BanquetManagePanel extends UIComponent {
  declare tab_banquet: TabBar
  declare grp_no: DisplayObject
  declare img_line: DisplayObject
  declare img_shore: DisplayObject
  declare list_invite: List
  declare list_go: List

  static show(): BanquetManagePanel {
    return UIOpen.openBox(new BanquetManagePanel())
  }

  constructor() {
    super()
    this.name = 'BanquetManagePanel'
    this.skinName = 'PanelBanquetManageSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    this.tab_banquet.itemRenderer = TextTabItem
    const pages = [new MyBanquetDelegate(this), new BanquetInvitationDelegate(this)]
    const { INVITE, GO } = BanquetManageTab
    const tabs = new ViewState({
      tab: this.tab_banquet,
      array: [
        { name: INVITE, text: tr('cook@goBanquet') },
        { name: GO, text: tr('cook@goBanquetTitle', { place: '' }), redName: '赴宴' },
      ],
      onSelect: (tab) => {
        // The state has to change before the refresh, as the delegate for calls drops its answer
        // while the state is not "go".
        this.setState(tab === INVITE ? 'invite' : 'go')
        void pages[tab as BanquetManageTab]!.refresh()
      },
    })
    this.disposeArr.push(tabs)
  }

  /** Says so where there are no tables; the lake below gives way to a third one. */
  showTables(count: number): void {
    // An empty list shows the note and hides the line. The shore is there for up to two tables and
    // gone from the third on.
    this.img_line.visible = count > 0
    this.grp_no.visible = !count
    this.img_shore.visible = count <= ABOVE_SHORE
  }
}

/** Banquets of the player's own: open ones, and those that nobody came to. */
class MyBanquetDelegate {
  /**
   * Pooled records behind the rows; they belong to this delegate until the next refresh gives them
   * back.
   */
  private shown: CookedDish[] = []

  constructor(private readonly panel: BanquetManagePanel) {
    panel.list_invite.itemRenderer = MyBanquetItem
    followPossessions(panel, () => panel.currentState === 'invite' && this.refresh(), ['Food.getCookedList'])
  }

  refresh(): void {
    CookedDish.recyle(this.shown)
    // A dish without a status is not on a table yet and gets no row.
    const laid = getCookedList().filter(({ status }) => status)
    // The latest time comes first.
    this.shown = CookedDish.create(laid).sort((a, b) => b.time - a.time)
    setListData(this.panel.list_invite, this.shown)
    this.panel.showTables(laid.length)
  }
}

/** Banquets to which others have called the player. */
class BanquetInvitationDelegate {
  private shown: BanquetInvite[] = []

  constructor(private readonly panel: BanquetManagePanel) {
    panel.list_go.itemRenderer = BanquetInvitationItem
    followPossessions(panel, () => panel.currentState === 'go' && this.refresh(), [
      'Food.getPersonalInviteList',
    ])
  }

  async refresh(): Promise<void> {
    // This may take a while, and the old rows stay until the answer is there.
    const calls = await FoodService.reqPersonBanquetList()
    // The box may have been closed or the other tab chosen while waiting. Going on would set the
    // note and the shore for the wrong list.
    if (!this.panel.isEnter || this.panel.currentState !== 'go') return
    // The old records go back only after this check, so an answer that is dropped leaves rows and
    // records as they were.
    BanquetInvite.recyle(this.shown)
    this.shown = BanquetInvite.create(calls).sort((a, b) => a.sort - b.sort)
    setListData(this.panel.list_go, this.shown)
    this.panel.showTables(calls.length)
  }
}
