import { tween } from '../../engine/time/tween'
import { FastComp, FastCompBase, type ItemTouch } from './fastComp'

/** What items ask of their list when they take another size. */
interface Relayout {
  clearItemPos?(index?: number): void
}

/** The items of fast lists. */
export class FastItem extends FastCompBase {
  /** Stands in for items that have not appeared: it takes their room and is never seen. */
  isVirtual = false
  /** How it comes into view when it is made; none unless a subclass sets one. */
  protected appearFunction: (() => void) | null = null
  /** Its size for the layout while it grows. */
  private _fixedSize: { width: number; height: number } | null = null

  override get visible(): boolean {
    return super.visible
  }
  override set visible(value: boolean) {
    super.visible = value && !this.isVirtual
  }

  override get width(): number {
    return this._fixedSize ? this._fixedSize.width : super.width
  }
  override set width(value: number) {
    if (value === super.width) return
    super.width = value
    this.sizeChanged()
  }
  override get height(): number {
    return this._fixedSize ? this._fixedSize.height : super.height
  }
  override set height(value: number) {
    if (value === super.height) return
    super.height = value
    this.sizeChanged()
  }

  override onTouch(kind: ItemTouch, x: number, y: number): void {
    for (const element of (this.getSkin()?.elements ?? []) as unknown[])
      if (element instanceof FastComp && contains(element, x, y, element.scaleX, element.scaleY))
        element.onTouch(kind, x, y)
    super.onTouch(kind, x, y)
  }

  playEffect(): void {
    this.appearFunction?.()
  }

  /** Grows to its size, while its neighbours already leave it its room. */
  defaultAppearFunction(): void {
    if (this._fixedSize) return
    const { width, height, scaleX, scaleY } = this
    this._fixedSize = { width, height }
    this.scaleX *= 0.2
    this.scaleY *= 0.2
    tween(this)
      .to({ scaleX, scaleY }, 200)
      .call(() => {
        this._fixedSize = null
      })
  }

  private sizeChanged(): void {
    if (this.itemIndex >= 0) (this.parent as Relayout | null)?.clearItemPos?.(this.itemIndex)
  }
}

/** Edges included. */
export function contains(
  box: { x: number; y: number; width: number; height: number },
  x: number,
  y: number,
  scaleX: number,
  scaleY: number,
): boolean {
  return box.x <= x && x <= box.x + box.width * scaleX && box.y <= y && y <= box.y + box.height * scaleY
}
