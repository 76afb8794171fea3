import { DisplayContainer } from '../display/displayContainer'
import type { Layout } from './layout'

/** Touches hit its whole area unless `passThrough`. */
export declare class Group extends DisplayContainer {
  layout: Layout | null
  /** Assigned by skins. */
  elementsContent: readonly import('../display/displayObject').DisplayObject[]
  scrollEnabled: boolean
  scrollH: number
  scrollV: number
  readonly contentWidth: number
  readonly contentHeight: number
  setContentSize(width: number, height: number): void
  updateScrollRect(): void
  readonly numElements: number
  getElementAt(index: number): import('../display/displayObject').DisplayObject | null
  /** A list that makes its rows only in view overrides these two. */
  getVirtualElementAt(index: number): import('../display/displayObject').DisplayObject | null
  setVirtualElementIndicesInView(start: number, end: number): void
}

/** Always as large as the stage; the root of full-screen layers. */
export declare class UILayer extends Group {}
