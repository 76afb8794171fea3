import { EventDispatcher } from '../events/eventDispatcher'
import type { Group } from './group'

/** Places a group's children. Virtual layouts ask the target only for the elements in view. */
export declare abstract class Layout extends EventDispatcher {
  target: Group | null
  useVirtualLayout: boolean
  abstract measure(): void
  abstract updateDisplayList(width: number, height: number): void
  scrollPositionChanged(): void
  /** Typical element size for what has not been laid out yet. */
  setTypicalSize(width: number, height: number): void
  clearVirtualLayoutCache(): void
  elementAdded(index: number): void
  elementRemoved(index: number): void
}

export declare class BasicLayout extends Layout {
  measure(): void
  updateDisplayList(width: number, height: number): void
}

export declare abstract class LinearLayout extends Layout {
  /** May be negative. */
  gap: number
  /** Sets all four. */
  padding: number
  paddingLeft: number
  paddingRight: number
  paddingTop: number
  paddingBottom: number
  horizontalAlign: 'left' | 'center' | 'right' | 'justify' | 'contentJustify'
  verticalAlign: 'top' | 'middle' | 'bottom' | 'justify' | 'contentJustify'
  measure(): void
  updateDisplayList(width: number, height: number): void
}
export declare class HorizontalLayout extends LinearLayout {}
export declare class VerticalLayout extends LinearLayout {}

export declare class TileLayout extends Layout {
  horizontalGap: number
  verticalGap: number
  columnWidth: number
  rowHeight: number
  requestedColumnCount: number
  requestedRowCount: number
  readonly columnCount: number
  readonly rowCount: number
  orientation: 'rows' | 'columns'
  padding: number
  paddingLeft: number
  paddingRight: number
  paddingTop: number
  paddingBottom: number
  horizontalAlign: 'left' | 'center' | 'right' | 'justify'
  verticalAlign: 'top' | 'middle' | 'bottom' | 'justify'
  columnAlign: 'left' | 'justifyUsingGap' | 'justifyUsingWidth'
  rowAlign: 'top' | 'justifyUsingGap' | 'justifyUsingHeight'
  measure(): void
  updateDisplayList(width: number, height: number): void
}
