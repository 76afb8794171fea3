/*
 * Scrolls one viewport by finger, wheel or code. A touch that begins here is entered in
 * `touchContest`; `takeOver`, `follow` and `letGo` then feed one `TouchScroll` per axis, whose
 * callbacks set the position on the viewport. The viewport's property changes come back to
 * `viewportChanged`, so CHANGE covers positions set by code too. The paths share `_dragging` and
 * `_moving`: CHANGE_END goes out only when no finger drags and neither axis plays.
 */
import type { DisplayObject } from '../display/displayObject'
import { WheelEvent } from '../display/mouse'
import { TouchEvent } from '../display/touch'
import { Event, PropertyEvent } from '../events/event'
import { callLater } from '../time/frame'
import type { ScrollBar } from './controls/scrollBars'
import type { Group } from './group'
import { propertyChanged } from './propertyChange'
import type { Skin } from './skin'
import { SkinComponent } from './skinComponent'
import { type TouchFollower, touchContest } from './touchContest'
import { TouchScroll } from './touchScroll'

export { TouchScroll }

export type ScrollPolicy = 'auto' | 'on' | 'off'

/**
 * The viewport is a child of the scroller. Events CHANGE at every position change, CHANGE_START, CHANGE_END; property
 * changes "scrollH", "scrollV", "contentWidth", "contentHeight" on the viewport and on itself. The finger is taken over
 * after 5 px in a direction that can scroll; an inner scroller goes before an outer one.
 */
export class Scroller extends SkinComponent implements TouchFollower {
  /** Class used by scrollers made from now on. */
  static touchScrollClass: typeof TouchScroll = TouchScroll

  horizontalScrollBar: ScrollBar | null = null
  verticalScrollBar: ScrollBar | null = null
  scrollPolicyH: ScrollPolicy = 'auto'
  scrollPolicyV: ScrollPolicy = 'auto'
  readonly touchScroll: { h: TouchScroll; v: TouchScroll }
  private _view: Group | null = null
  private _dragging = false
  /** Between CHANGE_START and CHANGE_END. */
  private _moving = false
  private _checkPlanned = false

  constructor() {
    super()
    const Kind = Scroller.touchScrollClass
    this.touchScroll = {
      h: new Kind(
        (position) => this.updateScrollH(position),
        () => this.motionEnded(),
      ),
      v: new Kind(
        (position) => this.updateScrollV(position),
        () => this.motionEnded(),
      ),
    }
  }

  protected override get defaultSkinKey(): string {
    return 'Scroller'
  }

  get viewport(): Group | null {
    return this._view
  }
  set viewport(value: Group | null) {
    const old = this._view
    if (value === old) return
    // Runs while `_view` is still the old viewport, which is thereby left within its edges.
    this.stopAnimation()
    if (old) {
      old.removeEventListener(PropertyEvent.PROPERTY_CHANGE, this.viewportChanged, this)
      old.scrollEnabled = old.drawnApart = false
      // `childRemoved` answers by setting `viewport` to null, a nested pass through this setter.
      // `_view` takes the new value only afterwards, so that pass cannot wipe it out.
      if (old.parent === this) this.removeChild(old)
    }
    this._view = value
    if (!value) return
    value.scrollEnabled = true
    // Its content moves as a whole, and cutting it off costs a draw call anyway.
    value.drawnApart = true
    value.addEventListener(PropertyEvent.PROPERTY_CHANGE, this.viewportChanged, this)
    this.addChildAt(value, 0)
    this.linkScrollBars()
  }

  get bounces(): boolean {
    return this.touchScroll.v.bounces
  }
  set bounces(value: boolean) {
    this.touchScroll.h.bounces = this.touchScroll.v.bounces = !!value
  }

  /** Factor of the throwing distance; 0 stops where the finger was lifted. */
  get throwSpeed(): number {
    return this.touchScroll.v.throwSpeed
  }
  set throwSpeed(value: number) {
    this.touchScroll.h.throwSpeed = this.touchScroll.v.throwSpeed = Math.max(0, +value || 0)
  }

  /** A throw or bounce ends where it is, but not beyond an edge. */
  stopAnimation(): void {
    this.touchScroll.h.stop()
    this.touchScroll.v.stop()
    // Before `motionEnded`, so that a correction, say from −40 to 0 in the middle of a bounce,
    // still comes ahead of CHANGE_END.
    this.stayInside()
    this.motionEnded()
  }

  /** Overridable: how the finger's positions reach the viewport. */
  protected updateScrollH(position: number): void {
    if (this._view) this._view.scrollH = position
  }
  protected updateScrollV(position: number): void {
    if (this._view) this._view.scrollV = position
  }

  // The finger

  canFollow(horizontal: boolean): boolean {
    const { _view: view } = this
    if (!view || !this.enabled) return false
    const policy = horizontal ? this.scrollPolicyH : this.scrollPolicyV
    if (policy !== 'auto') return policy === 'on'
    // Content that fits but stands away from 0 can still be followed, so that it can be brought
    // back.
    return horizontal
      ? view.contentWidth > view.width || view.scrollH !== 0
      : view.contentHeight > view.height || view.scrollV !== 0
  }

  takeOver(x: number, y: number, time: number): void {
    this._dragging = true
    this.touchScroll.h.start(x / this.stageScaleX(), time)
    this.touchScroll.v.start(y / this.stageScaleY(), time)
    // A finger that catches a list still in motion continues that motion, without a second
    // CHANGE_START.
    if (this._moving) return
    this._moving = true
    this.dispatch(Event.CHANGE_START)
  }

  follow(x: number, y: number): void {
    const { _view: view, touchScroll } = this
    if (!view) return
    if (this.canFollow(true))
      touchScroll.h.move(x / this.stageScaleX(), view.contentWidth - view.width, view.scrollH)
    if (this.canFollow(false))
      touchScroll.v.move(y / this.stageScaleY(), view.contentHeight - view.height, view.scrollV)
  }

  letGo(): void {
    const { _view: view, touchScroll } = this
    this._dragging = false
    if (!view) return
    if (this.canFollow(true)) touchScroll.h.finish(view.scrollH, view.contentWidth - view.width)
    if (this.canFollow(false)) touchScroll.v.finish(view.scrollV, view.contentHeight - view.height)
    // Does nothing while a throw or bounce started by `finish` is playing; the axis calls it again
    // at its end. `_dragging` has to be false by now, or CHANGE_END would be held back.
    this.motionEnded()
  }

  private pressedHere(event: TouchEvent): void {
    if (!this._view || !this.stage) return
    touchContest.enter(this, event, this.stage)
    if (!this.touchScroll.h.isRunning && !this.touchScroll.v.isRunning) return
    // The finger holds a running list; what it touches there is not meant.
    event.stopImmediatePropagation()
    touchContest.give(this)
  }

  /** At its end it leaves the turn to the scroller around it. */
  private wheelTurned(event: WheelEvent): void {
    const { _view: view } = this
    if (!view || this._dragging) return
    // With content smaller than the view the room is negative, and the outer `max` makes it 0:
    // content of 300 in 400 gives −100, then 0.
    const inside = (position: number, room: number) => Math.max(0, Math.min(position, room))
    const x = this.canFollow(true) ? event.wayX / this.stageScaleX() : 0
    const y = this.canFollow(false) ? event.wayY / this.stageScaleY() : 0
    const scrollH = x ? inside(view.scrollH + x, view.contentWidth - view.width) : view.scrollH
    const scrollV = y ? inside(view.scrollV + y, view.contentHeight - view.height) : view.scrollV
    // Nothing would move, so the event travels on untouched: at 1600 of 1600, a further turn of
    // 100 belongs to an outer scroller.
    if (scrollH === view.scrollH && scrollV === view.scrollV) return
    event.stopPropagation()
    // A throw still running would overwrite the wheel's position in a later frame.
    this.touchScroll.h.stop()
    this.touchScroll.v.stop()
    if (!this._moving) this.dispatch(Event.CHANGE_START)
    this._moving = true
    this.updateScrollH(scrollH)
    this.updateScrollV(scrollV)
    this.motionEnded()
  }

  /** A scroller drawn smaller has to move its content further to stay under the finger. */
  private stageScaleX(): number {
    return scaleOnStage(this, 'scaleX')
  }
  private stageScaleY(): number {
    return scaleOnStage(this, 'scaleY')
  }

  private motionEnded(): void {
    const { h, v } = this.touchScroll
    // Reached from both axes and from the finger, the wheel and `stopAnimation`; while one axis
    // still plays, the end of the other is not reported.
    if (!this._moving || this._dragging || h.isPlaying || v.isPlaying) return
    this._moving = false
    this.dispatch(Event.CHANGE_END)
  }

  // The viewport

  private viewportChanged({ property }: PropertyEvent): void {
    const scrolled = property === 'scrollH' || property === 'scrollV'
    const content = property === 'contentWidth' || property === 'contentHeight'
    if (scrolled) this.dispatch(Event.CHANGE)
    if (content || property === 'width' || property === 'height') this.planCheck()
    if (this.watched && (scrolled || content)) propertyChanged(this, property)
  }

  /** Sizes are final only when the layout of this frame has come to rest. */
  private planCheck(): void {
    // Several sizes may change before the check runs; one check covers them all.
    if (this._checkPlanned) return
    this._checkPlanned = true
    callLater(() => {
      this._checkPlanned = false
      // During a motion a position beyond the edge may be part of a drag or bounce, so it is left
      // alone.
      if (!this._moving) this.stayInside()
    })
  }

  private stayInside(): void {
    const { _view: view } = this
    if (!view) return
    // Also brings the position back when the content shrank: at 1500, with content of 1000 in a
    // view of 400, the vertical counterpart below gives 600.
    view.scrollH = Math.max(0, Math.min(view.scrollH, view.contentWidth - view.width))
    view.scrollV = Math.max(0, Math.min(view.scrollV, view.contentHeight - view.height))
  }

  protected override onSkinSet(skin: Skin): void {
    super.onSkinSet(skin)
    // The skin may have put its parts beneath the viewport; back at 0, it is drawn behind the
    // scroll bars.
    if (this._view) this.setChildIndex(this._view, 0)
    this.linkScrollBars()
  }

  private linkScrollBars(): void {
    if (this.horizontalScrollBar) this.horizontalScrollBar.viewport = this._view
    if (this.verticalScrollBar) this.verticalScrollBar.viewport = this._view
  }

  protected override childRemoved(child: DisplayObject, index: number): void {
    super.childRemoved(child, index)
    // Covers a viewport removed by other code: the setter then takes off its listener and its
    // scrolling flags.
    if (child === this._view) this.viewport = null
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    // In the capture phase, so that the scroller gets the touch before its content and can
    // withhold it while a throw runs.
    this.addEventListener(TouchEvent.BEGIN, this.pressedHere, this, true)
    this.addEventListener(WheelEvent.WHEEL, this.wheelTurned, this)
  }

  protected override onRemoveFromStage(): void {
    this.removeEventListener(TouchEvent.BEGIN, this.pressedHere, this, true)
    this.removeEventListener(WheelEvent.WHEEL, this.wheelTurned, this)
    touchContest.leave(this)
    // Must come before `stopAnimation`, whose `motionEnded` sends no CHANGE_END while a drag is
    // on.
    this._dragging = false
    this.stopAnimation()
    super.onRemoveFromStage()
  }

  /** The viewport fills the scroller; only the rest is laid out. */
  override getElementAt(index: number): DisplayObject | null {
    const element = super.getElementAt(index)
    return element === this._view ? null : element
  }

  protected override measure(): void {
    super.measure()
    const { _view: view } = this
    if (!view) return
    // The viewport is hidden from the layout by `getElementAt`, so its preferred size has to be
    // brought in here; the larger of the two counts on each axis.
    this.setMeasuredSize(
      Math.max(this.measuredWidth, view.preferredWidth),
      Math.max(this.measuredHeight, view.preferredHeight),
    )
  }

  protected override updateDisplayList(width: number, height: number): void {
    super.updateDisplayList(width, height)
    this._view?.setLayoutSize(width, height)
    this._view?.setLayoutBoundsPosition(0, 0)
  }
}

function scaleOnStage(object: DisplayObject, axis: 'scaleX' | 'scaleY'): number {
  let scale = 1
  // Scales multiply up to the root: 0.5 inside a parent of 0.5 gives 0.25, so 10 px of finger move
  // the content by 40.
  for (let each: DisplayObject | null = object; each; each = each.parent) scale *= each[axis]
  // Mirroring must not turn the direction round, and 0 becomes 1 because callers divide by the
  // result.
  return Math.abs(scale) || 1
}
