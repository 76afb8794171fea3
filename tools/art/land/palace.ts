/*
 * Draws parts of a building from the front: roof, brackets, columned bays, stairs and a railed
 * terrace. The larger parts are centred on `x` and measured by half widths, and they share no
 * state, so a caller can stack them. `tower` does this with `bays`, `brackets` and `roof` for each
 * storey, while `stairs` and `platform` both set `post` along their rails. Within a part, later
 * shapes cover earlier ones, so the order of drawing is the layering.
 */
import { dot, EVEN, INK, ink, local, patch, polygon, ramp } from '../brush/ink'
import { type Point, through } from '../brush/points'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'

/** Great houses from the front, each storey with glazed tiles, brackets and lamplight behind lattice. */

interface Roof {
  tile?: string
  /** Length of the ridge beside the eaves. */
  ridge?: number
  /**
   * How far the corners rise above the middle of the eaves; 0.34 of the roof's rise if left out.
   */
  lift?: number
  /** A home has no gold on its roof. */
  plain?: boolean
}

/** A glazed roof from the front: ribs of tiles that hang like cloth, corners that fly up, gold on the ridge. */
export function roof(
  pen: Pen,
  x: number,
  y: number,
  half: number,
  rise: number,
  { tile = '#3b686c', ridge = 0.52, lift = rise * 0.34, plain = false }: Roof = {},
) {
  // The fourth power keeps the eaves nearly flat until the corners: halfway out they have risen by
  // just a sixteenth of `lift`.
  const eave = (t: number): Point => [x + half * t, y - lift * Math.abs(t) ** 4]
  const crest = (t: number): Point => [x + half * ridge * t, y - rise + rise * 0.07 * (1 - t * t)]
  // The middle point has made 60% of the drop but 36% of the way sideways, which gives the slope
  // its hanging curve.
  const rib = (t: number): Point[] => {
    const [[ax, ay], [bx, by]] = [crest(t), eave(t)]
    return [
      [ax, ay],
      [ax + (bx - ax) * 0.36, ay + (by - ay) * 0.6],
      [bx, by],
    ]
  }
  const steps = Array.from({ length: 41 }, (_, i) => i / 20 - 1)
  // Goes once round the roof: along the ridge, down the right edge, back along the eaves and up
  // the left edge. The reversals keep the outline from crossing itself.
  const outline = [
    ...steps.map(crest),
    ...through(rib(1)),
    ...steps.map(eave).reverse(),
    ...through(rib(-1)).reverse(),
  ]
  polygon(
    pen,
    outline,
    ramp(
      pen,
      x - half * 0.4,
      y,
      x + half * 0.5,
      y - rise,
      blend(tile, '#10181c', 0.42),
      tile,
      blend(tile, '#f3e6b8', 0.42),
    ),
    2.6,
  )
  // Ribs stand about 10.4 apart at the eaves: a `half` of 104 gives 20 gaps and 21 ribs. `half`
  // must be at least 2.6, or the count is 0 and `t` becomes NaN.
  const count = Math.round(half / 5.2)
  for (let i = 0; i <= count; i++) {
    const t = (i / count) * 2 - 1
    ink(pen, rib(t), 2.6, faint('#10181c', 0.55), { from: 0.5, to: 1 })
    // Ribs lie `2 / count` apart in `t`, so this highlight falls midway to the next one. It
    // brightens from 0.06 at the left, as if lit from the right.
    if (i < count) ink(pen, rib(t + 1 / count), 1.5, faint('#f6efcf', 0.2 + t * 0.14), { from: 0.4, to: 1 })
  }
  for (let i = 0; i <= count; i++) {
    const [ex, ey] = eave((i / count) * 2 - 1)
    dot(pen, ex, ey + 1.5, half / count / 1.25, blend(tile, '#f6e6b0', 0.45), 1, '#14201f')
  }
  const trim = plain ? '#e9e2cc' : '#e2b95e'
  for (const side of [-1, 1]) {
    ink(pen, rib(side * 0.985), rise * 0.12, '#20383a', { from: 0.8, to: 0.9 })
    ink(pen, rib(side * 0.985), rise * 0.035, trim, { from: 0.8, to: 0.9 })
    const [tipX, tipY] = eave(side)
    ink(
      pen,
      [tipX - side * 8, tipY + 2, tipX + side * 5, tipY - 4, tipX + side * 10, tipY - rise * 0.18],
      rise * 0.09,
      '#20383a',
      { from: 1 },
    )
    // The ornament at the ridge's end is for grand roofs alone; plain ones have also swapped gold
    // trim for a pale one.
    if (plain) continue
    const [endX, endY] = crest(side)
    // Unit of the ornament, so it grows with the roof: a `rise` of 100 gives 1.1, and the tip
    // stands 33 above the ridge's end.
    const s = rise * 0.011
    patch(
      pen,
      [
        endX - side * 6 * s,
        endY + 4 * s,
        endX + side * 9 * s,
        endY + 2 * s,
        endX + side * 10 * s,
        endY - 14 * s,
        endX - side * 1 * s,
        endY - 30 * s,
        endX + side * 1 * s,
        endY - 16 * s,
        endX - side * 8 * s,
        endY - 10 * s,
      ],
      '#e2b95e',
      1.6,
    )
  }
  // The ridge comes last to cover the upper ends of the ribs.
  ink(pen, steps.map(crest), rise * 0.15, '#1d3234', EVEN)
  ink(
    pen,
    steps.map((t): Point => [crest(t)[0], crest(t)[1] - rise * 0.045]),
    rise * 0.035,
    trim,
    EVEN,
  )
}

/** Brackets in blue and green that carry a roof, and the painted beam below them. */
export function brackets(pen: Pen, x: number, y: number, half: number, height: number) {
  pen.fillStyle = ramp(pen, 0, y, 0, y + height, '#0c1616', '#23403f')
  pen.fillRect(x - half, y, half * 2, height)
  // Brackets are about one `unit` apart, adjusted to fit a whole number: a `half` of 100 and a
  // height of 25 give 8.7, so 9 brackets at 22.2 each.
  const unit = height * 0.92
  const count = Math.round((half * 2) / unit)
  for (let i = 0; i < count; i++) {
    const at = x - half + ((i + 0.5) / count) * half * 2
    const colour = i % 2 ? '#41806e' : '#40688f'
    // A block wider at the top than at the bottom. `wide` is half its top in units; `top` and
    // `bottom` are parts of the height, and both blocks end above the beam at 0.5.
    const block = (wide: number, top: number, bottom: number) =>
      polygon(
        pen,
        [
          at - unit * wide,
          y + height * top,
          at + unit * wide,
          y + height * top,
          at + unit * wide * 0.68,
          y + height * bottom,
          at - unit * wide * 0.68,
          y + height * bottom,
        ],
        colour,
        1,
        '#e0c27a',
      )
    block(0.44, 0.04, 0.24)
    block(0.29, 0.26, 0.44)
  }
  const beam = y + height * 0.5
  pen.fillStyle = ramp(pen, 0, beam, 0, y + height, '#3f7f74', '#2c4f74', '#1d3350')
  pen.fillRect(x - half, beam, half * 2, height * 0.5)
  for (let at = x - half + unit; at < x + half - unit * 0.5; at += unit * 2)
    polygon(
      pen,
      [
        at - unit * 0.6,
        beam + height * 0.25,
        at,
        beam + height * 0.1,
        at + unit * 0.6,
        beam + height * 0.25,
        at,
        beam + height * 0.4,
      ],
      '#b5472e',
      1,
      '#f0cf82',
    )
  // Gold edges go on last, over the beam and its diamonds.
  pen.fillStyle = '#e0b75c'
  pen.fillRect(x - half, beam - 1, half * 2, 2)
  pen.fillRect(x - half, y + height - 2, half * 2, 2)
}

/** Red columns, and between them doors of lattice with lamplight behind; `open` bays stand open. */
export function bays(
  pen: Pen,
  x: number,
  foot: number,
  half: number,
  height: number,
  count: number,
  open: number[] = [],
) {
  const wide = (half * 2) / count
  const top = foot - height
  for (let i = 0; i < count; i++) {
    const at = x - half + i * wide
    // `open` holds bay indexes counted from 0 at the left. Open bays brighten towards the floor,
    // closed ones darken towards it.
    pen.fillStyle = open.includes(i)
      ? ramp(pen, 0, top, 0, foot, '#5a2a14', '#e69a3e', '#ffdf94')
      : ramp(pen, 0, top, 0, foot, '#f6cf86', '#e29a4c', '#8a3a20')
    pen.fillRect(at, top, wide, height)
    if (open.includes(i)) continue
    pen.fillStyle = '#8a2f1c'
    pen.fillRect(at, foot - height * 0.3, wide, height * 0.3)
    pen.strokeStyle = 'rgba(74,24,12,.85)'
    pen.lineWidth = 1.1
    for (let k = 0; k <= 4; k++) {
      pen.beginPath()
      pen.moveTo(at + (k / 4) * wide, top)
      pen.lineTo(at + (k / 4) * wide, foot)
      pen.stroke()
    }
    // A step of a quarter bay matches the uprights, so the panes are square, and the bars stop at
    // the solid panel. `half` must be above 0, or `v` would never advance.
    for (let v = top; v < foot - height * 0.3; v += wide / 4) {
      pen.beginPath()
      pen.moveTo(at, v)
      pen.lineTo(at + wide, v)
      pen.stroke()
    }
  }
  pen.fillStyle = ramp(pen, 0, top, 0, top + height * 0.4, 'rgba(20,8,4,.75)', 'rgba(20,8,4,0)')
  pen.fillRect(x - half, top, half * 2, height * 0.4)
  // One column more than there are bays, painted after them to hide the seams and the ends of the
  // lattice.
  for (let i = 0; i <= count; i++) {
    const at = x - half + i * wide
    const thick = Math.max(3, height * 0.055)
    polygon(
      pen,
      [at - thick, top, at + thick, top, at + thick, foot, at - thick, foot],
      ramp(pen, at - thick, 0, at + thick, 0, '#5f1c10', '#a8361f', '#e2724a', '#9a3320'),
      1.4,
    )
    polygon(
      pen,
      [
        at - thick * 1.5,
        foot + 1,
        at + thick * 1.5,
        foot + 1,
        at + thick * 1.2,
        foot - thick,
        at - thick * 1.2,
        foot - thick,
      ],
      '#d9cdb0',
      1.2,
    )
  }
}

/** Marble steps that widen towards the viewer. */
export function stairs(pen: Pen, x: number, top: number, foot: number, from: number, to: number, count = 9) {
  // Half width and height at part `t` of the way down. The power makes nearer steps taller: 9
  // steps over 100 start about 8 high and end about 12.7.
  const at = (t: number) => [from + (to - from) * t, top + (foot - top) * t ** 1.15] as const
  for (let i = 0; i < count; i++) {
    const [half, y] = at(i / count)
    const [next, low] = at((i + 1) / count)
    // The stops at 0.5 and 0.52 nearly meet, which gives a hard edge: one shape reads as a light
    // tread above a dark riser.
    polygon(
      pen,
      [x - half, y, x + half, y, x + next, low, x - next, low],
      ramp(pen, 0, y, 0, low, '#f6eed8', [0.5, '#d9cbaa'], [0.52, '#a89878'], '#c2b392'),
      0.8,
      'rgba(60,44,30,.5)',
    )
  }
  for (const side of [-1, 1]) {
    const rail = [
      x + side * from,
      top - 16,
      x + side * (from + 12),
      top - 16,
      x + side * (to + 16),
      foot - 18,
      x + side * (to + 16),
      foot + 3,
      x + side * to,
      foot + 3,
      x + side * from,
      top,
    ]
    polygon(pen, rail, ramp(pen, 0, top, 0, foot, '#fbf4e2', '#cbbd9c'), 1.8)
    for (const t of [0, 0.5, 1]) {
      const [half, y] = at(t)
      post(pen, x + side * (half + 8), y + 2, 0.8 + t * 0.35)
    }
  }
}

/** One of a rail, of white stone. */
export const post = (pen: Pen, x: number, y: number, scale: number): void =>
  local(pen, x, y, scale, () => {
    // Coordinates start from the middle of the post's foot; it stands 41 high before scaling.
    polygon(pen, '-6 0, 6 0, 5 -26, -5 -26', ramp(pen, -6, 0, 6, 0, '#b9ab8a', '#fffaf0'), 1.4)
    patch(pen, '-6 -26, -5 -34, 0 -41, 5 -34, 6 -26', '#f6ecd2', 1.3)
  })

/** A terrace's wall with its rail of white stone. */
export function platform(pen: Pen, x: number, y: number, half: number, height: number) {
  polygon(
    pen,
    [x - half, y, x + half, y, x + half + 4, y + height, x - half - 4, y + height],
    ramp(pen, 0, y, 0, y + height, '#e9ddc0', '#a4967a'),
    1.8,
  )
  pen.strokeStyle = 'rgba(60,44,30,.35)'
  pen.lineWidth = 1
  for (let at = x - half + 20; at < x + half; at += 34) {
    pen.beginPath()
    pen.moveTo(at, y + 4)
    pen.lineTo(at, y + height)
    pen.stroke()
  }
  pen.fillStyle = ramp(pen, 0, y - 20, 0, y, '#f9f1dc', '#cdbf9e')
  pen.fillRect(x - half, y - 17, half * 2, 12)
  pen.strokeStyle = INK
  pen.lineWidth = 1.1
  pen.strokeRect(x - half, y - 17, half * 2, 12)
  // Stretches the gap of about 38 to divide the rail evenly: a `half` of 100 gives 5 gaps of 40
  // and 6 posts. The extra 1 in the bound keeps the last post despite rounding.
  for (let at = x - half; at <= x + half + 1; at += (half * 2) / Math.round((half * 2) / 38))
    post(pen, at, y + 1, 0.72)
}

/** Storeys upon each other, painted from the top down so that every roof covers the foot above it. */
export function tower(
  pen: Pen,
  x: number,
  foot: number,
  half: number,
  floors: number,
  high: number,
  tile?: string,
  open = [1],
) {
  for (let floor = floors - 1; floor >= 0; floor--) {
    // Each storey loses 17% of the ground floor's width, so the third has 66%. A seventh would
    // fall below zero, which makes 6 the most.
    const wide = half * (1 - floor * 0.17)
    const low = foot - floor * high
    const last = floor === floors - 1
    // Three bays on each storey, and `open` counts on the ground floor alone; by default the
    // middle bay stands open.
    bays(pen, x, low, wide * 0.72, high * 0.62, 3, floor ? [] : open)
    brackets(pen, x, low - high * 0.8, wide * 0.76, high * 0.22)
    // A lower roof reaches from 0.76 to 1.12 of `high`, past the next storey's foot at 1, and so
    // covers it. The last roof is steeper and has a shorter ridge.
    roof(pen, x, low - high * 0.76, wide, high * (last ? 0.74 : 0.36), {
      tile,
      ridge: last ? 0.3 : 0.72,
      lift: high * 0.16,
    })
  }
}
