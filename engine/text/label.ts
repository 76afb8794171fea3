import { Event } from '../events/event'
import { UIElement } from '../ui/uiElement'
import type { TextElement, TextLine, TextStyle } from './textElement'

/** `text` is what follows "event:" in the tapped link, or the whole link. */
export declare class LinkEvent extends Event {
  static readonly LINK = 'link'
  text: string
}

/**
 * Sizes are right at once after an assignment. Setting the text clears the flow and the reverse. null shows as empty.
 * With an explicit width or `maxWidth`, lines wrap (`wordWrap` false keeps them); else the label is as wide as its text.
 */
export declare class Label extends UIElement {
  constructor(text?: string)
  text: string
  textFlow: TextElement[] | null
  readonly textWidth: number
  readonly textHeight: number
  readonly numLines: number
  size: number
  textColor: number
  fontFamily: string
  bold: boolean
  italic: boolean
  underline: boolean
  stroke: number
  strokeColor: number
  textAlign: 'left' | 'center' | 'right'
  verticalAlign: 'top' | 'middle' | 'bottom'
  lineSpacing: number
  letterSpacing: number
  wordWrap: boolean
  multiline: boolean
  background: boolean
  backgroundColor: number
  getLines(): TextLine[]
  static defaultFontFamily: string
}

export declare function measureText(text: string, style: TextStyle): number
/** Gives a family name a font file; resolves when it can be used. Labels already shown are drawn anew. */
export declare function mapFont(family: string, url: string | ArrayBuffer): Promise<void>
