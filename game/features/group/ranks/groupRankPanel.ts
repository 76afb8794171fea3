/*
 * Shows a ranking in a box, with the player's own entry above the list. show() fetches the first
 * answer before the box is made, and onReady() sets titles and listeners and draws it. After that,
 * tabs and, for a running war, a timer call refresh(), which fetches again and redraws through
 * showRanks(). The current type decides columns, cells and sect, so it is changed before anything
 * is fetched.
 */
import type { UIElement } from '../../../../engine/ui/uiElement'
import { tr } from '../../../../framework/data/locale'
import { setInterval } from '../../../../framework/runtime/timers'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../../framework/ui/widgets/lists'
import { OpenModule } from '../../../core/openers/openModule'
import { isSelf } from '../../../core/player/players'
import { getUserField } from '../../../core/player/userField'
import { addItemTapListener } from '../../../core/util/disposables'
import { RankDataCache, type RankReply } from '../../../models/rankDataCache'
import { ownRow } from '../../../models/rankedPeople'
import { ViewState } from '../../../ui/views/tabHost'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { TextTabItem } from '../../../ui/widgets/textTabItem'
import { fillEntry, GroupRankItem, type RankEntryView, type RankItemData } from './groupRankItem'
import { rankKinds } from './rankKinds'

interface Params {
  /** The sect whose strongest are listed. */
  gId?: number
  /** Which war of the city is shown first. */
  tab?: string
  [field: string]: unknown
}

/** How often a war that goes on is looked at again. */
const WAR_MS = 2000

const cityTabs = [
  { name: 'xyWar', text: 'group@cityWarRTitle' },
  { name: 'xyBossWar', text: 'group@cityWarBossRTitle' },
]

/** Rankings of the sects and of wars: the player's own entry, and all others below it. */
export class GroupRankPanel extends UIComponent {
  declare lbl_title: Label
  declare lbl_sx_1: Label
  declare lbl_sx_2: Label
  declare lbl_sx_3: Label
  declare tab_rank?: TabBar
  declare list_1: List
  declare grp_no: UIElement
  /** Rises with every question: answers about a former tab come too late. */
  private asked = 0

  static async show(type: string, params: Params = {}, route = 'r.a'): Promise<GroupRankPanel | undefined> {
    // A type without an entry in rankKinds opens no box and sends no request; the caller gets
    // undefined.
    if (!rankKinds[type]) return undefined
    const data = await RankDataCache.getData(type, params, route)
    return UIOpen.openBox(new GroupRankPanel(type, data, params, route))
  }

  constructor(
    private type: string,
    private readonly first: RankReply,
    private readonly params: Params,
    private readonly route: string,
  ) {
    super()
    // Chosen once from the first type. The tabs switch only between the two city wars, which share
    // this skin.
    this.skinName = this.isCityWar ? 'PanelCityWarRankingSkin' : 'PanelGroupRankSkin'
  }

  override onReady(): void {
    const { title, columns, closing } = rankKinds[this.type]!
    // Someone looking at another sect's strongest gets the state other; every other ranking counts
    // as his own.
    this.currentState = this.sect === getUserField('group') ? 'my' : 'other'
    if (title) this.lbl_title.text = tr(title)
    for (const [at, label] of [this.lbl_sx_1, this.lbl_sx_2, this.lbl_sx_3].entries())
      if (columns) label.text = tr(columns[at]!)
    if (closing) this.on(closing, () => UI.remove(this))
    // Handing over disposeArr ties the timer to the box, so it ends with it.
    if (this.type === 'groupWar') setInterval(this.refresh, this, WAR_MS, this.disposeArr)
    this.list_1.itemRenderer = GroupRankItem
    const look = ({ item }: { item: RankItemData }) => {
      const { uId } = item.row
      // A tap on the player's own row, or on one without an id, does nothing.
      if (uId && !isSelf(uId)) void OpenModule.openMyInfo(uId)
    }
    this.disposeArr.push(addItemTapListener(this.list_1, look))
    this.showRanks(this.first)
    if (this.tab_rank) this.addTabs(this.tab_rank)
  }

  private get isCityWar(): boolean {
    return cityTabs.some(({ name }) => name === this.type)
  }

  /** Only lists of the strongest are of one sect. */
  private get sect(): number {
    // For groupFp with gId 4 this is 4. Without a gId the number is NaN, which is falsy, and the
    // player's own sect is used.
    return (this.type === 'groupFp' && Number(this.params.gId)) || getUserField('group')
  }

  /** The decisive battle comes after the defence, so its ranking shows both. */
  private addTabs(tab: TabBar): void {
    tab.itemRenderer = TextTabItem
    // Opened for xyWar there is one tab, for xyBossWar there are two.
    const shown = this.type === 'xyBossWar' ? cityTabs : cityTabs.slice(0, 1)
    const array = shown.map(({ name, text }) => ({ name, text: tr(text) }))
    const onSelect = (name: string | number) => {
      // Set first, since refresh() reads the type as soon as it starts.
      this.type = String(name)
      void this.refresh()
    }
    this.disposeArr.push(new ViewState({ tab, array, defaultSelectName: this.params.tab, onSelect }))
  }

  private async refresh(): Promise<void> {
    // If question 1 is still out when a tab raises the count to 2, its answer finds 1 against 2
    // and is dropped.
    const turn = ++this.asked
    const data = await RankDataCache.getData(this.type, this.params, this.route)
    // The box may also have been closed during the wait, and then nothing is drawn.
    if (this.isEnter && turn === this.asked) this.showRanks(data)
  }

  private showRanks({ l, self }: RankReply): void {
    const { type, sect } = this
    // The own entry gets the player's sect even when another one is listed: a member of 2 looking
    // at 4 passes 2 here and 4 for the rows. Without a self in the answer, ownRow() starts from an
    // empty record.
    const own = { row: ownRow(self ?? {}), type, sect: getUserField('group') }
    // The panel itself serves as the view, so its skin must name these parts as RankEntryView
    // does.
    fillEntry(this as unknown as RankEntryView, own)
    const rows = l.map((row): RankItemData => ({ row, type, sect }))
    setListData(this.list_1, rows)
    this.grp_no.visible = !rows.length
  }
}
