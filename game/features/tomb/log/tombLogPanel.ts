/*
 * Lists the finds of the tomb under two tabs, open and finished, and narrows them to one kind on
 * wish. The events live in TombData; the panel keeps only the chosen kind, and the tab bar holds
 * the status. A change of tab, kind, bag or events ends in refresh, which filters, sorts and
 * counts anew.
 */
import { ArrayCollection } from '../../../../engine/data/arrayCollection'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { tr } from '../../../../framework/data/locale'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../../framework/ui/widgets/lists'
import { addItemTapListener } from '../../../core/util/disposables'
import { callLaterTwice } from '../../../core/view/delays'
import { TombStatus, tombCapacity } from '../../../shared/tomb'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { followPossessions } from '../../../ui/views/followPossessions'
import { setListData } from '../../../ui/widgets/listData'
import { EVENTS, requestEvents, TombData } from '../data/tombData'
import { TombRecordItem } from './tombRecordItem'

/**
 * The order matters: the selected index of the tab bar picks the status from here.
 */
const tabs = [
  { status: TombStatus.open, label: 'tomb@logTab2' },
  { status: TombStatus.finished, label: 'tomb@logTab1' },
]

/** What was found in the tomb: what waits, and what is done. */
export class TombLogPanel extends UIComponent {
  declare tab_type: TabBar
  declare btn_search: Button
  declare g_list: UIElement
  declare list_sort: List
  declare list_record: List
  declare grp_no: UIElement
  declare lbl_num: Label
  declare lbl_tip: Label

  /** The kind that is shown; 0 for all. */
  private sort = 0
  private readonly kinds = kindNames()

  constructor() {
    super()
    this.skinName = 'PanelListTombRecordSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    this.list_record.itemRenderer = TombRecordItem
    this.tab_type.dataProvider = new ArrayCollection(tabs.map(({ label }) => ({ label: tr(label) })))
    this.change(this.tab_type, () => this.refresh())
    this.lbl_tip.text = tr(TombData.i.isCross() ? 'tomb@logTipCross' : 'tomb@logTip')
    setListData(
      this.list_sort,
      this.kinds.map((label) => ({ label })),
    )
    this.g_list.visible = false
    this.tap(this.btn_search, () => {
      this.g_list.visible = !this.g_list.visible
    })
    this.disposeArr.push(addItemTapListener(this.list_sort, ({ itemIndex }) => this.choose(itemIndex)))
    // Changes that come from outside refresh with isSame, so the list is not reset under the
    // player's hand; a new tab or kind does reset it.
    followPossessions(this, () => this.refresh(true), ['Bag.getList', EVENTS], 'tomb_log_refresh')
    // A failed request is passed over in silence, and the list keeps what it had.
    this.on('tomb_log_data_refresh', () => void requestEvents().catch(() => {}))
    this.disposeArr.push(callLaterTwice(this.refresh, this))
  }

  private choose(sort: number): void {
    this.sort = sort
    this.g_list.visible = false
    this.refresh()
  }

  private refresh(isSame = false): void {
    const { events, actType } = TombData.i
    const { status } = tabs[this.tab_type.selectedIndex] ?? tabs[0]!
    // filter makes a new array, so the sorting below leaves the order of the shared events alone.
    const shown = events.filter(
      (event) => event.status === status && (!this.sort || TombData.i.rowOf(event)?.sort === this.sort),
    )
    this.btn_search.label = this.kinds[this.sort]!
    setListData(
      this.list_record,
      shown.sort((a, b) => b.ts - a.ts),
      { donotReset: isSame },
    )
    this.grp_no.visible = !shown.length
    // The count takes all open finds, whatever kind is chosen, since it is set against the
    // capacity of the whole tomb.
    const now = events.filter((event) => event.status === TombStatus.open).length
    this.lbl_num.text = tr('tomb@logNum', { now, max: tombCapacity[actType] })
    this.lbl_num.visible = status === TombStatus.open
  }
}

/** All, and each kind in the order of its number. */
function kindNames(): string[] {
  const names = [tr('tomb@all')]
  // The place in the list is the kind's number: a kind with sort 4 stands at index 4, and tapping
  // that index filters by sort 4. Rows of the same sort share one place, and the last name stays.
  for (const { sort, name } of Object.values(TombData.i.tombConfig())) names[sort] = tr(name)
  return names
}
