import type { EaseFunction } from '../time/tween'
import type { Group } from './group'
import { SkinComponent } from './skinComponent'

export type ScrollPolicy = 'auto' | 'on' | 'off'

/** One axis of a finger scroll: drag, throw, bounce. Subclasses and instances may replace each piece. */
export declare class TouchScroll {
  constructor(update: (position: number) => void, end: () => void)
  bounces: boolean
  /** Factor of the way beyond the edges; and how far at most, NaN for no limit. */
  bounceRate: number
  bounceLimit: number
  ease: EaseFunction
  readonly isPlaying: boolean
  start(touchPosition: number): void
  move(touchPosition: number, maxScroll: number, scroll: number): void
  finish(scroll: number, maxScroll: number): void
  /** Replaceable: where a throw goes and how long it takes. */
  throwTo(target: number, ms: number): void
  stop(): void
  dispose(): void
}

/**
 * The viewport is a child of the scroller. Events CHANGE at every position change, CHANGE_START, CHANGE_END; property
 * changes "scrollH", "scrollV", "contentWidth", "contentHeight" on the viewport. The finger is taken over after 5 px
 * in a direction that can scroll; an inner scroller goes before an outer one.
 */
export declare class Scroller extends SkinComponent {
  viewport: Group | null
  scrollPolicyH: ScrollPolicy
  scrollPolicyV: ScrollPolicy
  bounces: boolean
  throwSpeed: number
  readonly touchScroll: { h: TouchScroll; v: TouchScroll }
  stopAnimation(): void
  /** Class used by scrollers made from now on. */
  static touchScrollClass: typeof TouchScroll
}
