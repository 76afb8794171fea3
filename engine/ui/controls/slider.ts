/*
 * Turns a finger's place on a track into a value, and the value back into the place of thumb and
 * highlight. Drags and taps both end in drawTo, which sets the value and raises CHANGE;
 * updateDisplayList then goes the other way, from value to pixels. Both directions share
 * wayOfThumb, so a change to the one formula needs the same change in the other. The slide after a
 * tap is a tween, which has to be stopped when a finger takes the thumb or the control leaves the
 * stage.
 */
import type { DisplayObject } from '../../display/displayObject'
import { TouchEvent } from '../../display/touch'
import { Event } from '../../events/event'
import { Ease, removeTweens, tween } from '../../time/tween'
import { type TouchFollower, touchContest } from '../touchContest'
import type { UIElement } from '../uiElement'
import { RangeControl } from './range'

/** CHANGE while the thumb is drawn by a finger; a property change of "value" always. */
export abstract class SliderBase extends RangeControl implements TouchFollower {
  trackHighlight: DisplayObject | null = null
  /** How long the thumb runs over the whole track after a tap on it. */
  slideDuration = 300
  /**
   * Picks the axis for every measurement, and also the direction: upright, shares are turned over.
   */
  protected abstract readonly horizontal: boolean
  /** From the finger to the thumb's start. */
  private _grip = 0
  /**
   * The tween runs on this object, not on the control, so that drawTo can compare and raise CHANGE
   * at each step.
   */
  private readonly _slide = { value: 0 }

  // The finger

  private thumbPressed(event: TouchEvent): void {
    if (!this.stage || !this.thumb) return
    // A slide still running would pull the thumb away from the finger.
    removeTweens(this._slide)
    this._grip = this.along(event.stageX, event.stageY) - this.thumbStart()
    touchContest.enter(this, event, this.stage)
    touchContest.claim(this)
  }

  private trackTapped(event: TouchEvent): void {
    // A tap on the thumb itself must not move it.
    if (this.thumb && (event.target as DisplayObject).isInside(this.thumb)) return
    const thumbSize = this.sizeOf(this.thumb)
    // Half a thumb is taken off because valueAt expects the thumb's start; its middle thus lands
    // under the finger.
    const target = this.valueAt(this.along(event.stageX, event.stageY) - thumbSize / 2)
    // Time grows with distance: from 20 to 70 in a range of 0 to 100 is half the way, so 150 of
    // 300. An empty range divides by 1 instead of 0.
    const share = Math.abs(target - this.value) / (this.maximum - this.minimum || 1)
    this._slide.value = this.value
    removeTweens(this._slide)
    tween(this._slide, { ctx: this, onChange: () => this.drawTo(this._slide.value) }).to(
      { value: target },
      this.slideDuration * share,
      Ease.sineOut,
    )
  }

  canFollow(): boolean {
    return true
  }
  takeOver(): void {}
  follow(x: number, y: number): void {
    this.drawTo(this.valueAt(this.along(x, y) - this._grip))
  }
  letGo(): void {}

  /**
   * The value is read back after setting, so a step that leaves it as it was raises nothing.
   */
  private drawTo(value: number): void {
    const old = this.value
    this.value = value
    if (this.value !== old) this.dispatch(Event.CHANGE)
  }

  // The track

  private along(stageX: number, stageY: number): number {
    const point = this.toLocal(stageX, stageY)
    return this.horizontal ? point.x : point.y
  }

  private thumbStart(): number {
    const { thumb, horizontal } = this
    if (!thumb) return 0
    return horizontal ? thumb.x - thumb.anchorOffsetX : thumb.y - thumb.anchorOffsetY
  }

  private sizeOf(part: DisplayObject | null): number {
    return part ? (this.horizontal ? part.width : part.height) : 0
  }

  /** First place of the thumb and the way it has, in own pixels. */
  private wayOfThumb(): { start: number; length: number } {
    // Without a track the control itself is the way, starting at 0 in its own pixels.
    const track = this.track ?? this
    const start = track === this ? 0 : this.horizontal ? track.x : track.y
    return { start, length: Math.max(0, this.sizeOf(track) - this.sizeOf(this.thumb)) }
  }

  /**
   * With a track of 200 at 0 and a thumb of 20, the way is 180: position 90 gives share 0.5, or 50
   * between 0 and 100. Places beyond the ends are clamped. With no way to go, the share is 0,
   * which upright means the maximum.
   */
  private valueAt(position: number): number {
    const { start, length } = this.wayOfThumb()
    const share = length ? Math.max(0, Math.min(1, (position - start) / length)) : 0
    const { minimum, maximum } = this
    return this.nearestValid(minimum + (this.horizontal ? share : 1 - share) * (maximum - minimum))
  }

  protected override updateDisplayList(width: number, height: number): void {
    super.updateDisplayList(width, height)
    const thumb = this.thumb as UIElement | null
    const { minimum, maximum, horizontal } = this
    const { start, length } = this.wayOfThumb()
    const share = maximum > minimum ? (this.value - minimum) / (maximum - minimum) : 0
    // Upright, the highest value is at the top.
    const place = start + (horizontal ? share : 1 - share) * length
    if (thumb) {
      const bounds = thumb.getLayoutBounds()
      if (horizontal) thumb.setLayoutBoundsPosition(Math.round(place), bounds.y)
      else thumb.setLayoutBoundsPosition(bounds.x, Math.round(place))
    }
    this.placeHighlight(place + this.sizeOf(thumb) / 2)
  }

  /** From its end of the track, where the skin has it, to the thumb. */
  private placeHighlight(middle: number): void {
    const highlight = this.trackHighlight as UIElement | null
    if (!highlight) return
    const { x, y, height } = highlight.getLayoutBounds()
    if (this.horizontal) highlight.setLayoutSize(Math.max(0, middle - x), Number.NaN)
    else {
      // The lower edge stays: with y 20, height 80 and middle 40, the height becomes 60 and y 40.
      // Both come from the bounds read before resizing.
      highlight.setLayoutSize(Number.NaN, Math.max(0, y + height - middle))
      highlight.setLayoutBoundsPosition(x, middle)
    }
  }

  protected override onPart(name: string, instance: DisplayObject): void {
    super.onPart(name, instance)
    if (name === 'thumb') instance.addEventListener(TouchEvent.BEGIN, this.thumbPressed, this)
    else if (name === 'trackHighlight') instance.touchEnabled = false
    this.invalidateDisplayList()
  }

  protected override onPartGone(name: string, instance: DisplayObject): void {
    if (name === 'thumb') instance.removeEventListener(TouchEvent.BEGIN, this.thumbPressed, this)
    super.onPartGone(name, instance)
  }

  protected override onAddToStage(): void {
    super.onAddToStage()
    this.addEventListener(TouchEvent.TAP, this.trackTapped, this)
  }

  protected override onRemoveFromStage(): void {
    this.removeEventListener(TouchEvent.TAP, this.trackTapped, this)
    touchContest.leave(this)
    // Otherwise the slide would go on changing the value off the stage.
    removeTweens(this._slide)
    super.onRemoveFromStage()
  }
}

export class HSlider extends SliderBase {
  protected readonly horizontal = true
  protected override get defaultSkinKey(): string {
    return 'HSlider'
  }
}

export class VSlider extends SliderBase {
  protected readonly horizontal = false
  protected override get defaultSkinKey(): string {
    return 'VSlider'
  }
}
