/*
 * Draws the page with the player's figure, worn equipment, token and total power, and opens the
 * views behind each of them. onReady wires taps and subscriptions and draws once; after that
 * equipment, level and mastery changes go through refreshLater, while token and figure have
 * redraws of their own. The wear-all button follows a red point rule and tries known improvements
 * before unappraised pieces. A tier gained in the meantime is celebrated from within refresh.
 */
import { removeTweens, tween } from '../../../engine/time/tween'
import type { ProgressBar } from '../../../engine/ui/controls'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { UIElement } from '../../../engine/ui/uiElement'
import { cache } from '../../../framework/data/cache'
import { RedPointManager } from '../../../framework/data/redPoint/redPointManager'
import { singleton } from '../../../framework/runtime/singleton'
import { tooltipTR } from '../../../framework/ui/tooltip'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { singly } from '../../core/net/requests'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { UserInfoService } from '../../core/player/userInfoService'
import { getEquipMasterLv } from '../../models/role/equipMaster'
import { EquipPropModel } from '../../models/role/equipPropModel'
import { EquipSlot } from '../../models/role/equipSlot'
import { shownTier } from '../../models/shownTier'
import { tableRows } from '../../models/tableRows'
import { TokenItemModel } from '../../models/token/tokenItemModel'
import { FunKey } from '../../shared/funKey'
import type { BadgeButton } from '../../ui/details/badgeButton'
import { EquipDetailPanel } from '../../ui/details/equipDetailPanel'
import { closed } from '../../ui/growth/closed'
import { PropertyRowItem } from '../../ui/items/propertyRowItem'
import type { FigureView } from '../../ui/people/avatarFigure'
import { clearAvatar } from '../../ui/people/avatarFigure'
import { setRoleFigure } from '../../ui/people/roleFigure'
import { LivePage } from '../../ui/views/livePage'
import { playClickSound } from '../../ui/widgets/clickSound'
import { setListData } from '../../ui/widgets/listData'
import { explainPower, type FigureTip } from '../../ui/widgets/powerFigures'
import { addPressScale } from '../../ui/widgets/pressScale'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import { floatBob } from '../../ui/widgets/tweenEffects'
import { EquipChangeView } from './compare/equipChangeView'
import { EquipExchangeView } from './compare/equipExchangeView'
import { showDurability } from './durability'
import { type EquipCell, showSlots, slotCells } from './equipCells'
import { equipFigures } from './figures'
import { EquipMasterPromotionView } from './master/equipMasterPromotionView'
import { EquipPreviewBox } from './master/equipPreviewBox'
import { EquipBreakPanel } from './smelting/equipBreakPanel'
import { appraiseThenCompare, tellProgress, wearEquip } from './wearEquip'
import { wornRows } from './wornRows'

/**
 * Names both the rule that enables the button and the badge on it, so the two agree.
 */
const WEAR_BADGE = '装备穿戴'

/** The first page: what the player wears. */
export class EquipMainView extends LivePage {
  declare role: FigureView
  declare btn_zhanli: Button & { lbl_num: Label }
  declare g_tip: FigureTip
  declare g_master: Group
  declare lbl_jindu: Label
  declare hpyulan: Image
  declare grp_token: Group
  declare img_addToken: UIElement
  declare g_token: UIElement
  declare box_token: Image
  declare img_token: Image
  declare lbl_token: Label
  declare pro_naijiu: ProgressBar
  declare grp_chenghao: Group
  declare list_shuxing: List
  declare btn_ronglian: BadgeButton
  declare btn_duihuan: Button
  declare btn_yijianshengji: BadgeButton

  private cells: EquipCell[] = []
  /** Sex, position and costumes that the figure was built with. */
  private look = ''

  constructor() {
    super()
    this.skinName = 'RoleMainSkin'
  }

  override onReady(): void {
    // Its many pictures are what everybody looks at first.
    this.showFigure()
    // Has to come before the first refresh, which draws the slots into these cells.
    this.cells = slotCells(this, 'equip_')
    for (const part of [...this.cells, this.g_master, this.grp_token]) addPressScale(part, this)
    for (const [at, cell] of this.cells.entries()) {
      // Cells are counted from 0 and positions from 1, so the first cell opens position 1.
      this.tap(cell, () => this.openSlot(cell, at + 1))
      popIn(cell, at)
      // The bobbing is handed to disposeArr, unlike the pop-in, whose tweens onExit removes
      // itself.
      this.disposeArr.push(floatBob(cell.img_tip_up, { offsetY: -10, duration: 500 }))
    }
    this.grp_chenghao.visible = false
    this.list_shuxing.itemRenderer = PropertyRowItem
    explainPower(this, this.btn_zhanli, this.g_tip, equipFigures)
    this.tap(this.g_master, () => EquipPreviewBox.show())
    this.tap(this.grp_token, () => void OpenModule.openToken())
    this.btn_ronglian.tip.funName = '装备熔炼'
    this.tap(this.btn_ronglian, () => EquipBreakPanel.show())
    this.tap(this.btn_duihuan, () => EquipExchangeView.show())
    this.tap(
      this.btn_yijianshengji,
      singly(() => this.wearBest()),
    )
    this.disposeArr.push(FunUnlockManager.i.bindVisible(FunKey.lingpai, this.grp_token))
    this.followWearBadge()
    // A fight that goes on behind the panel may bring the level that a better piece has waited for.
    for (const event of ['user_equip_change', 'user_equip_master_change', 'user_lv_change'] as const)
      this.on(event, this.refreshLater, this)
    // A new place in the group is part of the figure's look, so this goes to showFigure and leaves
    // the lists alone.
    this.on('group_pos_change', this.showFigure, this)
    this.on('get_comp_by_name', this.getComp, this)
    // Cache listeners are given disposeArr, so they end with the page.
    cache.onChange('Equip.getList', this.refreshLater, this, this.disposeArr)
    cache.onChange('Token.getList', this.showToken, this, this.disposeArr)
    this.refresh()
    this.showToken()
  }

  override onExit(): void {
    // The pop-in may still be running when the page is left.
    for (const cell of this.cells) removeTweens(cell)
    clearAvatar(this.role)
    // Forgotten along with the figure; otherwise showFigure would take the cleared avatar for one
    // that is up to date.
    this.look = ''
  }

  protected override refresh(): void {
    showSlots(this.cells)
    this.btn_zhanli.lbl_num.text = String(EquipSlot.getDisplayTotalFp())
    setListData(this.list_shuxing, wornRows())
    const tier = getEquipMasterLv()
    // No row for the next tier means that the highest one is reached.
    const next = tableRows.row('equip_master', tier + 1)
    this.lbl_jindu.visible = !!next
    this.lbl_jindu.text = `${EquipSlot.masterCount}/${EquipSlot.MaxPos}`
    // The picture shows the tier to come: at tier 2 it is Hp_bg_3_png if there is a tier 3, and
    // Hp_bg_2_png if not.
    this.hpyulan.source = `Hp_bg_${next ? tier + 1 : tier}_png`
    // Not waited for, so the page is drawn while the promotion plays.
    void this.replayPromotion()
  }

  private showToken(): void {
    const token = TokenItemModel.getUseToken()
    this.img_addToken.visible = !token
    this.g_token.visible = !!token
    // Without a token only the plus sign is left, and the hidden parts keep their old contents.
    if (!token) return
    this.box_token.source = `box_icon_token_${token.c?.quality ?? 1}_png`
    this.img_token.source = token.icon
    this.lbl_token.text = token.name
    // A token without data of its own counts as worn out, and the bar's maximum is the default
    // 100.
    showDurability(this.pro_naijiu, token.p?.du ?? 0)
  }

  private showFigure(): void {
    const player = getUserField()
    const { sex, pos, fashion, group } = player
    const look = `${sex}_${pos}_${group}_${fashion}`
    // Building the figure anew is spared when nothing in its look has changed.
    if (look === this.look) return
    this.look = look
    clearAvatar(this.role)
    // The figure expects the group under the name groupId, so it is added to the player's fields.
    setRoleFigure(this.role, { ...player, groupId: group })
  }

  private openSlot(cell: EquipCell, position: number): void {
    playClickSound(cell)
    const piece = EquipSlot.get(position).propModel
    // A worn piece opens its details, an empty place the list of pieces to choose from.
    if (piece) EquipDetailPanel.show(piece)
    else EquipChangeView.show(position)
  }

  // One tap for all

  private followWearBadge(): void {
    const rule = RedPointManager.getRule(WEAR_BADGE)
    this.btn_yijianshengji.tip.funName = WEAR_BADGE
    this.btn_yijianshengji.whyNot = 'main@equipWearTip'
    // One function object serves as callback and for its removal; a new arrow function in the
    // disposer would remove nothing.
    const follow = () => {
      this.btn_yijianshengji.enabled = !!rule?.visible
    }
    // Sets the button's first state without waiting for the rule to change.
    follow()
    rule?.addCallback(follow)
    this.disposeArr.push({ dispose: () => rule?.removeCallback(follow) })
  }

  private async wearBest(): Promise<void> {
    // Three cases in order: without a badge there is only a hint, with a red piece among the
    // player's equipment a single request with 0 instead of a cId, and otherwise the unappraised
    // candidates one by one.
    if (!this.btn_yijianshengji.tip.visible) tooltipTR('main@equipWearTip')
    else if (EquipPropModel.getList().some(({ isRed }) => isRed))
      await wearEquip(0, () => tellSuccess('main@ArmSkin1'))
    else await this.tryUnknown()
  }

  /** Position by position; whoever closes a box without a choice has had enough. */
  private async tryUnknown(): Promise<void> {
    for (const slot of EquipSlot.getList()) {
      // The first piece that isn't worn and carries the choice mark; the position's other
      // candidates aren't offered in this round.
      const found = slot.getCanEqupiList().find((piece) => !piece.isDress && piece.isChooseRed)
      if (!found) continue
      const worn = slot.propModel
      // Each position waits for the one before. If positions 2 and 5 have candidates and the
      // player closes the box at 2 without choosing, position 5 is never offered.
      if (!(await (worn ? appraiseThenCompare(worn, found) : wearEquip(found.cId)))) return
    }
  }

  /** A tier that came with a late answer, or while nobody looked. */
  private async replayPromotion(): Promise<void> {
    // refresh calls this each time, so it has to end here when no tier is waiting to be shown.
    if (!shownTier.equip.take()) return
    // The movie releases what is held back.
    singleton(UserInfoService).lockChange(true)
    // The progress is told only after the promotion view has closed, so the two don't overlap.
    await closed(EquipMasterPromotionView.show())
    await tellProgress()
  }

  private getComp(name: unknown): unknown {
    // Answers two names with the group they stand for; other names come back unchanged.
    if (name === 'guide_btn_token_c') return this.grp_token
    return name === 'guide_btn_zhuzhen_c' ? this.grp_chenghao : name
  }
}

const scaled = (scale: number) => ({ scaleX: scale, scaleY: scale })

/**
 * Lets a cell grow from nothing to a little over its size and settle at 1.
 */
function popIn(cell: EquipCell, at: number): void {
  Object.assign(cell, scaled(0))
  // The wait depends on the column of three: cells 0 and 3 start at once, 1 and 4 after 33, 2 and
  // 5 after 66. The last ones are done at 66 + 200 + 100 = 366.
  tween(cell)
    .wait((at % 3) * 33)
    .to(scaled(1.2), 200)
    .to(scaled(1), 100)
}
