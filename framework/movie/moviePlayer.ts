import { DisplayContainer } from '../../engine/display/displayContainer'
import type { DisplayObject } from '../../engine/display/displayObject'
import { Event } from '../../engine/events/event'
import type { EventListener } from '../../engine/events/eventDispatcher'
import type { Armature } from '../../engine/movie/armature'
import type { Slot } from '../../engine/movie/slot'
import { removeTweens } from '../../engine/time/tween'
import type { Disposable } from '../runtime/disposable'
import { pool } from '../runtime/pool'
import { MovieEvent } from './movieEvent'

export const POOL_USE_KEY = '__pool_use__'
export const POOL_GROUP_KEY = '__pool_group__'

export interface SlotDisplay {
  name: string
  display: DisplayObject | null
}

const distances = ['left', 'right', 'top', 'bottom', 'horizontalCenter', 'verticalCenter'] as const

/**
 * Plays the animation of one resource name. What is asked of it before the resource is loaded takes effect then. Players
 * of all kinds are used alike; what a kind cannot do does nothing.
 */
export abstract class MoviePlayer extends DisplayContainer {
  _dataPath = ''
  /** The engine's movie, once it is built; its lock freezes it. */
  _mc: { updateLock: boolean } | null = null
  /** Stay on the last frame instead of leaving. */
  atLast = false
  /** Report the ends of passes even when players in general do not. */
  loopEvt = false
  /** Another figure of the file than the one of its own name. */
  armatureName: string | undefined
  /** Rises with every taking: who keeps a pooled player sees by it whether it still is theirs. */
  useNumber = 0
  protected wantedRate: number | undefined;
  [POOL_USE_KEY] = false;
  [POOL_GROUP_KEY] = ''

  init(name: string): void {
    this.useNumber++
    if (this[POOL_USE_KEY]) this.forgetOwner()
    this._dataPath = name
    this.armatureName = undefined
  }

  /** Pictures per second; 24 is the speed that skeletal movies are made for. */
  get frameRate(): number | undefined {
    return this.wantedRate
  }

  set frameRate(value: number | undefined) {
    this.wantedRate = value
    if (this._mc && value !== undefined) this.applyRate(value)
  }

  /** `times` 0 without end. */
  abstract play(animation: string, times?: number): void
  abstract gotoAndStop(animation: string, frame: number, lock?: boolean): void
  abstract gotoAndPlay(animation: string, frame: number, times?: number): void

  getMc(): Armature | null {
    return null
  }

  getSlot(_name: string): Slot | null {
    return null
  }

  setSlots(_list: SlotDisplay[]): void {}

  event(
    type: string,
    listener: EventListener,
    context: unknown = null,
    disposables: Disposable[] | null = null,
  ): Disposable {
    this.addEventListener(type, listener, context)
    const handle = { dispose: () => this.removeEventListener(type, listener, context) }
    if (Array.isArray(disposables)) disposables.push(handle)
    return handle
  }

  /** Ends its use: a pooled player waits for the next one, any other gives up what it holds. */
  dispose(): void {
    this.parent?.removeChild(this)
    if (!this[POOL_USE_KEY]) {
      this.drop()
      return
    }
    this.removeAllListeners()
    removeTweens(this)
    recycle(this)
  }

  protected applyRate(_rate: number): void {}

  /** Gives up the engine's movie. */
  protected drop(): void {}

  protected reportLabel(frameLabel: string): void {
    if (!this.hasEventListener(MovieEvent.FRAME_LABEL)) return
    const event = new MovieEvent(MovieEvent.FRAME_LABEL)
    event.frameLabel = frameLabel
    this.dispatchEvent(event)
  }

  protected reportLoop(): void {
    if (this.hasEventListener(MovieEvent.LOOP_COMPLETE))
      this.dispatchEvent(new MovieEvent(MovieEvent.LOOP_COMPLETE))
  }

  /** Tells the end, then leaves, unless it is to stay or a listener has given it to another owner. */
  protected complete(): void {
    const { useNumber } = this
    const completed = Event.create(MovieEvent, MovieEvent.COMPLETE)
    this.dispatchEvent(completed)
    Event.release(completed)
    if (!this.atLast && useNumber === this.useNumber) this.leave()
  }

  protected leave(): void {
    this.dispose()
  }

  private forgetOwner(): void {
    if (this._mc) this._mc.updateLock = false
    this.atLast = this.loopEvt = false
    this.wantedRate = undefined
    this.x = this.y = this.rotation = this.skewX = this.skewY = this.anchorOffsetX = this.anchorOffsetY = 0
    this.scaleX = this.scaleY = this.alpha = 1
    this.visible = true
    this.mask = this.filters = null
    this.blendMode = 'normal'
    if (this.hasLayoutRules) for (const distance of distances) this[distance] = NaN
  }
}

/** Does nothing for a player that came from no pool. */
export function recycle(player: MoviePlayer): void {
  if (!player[POOL_USE_KEY]) return
  const Kind = player.constructor as new () => MoviePlayer
  pool(Kind, player[POOL_GROUP_KEY]).recycle(player)
}
