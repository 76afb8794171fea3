import { EventDispatcher } from '../events/eventDispatcher'
import type { DisplayContainer } from './displayContainer'
import type { Filter } from './filters'
import type { Matrix, Point, Rect } from './geometry'
import type { Stage } from './stage'

/**
 * Everything that can stand on the stage. Each property is an ordinary accessor on the prototype, through which game
 * code, tweens and layouts all go, so that one object's setters can be replaced and restored (fighter heads and merged
 * lists live from that). Points and sizes are right at once after a change, without waiting for a frame.
 */
export declare class DisplayObject extends EventDispatcher {
  name: string
  x: number
  y: number
  /** Layout size: the explicit or laid-out one, unscaled. Setting it never scales. */
  width: number
  height: number
  scaleX: number
  scaleY: number
  /** Degrees. */
  rotation: number
  skewX: number
  skewY: number
  alpha: number
  visible: boolean
  /** The transform's origin in own pixels; x and y tell where it sits in the parent. */
  anchorOffsetX: number
  anchorOffsetY: number
  matrix: Matrix
  readonly parent: DisplayContainer | null
  readonly stage: Stage | null
  mask: DisplayObject | Rect | null
  /** Clip window in own pixels. */
  scrollRect: Rect | null
  filters: Filter[] | null
  blendMode: 'normal' | 'add' | 'erase'
  /** Kept as one picture until something inside changes. */
  cached: boolean
  touchEnabled: boolean
  toGlobal(x: number, y: number, out?: Point): Point
  toLocal(x: number, y: number, out?: Point): Point
  /** What it covers, in the coordinates of the given object (its own when none is given). */
  getBounds(relativeTo?: DisplayObject, out?: Rect): Rect
  /** Is the stage point on it: its area, or with `opaque` a pixel that shows. */
  hitTest(stageX: number, stageY: number, opaque?: boolean): boolean
  /** The engine's own steps; events ADDED_TO_STAGE and REMOVED_FROM_STAGE follow. Overriders call super first. */
  protected onAddToStage(): void
  protected onRemoveFromStage(): void
  /**
   * Called by the setters after x, y, scaleX, scaleY, rotation, skewX, skewY, anchorOffsetX, anchorOffsetY, alpha or
   * visible took another value. Empty here; the layout half and bindings follow it.
   */
  protected changed(property: string): void
  /** Visible itself and in every ancestor up to the stage. */
  readonly shown: boolean
}
