/*
 * Opens a box with a competition's ranking and, for rankings across servers, tabs that switch it
 * between people and servers. The chosen kind is state shared outside the panel: a tab writes it,
 * the model then reloads, and the rows are drawn from the model's rankData. The kind found on
 * opening is kept and put back on exit, so the choice made here lasts no longer than the box.
 */
import type { Group } from '../../../../engine/ui/group'
import { tr } from '../../../../framework/data/locale'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../../framework/ui/widgets/lists'
import { callLaterTwice } from '../../../core/view/delays'
import type { RushTopModel } from '../../../models/rushTop/rushTopModel'
import { ViewState } from '../../../ui/views/tabHost'
import { setListData } from '../../../ui/widgets/listData'
import { TextTabItem } from '../../../ui/widgets/textTabItem'
import { getRankingKind, isGuildId, type RankingKind, setRankingKind } from '../kinds'
import { fillRushTopRankRow, RushTopRankListItem, type RushTopRowView } from './rushTopRankRow'

/** The whole ranking of a competition, and the player's own place. */
export class RushTopRankListPanel extends UIComponent {
  declare lbl_type: Label
  declare lbl_type_2: Label
  declare lbl_type_3: Label
  declare lbl_type_server: Label
  declare g_personal: Group
  declare g_server: Group
  declare list_rank: List
  declare cop_my: RushTopRowView
  declare grp_no_one: Group
  declare lbl_empty: Label
  declare tab_crossrushtop: TabBar
  private model!: RushTopModel
  /** What the page behind shows. */
  private former: RankingKind = 'local'

  static show(model: RushTopModel): RushTopRankListPanel {
    return UI.openBox(new RushTopRankListPanel(), model)
  }

  constructor() {
    super()
    this.skinName = 'PanelCrossRushtopRankSkin'
  }

  override onReady(model: RushTopModel): void {
    this.model = model
    this.former = getRankingKind()
    this.list_rank.itemRenderer = RushTopRankListItem
    this.showTitles()
    // A box opened from the local ranking gets no tabs and stays local until it closes.
    if (this.former !== 'local') this.addKinds()
    this.fill()
  }

  override onExit(): void {
    super.onExit()
    // Compared before the next line writes the kind, as afterwards the two would be equal and the
    // reload would be skipped.
    const hasChanged = getRankingKind() !== this.former
    setRankingKind(this.former)
    // The page behind shows the former ranking again.
    if (hasChanged) void this.model.getAllData()
  }

  private showTitles(): void {
    const { id, conf } = this.model
    const isGuild = isGuildId(id)
    this.lbl_type.text = this.lbl_type_server.text = tr(conf?.title ?? 'main@jifen')
    this.lbl_type_2.text = tr(isGuild ? 'main@rushTop1' : 'main@head')
    this.lbl_type_3.text = tr(isGuild ? 'main@rushTop2' : 'main@name')
    this.lbl_empty.text = tr(isGuild ? 'main@rushTopRankTip2' : 'main@rushTopRankTip1')
  }

  private addKinds(): void {
    this.tab_crossrushtop.itemRenderer = TextTabItem
    const tabs = new ViewState({
      tab: this.tab_crossrushtop,
      array: [
        { name: 'cross', text: tr('activity@ofPeople') },
        { name: 'server', text: tr('activity@ofServers') },
      ],
      customSwitchView: true,
      defaultSelectName: this.former,
      // The tab's name is used as the kind itself, so the names in the array must be members of
      // RankingKind.
      onSelect: (name) => void this.choose(name as RankingKind),
    })
    this.disposeArr.push(tabs)
  }

  private async choose(kind: RankingKind): Promise<void> {
    setRankingKind(kind)
    await this.model.getAllData()
    // The box may have closed or another tab may have been chosen during the load. If 'cross' and
    // then 'server' are tapped, the answer for 'cross' finds 'server' as the current kind and
    // draws nothing.
    if (this.isEnter && getRankingKind() === kind) this.fill()
  }

  private fill(): void {
    const kind = getRankingKind()
    // Hidden until the rows are known, so that the note of an empty ranking does not show while
    // they are awaited.
    this.grp_no_one.visible = false
    this.currentState = kind === 'local' ? 'state_local' : 'state_cross'
    this.g_server.visible = kind === 'server'
    this.g_personal.visible = kind !== 'server'
    // Rows wait until the state and the groups are set. The kind is the one read above, and the
    // delay goes to disposeArr so that it is given up with the panel.
    this.disposeArr.push(callLaterTwice(() => this.showRows(kind)))
  }

  private showRows(kind: RankingKind): void {
    const { id, rankData } = this.model
    const { l = [], self } = rankData
    const isGuild = isGuildId(id)
    // The own place shows as soon as somebody is ranked, and an empty or absent list shows the
    // note instead.
    this.cop_my.visible = l.length > 0
    this.grp_no_one.visible = !l.length
    if (self) fillRushTopRankRow(this.cop_my, self, { kind, isGuild, isOwn: true })
    setListData(this.list_rank, l)
  }
}
