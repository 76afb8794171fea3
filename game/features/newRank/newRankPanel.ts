/*
 * Shows one ranking with a podium for the first three, a list for the rest and a line for the
 * player. The first reply is loaded before the panel exists; later ones come through refresh,
 * started by a timer or a tab change, and all end in showRanks. The current type and route steer
 * titles, requests and drawing, so they change together. Likes are drawn apart from the ranks,
 * from the user's worship field and the feature gate.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { Scroller } from '../../../engine/ui/scroller'
import { tr } from '../../../framework/data/locale'
import { on } from '../../../framework/runtime/events'
import { setInterval } from '../../../framework/runtime/timers'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import { TabItem } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../framework/ui/widgets/lists'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { paidRequest } from '../../core/net/payments'
import { isReply } from '../../core/net/requests'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { fitBackground } from '../../core/util/backgrounds'
import { addItemTapListener } from '../../core/util/disposables'
import { RankDataCache, type RankReply, type RankRow } from '../../models/rankDataCache'
import { personOf } from '../../models/rankedPeople'
import { FunKey } from '../../shared/funKey'
import { isReleaseEnabled, releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { fillPodium, type PodiumView } from '../../ui/people/podium'
import { CommonRewardPanel } from '../../ui/rewards/commonRewardPanel'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { ViewState } from '../../ui/views/tabHost'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { fillRankRow, NewRankItem, type RankItemData, type RankRowView } from './newRankItem'
import { rankingOf } from './rankings'

type Params = Record<string, unknown>
type LikeButton = Button & { tip: RedPointView }

const REFRESH = 300_000
const PODIUM = 3
const GUILDS = 'guild2'
const GUILD_ROUTE = 'lg.ra'

/** These two share a panel. */
const tabs = [
  { name: 'svFp', red: '江湖排行', up: 'tab_personal_up_png', down: 'tab_personal_down_png' },
  { name: GUILDS, red: '', up: 'tab_dailyGuildboss_up_png', down: 'tab_dailyGuildboss_down_png' },
]

class RankTabItem extends TabItem {
  declare img_up: Image
  declare img_down: Image
  declare tip: RedPointView

  override onDataUpdate(tab: (typeof tabs)[number] | null, key: string): void {
    super.onDataUpdate(tab, key)
    if (!tab) return
    this.img_up.source = tab.up
    this.img_down.source = tab.down
    this.tip.funName = tab.red
  }
}

/** A ranking: the first three as they stand there, all others in a list, and the player's own place. */
export class NewRankPanel extends UIComponent {
  declare img_bg: Image
  declare lbl_title: Label
  declare lbl_sx_1: Label
  declare lbl_sx_2: Label
  declare lbl_sx_3: Label
  declare lbl_huashan: Label
  declare cop_role_rank_1: PodiumView
  declare cop_role_rank_2: PodiumView
  declare cop_role_rank_3: PodiumView
  declare btn_1: LikeButton
  declare btn_2: LikeButton
  declare btn_3: LikeButton
  declare list_other: List
  declare scr_xinxi: Scroller
  declare grp_no_one: Group
  declare grp_own: Group & RankRowView
  declare grp_xinxi: Group
  declare tab_rank_switch: TabBar

  private holders: RankRow[] = []
  /** Rises with every question: answers about a former tab come too late. */
  private asked = 0

  /**
   * The reply is awaited before the panel is built, so onReady can draw the ranks at once without
   * a request of its own.
   */
  static async show(type: string, params: Params = {}, route = 'r.a'): Promise<NewRankPanel> {
    const data = await RankDataCache.getData(type, params, route)
    return UIOpen.openBox(new NewRankPanel(type, data, params, route))
  }

  constructor(
    private type: string,
    private readonly first: RankReply,
    private readonly params: Params,
    private route: string,
  ) {
    super()
    this.skinName = 'PanelMenpaiRankSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    fitBackground(this.img_bg)
    this.showTitles()
    this.list_other.itemRenderer = NewRankItem
    this.disposeArr.push(
      addItemTapListener(this.list_other, ({ item }) => this.look((item as RankItemData).row)),
      setInterval(this.refresh, this, REFRESH),
      on('user_worship_change', this.showLikes, this),
      FunUnlockManager.i.bindVisibleFun(FunKey.rankLike, () => this.showLikes()),
    )
    // The handlers look up holders at the time of the tap, so they open whoever stands there after
    // the latest refresh. Index 0 is place 1, hence the added one for the like.
    for (const [at, podium] of this.podiums.entries()) {
      this.tap(podium, () => this.look(this.holders[at]))
      this.tap(this.likeButtons[at]!, () => this.like(at + 1))
    }
    this.showRanks(this.first)
    // Only the rankings named in tabs get the tab bar; others, such as arena, stay on the single
    // ranking they were opened with.
    if (tabs.some(({ name }) => name === this.type)) this.addTabs()
  }

  override onExit(): void {
    super.onExit()
    // Makes the turn of any refresh still under way out of date, so its reply no longer draws into
    // the closed panel.
    this.asked++
    if (isReleaseEnabled()) releaseFeatureRes('newRank')
  }

  private get podiums(): PodiumView[] {
    return [this.cop_role_rank_1, this.cop_role_rank_2, this.cop_role_rank_3]
  }

  private get likeButtons(): LikeButton[] {
    return [this.btn_1, this.btn_2, this.btn_3]
  }

  private showTitles(): void {
    const { title, columns } = rankingOf(this.type)
    // Must agree with the check in onReady that adds the tabs, as both decide whether this ranking
    // belongs to the shared panel.
    this.currentState = tabs.some(({ name }) => name === this.type) ? 'npc' : 'common'
    this.lbl_title.text = tr(title)
    for (const [at, label] of [this.lbl_sx_1, this.lbl_sx_2, this.lbl_sx_3].entries())
      label.text = tr(columns[at]!)
    this.lbl_huashan.visible = this.type === 'arena'
  }

  private addTabs(): void {
    this.tab_rank_switch.itemRenderer = RankTabItem
    this.disposeArr.push(
      new ViewState({
        tab: this.tab_rank_switch,
        array: tabs,
        customSwitchView: true,
        defaultSelectName: this.type,
        onSelect: (name) => this.choose(String(name)),
      }),
    )
  }

  private choose(type: string): void {
    // A scroll still in motion is stopped before the list goes back to its top, so that the new
    // ranking starts at its first row.
    this.scr_xinxi.stopAnimation()
    this.list_other.scrollV = 0
    // Type and route are set before the calls below, which read them. The old rows stay until the
    // reply arrives.
    this.type = type
    this.route = type === GUILDS ? GUILD_ROUTE : 'r.a'
    this.lbl_title.text = tr(rankingOf(type).title)
    this.showLikes()
    void this.refresh()
  }

  private async refresh(): Promise<void> {
    // If question 4 is sent while 3 is still open, asked is 4 when reply 3 arrives, and that reply
    // is dropped. This holds for whichever order the replies come in.
    const turn = ++this.asked
    const data = await RankDataCache.getData(this.type, this.params, this.route)
    if (turn === this.asked) this.showRanks(data)
  }

  /**
   * Splits the rows by position, so they must arrive sorted. Five rows fill the podium and leave
   * two for the list; two rows leave the third place free and the list empty. With no rows the
   * notice replaces the list and the player's own line.
   */
  private showRanks({ l: rows, self }: RankReply): void {
    const { type } = this
    this.holders = rows.slice(0, PODIUM)
    this.grp_no_one.visible = !rows.length
    this.grp_own.visible = this.grp_xinxi.visible = !!rows.length
    for (const [at, podium] of this.podiums.entries()) this.showHolder(podium, at + 1, this.holders[at])
    // Each item takes the type with it, so a row is drawn by the rules of the ranking it came
    // from.
    const others = rows.slice(PODIUM).map((row): RankItemData => ({ row, type }))
    setListData(this.list_other, others)
    if (rows.length) fillRankRow(this.grp_own, self, type, true)
  }

  private showHolder(view: PodiumView, place: number, row?: RankRow): void {
    const isGuild = this.type === GUILDS
    const { value, praise } = rankingOf(this.type)
    view.lbl_bsx.text = `${tr(value)}:`
    // A free place still gets its caption above, but no holder.
    if (!row) {
      fillPodium(view, place, null, !isGuild)
      return
    }
    const person = personOf(row)
    // A guild's level follows its name, as in 听雪楼(3级). A player without a name gets an empty text.
    const name = isGuild ? `${row.name}(${tr('main@lv', { lv: row.lv })})` : (person.name ?? '')
    // Copies into a fresh object, so the added groupId does not end up in the ranking's own data.
    // Guilds have no figure.
    const figure = isGuild ? undefined : Object.assign({}, person, { groupId: person.group })
    fillPodium(view, place, { name, value: praise(row), figure }, !isGuild)
  }

  private look(row?: RankRow): void {
    // A row with a uId opens the player's page even if it has a gId too. A free podium place
    // passes no row and does nothing.
    if (row?.uId) void OpenModule.openMyInfo(row.uId)
    else if (row?.gId) void OpenModule.openNewJinLan([row.gId, false, 'rank'])
  }

  /** The three strongest can be paid respects, once a day each. */
  private showLikes(): void {
    // The buttons belong to the svFp ranking alone, so changing to the guilds hides them even when
    // the feature is open.
    const isOpen = this.type === 'svFp' && FunUnlockManager.i.isOpen(FunKey.rankLike)
    for (const [at, button] of this.likeButtons.entries()) {
      button.visible = isOpen
      const isDone = hasLiked(at + 1)
      button.label = tr(isDone ? 'main@liked' : 'main@likeBtn')
      button.tip.visible = isOpen && !isDone
      button.enabled = !isDone
    }
  }

  private async like(place: number): Promise<void> {
    // Checked at the tap as well, since the user field may have changed after the button was last
    // drawn.
    if (hasLiked(place)) return
    const reply = await paidRequest('r.k', { type: `svFp_${place}` })
    // A failed request gives no rewards and leaves the button as it was, so the player can try
    // again.
    if (!isReply(reply)) return
    CommonRewardPanel.show(reply.awds)
    // The rewards are shown even if the panel was left during the request; only the redraw of its
    // buttons depends on it still being entered.
    if (this.isEnter) this.showLikes()
  }
}

/**
 * Place 2 looks for 'svFp_2', the same key that like sends. A user without a worship list has
 * liked nobody.
 */
const hasLiked = (place: number): boolean => !!getUserField('worship')?.includes(`svFp_${place}`)
