/*
 * Shows one thing that can be made, lets the player choose how many, and sends the request.
 * showMaterials finds the recipe and stores the materials for a single piece; the count chooser
 * gets its limit from most() and reports the count to showCosts, which fills the list. When the
 * bag changes, both steps run again in this order. make() closes the box, checks the materials
 * once more and shows the awards of the reply.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { setItemDesc } from '../../../core/items/itemDesc'
import { getItemRow } from '../../../core/items/itemTables'
import { PropModel } from '../../../core/items/propModel'
import { getBlock } from '../../../core/net/getBlock'
import { paidRequest } from '../../../core/net/payments'
import { isReply } from '../../../core/net/requests'
import { setQualityColor } from '../../../core/view/format'
import { getGradeName } from '../../../core/view/wording'
import { HechengHelper, type Material, type Recipe } from '../../../models/bag/hechengHelper'
import type { FormulaRow } from '../../../shared/growth/rows/formula'
import { ItemType } from '../../../shared/itemKinds'
import type { ItemRow } from '../../../shared/tables'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { UIOpen } from '../../../ui/views/uiOpen'
import { CountChooser } from '../../../ui/widgets/countChooser'
import { setListData } from '../../../ui/widgets/listData'
import { setLines } from '../item/itemLines'
import { FormulaCostItem, ownedOf, suffices } from './formulaCostItem'

/** Makes as many of a thing as the player wants and has the materials for. */
export class SynthesisDetailBox extends UIComponent {
  declare pros: PropItemComp
  declare lbl_name: Label
  declare lbl_type1: Label
  declare lbl_info1: Label
  declare lbl_type2: Label
  declare lbl_info2: Label
  declare lbl_detail: Label
  declare btn_reduce: Button
  declare btn_min: Button
  declare btn_add: Button
  declare btn_max: Button
  declare lbl_num: Label
  declare btn_hecheng: Button
  declare list: List
  declare lbl_tokenUnOpen: DisplayObject
  private readonly row: ItemRow
  /**
   * Amounts for one piece, never multiplied in place; empty while a token is unknown or there is
   * no recipe.
   */
  private materials: Material[] = []
  /**
   * Exists from onReady on, which is why refresh asks for it carefully and make, run by a tap,
   * does not.
   */
  private chooser: CountChooser | null = null

  static show(recipe: Recipe & { propId: number }): SynthesisDetailBox {
    return UIOpen.openBox(new SynthesisDetailBox(recipe.propId))
  }

  constructor(itemId: number) {
    super()
    // The item must have a row in the tables, as everything below reads from it.
    this.row = getItemRow(itemId)!
    this.skinName = 'BagDetailSkin'
  }

  private get isToken(): boolean {
    return this.row.type === ItemType.token
  }

  /** Things of several materials have recipes of their own. */
  private get isMixed(): boolean {
    return HechengHelper.otherType.includes(this.row.effectType)
  }

  override onReady(): void {
    const { row, disposeArr } = this
    this.currentState = 'hecheng'
    this.pros.setProp({ propId: row.id, opts: { nameVisible: false } })
    this.lbl_name.text = row.name
    setQualityColor(this.lbl_name, row.quality, true)
    setItemDesc(this.lbl_detail, row)
    setLines(this, kindOf(row), getGradeName(row.quality), row)
    this.list.itemRenderer = FormulaCostItem
    this.tap(this.btn_hecheng, () => void this.make())
    // The materials must be there before the chooser is made, because its limit rests on them.
    this.showMaterials()
    this.chooser = new CountChooser(
      this,
      () => this.most(),
      (count) => this.showCosts(count),
    )
    cache.onChange('Bag.getList', this.refresh, this, disposeArr)
    // Obtaining a token can turn the notice into the list of materials, so these boxes listen for
    // that as well.
    if (this.isToken)
      for (const block of ['TokenObtained.getList', 'Token.getList'] as const)
        cache.onChange(block, this.refresh, this, disposeArr)
  }

  private refresh(): void {
    this.showMaterials()
    this.chooser?.refresh()
  }

  /** Only whoever has had a token can make it. */
  private showMaterials(): void {
    const { id } = this.row
    // Anything but a token counts as known. If the block has not been loaded, no token does.
    const isKnown = !this.isToken || (getBlock('TokenObtained.getList')?.l ?? []).includes(id)
    const table = this.isMixed ? 'formula_multiple_json' : 'formula_json'
    const recipe = getConfig<FormulaRow | null>(table, id)
    this.lbl_tokenUnOpen.visible = !isKnown
    this.list.visible = isKnown
    this.materials = isKnown && recipe ? HechengHelper.changeFormula(recipe.formula) : []
  }

  /**
   * The scarcest material decides. With 9 owned and 3 needed, an ordinary item allows 3 pieces,
   * but a token with 9 points allows 2, as (9 - 1) / 3 is rounded down.
   */
  private most(): number {
    const possible = this.materials.map(({ propId, num }) => {
      const isToken = getItemRow(propId)?.type === ItemType.token
      // A token keeps a point of its durability.
      return Math.floor((ownedOf(propId) - (isToken ? 1 : 0)) / num)
    })
    // The count stays at 1 or more even when something is lacking, so that the costs of one piece
    // can be seen; make() then finds what is short.
    return Math.max(1, possible.length ? Math.min(...possible) : 1)
  }

  private showCosts(count: number): void {
    setListData(
      this.list,
      this.materials.map((material) => ({ ...material, num: material.num * count })),
    )
  }

  private async make(): Promise<void> {
    const { id } = this.row
    const num = this.chooser!.count
    // One piece is enough to check here, since most() lets the count go above 1 just when all
    // materials allow it.
    const short = this.materials.find((material) => !suffices(material))
    // The box closes whatever comes of it, so the count and the lacking material are read before.
    UI.remove(this)
    if (short && this.isToken) {
      tooltipTR('main@tokenNoEn')
      return
    }
    if (short && !PropModel.hasEnough(short.propId, short.num, true)) return
    // The request must fit the table that showMaterials used: mixed recipes have their own, and
    // the other one tells tokens from the rest by its type.
    const reply = this.isMixed
      ? await paidRequest('b.g', { cId: id, num })
      : await paidRequest('b.f', { cId: id, type: this.isToken ? 2 : 1, num })
    // Awards are there to show just when the answer is a proper reply.
    if (isReply(reply)) CommonRewardPanel.show(reply.awards)
  }
}

function kindOf({ type }: ItemRow): string {
  if (type === ItemType.consumables) return tr('bag@Consumables')
  return tr(type === ItemType.token ? 'bag@token' : 'main@hecheng')
}
