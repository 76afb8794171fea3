import { removeTweens } from '../../../engine/time/tween'
import { Component } from '../../../framework/ui/component'

/** What can stand in an `AnimatedRowList`. */
export interface SortedRow {
  readonly cId: number
  readonly sort: number
}

/** A row of an `AnimatedRowList`. It is used again for whatever comes into view next. */
export abstract class ListRow<R extends SortedRow = SortedRow> extends Component {
  cId = 0
  /** As it was when the row was bound: by it the list finds what has moved. */
  sort = 0
  protected row: R | null = null

  /** Called whenever something may have changed, several times a second during a fight. */
  protected abstract show(row: R): void

  bind(row: R): void {
    this.row = row
    this.cId = row.cId
    this.sort = row.sort
    if (this.isSetSkin) this.show(row)
  }

  override onReady(): void {
    if (this.row) this.show(this.row)
  }

  /** Ends whatever moves it. */
  rest(): void {
    removeTweens(this)
    this.scaleX = this.scaleY = this.alpha = 1
    this.touchChildren = true
  }
}
