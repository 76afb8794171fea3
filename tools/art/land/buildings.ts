/*
 * Paints houses, towers, walls, lanterns, flags and a boat as flat canvas shapes in the colours of
 * an `Hour`. Houses and pagodas are stacked from the same storey and roof, lowest first, so each
 * part overlaps the one beneath. `y` is mostly the line a thing stands on, and height is
 * subtracted from it. `depth` moves colours from `hour.far` towards `hour.near`, and `hour.lit`
 * turns on the lamplight. Styles set here stay on the pen; just clips and transforms are wrapped
 * in save and restore.
 */
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import type { Hour } from './hours'

const LAMP = '#f3b45a'

/** A tiled roof with turned-up eaves; `y` is the eaves' line. */
export function roof(
  pen: Pen,
  hour: Hour,
  x: number,
  y: number,
  half: number,
  rise: number,
  depth: number,
): void {
  const tile = blend(hour.far, hour.near, depth)
  // The same path is needed twice, once to fill and once to clip. The ridge lies at `y - rise`,
  // the tips of the eaves at 0.3 of the rise above `y`, and the belly slightly below it.
  const outline = () => {
    pen.beginPath()
    pen.moveTo(x - half, y - rise * 0.3)
    pen.quadraticCurveTo(x - half * 0.6, y - rise * 0.2, x - half * 0.46, y - rise)
    pen.lineTo(x + half * 0.46, y - rise)
    pen.quadraticCurveTo(x + half * 0.6, y - rise * 0.2, x + half, y - rise * 0.3)
    pen.quadraticCurveTo(x + half * 0.8, y + rise * 0.04, x + half * 0.55, y + rise * 0.04)
    pen.lineTo(x - half * 0.55, y + rise * 0.04)
    pen.quadraticCurveTo(x - half * 0.8, y + rise * 0.04, x - half, y - rise * 0.3)
    pen.closePath()
  }
  outline()
  pen.fillStyle = tile
  pen.fill()
  // A clip can be lifted only by `restore`; without this pair, whatever is drawn later would be
  // cut to the roof.
  pen.save()
  outline()
  pen.clip()
  // A half width of 54 gives 11 steps and so 12 tile lines, since the loop includes both ends.
  // `part` runs from -1 to 1, and the lines spread from the short ridge to the wide eaves.
  const rows = Math.max(7, Math.round(half / 5))
  pen.strokeStyle = faint(hour.mist, 0.2)
  pen.lineWidth = Math.max(0.7, half / 110)
  for (let i = 0; i <= rows; i++) {
    const part = (i / rows) * 2 - 1
    pen.beginPath()
    pen.moveTo(x + part * half * 0.46, y - rise)
    pen.quadraticCurveTo(x + part * half * 0.62, y - rise * 0.35, x + part * half * 0.98, y + rise * 0.04)
    pen.stroke()
  }
  pen.restore()
  // The ridge waits until the clip is gone because its ends curl up to 1.1 of the rise, outside
  // the roof's outline.
  pen.strokeStyle = blend(tile, '#000000', 0.25)
  pen.lineCap = 'round'
  pen.lineWidth = Math.max(2, rise * 0.12)
  pen.beginPath()
  pen.moveTo(x - half * 0.5, y - rise * 1.1)
  pen.quadraticCurveTo(x - half * 0.44, y - rise, x, y - rise)
  pen.quadraticCurveTo(x + half * 0.44, y - rise, x + half * 0.5, y - rise * 1.1)
  pen.stroke()
}

/** The storey below a roof: pillars and lattice, with light inside when lamps burn. */
function storey(
  pen: Pen,
  hour: Hour,
  x: number,
  y: number,
  half: number,
  height: number,
  depth: number,
): void {
  // The red tint grows with `depth`, so distant houses stay in the haze.
  const wood = blend(blend(hour.far, hour.near, depth), '#7a3020', 0.35 * depth)
  pen.fillStyle = blend(wood, '#000000', 0.25)
  pen.fillRect(x - half, y - height, half * 2, height)
  // `| 1` makes the count odd, which puts a window in the middle: a half width of 64 gives 4,
  // raised to 5.
  const bays = Math.max(3, Math.round(half / 16) | 1)
  const bay = (half * 2) / bays
  for (let i = 0; i < bays; i++) {
    const left = x - half + i * bay
    pen.fillStyle = hour.lit ? faint(LAMP, 0.55 + 0.35 * depth) : faint(hour.mist, 0.3)
    pen.fillRect(left + bay * 0.2, y - height * 0.78, bay * 0.6, height * 0.6)
    pen.strokeStyle = faint(hour.near, 0.55)
    pen.lineWidth = 1
    pen.beginPath()
    pen.moveTo(left + bay / 2, y - height * 0.78)
    pen.lineTo(left + bay / 2, y - height * 0.18)
    pen.moveTo(left + bay * 0.2, y - height * 0.48)
    pen.lineTo(left + bay * 0.8, y - height * 0.48)
    pen.stroke()
    pen.fillStyle = wood
    // Each bay brings the pillar on its left; the one that closes the right end is drawn after the
    // loop.
    pen.fillRect(left - 1.5, y - height, 3 + half / 60, height)
  }
  pen.fillStyle = wood
  pen.fillRect(x + half - 2, y - height, 3, height)
}

/** The stone base of a house and the shadow that ties it to the ground. */
function plinth(
  pen: Pen,
  hour: Hour,
  x: number,
  y: number,
  half: number,
  height: number,
  depth: number,
): void {
  // Centred on 0, 0 because the translate below moves it into place, and the scale of 0.16 presses
  // the circle into a flat pool. The filled square reaches 1.3 of `half`, past the gradient's
  // 1.25, so its border is fully transparent.
  const shadow = pen.createRadialGradient(0, 0, half * 0.4, 0, 0, half * 1.25)
  shadow.addColorStop(0, faint(hour.near, 0.5 * depth))
  shadow.addColorStop(1, faint(hour.near, 0))
  pen.save()
  pen.translate(x, y + height)
  pen.scale(1, 0.16)
  pen.fillStyle = shadow
  pen.fillRect(-half * 1.3, -half * 1.3, half * 2.6, half * 2.6)
  pen.restore()
  const stone = blend(hour.mist, hour.near, 0.25 + depth * 0.4)
  pen.fillStyle = stone
  pen.fillRect(x - half, y, half * 2, height)
  pen.fillStyle = blend(stone, hour.mist, 0.35)
  pen.fillRect(x - half, y, half * 2, height * 0.3)
}

/** A house or a hall; `floors` stand on each other, each a little smaller. */
export function hall(
  pen: Pen,
  hour: Hour,
  x: number,
  y: number,
  half: number,
  depth: number,
  floors = 1,
  shrink = 0.78,
): void {
  // The base hangs below `y`, so the lowest storey stands on its upper edge.
  plinth(pen, hour, x, y, half * 0.84, half * 0.1, depth)
  let foot = y
  let size = half
  for (let floor = 0; floor < floors; floor++) {
    // Taken from `half`, not `size`: upper floors get narrower but not lower. With a half width of
    // 100 a storey is 36 high and the next foot is 62 up, while the ridge reaches 70, so the upper
    // storey hides the ridge behind it. At the default shrink that floor has a half width of 78.
    const height = half * 0.36
    storey(pen, hour, x, foot, size * 0.72, height, depth)
    roof(pen, hour, x, foot - height, size, half * 0.34, depth)
    foot -= height + half * 0.26
    size *= shrink
  }
}

export function pagoda(
  pen: Pen,
  hour: Hour,
  x: number,
  y: number,
  scale: number,
  floors = 6,
  depth = 0.95,
): void {
  const half = 54 * scale
  for (let floor = 0; floor < floors; floor++) {
    const size = half * (1 - floor * 0.105)
    const foot = y - floor * 31 * scale
    // At scale 1 the storey is 19 high but the roof sits at 18, an overlap that leaves no gap. The
    // roof's 13 then brings the ridge to 31, exactly the foot of the next floor.
    storey(pen, hour, x, foot, size * 0.56, 19 * scale, depth)
    roof(pen, hour, x, foot - 18 * scale, size, 13 * scale, depth)
  }
  // One floor step above the last foot, which is the ridge of the topmost roof.
  const top = y - floors * 31 * scale
  pen.strokeStyle = blend(hour.far, hour.near, depth)
  pen.lineWidth = 3 * scale
  pen.beginPath()
  pen.moveTo(x, top + 4)
  pen.lineTo(x, top - 30 * scale)
  pen.stroke()
  // Reads the colour back from the pen, so the balls match the spire.
  pen.fillStyle = pen.strokeStyle
  for (const [up, size] of [
    [6, 5],
    [14, 4],
    [21, 3],
  ]) {
    pen.beginPath()
    // 7 is more than a full turn in radians, so the circle closes.
    pen.arc(x, top - up! * scale, size! * scale, 0, 7)
    pen.fill()
  }
}

/** A wall of stone with battlements, from edge to edge, with a gate when asked for. */
export function wall(pen: Pen, hour: Hour, y: number, height: number, depth: number, gate?: number): void {
  const stone = blend(hour.far, hour.near, depth * 0.8)
  const fill = pen.createLinearGradient(0, y, 0, y + height)
  fill.addColorStop(0, stone)
  fill.addColorStop(1, blend(stone, hour.mist, 0.45))
  pen.fillStyle = fill
  pen.fillRect(0, y, 750, height)
  // Each battlement is 21 wide with a gap of 13, and reaches 1 into the wall so no seam shows.
  // Above `y` the gradient keeps its first colour, so they match the wall's top.
  for (let x = -8; x < 750; x += 34) pen.fillRect(x, y - 15, 21, 16)
  pen.strokeStyle = faint(hour.near, 0.18)
  pen.lineWidth = 1.2
  for (let row = 0; row * 17 < height; row++) {
    pen.beginPath()
    pen.moveTo(0, y + row * 17)
    pen.lineTo(750, y + row * 17)
    // Odd rows start 22 further in, half a stone, so upright joints don't line up from row to row.
    for (let x = (row % 2) * 22; x < 750; x += 44) {
      pen.moveTo(x, y + row * 17)
      pen.lineTo(x, y + row * 17 + 17)
    }
    pen.stroke()
  }
  // Compared with `undefined` because 0 is a usable position for a gate.
  if (gate === undefined) return
  const half = height * 0.27
  pen.beginPath()
  pen.moveTo(gate - half, y + height)
  pen.lineTo(gate - half, y + height * 0.52)
  // From pi to 0 clockwise goes over the top. In a wall 100 high the arch springs at 52 below `y`
  // and its crown is at 25.
  pen.arc(gate, y + height * 0.52, half, Math.PI, 0)
  pen.lineTo(gate + half, y + height)
  pen.fillStyle = faint(hour.near, 0.92)
  pen.fill()
  pen.strokeStyle = blend(stone, hour.mist, 0.3)
  pen.lineWidth = 6
  // The path is left open, so the frame follows sides and arch but draws no line across the
  // threshold.
  pen.stroke()
}

export function lantern(pen: Pen, hour: Hour, x: number, y: number, size: number): void {
  // The glow comes first so the body covers its centre. The square reaches 4 sizes out, beyond the
  // gradient's 3.4, and so has no visible edge.
  if (hour.lit) {
    const glow = pen.createRadialGradient(x, y, 2, x, y, size * 3.4)
    glow.addColorStop(0, 'rgba(255,170,80,.55)')
    glow.addColorStop(1, 'rgba(255,140,60,0)')
    pen.fillStyle = glow
    pen.fillRect(x - size * 4, y - size * 4, size * 8, size * 8)
  }
  pen.strokeStyle = faint(hour.near, 0.85)
  pen.lineWidth = 1.4
  pen.beginPath()
  pen.moveTo(x, y - size * 1.7)
  pen.lineTo(x, y - size * 0.8)
  pen.moveTo(x, y + size * 0.8)
  pen.lineTo(x, y + size * 1.7)
  pen.stroke()
  const body = pen.createRadialGradient(x, y, 1, x, y, size)
  body.addColorStop(0, hour.lit ? '#ffcf7a' : '#d3563a')
  body.addColorStop(0.6, '#cf4526')
  body.addColorStop(1, '#8a2010')
  pen.beginPath()
  pen.ellipse(x, y, size, size * 0.82, 0, 0, 7)
  pen.fillStyle = body
  pen.fill()
  pen.fillStyle = '#d9a94c'
  pen.fillRect(x - size * 0.45, y - size * 0.95, size * 0.9, size * 0.2)
  pen.fillRect(x - size * 0.45, y + size * 0.75, size * 0.9, size * 0.2)
}

/** A lantern below the eaves of a `hall` with the same place and size; `side` is -1 for the left corner, 1 for the right. */
export function hangLantern(
  pen: Pen,
  hour: Hour,
  x: number,
  y: number,
  half: number,
  side: number,
  size: number,
): void {
  // The cord begins 1.7 sizes above a lantern's centre; adding that back puts its upper end at 0.4
  // of `half` above `y`, whatever the lantern's size. For a hall of 100 that is 40 up, between the
  // eaves' line at 36 and the tips at about 46.
  lantern(pen, hour, x + side * half * 0.86, y - half * 0.4 + size * 1.7, size)
}

/** A pole with a long flag. */
export function banner(
  pen: Pen,
  hour: Hour,
  x: number,
  y: number,
  height: number,
  colour: string,
  flip = 1,
): void {
  if (height > 300) plinth(pen, hour, x, y, height * 0.06, height * 0.03, 0.9)
  pen.strokeStyle = faint(hour.near, 0.95)
  pen.lineWidth = Math.max(3, height / 70)
  pen.beginPath()
  pen.moveTo(x, y)
  pen.lineTo(x, y - height)
  pen.stroke()
  // A `flip` of -1 makes the width negative, which mirrors the whole cloth, since its points are
  // all measured from the pole by it.
  const width = height * 0.2 * flip
  const top = y - height * 0.95
  const length = height * 0.56
  pen.beginPath()
  pen.moveTo(x, top)
  pen.bezierCurveTo(x + width * 0.5, top - 8, x + width * 0.6, top + 10, x + width, top)
  pen.bezierCurveTo(
    x + width * 1.12,
    top + length * 0.4,
    x + width * 0.86,
    top + length * 0.6,
    x + width,
    top + length,
  )
  // The middle of the lower edge stops at 0.86 of the length, which cuts the swallowtail.
  pen.lineTo(x + width * 0.5, top + length * 0.86)
  pen.lineTo(x, top + length)
  pen.closePath()
  pen.fillStyle = colour
  pen.fill()
  const fold = pen.createLinearGradient(x, 0, x + width, 0)
  fold.addColorStop(0, 'rgba(0,0,0,.35)')
  fold.addColorStop(0.4, 'rgba(255,255,255,.12)')
  fold.addColorStop(0.7, 'rgba(0,0,0,.2)')
  fold.addColorStop(1, 'rgba(255,255,255,.06)')
  pen.fillStyle = fold
  // Fills the cloth's path again, as no new one was begun; a `beginPath` in between would lose the
  // shading.
  pen.fill()
}

/** A small boat with its ferryman, seen from the side. */
export function boat(pen: Pen, hour: Hour, x: number, y: number, scale: number): void {
  // The figures below are in the boat's own units around 0, 0, so `scale` also thickens the
  // ferryman's pole.
  pen.save()
  pen.translate(x, y)
  pen.scale(scale, scale)
  pen.fillStyle = faint(hour.near, 0.92)
  pen.beginPath()
  pen.moveTo(-70, -10)
  pen.quadraticCurveTo(0, 10, 78, -16)
  pen.quadraticCurveTo(40, 17, -30, 13)
  pen.quadraticCurveTo(-58, 10, -70, -10)
  pen.fill()
  pen.beginPath()
  pen.moveTo(-30, 0)
  pen.quadraticCurveTo(-8, -42, 22, -2)
  pen.closePath()
  pen.fill()
  pen.beginPath()
  pen.moveTo(46, -8)
  pen.quadraticCurveTo(40, -34, 50, -42)
  pen.quadraticCurveTo(60, -34, 58, -8)
  pen.fill()
  pen.beginPath()
  pen.moveTo(36, -41)
  pen.lineTo(51, -54)
  pen.lineTo(66, -41)
  pen.closePath()
  pen.fill()
  pen.strokeStyle = faint(hour.near, 0.85)
  pen.lineWidth = 1.8
  pen.beginPath()
  pen.moveTo(40, -52)
  pen.lineTo(88, 22)
  pen.stroke()
  pen.restore()
}
