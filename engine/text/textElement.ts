export interface TextStyle {
  size?: number
  textColor?: number
  fontFamily?: string
  bold?: boolean
  italic?: boolean
  underline?: boolean
  /** Outline width and colour. */
  stroke?: number
  strokeColor?: number
  /** "event:NAME" raises the link event with NAME; anything else is the whole text. */
  href?: string
}

export interface TextElement {
  text: string
  style?: TextStyle
}

export interface TextLine {
  width: number
  height: number
  elements: { text: string; width: number; style?: TextStyle }[]
}
