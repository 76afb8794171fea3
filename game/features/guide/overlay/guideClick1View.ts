import type { DisplayObject } from '../../../../engine/display/displayObject'
import { cancelTouch, TouchEvent } from '../../../../engine/display/touch'
import { callLater } from '../../../../engine/time/frame'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { getConfig } from '../../../../framework/data/tables'
import { display } from '../../../../framework/runtime/display'
import { pull, put } from '../../../../framework/runtime/events'
import { setInterval } from '../../../../framework/runtime/timers'
import { UI } from '../../../../framework/ui/ui'
import { ComponentType, UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getSessionValue } from '../../../core/session/sessionValues'
import { registerGlobal } from '../../../core/util/registerGlobal'
import { isVisibleOnStage } from '../../../core/view/layout'
import { GotoFingerView } from '../../../ui/gotoPointer/gotoFingerView'
import { Target } from '../../../ui/gotoPointer/gotoPointer'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { lockTouch } from '../../../ui/views/touchLock'
import { placeBubble } from './bubblePlace'
import { DimLayer } from './dimLayer'
import { isOnScreen, type Place, placeIn } from './targetPlace'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** The player has left a weak guide. */
    guide_force_close: true
  }
}

interface GuideClickOptions {
  /** Of the darkness around the control. */
  opacity: number
  /** Nothing else can be touched; else another touch ends the guide. */
  force: boolean
  /** Who speaks. */
  role?: number
  /** Shows an area, and any touch goes on. */
  isRectMask?: boolean
}

const lookMs = 50
/** For how long touches wait for a control that doesn't show: the player may know another way to it. */
const patienceMs = 3000

/** Points at a control, wherever it is, and keeps all touches away from everything else while it shows. */
export class GuideClick1View extends UIComponent {
  declare container: Group
  declare img_square: Image
  declare dialog: Group
  declare diarole: CommonRoleComp
  declare diaDesc: Label

  /** Whether it lies above all boxes, and is none itself. */
  isNormal = true
  private readonly dim: DimLayer
  private readonly finger = new GotoFingerView()
  private unlock: (() => void) | null = lockTouch()
  targetName = ''
  private talk = ''
  private target: Target | null = null
  private drawn: Place | null = null
  private missing = 0
  private looked: (() => unknown) | null = null
  /** Whose guide this is: another one may lead while this has nothing to show. */
  leader: { readonly mayLead: boolean; resume(): void; rest(): void } | null = null
  private touched: (() => unknown) | null = null

  constructor(private readonly options: GuideClickOptions) {
    super()
    this.dim = new DimLayer(options.opacity)
    this.name = 'GuideClickView'
    this.skinName = 'GuideTalk1Skin'
    this.touchEnabled = this.touchChildren = false
  }

  override onReady(): void {
    this.free()
    this.container.addChild(this.dim)
    display.stage.addChild(this.finger)
    this.diarole.setRoleData({ ...getConfig('npc_json', this.options.role ?? 34), noAni: true }, 'half')
    this.hide()
    const { stage } = display
    for (const type of [TouchEvent.BEGIN, TouchEvent.MOVE, TouchEvent.END, TouchEvent.TAP]) {
      stage.addEventListener(type, this.onTouch, this, true, 10_000)
      this.disposeArr.push({ dispose: () => stage.removeEventListener(type, this.onTouch, this, true) })
    }
    setInterval(this.look, this, lookMs, this.disposeArr)
  }

  override onExit(): void {
    this.free()
    this.hide()
    display.removeFromParent(this.finger)
    this.container?.removeChildren()
  }

  show(target: string, talk: string): void {
    this.targetName = target
    this.talk = talk
  }

  /** Called at each look, unless the player searches by himself. */
  onLayout(looked: () => unknown, context?: unknown): void {
    this.looked = () => looked.call(context)
  }

  /** Called at the first touch where an area is shown, and at a tap on the control of a weak guide. */
  setCallBack(touched: () => unknown, context?: unknown): void {
    this.touched = () => touched.call(context)
  }

  static isVisible(object: DisplayObject): boolean {
    return !!isVisibleOnStage(object)
  }

  private free(): void {
    this.unlock?.()
    this.unlock = null
  }

  private get isShown(): boolean {
    return !!this.target && !this.missing
  }

  private get isGivenUp(): boolean {
    return this.missing * lookMs >= patienceMs
  }

  /** Whoever is asked for a control may move his map to it: not while a quest or another guide leads elsewhere. */
  private get isLedByOthers(): boolean {
    return pull('isGGoto', false) || this.leader?.mayLead === false
  }

  private look(): void {
    const control = this.isLedByOthers ? null : UI.getComponent<DisplayObject>(this.targetName)
    if (control?.stage && GuideClick1View.isVisible(control) && isOnScreen(control)) {
      this.leader?.resume()
      this.missing = 0
      this.aim(control)
      this.place(control)
    } else {
      this.missing++
      if (this.isGivenUp) this.giveUp()
    }
    if (!this.isGivenUp) this.looked?.()
  }

  private aim(control: DisplayObject): void {
    if (this.target?.control === control) return
    this.target?.release()
    this.target = new Target(control, () => this.hide())
  }

  private giveUp(): void {
    this.hide()
    this.leader?.rest()
  }

  private hide(): void {
    this.target?.release()
    this.target = null
    this.drawn = null
    this.visible = this.finger.visible = false
  }

  private place(control: DisplayObject): void {
    const { force, isRectMask = false } = this.options
    const { targetName, talk, dialog, img_square: frame } = this
    const place = placeIn(this, control, targetName)
    const { x, y } = this.toGlobal(place.x + place.width / 2, place.y + place.height / 2)
    Object.assign(this.finger, { x, y, scaleX: this.scaleX, scaleY: this.scaleX, visible: !isRectMask })
    this.visible = true
    this.dim.visible = force
    if (!this.isDrawn(place)) {
      this.drawn = place
      if (force) this.dim.cut(this, place, isRectMask)
      frame.visible = isRectMask
      Object.assign(frame, place)
    }
    dialog.visible = !!talk
    this.diaDesc.text = talk
    if (talk) Object.assign(dialog, placeBubble(targetName, place, this, dialog))
  }

  /** Drawing costs as much as the whole screen. */
  private isDrawn({ x, y, width, height }: Place): boolean {
    const { drawn } = this
    if (!drawn) return false
    // It slides in from the side.
    const isBeside =
      this.targetName === 'guide_btn_back_fight' || middle(drawn.x, drawn.width) === middle(x, width)
    return isBeside && middle(drawn.y, drawn.height) === middle(y, height)
  }

  private onTouch(event: TouchEvent): void {
    const object = event.target as DisplayObject
    if (getSessionValue('TopConfirm') === 1 || this.isGivenUp) return
    const { force, isRectMask } = this.options
    if (isRectMask && this.isShown) {
      event.stopImmediatePropagation()
      if (event.type === TouchEvent.END) this.end(this.touched)
      return
    }
    if (this.isFree(object)) return
    const isTarget = this.isShown && object === this.target?.control
    // Lists must not be dragged from under the finger.
    if (isTarget && event.type !== TouchEvent.MOVE) {
      // Many controls tell of their taps by themselves: where one does not, nobody is held by it.
      if (!force && event.type === TouchEvent.TAP) callLater(() => this.touched?.())
      return
    }
    event.stopImmediatePropagation()
    if (isTarget || force || !this.isShown || event.type !== TouchEvent.END) return
    console.log('弱引导结束')
    this.end(() => put('guide_force_close'))
  }

  /** What is taken away with this view must not be tapped by the same touch. */
  private end(tell: (() => unknown) | null): void {
    cancelTouch()
    this.touched = null
    tell?.()
  }

  /** Dialogs, and boxes over the control: nobody could get to it otherwise. */
  private isFree(object: DisplayObject): boolean {
    if (UI.isTopBoxChild(object) || !viewOf(object)) return true
    const boxes = UI.getUIComponentAll<UIComponent>(ComponentType.Box)
    const levelOf = (part?: DisplayObject) => boxes.findIndex((box) => !!part && part.isInside(box))
    const level = levelOf(object)
    return level >= 0 && (!this.isNormal || level > levelOf(this.target?.control))
  }
}

const middle = (start: number, length: number) => Math.round(start + length / 2)

/** Nothing where a platform's own dialog or a lock lies over the game. */
function viewOf(object: DisplayObject): DisplayObject | null {
  for (let each: DisplayObject | null = object; each; each = each.parent)
    if (each instanceof UIComponent && each.componentType) return each
  return null
}

registerGlobal('GuideClick1View', GuideClick1View)
