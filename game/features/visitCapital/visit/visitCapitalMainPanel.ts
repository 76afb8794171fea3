/*
 * Shows the screen before a visit and turns its start button into either a paid entry or a sweep.
 * What it shows is read from the shared VisitCapitalData, which VisitCapitalManager.begin fills
 * before it calls show. onReady wires the buttons once. After that showTime replaces its own
 * countdown as the event passes from running to over, and the checkbox decides which way start
 * takes.
 */
import { Event } from '../../../../engine/events/event'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import type { Disposable } from '../../../../framework/runtime/disposable'
import type { RedPointView } from '../../../../framework/ui/redPointView'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { CheckBox } from '../../../../framework/ui/widgets/toggles'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { getGameSetValue, setGameSetValue } from '../../../core/player/gameSet'
import { screens } from '../../../core/session/screens'
import { Countdown } from '../../../core/time/countdown'
import { isOver } from '../../../core/time/gameDay'
import { addDisposableListener } from '../../../core/util/disposables'
import { disposeNull } from '../../../core/view/delays'
import { setShownInLayout } from '../../../core/view/layout'
import { SWEEP_FROM, SWEEP_PRICE } from '../../../shared/events/palace'
import { PropId } from '../../../shared/propIds'
import type { CommonActivityRankBar } from '../../../ui/rankBar/commonActivityRankBar'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { breathe } from '../../../ui/widgets/tweenEffects'
import { standingIn } from '../../../world/delegates/standingIn'
import { openEventPage, showDetailOnce } from '../../../world/events/eventPages'
import { type ServerLine, serversOf, showServerLine } from '../../../world/events/serverLine'
import { canJumpFromActivityScene } from '../../../world/router/leaveScene'
import { VisitCapitalIdentityPanel } from '../disguise/visitCapitalIdentityPanel'
import { VisitCapitalSweepPanel } from '../disguise/visitCapitalSweepPanel'
import { VisitCapitalData } from './visitCapitalData'
import { upkeep } from './ways'

type Badged = Button & { tip: RedPointView }

/**
 * Holds 1 or 0 for the checkbox, so the choice is there again when the panel next opens.
 */
const sweepSetting = 'VisitCapitalSweep'

/** Before the palace: how long it is open, who has done best, and the way in. */
export class VisitCapitalMainPanel extends UIComponent {
  declare btn_start: Button & { img_tip: Image }
  declare lbl_cost_1: Label
  declare btn_yijian: CheckBox & { lbl_cost_2: Label }
  declare btn_rank: Badged
  declare btn_libao: Badged
  declare btn_close: Button
  declare com_act: CommonActivityRankBar
  declare lbl_time: Label

  private readonly palace = VisitCapitalData.Instance
  private countdown: Disposable | null = null

  /**
   * A panel that is already open is handed back instead of a second one being opened over it.
   */
  static show(): VisitCapitalMainPanel {
    return UI.getUIComponent(VisitCapitalMainPanel) ?? UI.openBox(new VisitCapitalMainPanel())
  }

  constructor() {
    super()
    this.skinName = 'FullVisitCapitalMainSkin'
    this.setName('VisitCapitalMainPanel')
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    const { actType, isCross, actData } = this.palace
    this.currentState = isCross ? 'state_cross' : 'state_local'
    // singly drops a tap while an earlier start still waits for its reply, so a double tap pays
    // once.
    this.tap(
      this.btn_start,
      singly(() => this.start()),
    )
    this.tap(this.btn_rank, () => void openEventPage('detail', actType))
    this.tap(this.btn_libao, () => void openEventPage('gift', actType))
    this.tap(this.btn_close, () => UI.remove(this))
    this.lbl_cost_1.text = 'x1'
    this.btn_yijian.lbl_cost_2.text = `${SWEEP_PRICE}/${tr('visitCapital@ci')}）`
    // A visit without a count of accomplishments counts as 0.
    setShownInLayout(this.btn_yijian, (actData.accomplish ?? 0) >= SWEEP_FROM)
    // Reads visible, so the line above has to run first. start looks only at selected; without
    // this a stored 1 would send a player to the sweep who cannot see the box to untick it.
    this.btn_yijian.selected = this.btn_yijian.visible && !!getGameSetValue(sweepSetting)
    this.disposeArr.push(
      addDisposableListener(this.btn_yijian, Event.CHANGE, this.sweepChanged, this),
      breathe(this.btn_start.img_tip),
    )
    this.com_act.actType = actType
    this.btn_rank.tip.funName = `副本排行_${actType}`
    this.btn_libao.tip.funName = `副本礼包_${actType}`
    if (isCross) showServerLine(this, serversOf(actType), this as unknown as ServerLine)
    this.showTime()
    this.showSweep()
    this.disposeArr.push(...showDetailOnce(this.palace, actType))
  }

  /**
   * The countdown is replaced while the panel lives, so it is held in its own field and not in
   * disposeArr, and has to be ended here.
   */
  override onExit(): void {
    this.countdown = disposeNull(this.countdown)
    upkeep.onExit()
    super.onExit()
  }

  /**
   * Checks from the cheapest to the one that costs: the end of the event, the sweep, the ticket,
   * the scene the player stands in, and only then the paid request.
   */
  private async start(): Promise<void> {
    const { endTime, visits } = this.palace
    // The panel may stay open past the end, so the time is checked again at the tap.
    if (isOver(endTime)) return screens.tooltip(tr('main@actIsEnd'))
    if (this.btn_yijian.selected) {
      if (PropModel.hasEnoughGc(SWEEP_PRICE, true) && PropModel.hasEnough(PropId.vCticket, 1, true))
        VisitCapitalSweepPanel.show()
      // Returns even when something is lacking, so a ticked box never falls through to the
      // ordinary paid entry. Nothing is requested here; the sweep panel takes over.
      return
    }
    if (!PropModel.hasEnough(PropId.vCticket, 1, true)) return
    // Stands before the request, so that a player who may not leave the present scene has not paid
    // for a visit.
    if (standingIn()?.isMMAct() && !canJumpFromActivityScene('visitCapital')) return
    // A refusal leaves the player on this panel, where start can be tapped again.
    if (isReply(await paidRequest(visits.route('b')))) VisitCapitalIdentityPanel.show()
  }

  private sweepChanged(): void {
    setGameSetValue(sweepSetting, Number(this.btn_yijian.selected))
    this.showSweep()
  }

  private showSweep(): void {
    this.btn_start.img_tip.source = `tip_visitcapit_${this.btn_yijian.selected ? 'sweep' : 'goto'}_png`
  }

  /**
   * Runs once for each phase. While the event is on it counts down in the label; after that it
   * hides the gift button, leaves a fixed text and waits unseen for the end of the awards.
   */
  private showTime(): void {
    const { endTime, awardEnd } = this.palace
    this.countdown = disposeNull(this.countdown)
    if (!isOver(endTime)) {
      // The countdown aims one past the end: with an endTime of 1000 it runs to 1001. When
      // complete calls showTime again the end has then passed, and the second phase begins instead
      // of another countdown to the same moment.
      this.countdown = new Countdown({
        component: this.lbl_time,
        isAct: true,
        endTime: endTime + 1,
        trKey: 'main@eventing2',
        complete: () => this.showTime(),
      })
      return
    }
    this.btn_libao.visible = false
    this.lbl_time.text = tr('main@actIsEnd')
    // Has no component, so the text set above stays as it is.
    this.countdown = new Countdown({ endTime: awardEnd, complete: () => void this.tellEnd() })
  }

  private async tellEnd(): Promise<void> {
    await screens.confirm({ text: 'main@eventCloseCon', showNo: false, showClose: false })
    // The player may have left the panel while the dialog stood open, and clearing then would
    // close boxes that have nothing to do with it.
    if (this.isEnter) UI.clearBox()
  }
}
