/*
 * Shows a box in which the player swaps what he wears during a fight. A tab picks the kind; the
 * wardrobe of that kind supplies the rows, the refusals and the server request, and refreshView
 * draws them. Putting on and taking off both go through exchange. The methods share `kind`, so a
 * change of tab has to finish with the old kind before setting the new one.
 */
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { Image } from '../../../engine/ui/image'
import type { Scroller } from '../../../engine/ui/scroller'
import type { UIElement } from '../../../engine/ui/uiElement'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../framework/ui/widgets/lists'
import { syncFightPower } from '../../core/fight/fightPower'
import { isReply, serverRequest, singly } from '../../core/net/requests'
import { screens } from '../../core/session/screens'
import { setSessionValue } from '../../core/session/sessionValues'
import { type TabName, ViewState } from '../../ui/views/tabHost'
import { UIOpen } from '../../ui/views/uiOpen'
import { setEnabled } from '../../ui/widgets/greyed'
import { setListData } from '../../ui/widgets/listData'
import { tellSuccess } from '../../ui/widgets/tellSuccess'
import { QuickChangeItem } from './quickChangeItem'
import { QuickChangeKind } from './quickChangeKind'
import { QuickChangeTabItem } from './quickChangeTabItem'
import { type Wearable, wardrobes } from './wardrobes'

const { ARM, FASHION, WUXUE, TOKEN } = QuickChangeKind
/**
 * The names are the kinds themselves, so choose can cast the name of a tab straight back to a
 * kind.
 */
const tabs = [
  { name: ARM, label: 'main@module20' },
  { name: FASHION, label: 'main@module19' },
  { name: WUXUE, label: 'main@wuxue' },
  { name: TOKEN, label: 'main@module6' },
]

/** What the player wears has changed, or the fight is over for him. */
const endings = [
  'user_armSkin_change',
  'user_fashion_change',
  'user_token_change',
  'user_cardEsoSkin_change',
  'leave_fight_scene',
  'my_die',
]

/**
 * The distance from the top of one row to the top of the next, as showRow counts it.
 */
const rowHeight = 138
/** More than these do not fit. */
const inView = 3

/** What the player wears can be changed in the middle of a fight. */
export class ArmSceneChangeSkin extends UIComponent {
  declare tab: TabBar
  declare list_wear: List
  declare scr_wear: Scroller
  declare btn_off: Button & { img_bg: Image }
  declare lbl_no_wear: Label
  declare img_arrow: UIElement
  private kind = ARM

  static show(): ArmSceneChangeSkin {
    return UIOpen.openBox(new ArmSceneChangeSkin())
  }

  constructor() {
    super()
    this.name = this.skinName = 'ArmSceneChangeSkin'
  }

  override onReady(): void {
    this.kind = ARM
    this.tab.itemRenderer = QuickChangeTabItem
    this.list_wear.itemRenderer = QuickChangeItem
    this.disposeArr.push(new ViewState({ tab: this.tab, array: tabs, onSelect: this.choose, context: this }))
    this.tap(
      this.btn_off,
      singly(() => this.takeOff()),
    )
    // The cast lets one known event name stand for all of them; the handler uses no payload.
    for (const event of endings) this.on(event as 'my_die', () => UI.remove(this))
    // Passing false redraws without resetting the scroller or jumping to the first new row.
    const redraw = () => this.refreshView(false)
    this.on('my_fashion_change', redraw)
    for (const block of ['Fashion.getList', 'Token.getList'] as const)
      cache.onChange(block, redraw, null, this.disposeArr)
    this.on('get_comp_by_name', this.getComp, this)
  }

  private choose(name: TabName): void {
    const kind = name as QuickChangeKind
    // Runs while this.kind is still the tab being left, because forgetNew works on that field.
    // Choosing the open tab again keeps its marks.
    if (kind !== this.kind) this.forgetNew()
    this.kind = kind
    this.refreshView(true)
  }

  /** `isFresh`: the player has not seen the list yet. */
  refreshView(isFresh: boolean): void {
    const { kind, list_wear: list, btn_off, scr_wear } = this
    const wardrobe = wardrobes[kind]
    const rows = wardrobe.list()
    btn_off.img_bg.source = `btn_arm_fight_off_${wardrobe.isWorn() ? 'light' : 'dark'}_png`
    setEnabled(btn_off, !wardrobe.isFixed)
    btn_off.whyNot = wardrobe.refuseOff() ?? ''
    this.lbl_no_wear.visible = !rows.length
    this.lbl_no_wear.text = tr(wardrobe.empty)
    // Three rows take 3 × 138 = 414, which fits either height. From the fourth row on the scroller
    // gets 450 and the arrow shows.
    scr_wear.maxHeight = rows.length > inView ? 450 : 430
    this.img_arrow.visible = rows.length > inView
    // Wrapped once per drawing and handed to all rows, so they share one wrapper instead of having
    // one each.
    const wear = singly((one: Wearable) => this.wear(one))
    const data = rows.map((one) => ({ one, kind, isNew: wardrobe.newOnes().includes(one.id), wear }))
    if (!isFresh) {
      list.dataProvider = new ArrayCollection(data)
      return
    }
    setListData(list, data, { resetScrollerHV: true })
    const firstNew = data.findIndex(({ isNew }) => isNew)
    // Row 0 is in view anyway and -1 means nothing is new. The wait gives the list time to be laid
    // out, since showRow reads its content height.
    if (firstNew > 0) void this.delayFun(() => this.showRow(firstNew), 50)
  }

  private showRow(row: number): void {
    const { list_wear: list, scr_wear } = this
    // Kept between the top and the end of the list. With five rows, 690 high in all, and a
    // scroller of 450, row 4 asks for 552 and gets 240.
    list.scrollV = Math.max(0, Math.min(rowHeight * row, list.contentHeight - scr_wear.height))
  }

  /**
   * An id of 0 asks the server for nothing worn. The box is closed here only after a proper reply;
   * a refusal is told and leaves it open.
   */
  private async takeOff(): Promise<void> {
    const wardrobe = wardrobes[this.kind]
    const refusal = wardrobe.refuseOff()
    if (refusal) screens.tooltip(tr(refusal))
    else if (await this.exchange(0, 'main@ArmSkin2')) UI.remove(this)
  }

  private async wear(one: Wearable): Promise<void> {
    // Kept from before the wait, because the player may open another tab while the server answers.
    const { kind } = this
    const refusal = wardrobes[kind].refuse(one)
    if (refusal) screens.tooltip(tr(refusal))
    else if ((await this.exchange(one.id, 'main@ArmSkin1')) && kind === ARM)
      put('btn_click', { name: 'guide_sb_wear' })
  }

  private async exchange(id: number, done: string): Promise<boolean> {
    const reply = await serverRequest(...wardrobes[this.kind].request(id))
    // Without a proper reply nothing is told or recounted here, and the false keeps callers from
    // going on as if it had worked.
    if (!isReply(reply)) return false
    setSessionValue('wb_fp', 0)
    syncFightPower()
    tellSuccess(done)
    return true
  }

  private forgetNew(): void {
    // The marks go before the event is put, because the tabs count the new things afresh when they
    // hear it.
    wardrobes[this.kind].forgetNew()
    put('on_up_date_wear')
  }

  private getComp(name: unknown): unknown {
    // Both names lead to the button area of the first row. Other names go back unchanged, and so
    // do these two when the list is empty or the area is hidden.
    if (name !== 'guide_sb_rect' && name !== 'guide_sb_wear') return name
    const row = this.list_wear.getVirtualElementAt(0) as QuickChangeItem | null
    return row?.arm_rect.visible ? row.arm_rect : name
  }

  override onExit(): void {
    // Closing the box counts as having seen the tab that is open.
    this.forgetNew()
    super.onExit()
  }
}
