/*
 * Shows the monthly recharge tiers one stage at a time: a list of rows and the prize they lead to.
 * Everything passes through refreshView, which runs on opening, when the activity changes, when
 * the countdown ends and after a claim. It picks the stage, fills list and prize, and leaves
 * scrolling or sliding to settle, which runs later. The stage shown last decides between a first
 * showing, a change of stage and a plain update, while the claiming flag holds all refreshes back
 * until the reward panel has closed.
 */
import { Rect } from '../../../../engine/display/geometry'
import { RenderTexture } from '../../../../engine/display/texture'
import { removeTweens, tween } from '../../../../engine/time/tween'
import type { ProgressBar } from '../../../../engine/ui/controls'
import type { Group } from '../../../../engine/ui/group'
import { Image } from '../../../../engine/ui/image'
import type { Scroller } from '../../../../engine/ui/scroller'
import { tr } from '../../../../framework/data/locale'
import { display } from '../../../../framework/runtime/display'
import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { ActivityManager } from '../../../core/activity/activityManager'
import { getActivityRoundDetail } from '../../../core/activity/activityTables'
import { getItemRow } from '../../../core/items/itemTables'
import { paidRequest } from '../../../core/net/payments'
import { isReply } from '../../../core/net/requests'
import { getGameSetValue, setGameSetValue } from '../../../core/player/gameSet'
import { countToEnd } from '../../../core/time/countdown'
import { callLaterTwice } from '../../../core/view/delays'
import { setPaperColor, statusHtml } from '../../../core/view/format'
import { setShownInLayout } from '../../../core/view/layout'
import { parseLabelHtml } from '../../../core/view/richText'
import type { TierRow } from '../../../shared/offers/rows/activity'
import { propItemClick } from '../../../ui/items/propItemClick'
import { progressOf } from '../../../ui/offers/tiers'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { TabPage } from '../../../ui/views/tabHost'
import { lockTouch } from '../../../ui/views/touchLock'
import { setListData } from '../../../ui/widgets/listData'
import type { MovieView } from '../../../ui/widgets/movieView'
import { RechargeMonthItem } from './rechargeMonthItem'
import { artQuality, currentStage, type Stage } from './stages'

const ACTIVITY = 'rechargeMonth'
const [ROW, MARGIN] = [180, 36]
const SLIDE_MS = 2000
/** Below the rows of the old stage nothing of it is taken along. */
const FOOT = 80
const PRIZE = 1

/** The month's rewards, stage by stage: the next one slides in when its prize is taken. */
export class RechargeMonthView extends TabPage {
  declare list: List
  declare scroller: Scroller
  declare g_scroller: Group
  declare lbl_time: Label
  declare img_item: Image
  declare lbl_name: Label
  declare lbl_buff: Label
  declare pro_luck: ProgressBar
  declare lbl_count: Label
  declare btn_get: Button
  declare img_get: Image
  declare mv_1: MovieView
  /**
   * The key of the stage that settle handled last, undefined before the first one. Only settle
   * writes it, so refreshes before that still compare with the old stage.
   */
  private shownStage: number | undefined
  /**
   * True from the tap until the request fails or the reward panel is closed. refreshView does
   * nothing meanwhile, so an activity change that arrives with the reply cannot bring the next
   * stage too early.
   */
  private isClaiming = false
  private prize: TierRow | undefined
  private clock: Disposable[] = []
  /**
   * Holds at most one entry, whose dispose finishes the slide at once. The tween's end, a newer
   * slide and leaving the page all go through it.
   */
  private slide: Disposable[] = []

  constructor() {
    super()
    this.skinName = 'ReachangeactivityLeiyueSkin'
  }

  override onReady(): void {
    this.list.itemRenderer = RechargeMonthItem
    this.tap(this.btn_get, () => void this.onAwd())
    this.tap(this.img_item, () => {
      const award = this.prize?.awards.find(({ isSpecial }) => isSpecial === PRIZE)
      if (award) propItemClick({ propId: award.propId })
    })
    ActivityManager.onActivityModify(ACTIVITY, null, this.refreshView, this, this.disposeArr)
    this.refreshView()
    // The flag is stored before the event goes out, so the event is sent on one opening only and
    // later ones return here.
    if (getGameSetValue('rechargeMonth_first_open')) return
    setGameSetValue('rechargeMonth_first_open', 1)
    put('recharge_first_open_done', ACTIVITY)
  }

  override onExit(): void {
    this.clock = dispose(this.clock)
    // Leaving in the middle of a slide must end it, since this also unlocks touch and frees the
    // picture's texture.
    this.slide = dispose(this.slide)
  }

  private refreshView(): void {
    const progress = progressOf(ACTIVITY)
    if (!progress || this.isClaiming || !this.isEnter) return
    // Each refresh starts its own countdown on the same label, so the one before has to stop
    // first.
    dispose(this.clock)
    this.clock = countToEnd(this.lbl_time, progress.record.end, () => this.refreshView())
    const stage = currentStage(getActivityRoundDetail(ACTIVITY) as TierRow[], progress.taken)
    if (!stage) return
    const isNext = this.shownStage !== undefined && this.shownStage !== stage.key
    // Before the list is another one.
    const old = isNext ? this.picture() : undefined
    // The lowest threshold stands at the bottom: rows 6, 30, 68 are listed as 68, 30, 6.
    // toReversed makes a new array, so stage.rows keeps its order.
    setListData(this.list, stage.rows.toReversed(), { donotReset: true })
    this.showPrize(stage.prize, progress.value, progress.taken)
    this.disposeArr.push(callLaterTwice(() => this.settle(stage, old)))
  }

  // Stages

  private settle(stage: Stage, old: Image | undefined): void {
    // Both questions must be answered before shownStage is overwritten in the line after them.
    const isFirst = this.shownStage === undefined
    const isNext = !isFirst && this.shownStage !== stage.key
    this.shownStage = stage.key
    // The same stage again: its scroll position stays where the player left it.
    if (!isFirst && !isNext) {
      // Two changes in a row have drawn the old stage twice.
      if (old) drop(old)
      return
    }
    const height = ROW * stage.rows.length + MARGIN
    // Starts at the bottom and moves one row up for each one taken. Three rows make 180 * 3 + 36 =
    // 576; in a scroller 300 high that gives 276 with none taken, 96 with one, and 0 with two,
    // where 576 - 300 - 360 would be negative.
    this.list.scrollV = Math.max(height - this.scroller.height - ROW * stage.taken, 0)
    if (old) this.slideIn(old)
  }

  /** Nothing where there is nothing to draw with: then the new stage is simply there. */
  private picture(): Image | undefined {
    const { g_scroller: group } = this
    const texture = new RenderTexture()
    // When drawing fails no image takes the texture over, so it is disposed here.
    if (!texture.draw(group, new Rect(0, 0, group.width, group.height - FOOT))) {
      texture.dispose()
      return undefined
    }
    const image = new Image()
    image.source = texture
    image.x = group.x
    image.y = group.y
    // One place above the group in the same parent and at the same position, so the picture covers
    // the list while that already holds the new stage.
    group.parent!.addChildAt(image, group.parent!.getChildIndex(group) + 1)
    return image
  }

  /**
   * Moves the picture of the old stage down and out while the live group, already filled with the
   * new stage, follows from above.
   */
  private slideIn(old: Image): void {
    // Has to come before the anchors are read: ending a running slide writes the real top and
    // bottom back, while during it both are NaN and would be saved as such.
    dispose(this.slide)
    const { g_scroller: group } = this
    const { y, top, bottom } = group
    const unlock = lockTouch()
    const end = () => {
      // The end may come before the tweens are through, from a new slide or from leaving, so both
      // are removed before the group gets its anchors back.
      removeTweens(old)
      removeTweens(group)
      drop(old)
      Object.assign(group, { top, bottom })
      unlock()
      this.slide = []
    }
    this.slide = [{ dispose: end }]
    const { height } = group
    // The anchors are set aside for the slide and the height is written out in their place. With y
    // 100 and height 600 the group starts at -500 and comes down to 100, while the picture goes
    // from 100 to 700.
    Object.assign(group, { top: Number.NaN, bottom: Number.NaN, height, y: y - height })
    tween(group).to({ y }, SLIDE_MS)
    // Both cover the same distance in the same time and so move as one strip. Ending the slide
    // hangs on this tween alone.
    tween(old)
      .to({ y: y + height }, SLIDE_MS)
      .call(() => dispose(this.slide))
  }

  // The prize

  private showPrize(row: TierRow, value: number, taken: readonly number[]): void {
    this.prize = row
    // The first award stands in when none is marked as the prize. If there is no award or no item
    // row, the labels and pictures below keep what they showed.
    const award = row.awards.find(({ isSpecial }) => isSpecial === PRIZE) ?? row.awards[0]
    const item = award && getItemRow(award.propId)
    if (!item) return
    const goal = Number(row.value1)
    // The taken list holds thresholds, not positions: the prize for 98 is taken when it contains
    // 98.
    const isTaken = taken.includes(goal)
    this.img_item.source = `icon_rechangeactivity_${item.id}_png`
    this.lbl_name.text = item.name
    setPaperColor(this.lbl_name, item.quality)
    this.lbl_buff.text = tr('main@monthRechargeItemDesc', {
      name: tr(item.name),
      desc: tr(item.des2 ?? item.desc),
    })
    this.pro_luck.maximum = goal
    this.pro_luck.value = value
    this.lbl_count.text = tr(row.desc, { num: statusHtml(goal - value) })
    parseLabelHtml(this.lbl_count)
    // With a goal of 98, a value of 60 shows the bar and 38 still to go; a value of 98 shows the
    // button until 98 is in the taken list, and then the picture.
    for (const part of [this.pro_luck, this.lbl_count]) setShownInLayout(part, value < goal)
    setShownInLayout(this.btn_get, value >= goal && !isTaken)
    setShownInLayout(this.img_get, isTaken)
    this.mv_1.file = `leiyue_high_quality_${artQuality(item.quality)}_ske_json`
  }

  /** The next stage comes when the player has seen what he has won. */
  private async onAwd(): Promise<void> {
    const { prize } = this
    if (!prize || this.isClaiming) return
    // Set before the request is awaited, so a second tap returns at the check above.
    this.isClaiming = true
    const goOn = () => {
      this.isClaiming = false
      this.refreshView()
    }
    const reply = await paidRequest('ac.as', { awardExp: Number(prize.value1) })
    if (!isReply(reply)) {
      this.isClaiming = false
      return
    }
    // Refreshes are held back at this point, so the look of a taken prize is set by hand until
    // goOn draws the page anew.
    setShownInLayout(this.btn_get, false)
    setShownInLayout(this.img_get, true)
    const panel = CommonRewardPanel.show(reply.awards)
    // Without a panel nobody would call goOn later; the flag would stay set and the page would
    // never refresh again.
    if (panel) panel.exit(goOn)
    else goOn()
  }
}

/**
 * Takes the picture off the display before its texture is disposed. The texture was drawn for this
 * one picture, so nothing else needs it.
 */
function drop(picture: Image): void {
  display.removeFromParent(picture)
  picture.texture?.dispose()
}
