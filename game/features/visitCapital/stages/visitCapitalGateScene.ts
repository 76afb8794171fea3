/*
 * Runs the stage with the locked gate, where a key in the visit lets the player start an opening
 * that takes GATE_TIME seconds. The server is asked first; its reply starts the bar and two
 * timers, the last of which leads on. Losing the key, fighting, falling, giving up or leaving the
 * panel stops them through stop. The list of timers doubles as the mark that an opening is
 * running.
 */
import { removeTweens, tween } from '../../../../engine/time/tween'
import type { ProgressBar } from '../../../../engine/ui/controls/progressBar'
import { tr } from '../../../../framework/data/locale'
import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import { setTimeout } from '../../../../framework/runtime/timers'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { HeadPlace } from '../../../battle/fighter'
import type { Tap } from '../../../battle/panel/fightPanel'
import { getItemRow } from '../../../core/items/itemTables'
import { isReply, singly } from '../../../core/net/requests'
import { screens } from '../../../core/session/screens'
import { qualityHtml } from '../../../core/view/format'
import { setHtmlText } from '../../../core/view/richText'
import { GATE_TIME, PalaceDeed } from '../../../shared/events/palace'
import type { FightSnapshot, FightType } from '../../../shared/fight'
import type { FightDelegate } from '../../../world/delegates/fightDelegate'
import { GuardedStage } from './guardedStage'

/** Nothing was seen yet. */
const UNKNOWN = -1
const FULL = 800
/**
 * At eight seconds the bar fills in 8000 ms, and the way unlocks after 7000.
 */
const OPENING_MS = GATE_TIME * 1000
/** The lock gives way a moment before the gate does. */
const UNLOCK_MS = OPENING_MS - 1000

/** A pavilion with a locked gate: one of its guards has the key, until somebody takes it from whoever found it. */
export class VisitCapitalGateScene extends GuardedStage {
  declare lbl_tip: Label
  declare lbl_num: Label
  declare pto_time: ProgressBar

  /**
   * Not empty exactly while the timers run; tryWay and selectTarget go by its length.
   */
  private opening: Disposable[] = []
  private keys = UNKNOWN
  private gem = UNKNOWN
  private readonly open = singly(() => this.beginOpening())

  constructor(type: FightType, data: FightSnapshot, delegate: FightDelegate) {
    super(type, data, delegate, 'VisitCapitalFightScene4Skin')
  }

  override onReady(): void {
    super.onReady()
    this.pto_time.visible = false
    this.pto_time.slideDuration = 0
    this.pto_time.maximum = FULL
  }

  override onExit(): void {
    this.stop()
    super.onExit()
  }

  /** Two of them stand apart before the gate. */
  protected override placeOfGuard(at: number): HeadPlace {
    // The second guard skips to slot 4, so the first row holds only two, moved inwards: x is 75
    // for the first and 4 * 150 - 75 = 525 for the second. The third gets slot 5, which begins the
    // next row at x 0, y 140, and the others follow it.
    const slot = at ? at + 3 : 0
    const shift = slot === 0 ? 75 : slot === 4 ? -75 : 0
    return this.from(this.grp_up, (slot % 5) * 150 + shift, Math.floor(slot / 5) * 140)
  }

  override getPos(slot: number): HeadPlace {
    return this.from(this.grp_down, (slot % 5) * 150, Math.floor(slot / 5) * 150)
  }

  protected followVisit(): void {
    const { boxKey = 0, gemNums = 0 } = this.palace.actData
    this.lbl_num.text = `x${boxKey}`
    setHtmlText(this.lbl_tip, tr('visitCapital@info5', { v: gemNums > 0 ? 1 : 0 }))
    if (!boxKey) this.way.close()
    // Only a change seen by this panel is told. On the first call keys is still UNKNOWN, so
    // someone who arrives with a key hears nothing of it.
    if (this.keys !== UNKNOWN && this.keys !== boxKey) {
      if (boxKey) screens.tellSuccess(tr('visitCapital@tip13'))
      else screens.tooltip(tr('visitCapital@tip14'))
    }
    // gemNums also serves as the item id here, by which name and quality are looked up.
    if (this.gem !== UNKNOWN && gemNums > this.gem) {
      const { name = '', quality = 0 } = getItemRow(gemNums) ?? {}
      screens.tellSuccess(tr('visitCapital@tip20', { name: qualityHtml(tr(name), quality) }))
    }
    // Without a key an opening under way must end, or its timer would still lead the player on.
    if (!boxKey) this.stop()
    // Stored last, as the comparisons above need the former values.
    this.keys = boxKey
    this.gem = gemNums
  }

  protected tryWay(): void {
    if (!this.palace.actData.boxKey) screens.tooltip(tr('visitCapital@tip4'))
    else if (this.opening.length) screens.tooltip(tr('visitCapital@tip10'))
    else this.open()
  }

  private async beginOpening(): Promise<void> {
    // The answer may come after the panel was left, so isEnter is checked again before any timer
    // starts. A refusal leaves everything as it was.
    if (!isReply(await this._delegate.selectTarget(PalaceDeed.openGate, false)) || !this.isEnter) return
    const { pto_time: bar } = this
    bar.visible = true
    bar.value = 0
    tween(bar).to({ value: FULL }, OPENING_MS)
    this.opening = [
      setTimeout(() => this.way.unlock(), null, UNLOCK_MS),
      setTimeout(() => this.pass(), null, OPENING_MS),
    ]
  }

  private pass(): void {
    this.stop()
    this.goOn()
  }

  /**
   * Ends the opening on this side only; telling the server is up to the caller, as selectTarget
   * does. It may be called when nothing is running.
   */
  private stop(): void {
    this.opening = dispose(this.opening)
    removeTweens(this.pto_time)
    this.pto_time.visible = false
  }

  /** Nobody fights and opens a gate at the same time. */
  override async selectTarget(...tap: Tap): Promise<void> {
    const [id, sceneId] = tap
    // A tap on oneself or for another scene doesn't break off the opening. The timers stop before
    // the wait, so the gate can't let him pass meanwhile, and leaveGate is answered before the
    // fight is asked for.
    if (this.opening.length && sceneId === this._delegate.sceneId() && id !== this._myId) {
      this.stop()
      await this._delegate.selectTarget(PalaceDeed.leaveGate, false)
    }
    await super.selectTarget(...tap)
  }

  override myDie(): void {
    super.myDie()
    this.stop()
  }

  protected override giveUp(): void {
    super.giveUp()
    this.stop()
  }
}
