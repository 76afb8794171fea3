/*
 * Shows how much the player has of one currency or item and keeps the number current while the
 * cell is on the stage. A change of a property leads to refresh(), which redraws the cell and
 * replaces its watchers; the watchers then call onNumUpdate() whenever the amount or its limit may
 * have changed. A tap opens a way to more, toggles a tip with the name, or does both. The cell
 * also answers searches by name, so that guides and flying rewards can find it.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { cache } from '../../../framework/data/cache'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'
import { Component } from '../../../framework/ui/component'
import { UI } from '../../../framework/ui/ui'
import { getItemIcon } from '../../core/items/itemIcons'
import { PropModel } from '../../core/items/propModel'
import { getBlock } from '../../core/net/getBlock'
import { OpenModule } from '../../core/openers/openModule'
import { isVisibleOnStage } from '../../core/view/layout'
import { growsBackTo } from '../../models/regrowth'
import { PropId } from '../../shared/propIds'
import { asFlag } from '../widgets/delayComponent'
import { CashExchangeBox } from './cashExchangeBox'
import { CoinKindTip } from './coinKindTip'
import { CommonBuyBox } from './commonBuyBox'
import { CommonBuyCountPanel } from './commonBuyCountPanel'

/**
 * Key of the cached guild record, both for reading it and for watching it.
 */
const guild = 'guild_member.home'
/** What lies in the guild's record, and where. */
const guildFields = new Map<number, 'wealth' | 'hlToken'>([
  [PropId.guildCoin, 'wealth'],
  [PropId.hlToken, 'hlToken'],
])

/** Names by which fingers and flying rewards find a cell that shows. */
const guideNames: Record<string, number> = {
  guide_sc_c: PropId.sc,
  guide_gc_c: PropId.gc,
  guide_tili_c: PropId.tili,
  guide_shengwang_c: PropId.respect,
}

/** Cells that also say up to where it grows back. */
const withLimit: readonly number[] = [PropId.tili, PropId.tourPoint]

/** Where there is more of it; for all others there are ways to get it. */
const sellers = new Map<number, (itemId: number) => unknown>([
  [PropId.sc, () => UI.openBox(new CashExchangeBox())],
  [PropId.gc, () => OpenModule.openRecharge()],
  [PropId.tili, () => CommonBuyCountPanel.show({ type: 'power' })],
  [PropId.armSkin1, (itemId) => CommonBuyBox.show(itemId)],
  [PropId.armSkin2, (itemId) => CommonBuyBox.show(itemId)],
])

const TIP_Y = 50

/** How much the player has of one currency or item. A tap leads to more of it, or says what it is. */
export class CoinItem extends Component {
  /**
   * Declared without being created, so that the class does not overwrite what the skin puts there.
   * A skin may lack any of these four.
   */
  declare img_icon?: Image
  declare lbl_cash?: Label
  declare img_add?: DisplayObject
  declare g_full?: DisplayObject

  /**
   * 0 means that no item is set yet; then nothing is written or watched.
   */
  private id = 0
  private hasPlus = true
  private hasTip = false
  private showNum: (() => unknown) | null = null
  /**
   * Belong to the current item only and are replaced as a whole when it changes.
   */
  private watchers: Disposable[] = []
  private tip: CoinKindTip | null = null

  get propId(): number {
    return this.id
  }
  /**
   * Takes text too, since a skin writes its attributes that way.
   */
  set propId(value: number | string) {
    this.id = Number(value)
    this.refresh()
  }

  get showPlus(): boolean {
    return this.hasPlus
  }
  set showPlus(value: boolean | string) {
    this.hasPlus = asFlag(value)
    this.refresh()
  }

  /** A tap says what it is. */
  get showTip(): boolean {
    return this.hasTip
  }
  set showTip(value: boolean | number | string) {
    // Goes by the number: true, 1 and '1' turn it on, 0 and '0' turn it off.
    this.hasTip = Boolean(Number(value))
    this.refresh()
  }

  /** The owner writes the amount in place of the cell. */
  set numUpdateFunc(show: () => unknown) {
    // Redraws nothing by itself; it takes effect at the next update.
    this.showNum = show
  }

  override onReady(): void {
    // Makes up for properties set before the skin was there, when refresh() did nothing.
    this.refresh()
    this.tap(this, this.getMore, this)
    this.on('get_comp_by_name', this.getComp, this)
  }

  override onExit(): void {
    this.watchers = dispose(this.watchers)
  }

  onNumUpdate(): void {
    if (this.showNum) {
      this.showNum()
      return
    }
    const { id, lbl_cash, g_full } = this
    // Only stamina and tour points have a limit and read like 109/110; the others show the amount
    // alone, and their mark for full stays hidden.
    const most = withLimit.includes(id) ? growsBackTo(id)! : undefined
    if (lbl_cash) lbl_cash.text = most === undefined ? amountOf(id) : `${PropModel.getNum(id)}/${most}`
    if (g_full) g_full.visible = most !== undefined && PropModel.getNum(id) >= most
  }

  /**
   * Returns the cell if it is meant, otherwise the name as it came. By guide name the cell must be
   * visible; by item id it need not be.
   */
  getComp(name: unknown): unknown {
    if (name === `guide_item_c|${this.id}`) return this
    const isMeant = this.id !== 0 && guideNames[String(name)] === this.id
    return isMeant && isVisibleOnStage(this) ? this : name
  }

  private refresh(): void {
    if (!this.isEnter || !this.isSetSkin) return
    const { id, img_icon, img_add } = this
    if (img_icon && id) img_icon.source = getItemIcon(id)
    if (img_add) img_add.visible = this.hasPlus
    // The old watchers go before new ones are set; otherwise the former item would go on updating
    // this cell, and each refresh would add another set.
    this.watchers = dispose(this.watchers)
    if (id) {
      this.onNumUpdate()
      this.watch(this.watchers)
    }
    if (this.tip) {
      // Can hide an open tip, never open one. The name is set as well, since the item may have
      // changed under it.
      this.tip.visible &&= this.hasTip
      this.tip.setPropId(id)
    }
  }

  private watch(handles: Disposable[]): void {
    // These amounts lie in the guild record and not among the player's items, so the record is
    // watched instead.
    if (guildFields.has(this.id)) {
      cache.onChange(guild, this.onNumUpdate, this, handles)
      cache.onCache(guild, this.onNumUpdate, this, handles)
      return
    }
    handles.push(PropModel.watchNum(this.id, this.onNumUpdate, this))
    if (!withLimit.includes(this.id)) return
    // The limit can change while the amount does not, so these events have to redraw it too.
    on('user_lv_change', this.onNumUpdate, this, handles)
    on('group_pos_change', this.onNumUpdate, this, handles)
  }

  private getMore(): void {
    // The shop for diamonds is not opened twice.
    const leads = this.hasPlus && !(this.id === PropId.gc && UI.hasUIComponent('RechargePanel'))
    // With a plus and no tip a tap only leads on; with both it does both. Without a plus, or for
    // diamonds while the recharge panel is open, the tip is all there is.
    if (this.hasTip || !leads) this.toggleTip()
    if (!leads) return
    // Items without a seller open the bag at its list of ways to get them.
    const sell = sellers.get(this.id)
    if (sell) sell(this.id)
    else void OpenModule.openBag('getway', this.id)
  }

  private toggleTip(): void {
    // Made at the first need and visible from then on, so only later taps switch it.
    if (!this.tip) {
      this.tip = new CoinKindTip()
      this.tip.y = TIP_Y
      this.tip.horizontalCenter = 0
      this.addChild(this.tip)
    } else this.tip.visible = !this.tip.visible
    this.tip.setPropId(this.id)
  }
}

function amountOf(itemId: number): string {
  const field = guildFields.get(itemId)
  // Without a guild record the amount is 0.
  return field ? String(getBlock(guild)?.[field] ?? 0) : PropModel.getShowNum(itemId)
}
