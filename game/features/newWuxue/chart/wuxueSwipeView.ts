/*
 * Moves the player's figure and its chart between the meridians and the books, by dragging or by
 * call. A single number, offset, describes the position: -sideShift at the books, +sideShift at
 * the meridians, with its setter deriving the fades and what is visible. A drag sets it directly,
 * while refreshView tweens it to the side named by _isLeft. Events at the start and end of a turn
 * let the old side's parts sink and the new side's rise, and the two child pages follow them too.
 * onReady must build those pages before it draws the chart, whose lines end at their anchors.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { TouchEvent } from '../../../../engine/display/touch'
import { Ease, removeTweens, tween } from '../../../../engine/time/tween'
import type { ProgressBar } from '../../../../engine/ui/controls'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import { Component } from '../../../../framework/ui/component'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { getItemRow } from '../../../core/items/itemTables'
import { PropModel } from '../../../core/items/propModel'
import { showFunGuideOnce } from '../../../core/player/guides'
import { getUserField } from '../../../core/player/userField'
import { addDisposableListener } from '../../../core/util/disposables'
import { delayCall } from '../../../core/view/delays'
import { setPaperColor } from '../../../core/view/format'
import { getGradeName } from '../../../core/view/wording'
import { NewWuxueModel } from '../../../models/newWuxue/newWuxueModel'
import { WuxueMasterModel } from '../../../models/newWuxue/wuxueMasterModel'
import { FunKey } from '../../../shared/funKey'
import { PropId } from '../../../shared/propIds'
import type { FigureView } from '../../../ui/people/avatarFigure'
import { setRoleFigure } from '../../../ui/people/roleFigure'
import { lockTouch } from '../../../ui/views/touchLock'
import { explainPower, type FigureTip, figure } from '../../../ui/widgets/powerFigures'
import { WuxueBooksView } from '../books/wuxueBooksView'
import { WuxueMasterPreviewBox } from '../master/wuxueMasterPreviewBox'
import { ExpBar } from '../meridians/expBar'
import { WuxueTalentView } from '../meridians/wuxueTalentView'
import { WuxueEvents } from '../wuxueEvents'
import { ChartSide, sideShift } from './chart'
import { chartOfPlayer } from './chartPoints'

/** Milliseconds from the middle to either side. */
const turnMs = 150
/** A finger that has moved less has tapped. */
const tapRoom = 5
const settleMs = 300
/**
 * How far the lower part of a side drops while it fades out.
 */
const sunk = 50

/**
 * Each way a touch can finish. Listening to them together makes sure the gesture is closed and its
 * listeners are removed.
 */
const dragEnds = [TouchEvent.END, TouchEvent.RELEASE_OUTSIDE, TouchEvent.CANCEL]

/** The player's figure between two pages: meridians to its left, books to its right. */
export class WuxueSwipeView extends Component {
  declare grp: Group
  declare bg_1: Image
  declare img_bg_3: DisplayObject
  declare img_bg_4: DisplayObject
  declare ani: Group
  declare role: FigureView
  declare grp_line: Group
  declare container: Group
  declare grp_wuxue: Group
  declare grp_preview: Group
  declare lbl_title1: Label
  declare lbl_num1: Label
  declare img_box: Image
  declare grp_sub_wuXue: Group
  declare btn_onekey: Button
  declare btn_get: Button
  declare grp_state: Group
  declare grp_sub_tianFu: Group
  declare btn_save: Button
  declare btn_cancel: Button
  declare btn_reset: Button
  declare grp_talent: Group
  declare lbl_num: Label
  declare pro: ProgressBar & { lbl_type: Label }
  declare grp_tianfuTip: Group
  declare lbl_tip: Label
  declare btn_zhanli: Button & { lbl_num: Label }
  declare g_tip: FigureTip

  private readonly meridians = new ChartSide('tf')
  private readonly bookPoints = new ChartSide('wx')
  private talents!: WuxueTalentView
  private books!: WuxueBooksView
  private exp!: ExpBar
  /**
   * The side aimed at, true for the meridians. During a turn it is ahead of offset.
   */
  private _isLeft = false
  /** The side that the chart was last turned to. */
  private former: boolean | null = null
  /**
   * Holds back dragging only; taps still work, and so do goLeft and goRight.
   */
  private canTurn = false
  private begin = { x: 0, y: 0 }
  /**
   * Listeners of the gesture in progress. An empty list means that no finger is being followed.
   */
  private drag: Disposable[] = []
  private unlock: (() => void) | null = null
  /** Where the lower parts of both sides rest. */
  private rest = { tianFu: 0, wuXue: 0 }

  constructor() {
    super()
    this.skinName = 'FullWuxue2Skin'
  }

  override onReady(): void {
    const { container, grp, grp_line, ani } = this
    this.tap(this.grp_preview, () => {
      put('btn_click', { name: 'guide_btn_wuxue_master' })
      WuxueMasterPreviewBox.show()
    })
    this.tap(this.grp_talent, () => put('btn_click', { name: 'guide_grp_talent_point' }))
    // The callbacks look up talents when they are called, since that page is made only further
    // down.
    this.exp = new ExpBar(this, {
      kind: 'talentExpConvert',
      route: 'cdn.h',
      hint: 'wuxue@talentExpTip',
      held: () => PropModel.getNum(PropId.talentExp),
      converted: () => this.talents.refreshView(),
      settled: () => this.guideOnce(),
    })
    explainPower(this, this.btn_zhanli, this.g_tip, powerFigures)
    this.hear()
    // Read before a tween can move these parts. Sinking and rising both aim at values taken from
    // here, so repeated turns do not add up to a drift.
    this.rest = { tianFu: Number(this.grp_sub_tianFu.bottom), wuXue: Number(this.grp_sub_wuXue.bottom) }
    this.talents = new WuxueTalentView(this)
    this.books = new WuxueBooksView(this)
    container.removeChildren()
    container.addChild(this.talents)
    container.addChild(this.books)
    const player = getUserField()
    setRoleFigure(this.role, { ...player, groupId: player.group })
    this.bg_1.source = `bg_wuxue_${player.group}_jpg`
    const chart = chartOfPlayer()
    this.meridians.draw(chart, this.talents.anchors)
    this.bookPoints.draw(chart, this.books.anchors)
    for (const { points } of [this.meridians, this.bookPoints]) ani.addChild(points)
    for (const { lines } of [this.meridians, this.bookPoints]) grp_line.addChild(lines)
    // The books are shown first, so their points and lines start transparent and fade in when
    // raiseArrived calls appear.
    this.bookPoints.hide()
    this.showSummary()
    this.canTurn = FunUnlockManager.i.isOpen(FunKey.jingmai)
    this.disposeArr.push(addDisposableListener(grp, TouchEvent.BEGIN, this.onBegin, this))
    this.showSide(false)
    // Goes through the setter, which brings fades and visibility into line with the books' side.
    this.offset = -sideShift
    // This first turn moves nothing if the side is unchanged, but its end sends wuxue_tab_select,
    // which brings in the rows and points.
    delayCall(this.turnAtOnce, this, true, 200)
  }

  override onExit(): void {
    this.drag = dispose(this.drag)
    for (const part of [this, this.grp_sub_tianFu, this.grp_sub_wuXue]) removeTweens(part)
    this.meridians.release()
    this.bookPoints.release()
    // Removing the tween also drops the call that would have released the lock, so it has to be
    // released here.
    this.unlock?.()
    this.unlock = null
  }

  goLeft(): void {
    this.turnTo(true)
  }

  goRight(): void {
    this.turnTo(false)
  }

  private hear(): void {
    for (const event of [WuxueEvents.property_change, 'socket_connected'] as const)
      this.on(event, this.showSummary, this)
    this.on('hide_wuxue_view', (hidden: boolean) => {
      this.books.visible = !hidden
      // The books are brought up to date as they reappear, for example after the detail box has
      // closed.
      if (!hidden) this.books.onActive()
    })
    this.on(WuxueEvents.wuxue_tab_select_start, this.sinkFormer, this)
    this.on(WuxueEvents.wuxue_tab_select, this.raiseArrived, this)
    this.on('get_comp_by_name', this.getComp, this)
  }

  // Turning

  private turnTo(toMeridians: boolean): void {
    this._isLeft = toMeridians
    // A call that comes before the skin is set only notes the side; the delayed first turn then
    // goes there.
    if (this.isEnter && this.isSetSkin) this.refreshView()
  }

  private turnAtOnce(): void {
    if (this.isEnter) this.refreshView(true)
  }

  private refreshView(atOnce = false): void {
    const { _isLeft: side } = this
    const target = side ? sideShift : -sideShift
    // Time follows the distance left: the full way of 414 takes 300 ms, and from the middle 207
    // takes 150 ms.
    const ms = atOnce ? 0 : (Math.abs(target - this.offset) * turnMs) / sideShift
    // A turn that interrupts another keeps the lock already held, so the single release at the end
    // is enough.
    this.unlock ??= lockTouch()
    // Runs on coming to the meridians, not when a short drag falls back to them.
    if (side && this.former !== true) this.exp.refresh()
    this.former = side
    // The first turn has no side to leave, so it sends only the event for the arrival.
    if (!atOnce) put(WuxueEvents.wuxue_tab_select_start, side)
    // Drops an unfinished turn along with its final call, so only the latest one reports an
    // arrival.
    removeTweens(this)
    tween(this)
      .to({ offset: target }, ms)
      .call(() => {
        this.unlock?.()
        this.unlock = null
        this.showSide(side)
        // The lines were drawn with the shift already in their starting points, so their layer is
        // set back by the same amount: x is -207 with the meridians and 207 with the books.
        this.grp_line.x = -target
        put(WuxueEvents.wuxue_tab_select, side)
      })
  }

  /** How far the chart is right of the middle of the page. */
  get offset(): number {
    return Number(this.grp.horizontalCenter)
  }
  set offset(value: number) {
    const { books, talents, meridians, bookPoints } = this
    this.grp.horizontalCenter = value
    // Progress from 0 at the books to 1 at the meridians. In the middle it is 0.5: both pages are
    // half faded and neither side of the chart shows. At offset 103.5 it is 0.75, which gives the
    // meridians' chart an alpha of 0.5 and their page 0.75.
    const p = (value + sideShift) / (2 * sideShift)
    books.alpha = 1 - p
    talents.alpha = p
    talents.visible = p > 0
    books.visible = p < 1
    // This fades whole layers, while hide and appear fade the single images inside them, so
    // neither overwrites the other.
    meridians.alpha = this.img_bg_3.alpha = Math.max(2 * p - 1, 0)
    bookPoints.alpha = Math.max(1 - 2 * p, 0)
    this.img_bg_4.alpha = 0.7 * p
  }

  private showSide(toMeridians: boolean): void {
    this.grp_wuxue.visible = !toMeridians
    this.grp_state.visible = toMeridians
  }

  private sinkFormer(toMeridians: boolean): void {
    // The argument names the side that is coming, so the parts picked here are those of the
    // opposite one.
    const former = toMeridians ? this.bookPoints : this.meridians
    const part = toMeridians ? this.grp_sub_wuXue : this.grp_sub_tianFu
    const bottom = toMeridians ? this.rest.wuXue : this.rest.tianFu
    former.hide()
    removeTweens(part)
    tween(part).to({ bottom: bottom - sunk, alpha: 0 }, settleMs, Ease.quadInOut)
  }

  private raiseArrived(toMeridians: boolean): void {
    this.showSide(toMeridians)
    // Both are stopped, since a short turn can end before the 300 ms of sinking are over.
    for (const part of [this.grp_sub_tianFu, this.grp_sub_wuXue]) removeTweens(part)
    const part = toMeridians ? this.grp_sub_tianFu : this.grp_sub_wuXue
    const bottom = toMeridians ? this.rest.tianFu : this.rest.wuXue
    tween(part).to({ bottom, alpha: 1 }, settleMs, Ease.quadInOut)
    const arrived = toMeridians ? this.meridians : this.bookPoints
    arrived.appear()
  }

  // Fingers

  private onBegin({ stageX, stageY }: TouchEvent): void {
    // A second finger is ignored until the first has been lifted.
    if (this.drag.length) return
    this.begin = { x: stageX, y: stageY }
    // Keeps the button from taking touches while a gesture runs; onEnd gives them back.
    this.btn_onekey.touchEnabled = false
    this.drag = [
      addDisposableListener(this.grp, TouchEvent.MOVE, this.onMove, this),
      ...dragEnds.map((type) => addDisposableListener(this.grp, type, this.onEnd, this)),
    ]
  }

  private onMove({ stageX }: TouchEvent): void {
    if (!this.canTurn) return
    const from = this._isLeft ? sideShift : -sideShift
    // Measured from the resting place of the current side and kept between both ends. From the
    // books, a finger moved 100 to the right gives -107; moving left leaves the chart at -207.
    this.offset = Math.max(-sideShift, Math.min(sideShift, stageX - this.begin.x + from))
  }

  private onEnd({ stageX, stageY, type }: TouchEvent): void {
    this.drag = dispose(this.drag)
    this.btn_onekey.touchEnabled = true
    // Straight distance between the first and last place of the finger, so a drag that returns to
    // its start counts as a tap.
    const way = Math.hypot(stageX - this.begin.x, stageY - this.begin.y)
    if (way < tapRoom && type !== TouchEvent.CANCEL) {
      if (this._isLeft) this.talents.checkClick(stageX, stageY)
      else this.books.checkClick(stageX, stageY)
    }
    const { _isLeft: side, offset } = this
    // Turning takes more than a quarter of the full way, 103.5 of 414. From the books, a drag of
    // 110 ends at -97 and turns; one of 100 ends at -107 and falls back.
    const target = side ? offset >= sideShift / 2 : offset > -sideShift / 2
    // A chart dragged too little to turn still has to be brought back, so only one standing
    // exactly at its own side is left alone.
    const isAtRest = target === side && Math.abs(offset) === sideShift
    if (this.canTurn && !isAtRest) this.turnTo(target)
  }

  // What stands below

  private showSummary(): void {
    const master = singleton(WuxueMasterModel)
    const { c: next, has, need } = master.progress()
    this.btn_zhanli.lbl_num.text = String(NewWuxueModel.fp)
    this.grp_preview.visible = !!next
    // Without a next tier the preview is hidden and its labels stay as they were; the power above
    // has already been updated.
    if (!next) return
    this.lbl_title1.text = getGradeName(next.lv)
    setPaperColor(this.lbl_title1, next.lv)
    this.lbl_num1.text = `${has}/${need}`
    this.img_box.source = `head_bg_player_${getItemRow(next.awards)?.icon}_png`
  }

  private guideOnce(): void {
    // It leads to the first point, which has to be there.
    if (this.isGuided || !this.talents.canAdd) return
    this.isGuided = true
    showFunGuideOnce(FunKey.jingmai)
  }
  private isGuided = false

  private getComp(name: unknown): unknown {
    if (name === 'guide_grp_talent_point') return this.grp_talent
    if (name === 'guide_btn_wuxue_master') return this.grp_preview
    if (name !== 'guide_btn_wuxue_qianghua_c' || !this.books.visible) return name
    // Returns whichever of the two buttons is showing, since refresh in the books' view swaps
    // them.
    return [this.btn_onekey, this.btn_get].find(({ visible }) => visible) ?? name
  }
}

/** What the books do by themselves, and what the mastery makes of it. */
function powerFigures() {
  const total = NewWuxueModel.fp
  // Own power and the mastery's share add up to the total, as the share is the difference of both
  // readings. Bonuses are stored in hundredths of a percent: 250 shows as +2.5%.
  const own = powerWithoutMaster()
  const bonuses = singleton(WuxueMasterModel).getPropertys()
  return [
    figure('wuxue@fpBase', own),
    ...bonuses.map(({ key, num }) => figure(`main@${key}`, `+${num / 100}%`)),
    figure('wuxue@fpMaster', total - own),
  ]
}

function powerWithoutMaster(): number {
  // The flag belongs to the class, so it changes each reading of fp while it is set. It is reset
  // in finally, even if the reading throws; otherwise later readings would go on leaving out the
  // mastery.
  NewWuxueModel.ignoreMaster = true
  try {
    return NewWuxueModel.fp
  } finally {
    NewWuxueModel.ignoreMaster = false
  }
}
