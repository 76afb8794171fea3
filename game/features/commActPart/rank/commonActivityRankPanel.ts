/*
 * Shows the ranking of one event, with a tab for each kind it has and the player's own entry apart
 * from the list. The static show leaves the event and the wanted tab in CommActContext, and
 * onReady reads them from there. Each choice of a tab, the first included, sets the headings at
 * once and then asks for the rows. Answers may come in any order, so a counter decides which of
 * them may still be drawn.
 */
import type { UIElement } from '../../../../engine/ui/uiElement'
import { tr } from '../../../../framework/data/locale'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../../framework/ui/widgets/lists'
import { setShownInLayout } from '../../../core/view/layout'
import { RankDataCache } from '../../../models/rankDataCache'
import { nobodyIn, type RankKind, titlesOf } from '../../../ui/rankBar/activityRankRow'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { CommActContext } from '../context'
import { showTabs, tabsOf, wordsOf } from '../tabs'
import { CommonActivityRankItem, fillCommActRankRow, type OwnRowView } from './commonActivityRankItem'

const ROWS = 200

/** The whole ranking of an event, with the player's own place. */
export class CommonActivityRankPanel extends UIComponent {
  declare lbl_title: Label
  declare tab_1: TabBar
  declare list_rank: List
  declare g_personal: UIElement
  declare g_personal_locale: UIElement
  declare g_server: UIElement
  declare lbl_1: Label
  declare lbl_2: Label
  declare lbl_3: Label
  declare lbl_4: Label
  declare lbl_5: Label
  declare lbl_6: Label
  declare lbl_7: Label
  declare my: OwnRowView
  declare grp_no: UIElement
  declare lbl_des: Label
  /** An older answer does not win. */
  private asked = 0

  static show(type: string, tab: RankKind): void {
    // Both must be set before the panel opens, since onReady takes them from the context and not
    // from the constructor.
    CommActContext.actType = type
    CommActContext.actTab = tab
    UIOpen.openBox(new CommonActivityRankPanel())
  }

  constructor() {
    super()
    this.name = 'CommonActivityRankPanel'
    this.skinName = 'PanelCommonActivityRankSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    const { actType, actTab } = CommActContext
    this.list_rank.itemRenderer = CommonActivityRankItem
    this.on('get_comm_act_rank_show', () => true)
    // An event without the wanted tab gives -1 here, which showTabs raises to 0, so the first tab
    // opens.
    const first = tabsOf(actType).indexOf(actTab)
    // showTabs calls back before it returns, so the list must have its renderer by now.
    this.disposeArr.push(showTabs(this.tab_1, 'btn', first, () => this.showTab(actType)))
  }

  override onExit(): void {
    // An answer still on its way finds its number outdated and leaves the closed panel alone.
    this.asked++
    super.onExit()
  }

  private showTab(activity: string): void {
    const { actTab: tab } = CommActContext
    this.lbl_title.text = wordsOf('btn', tab)
    const isLocal = tab === 'guild' || tab === 'locale'
    setShownInLayout(this.g_personal_locale, isLocal)
    // One of the three groups is shown at a time; a kind that is neither guild, locale nor sv
    // counts as personal.
    setShownInLayout(this.g_personal, !isLocal && tab !== 'sv')
    setShownInLayout(this.g_server, tab === 'sv')
    this.showTitles(activity, tab)
    void this.fill(activity, tab)
  }

  /** Servers keep the title that was there for their values. */
  private showTitles(activity: string, tab: RankKind): void {
    if (tab !== 'sv') {
      const [face, name, value] = titlesOf(tab)
      this.lbl_1.text = this.lbl_4.text = tr(face)
      this.lbl_2.text = this.lbl_5.text = tr(name)
      this.lbl_3.text = this.lbl_6.text = this.lbl_7.text = tr(value)
    }
    // This comes last because the event's own word for the value, where there is one, replaces the
    // general one just set, for servers too.
    const title = RankDataCache.getCommActValNane(activity)
    if (title) this.lbl_3.text = this.lbl_6.text = this.lbl_7.text = title
  }

  private async fill(activity: string, tab: RankKind): Promise<void> {
    // With two quick choices the first holds 1 and the second 2; when the first answer arrives,
    // asked is 2 and it is dropped.
    const turn = ++this.asked
    const { l, self } = await RankDataCache.getCommActRank(activity, tab, ROWS)
    if (turn !== this.asked) return
    setListData(
      this.list_rank,
      l.map((row) => ({ row, kind: tab })),
    )
    // The player's own entry is filled even when the list is empty and the notice for that is
    // shown.
    fillCommActRankRow(this.my, self, tab)
    setShownInLayout(this.grp_no, !l.length)
    this.lbl_des.text = tr(nobodyIn[tab])
  }
}
