/*
 * Lets the player look through the guild's formations, and the leader raise or choose one. Changes
 * to the guild or to the chosen formation run redraw, which rebuilds the tabs and passes through
 * onTabSel to draw; the arrows change viewed and call draw directly. What may be shown or done at
 * a level is worked out by shownLevel, and draw carries it to the widgets. Both requests check
 * again who is asking, and after the reply whether the view is still open.
 */
import { resources } from '../../../../engine/resource/resourceManager'
import type { ProgressBar } from '../../../../engine/ui/controls'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import type { MoviePlayer } from '../../../../framework/movie/moviePlayer'
import { singleton } from '../../../../framework/runtime/singleton'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../../framework/ui/widgets/lists'
import { getItemRow } from '../../../core/items/itemTables'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { getUserField } from '../../../core/player/userField'
import { JinLanModel } from '../../../models/guild/jinLanModel'
import { PropId } from '../../../shared/propIds'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { followPossessions } from '../../../ui/views/followPossessions'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setGrey } from '../../../ui/widgets/greyed'
import { setListData } from '../../../ui/widgets/listData'
import { addMovieTo } from '../../../ui/widgets/movies'
import { playMovie } from '../../../ui/widgets/playMovie'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { bonusRows, formationRows, type ShownLevel, shownLevel } from './shownLevel'
import { type FormationTab, JinLanZhenfaTabItem } from './zhenfaTabItem'

const guild = () => singleton(JinLanModel)

/** What the guild's funds still need: the row of the level that there is, or the first one. */
const rowNow = (id: number) => formationRows(id)[Math.max(0, guild().getZhenFaLv(id) - 1)]!

/** Formations strengthen members who fight side by side. The leader raises them and chooses one. */
export class JinLanZhenfaView extends UIComponent {
  declare tab_zhenfa: TabBar
  declare lbl_zhenfaname: Label
  declare lbl_level_now: Label
  declare grp_zhenfa: Group
  declare grp_mv: Group
  declare list_att: List
  declare img_activation: Image
  declare btn_activation: Button
  declare btn_shengji: Button
  declare img_arrow_left: Button
  declare img_arrow_right: Button
  declare grp_manji: Group
  declare grp_jianjie: Group
  declare gro_progress: Group
  declare progressBar: ProgressBar

  /** The level that the player looks at: the guild's own or the next one. */
  private viewed = 0
  /**
   * The name is kept beside the player so that a redraw can tell whether the right animation is
   * already there.
   */
  private movie: { name: string; player: MoviePlayer } | null = null

  static show(): JinLanZhenfaView {
    return UIOpen.openBox(new JinLanZhenfaView())
  }

  constructor() {
    super()
    this.skinName = 'FullZhenfaMainSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    this.tab_zhenfa.itemRenderer = JinLanZhenfaTabItem
    this.list_att.itemRenderer = PropertyRowItem
    this.change(this.tab_zhenfa, this.onTabSel, this)
    this.tap(this.img_arrow_left, () => this.look(-1))
    this.tap(this.img_arrow_right, () => this.look(1))
    this.tap(
      this.btn_shengji,
      singly(() => this.upgrade()),
    )
    this.tap(
      this.btn_activation,
      singly(() => this.activate()),
    )
    followPossessions(this, this.redraw, ['guild_member.home'], 'user_tactics_change')
    this.redraw()
  }

  /**
   * The animation is disposed of and the large background released here, since both were loaded
   * for this view.
   */
  override onExit(): void {
    this.movie?.player.dispose()
    this.movie = null
    resources.destroy('bg_zhenfa_bg_jpg')
    super.onExit()
  }

  /**
   * Needs a selected tab, which is why redraw sets the selection before it calls onTabSel.
   */
  private get id(): number {
    return (this.tab_zhenfa.selectedItem as FormationTab).id
  }

  private redraw(): void {
    const { p, isOwner } = { p: guild().p, isOwner: guild().isOwner() }
    const tabs = Object.keys(getConfig('faction_zf_json') ?? {}).map((key): FormationTab => {
      const id = Number(key)
      const isInUse = getUserField('tactics') === id
      const isBelowTop = guild().getZhenFaLv(id) < formationRows(id).length
      // The hint is for the leader alone, and just for the formation in use: it must be below its
      // top level and the funds must reach what the present row asks. A formation at level 0 is
      // measured by its first row.
      const canRise = isInUse && isOwner && isBelowTop && (p.wealth ?? 0) >= rowNow(id).wealth
      return { id, isInUse, canRise }
    })
    // Read before the list gets its new data, so that the player stays on his tab. Before the
    // first drawing no tab is selected, and -1 becomes 0.
    const selected = Math.max(0, this.tab_zhenfa.selectedIndex)
    setListData(this.tab_zhenfa, tabs)
    this.tab_zhenfa.selectedIndex = selected
    this.onTabSel()
  }

  /**
   * Goes back to the guild's own level. As redraw ends here too, any change to the guild's data
   * also closes a preview.
   */
  private onTabSel(): void {
    this.viewed = guild().getZhenFaLv(this.id)
    this.draw()
  }

  /**
   * Keeps viewed between the guild's level and the next one. At level 3 a step ahead gives 4,
   * another stays at 4, and steps back end at 3. At the top level the right arrow is hidden, which
   * keeps viewed from running past the last row.
   */
  private look(step: 1 | -1): void {
    const level = guild().getZhenFaLv(this.id)
    // One level ahead is as far as anybody sees.
    this.viewed = Math.min(level + 1, Math.max(level, this.viewed + step))
    this.draw()
  }

  private draw(): void {
    const { id, viewed } = this
    const isInUse = getUserField('tactics') === id
    const shown = shownLevel(formationRows(id), { level: guild().getZhenFaLv(id), viewed, isInUse })
    const name = tr(getConfig('faction_zf_json', id)!.name)
    this.lbl_zhenfaname.text = name
    // The level comes from the row and not from viewed, so a formation not yet raised is shown as
    // level 1.
    this.lbl_level_now.text = name + tr('main@lv', { lv: shown.row.lv })
    this.btn_activation.visible = shown.canActivate
    this.img_activation.visible = shown.isActive
    this.showMovie(shown)
    setListData(this.list_att, bonusRows(id, shown), { donotReset: true })
    this.showFunds(shown)
    // Also true at level 0, where the first row is already above what the guild has.
    this.grp_jianjie.visible = shown.isPreview
    // The funds bar belongs to the level that the guild has; it is hidden in a preview and as long
    // as the level is 0.
    this.gro_progress.visible = shown.row.lv === guild().getZhenFaLv(id)
    this.btn_shengji.visible = shown.canUpgrade
    this.img_arrow_left.visible = shown.left
    this.img_arrow_right.visible = shown.right !== 'hidden'
    setGrey(this.img_arrow_right, shown.right === 'open')
    // One level ahead the arrow may still be in view but takes no taps, as there is nothing
    // further to see.
    this.img_arrow_right.enabled = shown.right === 'open'
  }

  /**
   * At the top level the bar is simply full, 1 of 1, with a text in place of numbers. Below it the
   * bar stops at its maximum while the label tells the true funds: 2500 against a need of 2000
   * fills the bar and reads 2500/2000.
   */
  private showFunds({ isTop, row }: ShownLevel): void {
    const { progressBar: bar } = this
    const funds = guild().p.wealth ?? 0
    this.grp_manji.visible = isTop
    bar.labelFunction = () => (isTop ? tr('jinlan@lvtip1') : `${funds}/${row.wealth}`)
    bar.maximum = isTop ? 1 : row.wealth
    bar.value = isTop ? 1 : Math.min(funds, row.wealth)
  }

  private showMovie({ row, canActivate }: ShownLevel): void {
    const name = `jinlan_way_id_${row.icon}_ske_json`
    // Levels that share an icon share the animation, and it runs on undisturbed through redraws. A
    // new state of canActivate is therefore not applied here either, which is why activate starts
    // the animation itself.
    if (this.movie?.name === name) return
    this.movie?.player.dispose()
    const player = addMovieTo(name, this.grp_mv)
    player.atLast = true
    // A formation that could be activated stands still at its start; otherwise the animation plays
    // once.
    if (canActivate) player.gotoAndStop('1', 0)
    else player.play('1', 1)
    this.movie = { name, player }
  }

  private async upgrade(): Promise<void> {
    // Held before the request, because the player may turn to another tab while it is under way.
    const { id } = this
    // Rows are sorted by level from 1, so row.lv used as an index finds the next row: at level 3
    // it is index 3, the row of level 4. If there is none, the formation is at its top. The price
    // is that of the present row, not of the next.
    const row = rowNow(id)
    if (!guild().isOwner()) tooltipTR('jinlan@lvtip')
    else if (!formationRows(id)[row.lv]) tooltipTR('jinlan@lvtip1')
    else if ((guild().p.wealth ?? 0) < row.wealth) {
      // Short of funds, the player is led to where guild coins come from, provided that the item
      // has such a place; otherwise nothing happens.
      if (getItemRow(PropId.guildCoin)?.getway) void OpenModule.openBag('getway', PropId.guildCoin)
    } else if (isReply(await paidRequest('lg.mc', { cId: id })) && this.isEnter) {
      // Redrawn just if the same tab is still selected, and onTabSel then moves viewed on to the
      // new level. The animation below plays in either case.
      if (this.id === id) this.onTabSel()
      playMovie({ movie: 'zhenfa_lvup_ske_json', parent: this.grp_zhenfa, pool: false, context: this })
    }
  }

  private async activate(): Promise<void> {
    if (!guild().isOwner()) {
      tooltipTR('jinlan@lvtip')
      return
    }
    // A failed request, or a view closed in the meantime, ends it here without a message.
    if (!isReply(await paidRequest('lg.md', { cId: this.id })) || !this.isEnter) return
    // Sets the animation going that showMovie had left standing still.
    this.movie?.player.play('1', 1)
    // The name is looked up by the formation now in use and not by the selected tab, which may
    // have changed during the request. Without a matching row the name is empty.
    const { name } = getConfig('faction_zf_json', getUserField('tactics')) ?? { name: '' }
    tellSuccess('jinlan@acttip', { name: tr(name) })
  }
}
