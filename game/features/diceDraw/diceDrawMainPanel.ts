/*
 * Runs the dice board: between draws it shows prizes, luck and costs under running lights, and a
 * tap on one of the two throw buttons starts a draw. A draw checks the round and the coins, sends
 * the request while the movies load, lets DiceShow play the landings and then opens the reward
 * panel. The field show marks a draw on display; closing and the end of the round both look at it.
 * Each way out of an answered draw goes through endShow, which also releases the lock on the
 * player's data.
 */
import { callLater } from '../../../engine/time/frame'
import { removeTweens, tween } from '../../../engine/time/tween'
import type { ProgressBar } from '../../../engine/ui/controls'
import type { Group } from '../../../engine/ui/group'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { ActivityManager } from '../../core/activity/activityManager'
import { PropModel } from '../../core/items/propModel'
import { singly } from '../../core/net/requests'
import { lockedRequest } from '../../core/player/lockedRequest'
import { UserInfoService } from '../../core/player/userInfoService'
import { inSession } from '../../core/session/onSessionEnd'
import { Countdown } from '../../core/time/countdown'
import { daysLeft } from '../../core/time/timeTexts'
import type { RewardEntry } from '../../core/types/records'
import { setStatusColor } from '../../core/view/format'
import { type DiceAward, SPECIAL_CELL } from '../../shared/dice'
import type { DrawSize } from '../../shared/draws'
import { PropId } from '../../shared/propIds'
import { PropItem } from '../../ui/items/propItem'
import { propItemClick } from '../../ui/items/propItemClick'
import type { PropItemComp } from '../../ui/items/propItemComp'
import { withLoading } from '../../ui/loading/withLoading'
import { CommonRewardPanel } from '../../ui/rewards/commonRewardPanel'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { setEnabled } from '../../ui/widgets/greyed'
import { setListData } from '../../ui/widgets/listData'
import { addPressScale } from '../../ui/widgets/pressScale'
import { BoardLights } from './boardLights'
import { DiceDrawData } from './diceDrawData'
import type { DiceDrawItem } from './diceDrawItem'
import { DiceDrawPreviewPanel } from './diceDrawPreviewPanel'
import { DiceDrawSpecialPanel } from './diceDrawSpecialPanel'
import { loadDiceMovies, releaseDiceMovies } from './diceMovies'
import { DiceShow } from './diceShow'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** The item whose amount the welfare's upper bar shows. */
    welfate_top_item: true
    /** Whether the welfare's bars may be seen. */
    welfare_show_hide: true
  }
}

/**
 * Counts from 2 up to and including SPECIAL_CELL, as there is no cell 1.
 */
const cells = Array.from({ length: SPECIAL_CELL - 1 }, (_, at) => at + 2)
/** In the strip of great prizes. */
const [pitch, round] = [144, 10_000]
/**
 * Where the buttons slide as they leave: 150 to the right of the centre for one throw, 150 to the
 * left for ten.
 */
const slide = { 1: 150, 10: -150 } as const

/** The dice of fate: coins buy throws, and throws bring luck. */
export class DiceDrawMainPanel extends UIComponent {
  declare g_limit: Group
  declare pro_luck: ProgressBar
  declare lbl_count: Label
  declare comp_best: PropItemComp
  declare lbl_talk: Label
  declare lbl_time: Label
  declare list_reward_show: List
  declare btn_preview: Button
  declare gp_btn: Group
  declare btn_one: Button
  declare btn_ten: Button
  declare lbl_one: Label
  declare lbl_ten: Label
  declare gp_anim: Group
  declare btn_skip: Button

  private readonly lights = new BoardLights((id) => this.cellOf(id))
  /**
   * Null between draws. Its identity also tells a reel whether the draw that asked for it is still
   * the current one.
   */
  private show: DiceShow | null = null
  /** Won in the draw that is being shown. */
  private won: RewardEntry[] = []
  private clock: Disposable[] = []

  static show(): DiceDrawMainPanel {
    return UIOpen.openBox(new DiceDrawMainPanel())
  }

  constructor() {
    super()
    this.skinName = 'FullDiceDrawSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    const { Inst: data } = DiceDrawData
    for (const id of cells) {
      if (id === SPECIAL_CELL) continue
      const cell = this.cellOf(id)
      addPressScale(cell, this)
      this.tap(cell, () => cell.diceData && propItemClick(itemOf(cell.diceData)))
    }
    // Both buttons share this one wrapper, so a second tap during a draw is dropped whichever
    // button it hits.
    const draw = singly(this.draw.bind(this))
    this.tap(this.btn_one, () => draw(1))
    this.tap(this.btn_ten, () => draw(10))
    this.tap(this.btn_preview, () => DiceDrawPreviewPanel.show())
    this.tap(this.btn_skip, () => this.show?.skip())
    this.disposeArr.push(PropModel.watchNum(PropId.tianyun1, this.showCosts, this))
    this.rest()
    // Replaces the pause that rest has just set. With 0 the first light comes at the first tick,
    // after 800 ms; with the usual 10 it would come at the tenth, after 8000 ms.
    this.lights.rest(0)
    put('welfate_top_item', PropId.tianyun1)
    this.g_limit.visible = data.hasSpecialProp
    this.clock = [
      new Countdown({
        component: this.lbl_time,
        endTime: data.info?.end,
        trKey: daysLeft,
        complete: () => this.closeWhenOver(),
      }),
    ]
  }

  override onExit(): void {
    this.clock = dispose(this.clock)
    this.lights.dispose()
    for (const part of [this.list_reward_show, this.gp_btn]) removeTweens(part)
    // Whoever goes elsewhere in the middle of a draw still sees what he has won.
    if (this.show) {
      // Ends the show at once, while the reward panel waits for a later call. The draw that is
      // still waiting for run opens its own panel only if run reports a full show.
      const won = this.endShow()
      callLater(
        inSession(() => CommonRewardPanel.show(won)),
        null,
      )
    }
    releaseDiceMovies()
  }

  /**
   * The cells are fields named by their number, so 7 gives cell_7.
   */
  private cellOf(id: number): DiceDrawItem {
    return this[`cell_${id}` as keyof this] as DiceDrawItem
  }

  // The board between two draws

  private rest(): void {
    // Undoes slideAway, which leaves the buttons off centre and hidden.
    this.gp_btn.horizontalCenter = 0
    this.gp_btn.visible = true
    this.btn_skip.visible = false
    this.showBoard()
    this.lights.rest()
    this.setButtons(true)
  }

  private setButtons(isOn: boolean): void {
    for (const button of [this.btn_one, this.btn_ten]) setEnabled(button, isOn)
    put('welfare_show_hide', isOn)
  }

  /** When the round has left the list the board stays as it was. */
  private showBoard(): void {
    const { Inst: data } = DiceDrawData
    if (!data.info) return
    for (const id of cells) {
      // A cell shows only the first of its awards; one without any keeps what it showed before.
      const prize = data.sysAwards[id]?.awards[0]
      if (prize) this.cellOf(id).refreshView(prize, id)
    }
    this.pro_luck.maximum = data.maxLuckyNum
    this.pro_luck.value = data.curLuckyNum
    this.lbl_count.text = `${data.curLuckyNum} / ${data.maxLuckyNum}`
    if (data.bigAwds[0]) this.comp_best.setProp(itemOf(data.bigAwds[0]))
    // At a luck of 60 of 60 nothing is needed and the first text shows; at 10 of 60 it is the
    // second.
    this.lbl_talk.text = data.needLuckyNum <= 0 ? 'main@dice_lucky2' : 'main@dice_lucky'
    this.showCosts()
    this.showStrip(data.specialAwds)
  }

  private showCosts(): void {
    const { oneCost } = DiceDrawData.Inst
    for (const [label, times] of [
      [this.lbl_one, 1],
      [this.lbl_ten, 10],
    ] as const) {
      // At a cost of 1 the labels read x1 and x10; the colour tells whether the coins suffice for
      // that many.
      label.text = `x${times * oneCost}`
      setStatusColor(label, PropModel.hasEnough(PropId.tianyun1, times * oneCost))
    }
  }

  private showStrip(prizes: DiceAward[]): void {
    const { list_reward_show: strip } = this
    // The strip is filled again after each draw, and an old tween would pull at the same scrollH.
    removeTweens(strip)
    strip.itemRenderer = PropItem
    // The first two prizes stand at the end once more, so that the jump back goes unseen: 5 prizes
    // make 7 items, and the strip scrolls from 0 to 720, where the first prize comes round again.
    setListData(strip, [...prizes, ...prizes.slice(0, 2)].map(itemOf))
    strip.scrollH = 0
    tween(strip, { loop: true }).to({ scrollH: pitch * prizes.length }, round)
  }

  private closeWhenOver(): void {
    // During a show the board stays open even if the round is gone; the draw asks again when it
    // has ended.
    if (!this.show && !ActivityManager.isInActivity('dice')) UI.remove(this)
  }

  // A draw

  private async draw(times: DrawSize): Promise<void> {
    // Asked at the tap, since the round may have left the list while the board stayed open.
    if (!ActivityManager.isInActivity('dice')) {
      tooltipTR('main@actIsEnd')
      return
    }
    if (!PropModel.hasEnough(PropId.tianyun1, times * DiceDrawData.Inst.oneCost, true)) return
    const [reply] = await withLoading([
      lockedRequest('ac.dca', { num: times }),
      loadDiceMovies('dice_action_1', 'dice_action_2', 'dice_open', 'dice_box2'),
    ])
    if (!reply) return
    this.won = reply.awds
    // It may have been closed while the answer was on its way.
    if (!this.isEnter) {
      // No show existed when the panel closed, so onExit gave out nothing and the rewards appear
      // just once. endShow is still needed here to release the lock.
      CommonRewardPanel.show(this.endShow())
      return
    }
    // Reads show only when a reel is due, after the next line has set it. Once endShow has cleared
    // the field the comparison fails, and a reel that loads late stays shut.
    const reveal = (prize: DiceAward) => DiceDrawSpecialPanel.see(prize, () => this.show === show)
    const show = new DiceShow(times, this.gp_anim, this.lights, reveal)
    this.show = show
    this.setButtons(false)
    this.slideAway(times)
    // A show that was broken off has been settled by whoever ended it, so nothing more is shown
    // from here.
    if (!(await show.run(reply.randCell))) return
    // endShow comes first because it clears show; otherwise closeWhenOver would take the draw for
    // a running one and keep the board.
    CommonRewardPanel.show(this.endShow())
    this.rest()
    this.closeWhenOver()
  }

  private slideAway(times: DrawSize): void {
    tween(this.gp_btn)
      .to({ horizontalCenter: slide[times] }, 250)
      .call(() => {
        // Hidden only once the slide is over. Skipping is offered for ten throws, not for a single
        // one.
        this.gp_btn.visible = false
        this.btn_skip.visible = times === 10
      })
  }

  /** Lets go of what waited for it, and tells what was won. */
  private endShow(): RewardEntry[] {
    this.show?.dispose()
    this.show = null
    singleton(UserInfoService).lockChange(false)
    UI.remove(DiceDrawSpecialPanel)
    return this.won
  }
}

const itemOf = ({ propId, num }: DiceAward) => ({ propId, num })
