/*
 * Lets the player pick an owned gem, a gem to get for it and a number, then asks the server for
 * the exchange. The choice lives in `source` and `target`, with 0 for none. Choosing a source
 * picks its first target, choosing a target resets the count, and both end in showChoice, which
 * repaints the cells. The CountChooser holds the number, asks `most` for its limit and calls
 * showPrice for the cost. A change in the bag runs refresh, which keeps the choice as long as the
 * source is still owned.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { getConfig } from '../../../../framework/data/tables'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getItemIcon } from '../../../core/items/itemIcons'
import { getItemRow } from '../../../core/items/itemTables'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import { addItemTapListener } from '../../../core/util/disposables'
import { setPaperColor, setStatusColor } from '../../../core/view/format'
import { tableRows } from '../../../models/tableRows'
import { ItemEffectType } from '../../../shared/itemKinds'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { resetPropItemMc } from '../../../ui/items/setPropItemData'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { followPossessions } from '../../../ui/views/followPossessions'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { CountChooser } from '../../../ui/widgets/countChooser'
import { setListData } from '../../../ui/widgets/listData'
import { PlainPropItem } from '../plainPropItem'
import { ANY_GEM, byPower } from './gemPower'
import { GemTargetItem } from './gemTargetItem'

/** Two gems become one of another kind. */
const PRICE = 2
/** Of the list of targets: up to two rows, or more. */
const heights = { few: 206, many: 318 }

/** Gives gems for others of the same category and quality. */
export class EquipGemExchangeView extends UIComponent {
  declare list_gem: List
  declare grp_no: DisplayObject
  declare btn_get: Button
  declare btn_change: Button
  declare btn_show: Button
  declare g_select: Group
  declare img_select: Image
  declare list_select: List
  declare gem_now: PropItemComp
  declare lbl_gem_now: Label
  declare gem_next: PropItemComp
  declare lbl_gem_next: Label
  declare g_num: DisplayObject
  declare btn_reduce: Button
  declare btn_min: Button
  declare btn_add: Button
  declare btn_max: Button
  declare lbl_num: Label
  declare g_consume: DisplayObject
  declare img_consume_bg: Image
  declare img_consume: Image
  declare lbl_consume: Label

  private source = 0
  private target = 0
  /**
   * Made in onReady, before the first refresh; chooseTarget and showChoice use it and would fail
   * without it.
   */
  private chooser!: CountChooser

  static show(): EquipGemExchangeView {
    return UIOpen.openBox(new EquipGemExchangeView())
  }

  constructor() {
    super()
    this.skinName = 'ChangeGemSkin'
    this.addBehavior(new BGMoHuBehavior(false))
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    this.list_gem.itemRenderer = PlainPropItem
    this.list_select.itemRenderer = GemTargetItem
    // The limit is passed as a function because it changes with the gem and the bag. showPrice is
    // bound since it is called without its object.
    this.chooser = new CountChooser(this, () => this.most, this.showPrice.bind(this))
    this.disposeArr.push(
      addItemTapListener(this.list_gem, ({ item }) => this.chooseSource(item.propId)),
      addItemTapListener(this.list_select, ({ item }) => this.chooseTarget(item)),
    )
    this.tap(this.btn_show, () => this.unfold(!this.g_select.visible))
    this.tap(
      this.btn_change,
      singly(() => this.exchange()),
    )
    this.tap(this.btn_get, () => void OpenModule.openBag('getway', ANY_GEM))
    followPossessions(this, this.refresh, ['Bag.getList'])
    this.refresh()
  }

  /**
   * Five gems allow floor(5 / 2) = 2 exchanges. A single gem gives 0, raised to 1, so that a price
   * can still be shown; exchange refuses it for want of gems. Without both a source and a target
   * it is 0.
   */
  private get most(): number {
    if (!this.source || !this.target) return 0
    return Math.max(Math.floor(PropModel.getNum(this.source) / PRICE), 1)
  }

  private refresh(): void {
    const gems = PropModel.getListByEffectType(ItemEffectType.gem).filter(({ num }) => num > 0)
    const cells = gems
      .sort(byPower)
      .map(({ cId, num }) => ({ propId: cId, num, opts: { nameVisible: false } }))
    setListData(this.list_gem, cells)
    // findIndex gives -1 when the chosen gem is no longer among the cells, which leaves none
    // marked.
    this.list_gem.selectedIndex = cells.findIndex(({ propId }) => propId === this.source)
    this.grp_no.visible = this.btn_get.visible = !cells.length
    this.btn_change.visible = cells.length > 0
    // A source that is used up is dropped along with its target. One still owned stays chosen, and
    // just its display and count are brought up to date.
    if (!PropModel.getNum(this.source)) this.chooseSource(0)
    else this.showChoice()
  }

  /**
   * The first gem that can be got is proposed as the target, or 0 if there is none.
   */
  private chooseSource(gem: number): void {
    this.source = gem
    this.unfold(false)
    const [first] = targetsFor(gem)
    this.chooseTarget(first ?? 0)
  }

  /**
   * The target must be stored before the chooser is reset, because the limit is 0 while it is
   * missing.
   */
  private chooseTarget(gem: number): void {
    this.target = gem
    this.chooser.reset()
    this.unfold(false)
    this.showChoice()
  }

  /**
   * The targets are gathered when the list opens, so they fit the source of that moment. Two of
   * them keep the height of 206, a third makes it 318. Folding needs no data and stops early.
   */
  private unfold(isOpen: boolean): void {
    this.g_select.visible = isOpen
    this.btn_show.currentState = isOpen ? 'down' : 'up'
    if (!isOpen) return
    const targets = targetsFor(this.source)
    this.img_select.height = targets.length > 2 ? heights.many : heights.few
    setListData(this.list_select, targets)
  }

  private showChoice(): void {
    const { source, target } = this
    showGem(this.gem_now, this.lbl_gem_now, source)
    showGem(this.gem_next, this.lbl_gem_next, target)
    // These depend on the source alone: a gem without a target still leaves the button enabled,
    // and exchange then returns without asking the server.
    this.btn_show.touchEnabled = this.btn_change.enabled = this.g_num.visible = !!source
    this.btn_change.whyNot = 'main@gemStoreEmpty'
    this.chooser.refresh()
  }

  /**
   * Shows what is owned against what is needed. With five gems, a count of 2 reads 5/4 and is
   * enough, while 3 would read 5/6 and take the colour for too few.
   */
  private showPrice(count: number): void {
    const { source, target } = this
    this.g_consume.visible = !!(source && target)
    if (!source || !target) return
    const owned = PropModel.getNum(source)
    this.img_consume.source = getItemIcon(source)
    this.img_consume_bg.source = `box_bg_${getItemRow(source)?.quality ?? 1}_png`
    this.lbl_consume.text = `${owned}/${PRICE * count}`
    setStatusColor(this.lbl_consume, owned >= PRICE * count, true)
  }

  /**
   * Gem and count are read before the request, so later taps do not alter it. `num` is the number
   * of exchanges, not of gems paid: a count of 2 costs 4.
   */
  private async exchange(): Promise<void> {
    const { source, target } = this
    const { count } = this.chooser
    if (!target || !PropModel.hasEnough(source, PRICE * count, true)) return
    const p = { cId: source, tId: target, num: count }
    const reply = await paidRequest('e.f', p)
    if (!isReply(reply)) return
    // The choice is cleared before the redraw, which would otherwise keep the old source if some
    // of it is left.
    this.source = this.target = 0
    // The box may have been closed while the reply was awaited. The list is redrawn only if it is
    // still open, but the rewards are shown either way.
    if (this.isEnter) this.refresh()
    CommonRewardPanel.show(reply.awds)
  }
}

/** Gems of the same category and quality. */
function targetsFor(source: number): number[] {
  // The category comes from the gem table and the quality from the item table, so a candidate has
  // to be looked up in both. Hidden rows and the source itself are left out.
  const type = tableRows.row('gem', source)?.type
  const quality = getItemRow(source)?.quality
  return Object.values(getConfig('gem_json') ?? {})
    .filter((row) => !row.hide && row.type === type && row.id !== source)
    .filter(({ id }) => getItemRow(id)?.quality === quality)
    .map(({ id }) => id)
}

/**
 * Gem 0 empties the cell and hides the name, so what was shown before does not linger.
 */
function showGem(cell: PropItemComp, name: Label, gem: number): void {
  name.visible = !!gem
  if (!gem) {
    resetPropItemMc(cell)
    return
  }
  const item = getItemRow(gem)
  cell.setProp({ propId: gem, opts: { nameVisible: false } })
  name.text = item?.name ?? ''
  setPaperColor(name, item?.quality ?? 1)
}
