import type { Rect } from '../display/geometry'
import type { Texture } from '../display/texture'
import { UIElement } from './uiElement'

/**
 * `source`: a resource name, an address or a texture. It loads when missing (a newer source drops the older load),
 * shows a quiet stand-in when it cannot be loaded, and takes a released picture again when it returns to the stage or
 * the same source is set again. COMPLETE once per load. Texts that contain "null" are ignored.
 */
export declare class Image extends UIElement {
  constructor(source?: string | Texture | null)
  source: string | Texture | null
  readonly texture: Texture | null
  /** Own nine-slice grid, else the texture's. */
  scale9Grid: Rect | null
  smoothing: boolean
}

/** Replaceable: finds what an image's source names. `done` may be called at once or later, with null when there is none. */
export declare const assetAdapter: {
  getAsset(source: string, done: (content: Texture | null, source: string) => void, ctx: unknown): void
}

/** A plain picture without loading. */
export declare class Bitmap extends UIElement {
  constructor(texture?: Texture | null)
  texture: Texture | null
}

export declare class RectShape extends UIElement {
  fillColor: number
  fillAlpha: number
  strokeColor: number
  strokeWeight: number
  strokeAlpha: number
  ellipseWidth: number
  ellipseHeight: number
}
