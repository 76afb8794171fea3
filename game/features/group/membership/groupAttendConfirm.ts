/*
 * Asks whether a player still waiting after leaving his sect will pay to join the next one at
 * once. show() loads the wait and only then opens the box, which counts down and keeps the price
 * in step. A tap on yes runs join(), which loads the wait afresh, checks the purse, closes box and
 * talk, pays off the time that is left and then asks for the sect.
 */
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { loadGroupTimeInfo } from '../../../core/scenes/sects'
import { Countdown } from '../../../core/time/countdown'
import { isOver, leftSeconds } from '../../../core/time/gameDay'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { HOUR } from '../../../shared/time'
import { closeTalk } from '../../../ui/talk/talkPanel'
import { UIOpen } from '../../../ui/views/uiOpen'
import { tellJoined } from '../../../world/talk/joinSect'

type Wait = Awaited<ReturnType<typeof loadGroupTimeInfo>>

/** Each hour that has begun costs as much. */
const priceOf = ({ ts, cost }: Wait): number => Math.ceil(Math.max(0, leftSeconds(ts)) / HOUR) * cost

/** Whoever has just left another sect may wait for the next one, or pay. */
export class GroupAttendConfirm extends UIComponent {
  declare rect: UIComponent
  declare lbl_cdTime: Label
  declare lbl_ingot: Label
  declare btn_yes: Button
  declare btn_no: Button

  static async show(sect: number): Promise<GroupAttendConfirm> {
    return UIOpen.openBox(new GroupAttendConfirm(sect, await loadGroupTimeInfo()))
  }

  constructor(
    private readonly sect: number,
    private readonly wait: Wait,
  ) {
    super()
    this.skinName = 'PanelSkipTimeSkin'
  }

  override onReady(): void {
    this.currentState = 'menpai'
    const { wait } = this
    // Works the price out again as the countdown runs, so it falls with each full hour. With 3601
    // seconds left at 20 an hour it is 2 * 20 = 40; two seconds later it is 20.
    const step = () => {
      this.lbl_ingot.text = formatBigNumber(priceOf(wait))
    }
    this.disposeArr.push(new Countdown({ component: this.lbl_cdTime, endTime: wait.ts, step }))
    for (const exit of [this.rect, this.btn_no]) this.tap(exit, () => UI.remove(this))
    this.tap(this.btn_yes, () => this.join())
  }

  private readonly join = singly(async () => {
    // The box may have stood open for long, so the price is taken from a new answer and not from
    // the wait it opened with.
    const wait = await loadGroupTimeInfo()
    if (!PropModel.hasEnoughGc(priceOf(wait), true)) return
    UI.remove(this)
    closeTalk()
    // Once the time is over there is nothing to buy off, and only the joining itself is sent.
    if (!isOver(wait.ts)) await paidRequest('gp.p')
    if (isReply(await paidRequest('gp.a', { gId: this.sect }))) tellJoined()
  })
}
