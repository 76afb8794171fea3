/*
 * Draws buildings out of simple filled shapes, from a single house up to a walled town that is
 * assembled from the other painters here. A building takes the ground point under its middle and a
 * scale, and is drawn inside local with y = 0 as the ground and negative y going up. Halls,
 * pagodas and gates share one front-view roof, while the house has its own slanted one. Since
 * nothing but paint order decides what hides what, parts are laid from back to front and from the
 * ground up.
 */
import { dot, EVEN, INK, ink, local, polygon, ramp, soft } from '../brush/ink'
import { write } from '../brush/letters'
import { type Point, points, through } from '../brush/points'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { random } from '../random'

const TILE = '#4a5558'
export const THATCH = '#b08a52'
const WALL = '#f0e4c8'
const RIDGE = '#2b3234'
const LAMPLIGHT = '#f5c470'

/**
 * A flat ellipse: the size is passed as 1 and the real extents as the last two arguments, with the
 * height at 22 percent of the width.
 */
export const shadow = (pen: Pen, x: number, y: number, width: number, strength = 0.35): void =>
  soft(pen, x, y, 1, '#2a2a20', strength, width, width * 0.22)

interface HouseLook {
  width?: number
  bays?: number
  tile?: string
  wall?: string
  lit?: boolean
}

/** A house seen from above and a little from its right. */
export function house(pen: Pen, x: number, y: number, scale: number, look: HouseLook = {}): void {
  const { width = 60, bays = 3, tile = TILE, wall = WALL, lit = false } = look
  const half = width / 2
  const height = 20
  const rise = 22
  // How far the side wall runs to the right and up. Both are fixed, so a wider house gets a longer
  // front but no more depth.
  const deepX = 21
  const deepY = -14
  local(pen, x, y, scale, () => {
    shadow(pen, deepX * 0.4, 2, width * 0.8, 0.3)
    polygon(
      pen,
      [-half, 0, half, 0, half, -height, -half, -height],
      ramp(pen, 0, -height, 0, 0, blend(wall, '#6a4a34', 0.28), wall),
      1.4,
    )
    polygon(
      pen,
      [
        half,
        0,
        half + deepX,
        deepY,
        half + deepX,
        deepY - height,
        half + deepX / 2,
        deepY / 2 - height - rise * 0.8,
        half,
        -height,
      ],
      blend(wall, '#8a7a68', 0.32),
      1.4,
    )
    // Posts are 3 wide and there is one more of them than bays, so 3 is taken off first and the
    // last post ends flush with the wall. A width of 60 with 3 bays gives a bay of 19 and posts at
    // -30, -11, 8 and 27. Bays must stay wider than 7, or the openings below get no width.
    const bay = (width - 3) / bays
    // The middle bay, or the right one of two. Its opening reaches the ground, while the windows
    // end above it.
    const door = bays >> 1
    for (let i = 0; i <= bays; i++) {
      pen.fillStyle = '#8a3a26'
      pen.fillRect(-half + i * bay, -height, 3, height)
      if (i === bays) break
      pen.fillStyle = lit ? LAMPLIGHT : i === door ? '#5a2c1e' : 'rgba(106,70,50,.55)'
      pen.fillRect(-half + i * bay + 5, -height * 0.78, bay - 7, height * (i === door ? 0.78 : 0.48))
    }
    // The front slope bends outwards to the eaves.
    const [left, right, eave] = [-half - 6, half + 6, -height + 3]
    const [ridgeLeft, ridgeRight, ridge] = [
      -half + deepX / 2 - 2,
      half + deepX / 2 + 2,
      deepY / 2 - height - rise,
    ]
    const [back, backY] = [half + deepX + 5, deepY - height + 2]
    polygon(
      pen,
      [
        ...through([ridgeRight, ridge, (ridgeRight + back) / 2 - 1, (ridge + backY) / 2 + 3, back, backY]),
        [back - 4, backY + 3],
        [ridgeRight, ridge + 5],
      ],
      blend(tile, '#20282a', 0.3),
      1.4,
    )
    // Gives one line down the front slope, at t from 0 (left) to 1 (right), as ridge, bend and
    // eave. The bend has gone 62 percent of the way down but only 42 percent of the way sideways,
    // so the roof is steep above and flatter below. The outline and the tile lines both use it and
    // therefore stay aligned.
    const tiles = (t: number) => {
      const low = left + (right - left) * t
      const high = ridgeLeft + (ridgeRight - ridgeLeft) * t
      return [high, ridge, high + (low - high) * 0.42, ridge + (eave - ridge) * 0.62, low, eave]
    }
    // The right edge is reversed so that the outline goes down one side and back up the other.
    // Without that it would cross itself.
    polygon(
      pen,
      [...through(tiles(0)), ...through(tiles(1)).reverse()],
      ramp(pen, 0, ridge, 0, eave, blend(tile, '#dfe6dc', 0.16), blend(tile, '#1c2224', 0.22)),
      1.6,
    )
    const rows = Math.round(width / 5.4)
    for (let i = 1; i < rows; i++)
      ink(pen, tiles(i / rows), 1.1, faint(i % 2 ? '#e8eadc' : '#151a1c', 0.34), EVEN)
    ink(
      pen,
      [
        ridgeLeft - 5,
        ridge - 5,
        ridgeLeft + 2,
        ridge,
        (ridgeLeft + ridgeRight) / 2,
        ridge + 1,
        ridgeRight - 2,
        ridge,
        ridgeRight + 5,
        ridge - 5,
      ],
      4,
      RIDGE,
      { from: 0.8, to: 0.8 },
    )
    ink(pen, [left, eave, 0, eave + 1.6, right, eave], 2.6, RIDGE, EVEN)
  })
}

/** A roof seen from the front, its corners turned up. */
function eaves(pen: Pen, x: number, y: number, half: number, rise: number, tile = TILE): void {
  const left: Point[] = [
    [x - half * 1.04, y - rise * 0.42],
    [x - half * 0.82, y - rise * 0.12],
    [x - half * 0.56, y - rise * 0.52],
    [x - half * 0.42, y - rise],
  ]
  // Mirrors each point about x, then reverses the order so that the outline goes on from the ridge
  // out to the right corner. map returns a new array, so left is not disturbed.
  const right = left.map(([px, py]): Point => [2 * x - px, py]).reverse()
  polygon(
    pen,
    [
      ...through(left, false, 3),
      ...through(right, false, 3),
      [x + half * 0.7, y + rise * 0.1],
      [x - half * 0.7, y + rise * 0.1],
    ],
    ramp(pen, 0, y - rise, 0, y, blend(tile, '#e8ecdf', 0.2), blend(tile, '#151a1c', 0.3)),
    Math.max(1.2, half / 34),
  )
  const rows = Math.max(6, Math.round(half / 4))
  for (let i = 1; i < rows; i++) {
    const out = ((i / rows) * 2 - 1) * half
    ink(
      pen,
      [x + out * 0.42, y - rise, x + out * 0.6, y - rise * 0.45, x + out * 0.86, y + rise * 0.02],
      Math.max(0.9, half / 60),
      'rgba(238,240,226,.3)',
      EVEN,
    )
  }
  ink(
    pen,
    [
      x - half * 0.5,
      y - rise * 1.2,
      x - half * 0.4,
      y - rise,
      x,
      y - rise * 0.98,
      x + half * 0.4,
      y - rise,
      x + half * 0.5,
      y - rise * 1.2,
    ],
    Math.max(2, rise * 0.2),
    RIDGE,
    { from: 0.7, to: 0.7 },
  )
}

interface HallLook {
  half?: number
  floors?: number
  bays?: number
  tile?: string
  lit?: boolean
}

/** A hall on its stone base, storeys upon each other. */
export function hall(pen: Pen, x: number, y: number, scale: number, look: HallLook = {}): void {
  // tile has no default here: left undefined, it makes eaves fall back to its own.
  const { half = 60, floors = 2, bays = 5, tile, lit = false } = look
  local(pen, x, y, scale, () => {
    shadow(pen, 0, 4, half * 1.1, 0.35)
    polygon(
      pen,
      [-half * 0.9, 6, half * 0.9, 6, half * 0.8, -3, -half * 0.8, -3],
      ramp(pen, 0, -3, 0, 6, '#dccfae', '#9c907a'),
      1.4,
    )
    // Each storey is 26 percent of half narrower than the one below, so four is the most that
    // still has a positive width. The roof's ridge is 37 above its storey's foot and the next foot
    // only 34, so the upper wall overlaps the roof by 3 and leaves no gap.
    for (let floor = 0; floor < floors; floor++) {
      const width = half * (1 - floor * 0.26)
      const foot = -3 - floor * 34
      pen.fillStyle = '#7a3020'
      pen.fillRect(-width * 0.72, foot - 22, width * 1.44, 22)
      const bay = (width * 1.44) / bays
      for (let i = 0; i < bays; i++) {
        const left = -width * 0.72 + i * bay
        pen.fillStyle = lit ? LAMPLIGHT : '#efdcb4'
        pen.fillRect(left + 3, foot - 18, bay - 6, 15)
        pen.fillStyle = '#7a3020'
        pen.fillRect(left + bay / 2 - 0.7, foot - 18, 1.4, 15)
        pen.fillRect(left + 3, foot - 11, bay - 6, 1.2)
      }
      eaves(pen, 0, foot - 20, width, 17, tile)
    }
  })
}

export function pagoda(pen: Pen, x: number, y: number, scale: number, floors = 6, lit = false): void {
  local(pen, x, y, scale, () => {
    shadow(pen, 0, 2, 44, 0.35)
    // The roof adds 13 + 8 = 21, exactly one step, so each storey stands on the ridge below.
    // Widths shrink by a tenth of 27 per floor, which limits the tower to fewer than eleven
    // floors.
    for (let floor = 0; floor < floors; floor++) {
      const half = 27 * (1 - floor * 0.1)
      const foot = -floor * 21
      pen.fillStyle = ramp(pen, -half, 0, half, 0, '#9d8a6a', '#efdfba', '#b9a47e')
      pen.fillRect(-half * 0.62, foot - 15, half * 1.24, 15)
      pen.strokeStyle = INK
      pen.lineWidth = 1
      pen.strokeRect(-half * 0.62, foot - 15, half * 1.24, 15)
      pen.fillStyle = lit ? LAMPLIGHT : '#5a3426'
      pen.fillRect(-3, foot - 11, 6, 11)
      eaves(pen, 0, foot - 13, half, 8)
    }
    const top = -floors * 21
    ink(pen, [0, top + 8, 0, top - 16], 3, '#b98a3a', { from: 1 })
    for (const [up, radius] of points('-2 3.4, -8 2.6')) dot(pen, 0, top + up, radius, '#d8b25e')
  })
}

/** A mountain gate of three bays, a name over the middle one. */
export function gate(pen: Pen, x: number, y: number, scale: number, name = ''): void {
  local(pen, x, y, scale, () => {
    shadow(pen, 0, 3, 74, 0.4)
    for (const [at, height, width] of [
      [-60, 52, 7],
      [60, 52, 7],
      [-26, 72, 9],
      [26, 72, 9],
    ]) {
      const half = width / 2
      polygon(
        pen,
        [at - half, 0, at + half, 0, at + half, -height, at - half, -height],
        ramp(pen, at - width, 0, at + width, 0, '#c9553a', '#9a3320', '#5f1c10'),
        1.4,
      )
      polygon(pen, [at - width, 4, at + width, 4, at + width * 0.8, -7, at - width * 0.8, -7], '#cfc3a6', 1.4)
    }
    polygon(pen, '-64 -46, -22 -46, -22 -54, -64 -54', '#3f6f66', 1.4)
    polygon(pen, '22 -46, 64 -46, 64 -54, 22 -54', '#3f6f66', 1.4)
    polygon(pen, '-34 -54, 34 -54, 34 -76, -34 -76', '#2f3f5a', 1.4)
    polygon(pen, '-34 -50, 34 -50, 34 -55, -34 -55', '#d0a552', 1)
    const tile = '#3f5f66'
    eaves(pen, -44, -54, 32, 13, tile)
    eaves(pen, 44, -54, 32, 13, tile)
    eaves(pen, 0, -78, 46, 17, tile)
    if (name) write(pen, name, 0, -65, 18, '#f3d78c', { font: 'Title' })
  })
}

/** A town wall in the round, a gate tower in front, roofs within. */
export function town(pen: Pen, x: number, y: number, scale: number, stone = '#a89c86', lit = false): void {
  // Spreads count battlements evenly between from and to. They are 6 high but start only 5 above
  // the wall's top, so they overlap it by 1 and cover the seam.
  const merlons = (from: number, to: number, top: number, count: number) => {
    const pitch = (to - from) / count
    pen.strokeStyle = faint(INK, 0.6)
    pen.lineWidth = 0.8
    pen.fillStyle = stone
    for (let i = 0; i < count; i++) {
      pen.fillRect(from + pitch * (i + 0.25), top - 5, pitch * 0.55 + 1, 6)
      pen.strokeRect(from + pitch * (i + 0.25), top - 5, pitch * 0.55 + 1, 6)
    }
  }
  local(pen, x, y, scale, () => {
    shadow(pen, 0, 6, 120, 0.35)
    polygon(pen, '-96 -34, -60 -62, 70 -62, 104 -34, 104 -18, -96 -18', blend(stone, '#e8d9b4', 0.5), 1.2)
    merlons(-60, 70, -62, 13)
    // Each house draws three numbers in a fixed order: x, y and scale. An extra draw in between
    // would shift the numbers for all houses after it. The first six form the back row and the
    // other five stand 16 lower, in front of them; the town wall is painted afterwards and hides
    // the lowest feet.
    const chance = random(3)
    for (let i = 0; i < 11; i++)
      house(
        pen,
        -70 + (i % 6) * 28 + chance() * 8,
        -30 - (i < 6 ? 16 : 0) + chance() * 6,
        0.36 + chance() * 0.1,
        { bays: 2, width: 50, lit },
      )
    pagoda(pen, 52, -34, 0.46, 5, lit)
    polygon(
      pen,
      '-104 0, 104 0, 104 -26, -104 -26',
      ramp(pen, 0, -26, 0, 0, stone, blend(stone, '#4a4038', 0.4)),
      1.6,
    )
    pen.strokeStyle = faint(INK, 0.16)
    pen.lineWidth = 0.8
    for (let row = 0; row < 4; row++)
      for (let i = 0; i < 16; i++) pen.strokeRect(-104 + i * 13, -25 + row * 6.4, 13, 6.4)
    merlons(-104, 104, -26, 19)
    archway(pen, 0, 0, 13)
    hall(pen, 0, -28, 0.62, { half: 56, lit })
    for (const side of [-96, 96]) hall(pen, side, -27, 0.32, { floors: 1, half: 50, bays: 3, lit })
  })
}

/** A gate in a wall. */
export function archway(pen: Pen, x: number, y: number, half: number): void {
  // The arc's centre is 0.85 * half above the ground, so the opening is 1.85 * half high. In the
  // town, half = 13 gives about 24, just under the wall's 26. The path stays open at the bottom:
  // fill closes it by itself, while stroke draws no line across the threshold.
  pen.beginPath()
  pen.moveTo(x - half, y)
  pen.arc(x, y - half * 0.85, half, Math.PI, 0)
  pen.lineTo(x + half, y)
  pen.fillStyle = '#2a1c16'
  pen.fill()
  pen.strokeStyle = '#e0d2ae'
  pen.lineWidth = half / 6.5
  pen.stroke()
}
