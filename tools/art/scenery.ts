/*
 * Two painters with the parameters of a picture kind's draw; both paint nothing.
 */
import type { Pen } from './canvas'
import type { PictureRecipe } from './recipes'
export function scenery(_pen: Pen, _w: number, _h: number, _r: PictureRecipe, _s: number): void {}
export function front(_pen: Pen, _w: number, _h: number, _r: PictureRecipe, _s: number): void {}
