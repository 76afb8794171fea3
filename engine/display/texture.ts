import type { DisplayObject } from './displayObject'
import type { Rect } from './geometry'

/** A picture, or a frame of one. Several frames share one bitmap; releasing it empties them all. */
export declare class Texture {
  readonly hashCode: number
  readonly width: number
  readonly height: number
  /** Where the frame sits in a larger transparent area, when edges were cut away. */
  readonly offsetX: number
  readonly offsetY: number
  scale9Grid: Rect | null
  /** Null after release. `hashCode` tells bitmaps apart. */
  readonly bitmap: { readonly hashCode: number; readonly width: number; readonly height: number } | null
  /** Frame of this texture sharing its bitmap. */
  frame(
    x: number,
    y: number,
    width: number,
    height: number,
    offsetX?: number,
    offsetY?: number,
    sourceWidth?: number,
    sourceHeight?: number,
  ): Texture
  dispose(): void
  static fromImage(image: ImageBitmap | HTMLImageElement | HTMLCanvasElement | OffscreenCanvas): Texture
  static readonly EMPTY: Texture
  /** Bitmaps alive now, for leak checks. */
  static readonly liveCount: number
}

export declare class RenderTexture extends Texture {
  constructor()
  /** Draws the object (and what is in it) as it would stand alone at 0,0, cut to the clip, at the scale. */
  draw(object: DisplayObject, clip?: Rect, scale?: number): boolean
}
