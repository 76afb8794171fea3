/**
 * Somebody in a view: a `CommonRoleComp` from head to foot, a `HeadItemComp` as a head. Both take players and others.
 */

import type { Label } from '../../../engine/text/label'
import type { ProgressBar } from '../../../engine/ui/controls/progressBar'
import type { Image } from '../../../engine/ui/image'
import type { UIElement } from '../../../engine/ui/uiElement'
import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import { Component } from '../../../framework/ui/component'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { Countdown } from '../../core/time/countdown'
import { isOver } from '../../core/time/gameDay'
import { disposeNull } from '../../core/view/delays'
import { asFlag } from '../widgets/delayComponent'
import { floatBob } from '../widgets/tweenEffects'
import { npcAnimation, type PictureKind, type RoleFigureData, setRoleFigure } from './roleFigure'
import { type Bubble, Talk, type TalkOptions } from './talkBubble'

const WIDEST_WORDS = 384

/** Somebody as a part of a view: a player or anybody else, who may also speak, be healed or lie dead. */
export class CommonRoleComp extends Component {
  declare cop_left?: Bubble
  declare cop_right?: Bubble
  declare tip1?: RedPointView
  declare progress_1?: ProgressBar & { lbl_info?: Label; computingicon?: Image }
  declare grp_dead?: UIElement
  declare lbl_time?: Label

  /** The place in whose way the figure stands: see `placeFigure`. */
  adjust?: string
  private record: RoleFigureData | null = null
  private kind: PictureKind = 'full'
  private clock: Disposable | null = null
  private widest = WIDEST_WORDS
  private looksLeft = true
  private readonly talk = new Talk(
    this,
    () => (this.looksLeft ? this.cop_left : this.cop_right),
    () => this.widest,
  )

  /** The badge's rule. */
  set funName(name: string) {
    if (this.tip1) this.tip1.funName = name
  }
  set talkWidth(width: number | string) {
    this.widest = Number(width) || WIDEST_WORDS
  }
  set talkLeft(value: boolean | string) {
    this.looksLeft = asFlag(value)
  }

  override onReady(): void {
    // Who looks to the left of the screen is seen from there: the words stand at the other side, and point back at the speaker.
    if (this.cop_left) this.cop_left.currentState = 'right'
    if (this.cop_right) this.cop_right.currentState = 'left'
    if (this.progress_1) this.showTreatment(this.progress_1)
    this.refresh()
    this.on('SceneTalkForbidden', this.endTalk, this)
    if (this.tip1) this.disposeArr.push(floatBob(this.tip1, { offsetY: -20, duration: 1000 }))
  }

  override onExit(): void {
    this.clock = disposeNull(this.clock)
    this.endTalk()
  }

  /** What is not told stays as it was. */
  setRoleData(data: RoleFigureData, kind: PictureKind = 'full'): void {
    this.record = { ...this.record, ...data, ...(data.group && { groupId: data.group }) }
    this.kind = kind
    this.refresh()
  }

  getRoleData(): RoleFigureData | null {
    return this.record
  }

  clearRoleData(): void {
    this.record = null
  }

  refresh(): void {
    const { record } = this
    if (!record || !this.isEnter || !this.isSetSkin) return
    setRoleFigure(this, record, this.kind, this.adjust)
    if (this.progress_1) this.progress_1.scaleX = this.progress_1.scaleY = 1 / this.scaleX
    this.clock = disposeNull(this.clock)
    if (this.grp_dead) this.showDeath(this.grp_dead, record.nextTime ?? 0)
  }

  pause(): void {
    if (!this.record?.disable) npcAnimation(this)?.gotoAndStop('1', 1)
  }

  resume(): void {
    if (!this.record?.disable) npcAnimation(this)?.play('1', 0)
  }

  talkMotion(
    words?: string | readonly string[] | null,
    loop = true,
    every?: number,
    shown?: number,
    parent?: TalkOptions['parent'],
  ): void {
    this.talk.say(words, { loop, every, shown, parent })
  }

  endTalk(): void {
    this.talk.dispose()
  }

  private showTreatment(bar: NonNullable<CommonRoleComp['progress_1']>): void {
    bar.labelFunction = (value, most) => `${Number(((100 * value) / most).toFixed(2))}%`
    if (bar.lbl_info) bar.lbl_info.text = tr('main@treating')
    if (bar.computingicon) bar.computingicon.source = 'icon_guide_interactive_2_png'
  }

  private showDeath(mark: UIElement, nextTime: number): void {
    mark.visible = !isOver(nextTime)
    if (!mark.visible) return
    const complete = () => {
      mark.visible = false
    }
    this.clock = new Countdown({ component: this.lbl_time, endTime: nextTime, complete })
  }
}
