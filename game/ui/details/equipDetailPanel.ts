/*
 * Shows a piece of equipment with its attributes, strengthening, gems and entries, and offers to
 * change, wear or smelt it. The caller's flags say where the piece comes from and what may be
 * done, and refresh derives the skin state and the visible sections from them and the model.
 * Unless the piece belongs to another player, a change of the possessions runs refresh again,
 * which closes the panel if the piece is gone. Each action closes the panel and then hands over to
 * another module or to the smelting request, or the other way round.
 */
import type { Group } from '../../../engine/ui/group'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import type { PropertyRowData } from '../../core/attributes/propertyRows'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { EquipOpenType } from '../../core/openers/viewTypes'
import { getUserField } from '../../core/player/userField'
import { setPaperColor } from '../../core/view/format'
import { setShownInLayout } from '../../core/view/layout'
import { getQualityGradeName } from '../../core/view/wording'
import { withMastery } from '../../models/role/equipMaster'
import type { EquipPropModel } from '../../models/role/equipPropModel'
import type { EquipSlot } from '../../models/role/equipSlot'
import { shownHoles } from '../../models/role/gems'
import { mayMelt, smeltPieces } from '../../models/role/pieceRequests'
import { FunKey } from '../../shared/funKey'
import { PropertyRowItem } from '../items/propertyRowItem'
import type { PropItemComp } from '../items/propItemComp'
import { CommonRewardPanel } from '../rewards/commonRewardPanel'
import { followPossessions } from '../views/followPossessions'
import { setListData } from '../widgets/listData'
import type { BadgeButton } from './badgeButton'
import { EquipEntryItem } from './equipEntryItem'
import { EquipGemRowItem } from './equipGemRowItem'

/**
 * The attributes that get a row of their own under strengthening; others are left out there.
 */
const strengthened = new Set(['atk', 'def', 'hp'])

/** What a piece of equipment is, and what the player can do with it. */
export class EquipDetailPanel extends UIComponent {
  declare zb: PropItemComp
  declare lbl_name: Label
  declare lbl_quality: Label
  declare lbl_pingfen: Label
  declare list_shuxing: List
  declare list_strengthen: List
  declare g_gem: Group
  declare list_gem: List
  declare g_citiao: Group
  declare list_citiao: List
  declare lbl_des: Label
  declare btn_change: BadgeButton
  declare btn_wear: BadgeButton
  declare lbl_unlevel: Label
  declare btn_melting: Button

  private model!: EquipPropModel
  private inBag = false
  private operable = true
  private smeltable = false

  static show(model: EquipPropModel, inBag = false, operable = true, smeltable = false): EquipDetailPanel {
    return UI.openBox(new EquipDetailPanel(), model, inBag, operable, smeltable)
  }

  constructor() {
    super()
    this.skinName = 'PanelJewelZBDetailSkin'
  }

  override onReady(model: EquipPropModel, inBag = false, operable = true, smeltable = false): void {
    // Has to come first: isWorn and refresh read the model and flags from these fields.
    Object.assign(this, { model, inBag, operable, smeltable })
    this.list_shuxing.itemRenderer = this.list_strengthen.itemRenderer = PropertyRowItem
    this.list_gem.itemRenderer = EquipGemRowItem
    this.list_citiao.itemRenderer = EquipEntryItem
    this.tap(this.btn_change, this.replace, this)
    this.tap(this.btn_wear, this.wear, this)
    this.tap(this.btn_melting, () => void this.melt())
    // Another player's piece is shown as it was passed, without following the player's own
    // equipment.
    if (!model.posModel?.isOther)
      followPossessions(this, this.refresh, ['Equip.getList'], 'user_equip_change')
    this.refresh()
  }

  /** By the player, or by whoever he looks at. */
  private get isWorn(): boolean {
    return this.model.isDress || !!this.model.posModel?.isOther
  }

  private refresh(): void {
    const { model, isWorn } = this
    // Without its data the piece no longer exists for the player, for example after a change of
    // the equipment list, so the panel goes.
    if (!model.p) {
      UI.remove(this)
      return
    }
    // Done before the row check, so the buttons fit the piece even when its table row is missing.
    this.showButtons()
    if (!model.c || !model.itemC) {
      console.error(`equipment ${model.propId} has no row`)
      return
    }
    const slot = model.posModel
    // Another player's slot shows its gems whatever this player has unlocked; an own piece needs
    // to be worn and the gem feature open.
    const hasGems = slot.isOther || (model.isDress && FunUnlockManager.i.isOpen(FunKey.gem))
    const isStrengthened = isWorn && !!slot.strengthC
    // Strengthening with gems gives state_4, strengthening alone state_1, gems alone state_3 and
    // neither state_2. The state is set before the parts are filled.
    this.currentState = isStrengthened ? (hasGems ? 'state_4' : 'state_1') : hasGems ? 'state_3' : 'state_2'
    this.zb.setProp(model)
    this.lbl_name.text = model.c.name
    this.lbl_quality.text = getQualityGradeName(model.quality)
    this.lbl_pingfen.text = String(model.wearFp)
    for (const label of [this.lbl_name, this.lbl_quality]) setPaperColor(label, model.quality)
    const attributes = model.getPropertys()
    // A worn piece lists its attributes as they are. For one not worn, each row goes through
    // withMastery with the model's mastery level, so the bonus is shown beside the value.
    setListData(
      this.list_shuxing,
      isWorn ? attributes : attributes.map((row) => withMastery(row, model.masterLv)),
    )
    // The isStrengthened check also guarantees the strengthC that strengthRows relies on.
    if (isStrengthened) setListData(this.list_strengthen, strengthRows(attributes, slot))
    this.lbl_des.text = model.itemC.desc
    setShownInLayout(this.g_gem, hasGems)
    if (hasGems)
      setListData(
        this.list_gem,
        shownHoles.map((grid) => ({ posModel: slot, grid })),
      )
    const entries = model.getEntriesDatas()
    setShownInLayout(this.g_citiao, entries.length > 0)
    setListData(
      this.list_citiao,
      entries.map((entry) => ({ ...entry, showUseLv: true })),
    )
  }

  private showButtons(): void {
    const { model, inBag, operable, isWorn } = this
    const isOwn = inBag && operable
    // What is still to be identified may ask for less.
    const levelAllows = !model.isEntryOpen || model.useLv <= getUserField('lv')
    // Change is for worn pieces, while wear and the level notice need a piece from the bag. For a
    // level 60 player, a fully identified bag piece of level 80 shows the notice instead of the
    // wear button.
    setShownInLayout(this.btn_change, isWorn && operable)
    setShownInLayout(this.btn_wear, isOwn && levelAllows)
    setShownInLayout(this.lbl_unlevel, isOwn && !levelAllows)
    setShownInLayout(this.btn_melting, this.smeltable)
    // The slot is asked after isWorn has passed, so a piece that isn't worn never shows this
    // badge.
    this.btn_change.tip.visible = isWorn && model.posModel.redDress
    this.btn_wear.tip.visible = inBag && (model.isRed || model.isChooseRed)
  }

  private replace(): void {
    const { pos } = this.model
    UI.remove(this)
    put('goto_module', 'equip', true, EquipOpenType.change, pos)
  }

  private wear(): void {
    // A locked feature ends the action here, with the boxes still open.
    if (!FunUnlockManager.i.isOpen(FunKey.equipStrength, true)) return
    put('goto_module', 'equip', true, EquipOpenType.main)
    UI.clearBox()
  }

  /**
   * The id and quality are taken before the panel closes, and the panel stays closed even if the
   * player then declines. An empty or missing result shows no rewards and sends no event.
   */
  private async melt(): Promise<void> {
    const { cId, quality } = this.model
    UI.remove(this)
    if (!(await mayMelt(quality))) return
    const awards = await smeltPieces([cId])
    if (!awards?.length) return
    CommonRewardPanel.show(awards)
    put('equip_break_succ')
  }
}

/**
 * Needs a slot with a strengthC. Its per is in hundredths of a percent: 250 becomes 2.5, and a
 * value of 120.7 is then written as 120(+2.5%).
 */
function strengthRows(attributes: readonly PropertyRowData[], slot: EquipSlot): PropertyRowData[] {
  const percent = slot.strengthC!.per / 100
  return attributes
    .filter(({ key }) => strengthened.has(key))
    .map(({ key, num }) => ({ key, num, specStr: `${Math.floor(slot.getValue(key))}(+${percent}%)` }))
}
