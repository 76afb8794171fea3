import type { Texture } from '../display/texture'
import { UIElement } from '../ui/uiElement'

export interface BitmapFontData {
  size: number
  lineHeight: number
  /** By character: place in the picture, offset and advance. */
  chars: Record<
    string,
    { x: number; y: number; width: number; height: number; offX: number; offY: number; advance: number }
  >
}

export declare class BitmapFont {
  constructor(texture: Texture, data: BitmapFontData | string)
  texture: Texture
  readonly data: BitmapFontData
}

export declare class BitmapLabel extends UIElement {
  font: string | BitmapFont | null
  text: string
  readonly textWidth: number
  readonly textHeight: number
  letterSpacing: number
  lineSpacing: number
  textAlign: 'left' | 'center' | 'right'
  verticalAlign: 'top' | 'middle' | 'bottom'
}
