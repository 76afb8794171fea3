/*
 * Describes a gem and, for one set in a hole, offers to change it or merge it into the next. The
 * options tell a set gem from one in the bag or one merely looked at, and the buttons, the
 * attributes and the merge section follow from that. The gem on display is not fixed: a change of
 * the hole or the possessions reads the hole again, and then the panel redraws or closes. Merging
 * takes the same path once its request succeeds.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { calcDataPower, comparedRows, PropertySet } from '../../core/attributes/propertySet'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { setItemDesc } from '../../core/items/itemDesc'
import { getItemIcon } from '../../core/items/itemIcons'
import { getItemRow } from '../../core/items/itemTables'
import { PropModel } from '../../core/items/propModel'
import { OpenModule } from '../../core/openers/openModule'
import { EquipOpenType } from '../../core/openers/viewTypes'
import { setPaperColor, setStatusColor } from '../../core/view/format'
import { setShownInLayout } from '../../core/view/layout'
import { getGradeName } from '../../core/view/wording'
import { EquipSlot } from '../../models/role/equipSlot'
import { gemMasteries, redGemInsert } from '../../models/role/gems'
import { mergeGem } from '../../models/role/pieceRequests'
import { tableRows } from '../../models/tableRows'
import { FunKey } from '../../shared/funKey'
import type { FormulaRow } from '../../shared/growth/rows/formula'
import { applyPerBonus } from '../../shared/power'
import { PropertyRowItem } from '../items/propertyRowItem'
import type { PropItemComp } from '../items/propItemComp'
import { BGMoHuBehavior } from '../views/bgMoHuBehavior'
import { followPossessions } from '../views/followPossessions'
import { FullViewBehavior } from '../views/fullViewBehavior'
import { setListData } from '../widgets/listData'
import { playMovie } from '../widgets/playMovie'
import type { BadgeButton } from './badgeButton'

/**
 * With pos and grid, both counted from 1, the panel follows that hole; without them it stays with
 * the gem it was opened for.
 */
interface GemDetailOptions {
  isBag?: boolean
  /** The player can do something with it. */
  operable?: boolean
  /** Where it is set: a position of the equipment and its hole. */
  pos?: number
  grid?: number
}

/** The gems' page among those of the equipment. */
const gemTab = 3

/** What a gem is, and for one that is set, what it can become. */
export class GemDetailPanel extends UIComponent {
  declare zb: PropItemComp
  declare lbl_name: Label
  declare lbl_quality: Label
  declare lbl_des: Label
  declare list_shuxing: List
  declare lbl_zhanli: Label
  declare g_merge: Group
  declare img_icon: Image
  declare img_quality: Image
  declare lbl_consume: Label
  declare btn_merge: BadgeButton
  declare btn_change: BadgeButton
  declare btn_wear: BadgeButton

  private gem = 0
  private options: GemDetailOptions = {}
  private isMerging = false

  static show(gem: number, options?: GemDetailOptions): GemDetailPanel {
    return UI.openBox(new GemDetailPanel(), gem, options)
  }

  constructor() {
    super()
    this.skinName = 'PanelGemDetailSkin'
    this.addBehavior(new BGMoHuBehavior(false))
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(gem: number, options: GemDetailOptions = {}): void {
    // Made a number because the recipe lookup compares ids strictly, and a text id would match
    // nothing.
    this.gem = Number(gem)
    this.options = options
    this.list_shuxing.itemRenderer = PropertyRowItem
    this.tap(this.btn_change, this.replace, this)
    this.tap(this.btn_wear, this.wear, this)
    this.tap(this.btn_merge, () => void this.merge())
    // Heard by every panel of this kind, but readHole ignores it when no hole was given.
    this.on('equip_gem_change', this.readHole, this)
    if (this.isSet) followPossessions(this, this.readHole, ['Bag.getList'], 'user_equip_change')
    this.refresh()
  }

  /**
   * Operable and not from the bag is taken as set. It doesn't look at pos, so users of the hole
   * check that themselves.
   */
  private get isSet(): boolean {
    return !!this.options.operable && !this.options.isBag
  }

  private get recipe(): FormulaRow | undefined {
    if (!this.options.pos || !this.isSet) return undefined
    const table = getConfig('formula_json') ?? {}
    // Finds the first formula whose first material is this gem. Undefined means that there is
    // nothing to merge it into, and the merge section is hidden.
    return Object.values(table).find(({ formula }) => formula[0]?.propId === this.gem)
  }

  /**
   * Takes over whatever gem the hole holds now. An emptied hole gives 0, which closes the panel,
   * since there is no gem left to describe.
   */
  private readHole(): void {
    const { pos, grid } = this.options
    if (!pos || !grid) return
    this.gem = EquipSlot.get(pos).getGem(grid)
    if (this.gem) this.refresh()
    else UI.remove(this)
  }

  private refresh(): void {
    const { gem, isSet, options } = this
    const { isBag, operable, pos = 0, grid = 0 } = options
    const [item, row] = [getItemRow(gem), tableRows.row('gem', gem)]
    setShownInLayout(this.btn_change, isSet)
    setShownInLayout(this.btn_wear, !!operable && !!isBag)
    this.btn_change.tip.visible = isSet && redGemInsert(pos, grid)
    // Buttons and merge section are settled before the row check, so they're right even for a gem
    // without a row.
    this.showMerge()
    if (!item || !row) {
      console.error(`gem ${gem} has no row`)
      return
    }
    this.zb.setProp({ cId: gem })
    this.lbl_name.text = item.name
    this.lbl_quality.text = getGradeName(item.quality)
    for (const label of [this.lbl_name, this.lbl_quality]) setPaperColor(label, item.quality)
    setItemDesc(this.lbl_des, item)
    const raised = applyPerBonus(row, gemMasteries())
    // A set gem shows its values with the masteries already included. Any other shows the plain
    // row compared with the raised one, and its power below is that of the plain row.
    const rows = isSet ? new PropertySet(raised).getPropertys() : comparedRows(row, raised)
    setListData(this.list_shuxing, rows)
    this.lbl_zhanli.text = String(calcDataPower(isSet ? raised : row))
  }

  private showMerge(): void {
    const [material] = this.recipe?.formula ?? []
    setShownInLayout(this.g_merge, !!material)
    if (!material) return
    const { propId, num } = material
    this.img_icon.source = getItemIcon(propId)
    this.img_quality.source = `box_bg_${getItemRow(propId)?.quality ?? 1}_png`
    // The gem that is set counts as well.
    const held = PropModel.getNum(propId) + 1
    // With two in the bag and one in the hole, a formula asking for 3 reads 3/3 and the button
    // gets its badge.
    this.lbl_consume.text = `${held}/${num}`
    setStatusColor(this.lbl_consume, held >= num, true)
    this.btn_merge.tip.visible = held >= num
  }

  private replace(): void {
    const { pos, grid } = this.options
    // The button is shown for set gems, and the hole's place is passed on as it was given in the
    // options.
    void OpenModule.openEquip(EquipOpenType.gemchange, pos!, grid!)
    UI.remove(this)
  }

  private wear(): void {
    // A locked gem feature stops here and leaves the boxes open.
    if (!FunUnlockManager.i.isOpen(FunKey.gem, true)) return
    put('goto_module', 'equip', true, EquipOpenType.main, gemTab)
    UI.clearBox()
  }

  private async merge(): Promise<void> {
    const { recipe } = this
    const { pos, grid } = this.options
    const [material] = recipe?.formula ?? []
    // Besides the missing recipe or hole, a merge still in progress ends the tap here, so quick
    // taps send one request.
    if (!recipe || !material || !pos || !grid || this.isMerging) return
    // The gem in the hole is itself one of the materials, so the bag has to hold one less: 2 for a
    // formula of 3.
    if (!PropModel.hasEnough(material.propId, material.num - 1, true)) return
    this.isMerging = true
    const isMerged = await mergeGem(pos, grid, recipe.id)
    // Released before the result is looked at, so a merge that was refused can be tried again.
    this.isMerging = false
    // The panel may have been closed during the request, and then there is nothing left to redraw
    // or animate.
    if (!isMerged || !this.isEnter) return
    // The hole now holds the merged gem, so reading it redraws the panel with the new name,
    // attributes and next recipe.
    this.readHole()
    const place = { parent: this.zb, x: 74, y: 70 }
    playMovie({ movie: 'icon_lvup_ske_json', ...place, pool: false, onceAutoDispose: true, context: this })
  }
}
