/*
 * Builds signs, weapons and patterns of light as marks that paint around 0, 0 when they get a pen.
 * Shapes that repeat round the middle are set out once, and the pen is turned for each copy
 * between save and restore, so that turns don't add up. Outlines written as strings sit on a fixed
 * grid that the pen scales, line widths included. Broad or dark strokes go down before the narrow
 * bright ones, because the other order would bury the light.
 */
import { contour, dot, ink, patch, polygon, ramp, soft } from '../brush/ink'
import { ring } from '../brush/strokes'
import { blend, faint } from '../palette'
import { random } from '../random'
import { around, type Mark } from './light'
/** A flake of frost. */
export const frost =
  (radius: number, colour: string): Mark =>
  (pen) => {
    for (let arm = 0; arm < 6; arm++) {
      pen.save()
      pen.rotate((arm / 6) * Math.PI * 2)
      const line = (places: number[], width: number) => {
        ink(pen, places, width * 2, faint(colour, 0.8), { from: 1 })
        ink(pen, places, width, '#ffffff', { from: 1 })
      }
      line([0, 0, 0, -radius], radius * 0.05)
      // Each pair says where twigs leave the arm and how far they spread. They also climb by 0.8
      // of the spread, so the outermost end at 0.912 of the radius, still short of the arm's tip.
      for (const [at, out] of [
        [0.4, 0.22],
        [0.62, 0.28],
        [0.8, 0.14],
      ])
        for (const side of [-1, 1])
          line([0, -radius * at, side * radius * out, -radius * (at + out * 0.8)], radius * 0.035)
      pen.restore()
    }
  }

/** A blossom of ink with a rim of light. */
export const blossom =
  (radius: number, colour: string, dark: string, leaves = 5): Mark =>
  (pen) => {
    for (let i = 0; i < leaves; i++) {
      pen.save()
      pen.rotate((i / leaves) * Math.PI * 2)
      const leaf = [0, 0, radius * 0.36, -radius * 0.46, 0, -radius, -radius * 0.36, -radius * 0.46]
      patch(pen, leaf, ramp(pen, 0, 0, 0, -radius, dark, blend(dark, colour, 0.45)), radius * 0.04, colour)
      ink(pen, [0, -radius * 0.15, 0, -radius * 0.8], radius * 0.04, blend(colour, '#ffffff', 0.4))
      pen.restore()
    }
    // The light comes last to cover the place where all leaves meet.
    soft(pen, 0, 0, radius * 0.4, blend(colour, '#ffffff', 0.5), 0.9)
  }

/**
 * Pairs of x and y, from -31 to 50 across and from -62 to 54 down. That height of 116 is what palm
 * divides by, so a changed outline needs a changed divisor to keep its size.
 */
const HAND =
  '-18 48, -27 22, -31 -4, -31 -30, -27 -42, -21 -32, -18 -10, -17 -34, -14 -54, -8 -56, -5 -40, -4 -14, -2 -42, 2 -62, 8 -62, 10 -40, 10 -13, 14 -36, 19 -51, 25 -48, 24 -26, 24 -4, 33 2, 42 -12, 50 -12, 47 6, 36 26, 22 48, 2 54'

/** The print of a hand in light, its fingers up. */
export const palm =
  (size: number, colour: string, dark: string): Mark =>
  (pen) => {
    pen.save()
    pen.scale(size / 116, size / 116)
    soft(pen, 0, 0, 60, colour, 0.9)
    patch(pen, HAND, ramp(pen, 30, -60, -20, 50, '#fffbe6', colour, blend(colour, dark, 0.3)))
    contour(pen, HAND, 6, dark, true)
    // Thinner than the dark contour below it, so that a dark edge still shows beside the light.
    contour(pen, HAND, 2.6, '#fff6cf', true, 2)
    for (const line of ['-24 8, -6 2, 22 8', '-22 22, -4 12, 26 18', '14 4, 8 24, 14 42'])
      ink(pen, line, 3.4, faint(dark, 0.6))
    soft(pen, 0, 20, 22, '#ffffff', 0.95)
    pen.restore()
  }

/** A sword of light, its point up. */
export const blade =
  (length: number, colour: string, dark: string): Mark =>
  (pen) => {
    const half = length / 2
    // Widths are measured in w and places along the sword in half. For a length of 100, w is 5.2,
    // the guard lies from y 25 to 29, and the grip goes on from there to 40.
    const w = length * 0.052
    ink(pen, [0, half, 0, 0, 0, -half], w * 4, faint(colour, 0.45), { from: 0, to: 0.1, belly: 0.5 })
    const steel = ramp(pen, w, 0, -w, 0, '#ffffff', blend(colour, '#ffffff', 0.5), colour)
    polygon(
      pen,
      [0, -half, w, -half + w * 3, w * 0.8, half * 0.5, -w * 0.8, half * 0.5, -w, -half + w * 3],
      steel,
      w * 0.28,
      dark,
    )
    polygon(
      pen,
      [-w * 2.6, half * 0.5, w * 2.6, half * 0.5, w * 1.8, half * 0.58, -w * 1.8, half * 0.58],
      colour,
      w * 0.28,
      dark,
    )
    ink(pen, [0, half * 0.58, 0, half * 0.8], w * 1.1, dark, { from: 1, to: 0.8 })
    ink(pen, [0, -half, 0, half * 0.4], w * 0.5, '#ffffff', { from: 0.2, to: 0.6 })
  }

/** Wind that coils upwards, ever wider. */
export const gust =
  (width: number, height: number, colour: string, dark: string, seed = 1): Mark =>
  (pen) => {
    const chance = random(seed)
    const coils = 9
    for (let i = 0; i < coils; i++) {
      // Runs from 0 at the lowest coil to 1 at the highest, while y goes from 0.44 of the height
      // to -0.4 and the coil widens from 0.26 to 0.96 of the half width.
      const t = i / (coils - 1)
      const y = height * (0.44 - t * 0.84)
      const half = (width / 2) * (0.26 + 0.7 * t ** 0.8)
      const flat = half * 0.24
      const start = chance() * 0.8 - 0.6
      // Takes angles in half turns and gives nine points on a flat ellipse as one list of x and y.
      // Since y points down, angles from 0 to 1 are the near side and those from 1 to 2 the far
      // side.
      const turn = (from: number, to: number) =>
        Array.from({ length: 9 }, (_, step) => {
          const angle = Math.PI * (from + ((to - from) * step) / 8)
          return [Math.cos(angle) * half, y + Math.sin(angle) * flat]
        }).flat()
      // the far side first, thinner
      ink(pen, turn(1 + start, 2 + start), height * 0.016, faint(colour, 0.6))
      // The near side runs 0.1 past a half turn, so it overlaps the start of the far stroke and
      // leaves no gap.
      ink(pen, turn(start, 1.1 + start), height * 0.05, faint(dark, 0.7), { to: 0.1 })
      ink(pen, turn(start, 1.1 + start), height * 0.032, i % 3 ? colour : '#fff6e0', { to: 0.1 })
    }
  }

/** A closed flower on the ground, seen from above. */
export const mandala =
  (radius: number, colour: string, dark: string, leaves: number): Mark =>
  (pen) => {
    ring(pen, 0, 0, radius * 0.94, dark, radius * 0.1, 3)
    ring(pen, 0, 0, radius * 0.94, colour, radius * 0.05, 4)
    ring(pen, 0, 0, radius * 0.5, colour, radius * 0.035, 6)
    for (const [count, from, to, wide] of [
      [leaves, 0.5, 0.88, 0.9],
      [leaves, 0.2, 0.48, 0.7],
    ])
      for (let i = 0; i < count; i++) {
        pen.save()
        // Only the inner row starts below 0.3, so it alone is turned by half a step and its leaves
        // point between the outer ones.
        pen.rotate(((i + (from < 0.3 ? 0.5 : 0)) / count) * Math.PI * 2)
        // Half of a leaf's share of the circle at its middle, less a gap. With radius 100 and 8
        // leaves the outer share is about 27.1 to each side, of which 0.9 leaves 24.4.
        const half = ((Math.PI * radius * (from + to)) / 2 / count) * wide
        const leaf = [
          0,
          -radius * from,
          half,
          (-radius * (from + to)) / 2,
          0,
          -radius * to,
          -half,
          (-radius * (from + to)) / 2,
        ]
        patch(pen, leaf, faint(colour, 0.3), radius * 0.02, colour)
        ink(pen, [0, -radius * from, 0, -radius * to], radius * 0.02, '#ffffff')
        pen.restore()
      }
  }

/** Threads of a web. */
export const web =
  (radius: number, colour: string): Mark =>
  (pen) => {
    const spokes = around(9, radius * 0.96)
    for (const [x, y] of spokes) ink(pen, [0, 0, x, y], radius * 0.028, colour, { from: 1, to: 0.8 })
    for (const part of [0.25, 0.42, 0.6, 0.78, 0.95])
      spokes.forEach(([x, y], i) => {
        // The remainder joins the last spoke to the first and closes the ring.
        const [nx, ny] = spokes[(i + 1) % spokes.length]
        // The middle of each thread is pulled a tenth closer to the centre, so it hangs between
        // its spokes.
        const sag = part * 0.9
        ink(
          pen,
          [x * part, y * part, ((x + nx) / 2) * sag, ((y + ny) / 2) * sag, nx * part, ny * part],
          radius * 0.02,
          part === 0.42 ? '#ffffff' : colour,
          { from: 1, to: 1 },
        )
      })
  }

/** The turning signs of yin and yang, in light. */
export const taiji =
  (radius: number, colour: string, dark: string): Mark =>
  (pen) => {
    const half = radius * 0.92
    dot(pen, 0, 0, half, faint('#ffffff', 0.85))
    pen.beginPath()
    // Each arc starts where the one before ended: at 0, half, then at 0, 0, and the last returns
    // to 0, -half. If one of these angles changed alone, canvas would bridge the gap with a
    // straight line.
    pen.arc(0, 0, half, -Math.PI / 2, Math.PI / 2)
    pen.arc(0, half / 2, half / 2, Math.PI / 2, -Math.PI / 2, true)
    pen.arc(0, -half / 2, half / 2, Math.PI / 2, -Math.PI / 2)
    pen.fillStyle = faint(dark, 0.85)
    pen.fill()
    dot(pen, 0, -half / 2, half * 0.13, dark)
    dot(pen, 0, half / 2, half * 0.13, '#ffffff')
    ring(pen, 0, 0, half, colour, radius * 0.1, 4)
  }

/** A bell of light, open below. */
export const bell =
  (size: number, colour: string, dark: string): Mark =>
  (pen) => {
    const s = size / 100
    pen.save()
    pen.scale(s, s)
    const outline = '0 -44, 20 -38, 30 -14, 34 18, 46 40, 0 48, -46 40, -34 18, -30 -14, -20 -38'
    patch(
      pen,
      outline,
      ramp(pen, 40, 0, -40, 0, faint('#ffffff', 0.5), faint(colour, 0.24), faint(colour, 0.5)),
    )
    // The same points as the outline without the lowest one, 0 48, so the stroke leaves the mouth
    // open.
    ink(pen, '-46 40, -34 18, -30 -14, -20 -38, 0 -44, 20 -38, 30 -14, 34 18, 46 40', 5, dark, {
      from: 0.6,
      to: 0.6,
    })
    ink(pen, '-46 40, -34 18, -30 -14, -20 -38, 0 -44, 20 -38, 30 -14, 34 18, 46 40', 2.6, colour, {
      from: 0.6,
      to: 0.6,
    })
    // Each band sags by 0.18 of its half width. The lowest reaches 40 + 46 * 0.18, about 48.3, and
    // so follows the rim of the outline.
    for (const [y, half] of [
      [40, 46],
      [16, 33],
      [-16, 30],
    ])
      ink(pen, [-half, y, 0, y + half * 0.18, half, y], 2.6, colour, { from: 0.8, to: 0.8 })
    for (const x of [-18, -6, 6, 18]) dot(pen, x, 3 - Math.abs(x) * 0.06, 3, '#ffffff', 1, colour)
    ink(pen, '22 -30, 27 -8, 30 14', 4, '#ffffff')
    pen.restore()
  }

/** Staffs that whirl, seen from the side of their turning. */
export const staffs =
  (radius: number, colour: string, dark: string): Mark =>
  (pen) => {
    // Each staff passes through the middle, so three turns of 60 degrees are enough for six evenly
    // spaced ends.
    for (let i = 0; i < 3; i++) {
      pen.save()
      pen.rotate((i * Math.PI) / 3)
      ink(pen, [-radius, 0, radius, 0], radius * 0.1, dark, { from: 0.9, to: 0.9 })
      // Slightly shorter than the dark stroke, which leaves dark caps at both ends.
      ink(pen, [-radius * 0.98, 0, radius * 0.98, 0], radius * 0.06, colour, { from: 0.9, to: 0.9 })
      // The side changes the sign of both x and y, so the two streaks bend the same way round.
      for (const side of [-1, 1])
        ink(
          pen,
          [
            side * radius,
            0,
            side * radius * 0.94,
            -side * radius * 0.3,
            side * radius * 0.8,
            -side * radius * 0.56,
          ],
          radius * 0.1,
          faint('#ffffff', 0.7),
          { from: 0.8 },
        )
      pen.restore()
    }
  }

/** Plates of a turtle's shell. */
export const shell =
  (radius: number, colour: string, dark: string): Mark =>
  (pen) => {
    // The turn of 30 degrees makes flat sides face the neighbours. With radius 100 a plate is
    // about 53.7 from side to side and its neighbour's centre is 58 away, so a narrow gap stays
    // between them.
    const hexagon = (x: number, y: number, size: number) =>
      polygon(
        pen,
        around(6, size, Math.PI / 6).map(([a, b]): [number, number] => [x + a, y + b]),
        faint(colour, 0.3),
        radius * 0.035,
        colour,
      )
    soft(pen, 0, 0, radius, dark, 0.5)
    hexagon(0, 0, radius * 0.31)
    for (const [x, y] of around(6, radius * 0.58)) hexagon(x, y, radius * 0.31)
  }
