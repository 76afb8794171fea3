/*
 * Passes chained path calls to one DrawingNode, which also supplies the size, the bounds and the
 * hit test. Path calls just extend the outline; fill, stroke and clear also mark the size as out
 * of date, so it is measured anew after them.
 */
import { DrawingNode, type Node } from '../render/node'
import { UIElement } from '../ui/uiElement'
import type { Rect } from './geometry'

const radians = Math.PI / 180

/** Drawn lines and areas. Its size is that of the drawing, which need not begin at 0,0. */
export class Shape extends UIElement {
  protected override createNode(): Node {
    return new DrawingNode()
  }

  private get drawing(): DrawingNode {
    return this.node as DrawingNode
  }

  clear(): this {
    this.drawing.clear()
    return this.drawn()
  }

  rect(x: number, y: number, width: number, height: number): this {
    this.drawing.rect(x, y, width, height)
    return this
  }

  roundRect(x: number, y: number, width: number, height: number, radius: number): this {
    this.drawing.roundRect(x, y, width, height, radius)
    return this
  }

  circle(x: number, y: number, radius: number): this {
    this.drawing.circle(x, y, radius)
    return this
  }

  /** Pie slice, degrees clockwise from the x axis. */
  sector(x: number, y: number, radius: number, from: number, to: number): this {
    // A sweep of 360 degrees or more, such as -90 to 270, becomes a circle, without the edges a
    // slice has between centre and rim.
    if (Math.abs(to - from) >= 360) return this.circle(x, y, radius)
    this.drawing
      .moveTo(x, y)
      .arc(x, y, radius, from * radians, to * radians, to < from)
      .closePath()
    return this
  }

  moveTo(x: number, y: number): this {
    this.drawing.moveTo(x, y)
    return this
  }

  lineTo(x: number, y: number): this {
    this.drawing.lineTo(x, y)
    return this
  }

  /** Fills what was drawn since the last fill or stroke. */
  fill(colour: number, alpha = 1): this {
    this.drawing.fill({ color: colour, alpha })
    return this.drawn()
  }

  stroke(colour: number, width: number, alpha = 1): this {
    this.drawing.stroke({ color: colour, width, alpha })
    return this.drawn()
  }

  protected override measure(): void {
    // Counts from 0,0 to the far edge: a filled rect at x 10, 20 wide, measures 30, and one wholly
    // left of 0 measures 0.
    const { bounds } = this.drawing
    this.setMeasuredSize(Math.max(0, bounds.maxX), Math.max(0, bounds.maxY))
  }

  protected override contentBounds(out: Rect): Rect {
    const { minX, minY, maxX, maxY } = this.drawing.bounds
    // Keeps the true origin, unlike measure. The width alone decides: without any, the result is
    // empty whatever the height.
    return maxX > minX ? out.setTo(minX, minY, maxX - minX, maxY - minY) : out.setTo(0, 0, 0, 0)
  }

  protected override hitsOwnArea(x: number, y: number): boolean {
    return this.drawing.containsPoint({ x, y })
  }

  private drawn(): this {
    this.invalidateSize()
    return this
  }
}
