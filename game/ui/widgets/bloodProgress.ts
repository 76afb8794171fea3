import { now } from '../../../engine/time/clock'
import { addTick, removeTick } from '../../../engine/time/frame'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'
import { Component } from '../../../framework/ui/component'
import type { Label } from '../../../framework/ui/widgets/labels'
import { Countdown } from '../../core/time/countdown'
import { isOver } from '../../core/time/gameDay'
import { disposeNull } from '../../core/view/delays'
import { setShownInLayout } from '../../core/view/layout'
import { HpLines } from './hpLines'
import type { NumberComp } from './numberComp'

/** So long the last value is seen before the owner hears of it. */
const restMs = 500

/** The health of somebody who has more of it than one line can show. */
export class BloodProgress extends Component {
  declare grp_thumb: Group
  declare thumb_1: Image
  declare thumb_2?: Image
  declare thumb_3?: Image
  declare thumb_4?: Image
  /** What was just lost. */
  declare thumb_sp: Image
  declare comp_percent: NumberComp
  declare comp_times: NumberComp
  declare grp_countdown?: Group
  declare lbl_countdown?: Label

  bloodline = 4
  onAniComplete: ((value: number) => void) | null = null
  maximum = 100
  private _value = 100
  private lines = new HpLines()
  private thumbs: Image[] = []
  private fullWidth = 0
  private last = 0
  /** The uppermost whole line that is drawn. */
  private drawn = -1
  private _isChanging = false
  private rest: Disposable | null = null
  private lockEnd = 0
  private lock: Disposable | null = null

  get isChanging(): boolean {
    return this._isChanging
  }

  get value(): number {
    return this._value
  }

  set value(value: number) {
    this._value = value
    this.refresh()
  }

  /** The next value shows at once: it is somebody else's. */
  reset(): void {
    this.lines = new HpLines()
    this.drawn = -1
    this.rest = disposeNull(this.rest)
    this.stop()
  }

  override onReady(): void {
    const { thumb_1, thumb_2, thumb_3, thumb_4, comp_percent, comp_times } = this
    this.thumbs = [thumb_1, thumb_2, thumb_3, thumb_4].filter((thumb) => !!thumb)
    this.fullWidth = thumb_1.width
    comp_percent.numberFun = (digit) => `num_main_fight_front_${digit}_png`
    comp_times.numberFun = (digit) => `num_main_fight_back_${digit}_png`
    this.refresh()
  }

  override onExit(): void {
    this.stop()
    this.rest = disposeNull(this.rest)
    this.showHideLockInfo(0)
    super.onExit()
  }

  private refresh(): void {
    if (!this.thumbs.length) return
    this.lines.set(this._value, this.maximum, this.bloodline, this.fullWidth)
    this.rest = disposeNull(this.rest)
    this.last = now()
    this._isChanging = true
    addTick(this.frame, this)
    this.frame()
  }

  private stop(): void {
    this._isChanging = false
    removeTick(this.frame, this)
  }

  private frame(): void {
    const time = now()
    const isDone = this.lines.pass(time - this.last)
    this.last = time
    this.draw()
    if (!isDone) return
    this.stop()
    this.rest = setTimeout(() => this.onAniComplete?.(this.value), null, restMs)
  }

  private draw(): void {
    const { thumbs, thumb_sp, fullWidth, lines } = this
    const { whole, part, lost, count } = lines.shown
    if (whole !== this.drawn) this.pile(whole)
    thumbs[whole % thumbs.length]!.width = part * fullWidth
    // Hidden and shown with every blow, it would have the whole screen arranged anew.
    thumb_sp.width = lost > part ? lost * fullWidth : 0
    this.comp_percent.value = lines.percent
    this.comp_times.value = count
  }

  /** The last whole line lies lowest, over it what was lost, and on top what is left of the next line. */
  private pile(whole: number): void {
    const { thumbs, thumb_sp, grp_thumb } = this
    this.drawn = whole
    const below = whole > 0 ? [thumbs[(whole - 1) % thumbs.length]!] : []
    const shown = [...below, thumb_sp, thumbs[whole % thumbs.length]!]
    for (const thumb of thumbs) thumb.visible = shown.includes(thumb)
    for (const thumb of shown) grp_thumb.addChild(thumb)
    for (const thumb of below) thumb.width = this.fullWidth
  }

  /** For how long still somebody is hunted; server seconds. */
  showHideLockInfo(end = 0): void {
    if (end === this.lockEnd) return
    this.lockEnd = end
    this.lock = disposeNull(this.lock)
    const { grp_countdown: group, lbl_countdown: component } = this
    if (!group) return
    const isShown = !isOver(end)
    setShownInLayout(group, isShown)
    if (!isShown) return
    const complete = () => setShownInLayout(group, false)
    this.lock = new Countdown({ component, endTime: end, trKey: (t) => tr('main@chase5', { t }), complete })
  }
}
