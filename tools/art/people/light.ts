import { pulls, ramp, soft } from '../brush/ink'
import { type Canvas, type Pen, sheet } from '../canvas'
import { blend, faint } from '../palette'
import type { Look } from './look'

/** Nobody, with hair, mantle and weapon, reaches further. */
const REACH = { left: -1000, top: -700, right: 1000, bottom: 1700 }

/** Where on the sheet somebody may stand: whole pixels, none of them beyond its edge. */
function placeOf(pen: Pen): [x: number, y: number, width: number, height: number] {
  const { left, top, right, bottom } = REACH
  const { a, b, c, d, e, f } = pen.getTransform()
  const corners = [left, right].flatMap((x) =>
    [top, bottom].map((y) => [a * x + c * y + e, b * x + d * y + f]),
  )
  const within = (axis: 0 | 1, size: number) => {
    const places = corners.map((corner) => Math.min(size - 1, Math.max(0, corner[axis]!)))
    const from = Math.floor(Math.min(...places))
    return [from, Math.ceil(Math.max(...places)) + 1 - from] as const
  }
  const [x, width] = within(0, pen.canvas.width)
  const [y, height] = within(1, pen.canvas.height)
  return [x, y, width, height]
}

/**
 * Paints on a sheet of its own, in the same measures; then `light` falls on nothing but what was painted. `below` lays down
 * what belongs under it.
 */
export function lit(
  pen: Pen,
  paint: (pen: Pen) => void,
  light: (pen: Pen) => void,
  below?: (pen: Pen, painted: Canvas) => void,
): void {
  const [x, y, width, height] = placeOf(pen)
  const { canvas, pen: layer } = sheet(width, height)
  const { a, b, c, d, e, f } = pen.getTransform()
  layer.setTransform(a, b, c, d, e - x, f - y)
  layer.lineJoin = 'round'
  paint(layer)
  layer.globalCompositeOperation = 'source-atop'
  light(layer)
  pen.save()
  pen.setTransform(1, 0, 0, 1, x, y)
  below?.(pen, canvas)
  pen.drawImage(canvas, 0, 0)
  pen.restore()
}

/** A line round everything on a sheet. */
function outline(pen: Pen, canvas: Canvas, colour: string, width: number): void {
  const { canvas: shadow, pen: dark } = sheet(canvas.width, canvas.height)
  dark.drawImage(canvas, 0, 0)
  dark.globalCompositeOperation = 'source-in'
  dark.fillStyle = colour
  dark.fillRect(0, 0, canvas.width, canvas.height)
  for (let i = 0; i < 12; i++) pen.drawImage(shadow, Math.cos(i / 1.91) * width, Math.sin(i / 1.91) * width)
}

/** Hair that the light falls on. Fair hair needs a line round it; black hair is its own line. */
export const litHair = (pen: Pen, look: Look, paint: (pen: Pen) => void): void => {
  const { a, b } = pen.getTransform()
  const edge = blend(look.hairColour, '#4a3a2c', 0.62)
  lit(
    pen,
    paint,
    (pen) => sheen(pen, look),
    look.hairColour > '#7' ? (pen, hair) => outline(pen, hair, edge, 2 * Math.hypot(a, b)) : undefined,
  )
}

/** Cloth that the light falls on. */
export const litCloth = (pen: Pen, paint: (pen: Pen) => void): void => lit(pen, paint, wash)

/** Light on hair: cool sky along the strands at the upper left, warm evening on the other side. */
function sheen(pen: Pen, { hairColour }: Look): void {
  const dark = hairColour < '#7'
  const band = `5: -62 -6, -56 -52, -30 -90, 6 -104
    3: -54 -30, -44 -62, -20 -88
    2.4: -40 -56, -22 -78, 4 -92
    3: 74 -30, 96 30, 104 90`
  pulls(pen, band, faint(dark ? '#7f96b8' : '#ffffff', dark ? 0.5 : 0.8))
  soft(pen, 100, 60, 120, dark ? '#3a1420' : '#5a3a40', 0.5, 0.5, 1.4)
  pulls(pen, '5: 60 -88, 79 -50, 80 0\n3: 84 -120, 112 -60, 120 10', faint('#e88a50', 0.5))
}

/** One wash from the lit shoulder to the shaded arm. */
function wash(pen: Pen): void {
  pen.fillStyle = ramp(
    pen,
    -130,
    150,
    240,
    330,
    'rgba(255,240,206,.34)',
    'rgba(255,240,206,0)',
    'rgba(30,12,30,.5)',
  )
  pen.fillRect(-500, -100, 1100, 1500)
}
