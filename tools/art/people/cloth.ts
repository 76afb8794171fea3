import { contour, INK, pulls, ramp } from '../brush/ink'
import { type Points, shape, through, trace } from '../brush/points'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'

/** Cloth washed from its lit shoulder to its shaded hem, ink round it. */
export function drape(pen: Pen, places: Points, colour: string, line = 3.4): void {
  shape(pen, places)
  pen.fillStyle = ramp(
    pen,
    -90,
    130,
    130,
    300,
    blend(colour, '#ffffff', 0.16),
    colour,
    blend(colour, '#1a1210', 0.42),
  )
  pen.fill()
  contour(pen, places, line, INK, true, places.length % 13)
}

interface Hang {
  /** What the colour turns into at its lower end. */
  into?: string
  line?: number
  /** Where it begins and ends. */
  from?: number
  to?: number
}

/** A long cloth that changes its colour as it falls. */
export function fall(pen: Pen, places: Points, colour: string, hang: Hang = {}): void {
  const { into = blend(colour, '#1a1210', 0.4), line = 4, from = 130, to = 1180 } = hang
  shape(pen, places)
  pen.fillStyle = ramp(pen, 0, from, 60, to, blend(colour, '#ffffff', 0.12), colour, into)
  pen.fill()
  contour(pen, places, line, INK, true, places.length % 13)
}

/** Folds, a line of text each: "width: x y, x y …". */
export const creases = (pen: Pen, lines: string, colour: string, strength = 0.5): void =>
  pulls(pen, lines, faint(blend(colour, '#120c14', 0.6), strength), { from: 0.3 })

/** A band that edges cloth: ink on both sides, a thread within. */
export function hem(
  pen: Pen,
  places: Points,
  width: number,
  colour: string,
  thread: string,
  shift: [x: number, y: number],
): void {
  const curve = through(places)
  const pull = (colour: string, width: number) => {
    pen.strokeStyle = colour
    pen.lineWidth = width
    pen.stroke()
  }
  trace(pen, curve, false)
  pull(INK, width + 5)
  pull(colour, width)
  trace(
    pen,
    curve.map(([x, y]) => [x + shift[0], y + shift[1]]),
    false,
  )
  pull(faint(thread, 0.9), 2.2)
}
