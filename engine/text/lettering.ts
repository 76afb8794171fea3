/** Looks that no plain font gives: light falling down the face of each sign, an outline, a shadow. */
export interface Lettering {
  size: number
  colours: [top: string, bottom: string]
  outline?: string
  outlineWidth?: number
  shadow?: boolean
  /** Pixels between signs. */
  spacing?: number
}

type LetterPen = Pick<
  CanvasRenderingContext2D,
  | 'font'
  | 'textBaseline'
  | 'lineJoin'
  | 'lineWidth'
  | 'strokeStyle'
  | 'fillStyle'
  | 'shadowColor'
  | 'shadowBlur'
  | 'shadowOffsetY'
  | 'save'
  | 'restore'
  | 'strokeText'
  | 'fillText'
  | 'createLinearGradient'
>

const outlineOf = ({ size, outline, outlineWidth }: Lettering) =>
  outline ? (outlineWidth ?? Math.max(2, size / 11)) : 0

/** The room that a sign takes around itself. */
export const letterMargin = (look: Lettering): number =>
  Math.ceil(outlineOf(look) / 2 + (look.shadow ? 3 : 1))

export const letterHeight = (look: Lettering): number => Math.ceil(look.size * 1.16) + letterMargin(look) * 2

/** Draws a sign from this left edge on, half of it above and half below the middle. */
export function drawLetter(
  pen: LetterPen,
  family: string,
  look: Lettering,
  sign: string,
  left: number,
  middle: number,
): void {
  const { size, colours, outline, shadow } = look
  pen.font = `${size}px ${family}`
  pen.textBaseline = 'middle'
  pen.lineJoin = 'round'
  if (shadow) {
    pen.save()
    pen.shadowColor = 'rgba(20,8,2,.65)'
    pen.shadowBlur = 2
    pen.shadowOffsetY = 2
  }
  if (outline) {
    pen.lineWidth = outlineOf(look)
    pen.strokeStyle = outline
    pen.strokeText(sign, left, middle)
  }
  if (shadow) pen.restore()
  const face = pen.createLinearGradient(0, middle - size / 2, 0, middle + size / 2)
  face.addColorStop(0.1, colours[0])
  face.addColorStop(0.9, colours[1])
  pen.fillStyle = face
  pen.fillText(sign, left, middle)
}
