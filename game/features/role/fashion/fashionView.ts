/*
 * Shows the costumes of one kind by grade, tries the selected one on the player's figure and lets
 * the player activate, wear, take off or repair it. A choice travels as the event
 * 'fushionItemSelect': onItemSelect stores the id and refreshView books a draw, which paints the
 * page from `kind`, `selected` and the models. Changed data takes the same road through
 * refreshView. Requests to the server do not paint anything themselves; they raise events or leave
 * it to the changed cache.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { removeTweens, tween } from '../../../../engine/time/tween'
import type { ProgressBar } from '../../../../engine/ui/controls'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { Scroller } from '../../../../engine/ui/scroller'
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../../framework/ui/widgets/lists'
import { getItemRow } from '../../../core/items/itemTables'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, sendIfConnected, singly, socketRequest } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { Countdown } from '../../../core/time/countdown'
import { isOver } from '../../../core/time/gameDay'
import { daysLeft, timeLeft } from '../../../core/time/timeTexts'
import { callLaterTwice, disposeNull } from '../../../core/view/delays'
import { setPaperColor } from '../../../core/view/format'
import { setShownInLayout } from '../../../core/view/layout'
import { FashionModel } from '../../../models/role/fashionModel'
import { FashionType } from '../../../shared/growth/kinds'
import type { BadgeButton } from '../../../ui/details/badgeButton'
import { FashionTipView } from '../../../ui/details/fashionTipView'
import { FlyPropItem } from '../../../ui/items/flyPropItem'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import { PropItemSource } from '../../../ui/items/propItemData'
import type { FigureView } from '../../../ui/people/avatarFigure'
import { clearAvatar } from '../../../ui/people/avatarFigure'
import { setRoleFigure } from '../../../ui/people/roleFigure'
import { type TabName, TabPage, ViewState } from '../../../ui/views/tabHost'
import { setListData } from '../../../ui/widgets/listData'
import { explainPower, type FigureTip, figure } from '../../../ui/widgets/powerFigures'
import { tapTip } from '../../../ui/widgets/powerTip'
import { showDurability } from '../durability'
import { masteryFigures } from '../figures'
import { FashionDurabilityBox } from './fashionDurabilityBox'
import { FashionGradeRow } from './fashionGradeRow'
import { costumesOf, defaultCostume, grades, kinds } from './fashionLists'
import { FashionTabItem } from './fashionTabItem'

/** Clothes are looked at from head to foot, everything else from near. */
const scales = { clothes: 0.7, head: 1.5 }

/** The fourth page: costumes to look at, to win and to wear. */
export class FashionView extends TabPage {
  declare role: FigureView
  declare tab_lv: TabBar
  declare scr_fashion: Scroller
  declare list_fashion: List
  declare btn_zhanli: Button & { lbl_num: Label }
  declare g_tip: FigureTip
  declare img_tip: DisplayObject
  declare gp_tip: DisplayObject
  declare lbl_desc: Label
  declare g_detail: Group
  declare img_frame: Image
  declare img_icon: Image
  declare lbl_name: Label
  declare lbl_power: Label
  declare list_shuxing: List
  declare img_time_limit: DisplayObject
  declare img_activity_limit: DisplayObject
  declare g_naijiu: Group
  declare pro_naijiu: ProgressBar
  declare btn_add: Button
  declare lbl_time: Label
  declare lbl_tips: DisplayObject
  declare btn_wear: BadgeButton
  declare grp_activity: DisplayObject

  private kind: number = FashionType.HAIR
  /**
   * 0 means that nothing is chosen; the next draw then looks for a default costume of the kind.
   */
  private selected = 0
  private host: ViewState | null = null
  /**
   * The draw that is booked but has not run yet, kept so that it can be called off.
   */
  private drawing: Disposable | null = null
  private countdown: Disposable | null = null

  constructor() {
    super()
    this.skinName = 'EquipSkinFashionSkin'
  }

  override onReady(): void {
    this.tab_lv.itemRenderer = FashionTabItem
    this.list_fashion.itemRenderer = FashionGradeRow
    this.list_shuxing.itemRenderer = PropertyRowItem
    explainPower(this, this.btn_zhanli, this.g_tip, powerFigures)
    this.disposeArr.push(
      tapTip(this, this.img_tip, this.gp_tip, {
        onStage: true,
        // The text is looked up when the tip opens, so it belongs to the costume selected at that
        // moment. Without one the lookup uses 0 and a missing row gives an empty text.
        shown: () => {
          this.lbl_desc.text = getItemRow(this.costume?.c?.propId ?? 0)?.desc ?? ''
        },
      }),
    )
    this.tap(
      this.btn_wear,
      singly(() => this.use()),
    )
    // An id is handed to the box for an owned costume alone, as durability belongs to the player's
    // record.
    this.tap(this.btn_add, () => this.costume?.isActive && FashionDurabilityBox.show(this.selected))
    this.on('fushionItemSelect', this.onItemSelect, this)
    // Answers with the selected id, as rows drawn after the choice was told have missed the event
    // itself.
    this.on('fushionItemPull', () => this.selected)
    for (const event of ['user_fashion_change', 'my_fashion_change'] as const)
      this.on(event, this.refreshView, this)
    cache.onChange('Fashion.getList', this.refreshView, this, this.disposeArr)
    cache.onCache('Fashion.getList', this.refreshView, this, this.disposeArr)
    // The tabs come after the listeners, because chooseKind speaks through 'fushionItemSelect' and
    // its message would be lost if nobody listened yet.
    this.host = new ViewState({
      tab: this.tab_lv,
      array: kinds,
      defaultSelectName: this.kind,
      onSelect: this.chooseKind,
      context: this,
    })
  }

  /**
   * What could still touch the page later is stopped here: the booked draw, the countdown writing
   * to its label and the tween that scales the figure.
   */
  override onExit(): void {
    this.host?.dispose()
    this.host = null
    this.drawing = disposeNull(this.drawing)
    this.countdown = disposeNull(this.countdown)
    removeTweens(this.role)
    clearAvatar(this.role)
  }

  private get costume(): FashionModel | null {
    return this.selected ? FashionModel.get(this.selected) : null
  }

  /**
   * `kind` has to be set before the event is sent, because the draw that follows picks its default
   * from it. Sending 0 drops the costume of the former tab, which would not belong to the new one.
   */
  private chooseKind(kind: TabName): void {
    this.kind = Number(kind)
    const scale = this.kind === FashionType.CLOTHES ? scales.clothes : scales.head
    // The running tween is removed first; two of them would pull the scale of the same figure
    // towards different ends when tabs are changed within 500 ms.
    removeTweens(this.role)
    tween(this.role).to({ scaleX: scale, scaleY: scale }, 500)
    // The scroller is halted before the position is reset, so that a swipe still running does not
    // carry the list away from the top again.
    this.scr_fashion.stopAnimation()
    this.list_fashion.scrollV = 0
    put('fushionItemSelect', 0)
  }

  private onItemSelect(id: number): void {
    // 0 gets through at any time and clears the choice. Another id must be new and of the open
    // kind: with the hair tab open, the id of a dress is ignored. An id without a configuration
    // row fails the same test, so a stored id has its row.
    if (id && (id === this.selected || FashionModel.getConf(id)?.type !== this.kind)) return
    this.selected = id
    const record = this.costume?.p
    // Reports a costume marked as new once it is looked at. The reply is not awaited, so the page
    // is redrawn whether or not it comes.
    if (record?.new) void sendIfConnected('fs.e', { cIds: [record.cId] })
    this.refreshView()
  }

  /** Once, however much has changed. */
  private refreshView(): void {
    this.drawing?.dispose()
    this.drawing = callLaterTwice(this.draw, this)
  }

  /**
   * With nothing selected the default is announced and this run ends; onItemSelect stores the id
   * and books another draw, which then finds a selection and goes on. If the kind has no default,
   * the first run carries on and shows the page without details.
   */
  private draw(): void {
    const { kind } = this
    if (!this.selected) {
      const first = defaultCostume(kind)
      // Told like any other choice, which draws again.
      if (first) {
        put('fushionItemSelect', first)
        return
      }
    }
    this.btn_zhanli.lbl_num.text = String(sumPower().total)
    // Owned costumes made for the other sex are listed here too, unlike in the search for a
    // default. Grades left without a costume get no row.
    const rows = grades.map((grade) => ({ grade, costumes: costumesOf(kind, grade) }))
    setListData(
      this.list_fashion,
      rows.filter(({ costumes }) => costumes.length),
    )
    this.showFigure()
    const { costume } = this
    // The old countdown ends before showDetail may start another, otherwise both would write to
    // the same label. A costume without a time limit leaves it null.
    this.countdown = disposeNull(this.countdown)
    this.g_detail.visible = !!costume
    if (costume) this.showDetail(costume)
  }

  /**
   * A preview: the selected costume takes the slot of its kind and the other slots keep what is
   * worn. Nothing is sent to the server. With no selection the figure wears the player's own set.
   */
  private showFigure(): void {
    const player = getUserField()
    const fashion = this.selected ? FashionModel.wornWith(this.selected, this.kind) : player.fashion
    clearAvatar(this.role)
    setRoleFigure(this.role, { ...player, groupId: player.group, fashion })
  }

  /**
   * Relies on a costume that has its configuration row, which onItemSelect has checked. The
   * owner's record may be missing, as costumes not yet owned are shown as well; their durability
   * then counts as 0.
   */
  private showDetail(costume: FashionModel): void {
    const row = costume.c!
    const { normalPower, masterPower } = FashionModel.getPower(row.id)
    const isClothes = row.type === FashionType.CLOTHES
    const durability = costume.p?.durability ?? 0
    this.lbl_power.text = String(normalPower + masterPower)
    this.img_frame.source = `box_fashion_quality_${costume.quality}_png`
    this.img_icon.source = `icon_fashion_${row.id}_png`
    this.lbl_name.text = row.name
    setPaperColor(this.lbl_name, costume.quality)
    setListData(this.list_shuxing, costume.getPropertys())
    this.img_time_limit.visible = !!row.time
    this.img_activity_limit.visible = this.grp_activity.visible = !!row.limitScene
    // Durability is shown for clothes alone, so the bar is filled only when its group is.
    setShownInLayout(this.g_naijiu, isClothes)
    if (isClothes) showDurability(this.pro_naijiu, durability, row.count)
    // Costumes for events have no button for durability. For others it is visible but disabled
    // until the costume is owned, with `whyNot` holding the reason.
    this.btn_add.visible = !row.limitScene
    this.btn_add.enabled = costume.isActive
    this.btn_add.whyNot = 'main@btnUnActivite'
    this.lbl_tips.visible = !row.time && !isClothes
    this.lbl_time.visible = !!row.time
    if (row.time) this.showTime(costume, row.time)
    this.showButton(costume)
  }

  /**
   * A costume that can be activated gets the badge and the label for it; otherwise the label
   * depends on whether it is worn now. Neither owned nor ready to be activated, the button stays
   * disabled. Costumes for events show no button.
   */
  private showButton(costume: FashionModel): void {
    const { btn_wear: button } = this
    const { isActive, canActive } = costume
    button.visible = !costume.c!.limitScene
    button.enabled = isActive || canActive
    button.whyNot = 'main@btnUnActivite'
    button.tip.visible = canActive
    if (canActive) button.label = 'main@btnActivite'
    else button.label = costume.isWear() ? 'main@takeOff' : 'main@equip'
  }

  /**
   * Without a running term, because the costume is not owned or its time is over, the label gives
   * the full life in days. Otherwise it counts down to `expire`, and the end books a redraw, since
   * the costume's state has changed by then.
   */
  private showTime(costume: FashionModel, life: number): void {
    const { expire } = costume.p ?? {}
    if (!expire || isOver(expire)) {
      this.lbl_time.text = `${tr('main@hoodTimes')}:${daysLeft(life)}`
      return
    }
    const trKey = (left: number) => `${tr('main@remainTimes')}:${timeLeft(left)}`
    this.countdown = new Countdown({
      component: this.lbl_time,
      endTime: expire,
      trKey,
      complete: () => this.refreshView(),
    })
  }

  // What the button does

  private async use(): Promise<void> {
    // Read once at the start, so the request and what follows it concern the same costume even if
    // another is selected while the reply is awaited.
    const { costume } = this
    if (!costume?.c) return
    if (costume.isActive) await this.wear(costume)
    else if (costume.canActive) await this.activate(costume)
  }

  /**
   * Without a proper reply nothing is recorded or shown. A `toNum` above 0 adds a flying message
   * with the item's name and that count; a missing one counts as 0 and leaves just the tip.
   */
  private async activate({ id, c, qualityColor }: FashionModel): Promise<void> {
    const reply = await paidRequest('fs.a', { cId: id })
    if (!isReply(reply)) return
    // Clothes alone are remembered in newList; wear takes the id out again once they are put on.
    if (c!.type === FashionType.CLOTHES) FashionModel.newList.push(id)
    FashionTipView.show(id, PropItemSource.FASHION)
    const { toNum: count = 0 } = reply
    if (count <= 0) return
    const name = PropModel.getQualityName(c!.propId)
    FlyPropItem.show({ colorText: tr('main@repeatArmSkin', { name, count, color: qualityColor }) })
  }

  /**
   * Serves both directions: a costume that is worn is taken off, which is sent as `cId` 0 with the
   * type telling the slot. Any other is sent with its own id.
   */
  private async wear(costume: FashionModel): Promise<void> {
    const { id, c, p } = costume
    // Settled before the request, because the worn state may have changed when the reply arrives
    // and the steps after it must match what was asked.
    const takesOff = costume.isWear()
    // Worn-out costumes cannot be put on but can still be taken off. A missing record counts as
    // durability 0.
    if (!takesOff && (p?.durability ?? 0) <= 0) {
      tooltipTR('main@unFashionDurability')
      return
    }
    const { type } = c!
    if (!isReply(await socketRequest('fs.b', { cId: takesOff ? 0 : id, type }))) return
    if (!takesOff) {
      FashionModel.newList = FashionModel.newList.filter((each) => each !== id)
      put('on_up_date_wear')
    }
    // Told after both directions, but not when the request failed.
    put('group_pos_change')
  }
}

/**
 * Adds up the power over the whole list, not just what is worn. Two costumes with 100 and 20, and
 * 50 and 10, give `own` 150, `master` 30 and `total` 180.
 */
function sumPower(): { total: number; own: number; master: number } {
  let [own, master] = [0, 0]
  for (const { normalPower, masterPower } of FashionModel.getList().map((model) => model.getPower())) {
    own += normalPower
    master += masterPower
  }
  return { total: own + master, own, master }
}

/**
 * The two sums stand apart here, while the button shows their total, so the first and last figures
 * add up to its number. The percentages between them are not part of that sum.
 */
function powerFigures() {
  const { own, master } = sumPower()
  return [figure('main@fashionFp', own), ...masteryFigures(), figure('main@fashionFpMaster', master)]
}
