import { UIElement } from '../ui/uiElement'

export declare class Shape extends UIElement {
  clear(): this
  rect(x: number, y: number, width: number, height: number): this
  roundRect(x: number, y: number, width: number, height: number, radius: number): this
  circle(x: number, y: number, radius: number): this
  /** Pie slice, degrees clockwise from the x axis. */
  sector(x: number, y: number, radius: number, from: number, to: number): this
  moveTo(x: number, y: number): this
  lineTo(x: number, y: number): this
  curveTo(cx: number, cy: number, x: number, y: number): this
  /** Fills what was drawn since the last fill or stroke. */
  fill(colour: number, alpha?: number): this
  stroke(colour: number, width: number, alpha?: number): this
}
