/*
 * Lets the player give up a piece of gold quality or better for another. The view's state is the
 * list of such pieces, the one chosen and the one received last, and showSides draws everything
 * from these three. Choosing a piece shows it with its price; exchange pays, swaps the chosen
 * piece for the received one and draws again. Changes from outside come in through refresh, which
 * drops pieces that are gone.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Image } from '../../../../engine/ui/image'
import { getConfig } from '../../../../framework/data/tables'
import type { Component } from '../../../../framework/ui/component'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getItemIcon } from '../../../core/items/itemIcons'
import { PropModel } from '../../../core/items/propModel'
import { watchNum } from '../../../core/items/watchItems'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { addItemTapListener } from '../../../core/util/disposables'
import { ItemQuality } from '../../../core/view/format'
import { EquipPropModel } from '../../../models/role/equipPropModel'
import { parsePrizes } from '../../../shared/prizes'
import { PropId } from '../../../shared/propIds'
import type { AwardRow } from '../../../shared/tables'
import { EquipEntryItem } from '../../../ui/details/equipEntryItem'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { followPossessions } from '../../../ui/views/followPossessions'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setGrey } from '../../../ui/widgets/greyed'
import { setListData } from '../../../ui/widgets/listData'
import { PlainPropItem } from '../plainPropItem'
import { type PieceParts, showPiece } from './pieceView'

/**
 * Each side has the parts that showPiece fills, and two lists of its own.
 */
type Side = Component & PieceParts & { list_shuxing: List; list_citiao: List }

/** Gives one of the best pieces for another of the same kind. */
export class EquipExchangeView extends UIComponent {
  declare list_equip: List
  declare g_noequip: DisplayObject
  declare lbl_noequip: DisplayObject
  declare g_equip_1: Side
  declare g_equip_2: Side
  declare g_nochoice: DisplayObject
  declare lbl_unequip: DisplayObject
  declare g_num: DisplayObject
  declare img_icon: Image
  declare lbl_consume: Label
  declare btn_change: Button

  private pieces: EquipPropModel[] = []
  /**
   * Null or a member of pieces; refresh clears it when the piece has left the bag.
   */
  private chosen: EquipPropModel | null = null
  /**
   * The result of the last exchange, shown until another piece is chosen or its data is gone.
   */
  private received: EquipPropModel | null = null

  static show(): EquipExchangeView {
    return UIOpen.openBox(new EquipExchangeView())
  }

  constructor() {
    super()
    this.skinName = 'PanelEquipExchangeSkin'
    this.addBehavior(new BGMoHuBehavior(false))
  }

  override onReady(): void {
    this.list_equip.itemRenderer = PlainPropItem
    this.disposeArr.push(
      addItemTapListener(this.list_equip, ({ item }) => this.choose(item)),
      watchNum(PropId.rlc, this.showPrice, this),
    )
    // Wrapped once for the whole view, so repeated taps share one guard and a second exchange
    // can't begin beside a running one.
    this.tap(
      this.btn_change,
      singly(() => this.exchange()),
    )
    followPossessions(this, this.refresh, ['Equip.getList'], 'user_equip_change')
    this.refresh()
  }

  private refresh(): void {
    // Whatever ranks above gold passes as well.
    this.pieces = EquipPropModel.getBagList().filter(({ quality }) => quality >= ItemQuality.GOLD)
    setListData(this.list_equip, this.pieces)
    // Compared by identity: the same object has to be in the new list to stay chosen.
    if (this.chosen && !this.pieces.includes(this.chosen)) this.chosen = null
    if (!this.received?.p) this.received = null
    // The index is found anew, because a piece may have moved within the list; -1 selects nothing.
    this.list_equip.selectedIndex = this.chosen ? this.pieces.indexOf(this.chosen) : -1
    this.showSides()
  }

  private choose(piece: EquipPropModel): void {
    this.chosen = piece
    // The former result makes room, so side 2 is empty until this piece has been exchanged.
    this.received = null
    this.showSides()
  }

  private showSides(): void {
    const { chosen, received, pieces } = this
    this.g_noequip.visible = this.lbl_noequip.visible = !pieces.length
    // Asks for a choice only if there is something to choose; an empty bag has its own two
    // notices.
    this.g_nochoice.visible = !chosen && pieces.length > 0
    this.lbl_unequip.visible = !received
    showSide(this.g_equip_1, chosen)
    showSide(this.g_equip_2, received)
    this.g_num.visible = this.btn_change.enabled = !!chosen
    // The reason for a disabled button: nothing chosen yet, or no fitting piece at all.
    this.btn_change.whyNot = pieces.length ? 'main@equipChoose' : 'main@equipNoGold'
    this.showPrice()
  }

  private get price(): AwardRow | undefined {
    // The cost depends on the chosen piece's propId. Without a choice or a table row there is no
    // price, and of several prizes in the cost only the first counts.
    const row = this.chosen && getConfig<{ cost: string } | null>('equip_change_json', this.chosen.propId)
    return row ? parsePrizes(row.cost)[0] : undefined
  }

  private showPrice(): void {
    const { price } = this
    // The old text may stay, since showSides hides the price when nothing is chosen.
    if (!price) return
    const owned = PropModel.getNum(price.propId)
    this.img_icon.source = getItemIcon(price.propId)
    // Held against needed: 12 held at a price of 5 reads "12/5".
    this.lbl_consume.text = `${formatBigNumber(owned)}/${price.num}`
    setGrey(this.lbl_consume, owned >= price.num)
  }

  private async exchange(): Promise<void> {
    // Both are taken before the request, as the choice may change while the answer is on its way.
    const { chosen, price } = this
    if (!chosen || !price || !PropModel.hasEnough(price.propId, price.num, true)) return
    const reply = await paidRequest('e.k', { cId: chosen.cId })
    // Without a proper reply the choice stays, and the player can try again.
    if (!isReply(reply)) return
    this.chosen = null
    // The reply names the new piece by its cId; refresh below then keeps it only if its data is
    // there.
    this.received = EquipPropModel.get(reply.cId)
    // The view may have been left during the request. It is drawn again only while entered, but
    // the reward panel comes up either way.
    if (this.isEnter) this.refresh()
    CommonRewardPanel.show(reply.awds)
  }
}

function showSide(side: Side, piece: EquipPropModel | null): void {
  // A side without a piece is hidden and keeps its old contents until the next piece overwrites
  // them.
  side.visible = !!piece
  if (!piece) return
  showPiece(side, piece)
  side.list_shuxing.itemRenderer = PropertyRowItem
  setListData(side.list_shuxing, piece.getPropertys(true))
  side.list_citiao.itemRenderer = EquipEntryItem
  setListData(side.list_citiao, piece.getEntriesDatas())
}
