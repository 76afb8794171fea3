import { DisplayContainer } from '../../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { Shape } from '../../../../engine/display/shape'
import { display } from '../../../../framework/runtime/display'
import type { Place } from './targetPlace'

const holeRadius = 70

/** Darkness with a hole, kept as one picture: drawing it anew costs as much as the whole screen. */
export class DimLayer extends DisplayContainer {
  private readonly dark = this.addChild(new Shape())
  private readonly hole = this.addChild(new Shape())

  constructor(private readonly opacity: number) {
    super()
    this.hole.blendMode = 'erase'
    this.cached = true
  }

  /** Reaches over the whole stage, whatever part of it the view has. */
  cut(view: DisplayObject, { x, y, width, height }: Place, isRect: boolean): void {
    const start = view.toLocal(0, 0)
    const end = view.toLocal(display.stageW, display.stageH)
    this.dark
      .clear()
      .rect(start.x, start.y, end.x - start.x, end.y - start.y)
      .fill(0, this.opacity)
    this.hole.clear()
    if (isRect) this.hole.rect(x, y, width, height)
    else this.hole.circle(x + width / 2, y + height / 2, holeRadius)
    this.hole.fill(0)
  }
}
