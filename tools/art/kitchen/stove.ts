/*
 * Paints stoves and their parts: brick walls, hearth mouths, woks, lids and burning sticks. The
 * great stove and the small one are put together from the same pieces, first the wall within a
 * clip, then the top, and then wok and mouth in front. Flames and lid stand on the pen's origin so
 * that movies can use them as pictures of their own, while the other pieces take their place as
 * arguments or from the size of the picture.
 */
import { dot, EVEN, INK, ink, polygon, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { random } from '../random'
import type { PictureRecipe } from '../recipes'
import { flame } from './steam'

/** A wall of grey bricks within the path that is set. */
function bricks(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  height: number,
  row: number,
  seed: number,
): void {
  // A brick is 2.3 rows wide and odd rows are moved by half a brick; starting at -1 fills the gap
  // this leaves on the left. Rows and bricks run over the edges, as 212 high with rows of 27 gives
  // eight rows, 216 in all. The caller must therefore have set a clip.
  const chance = random(seed)
  for (let at = 0; at * row < height; at++)
    for (let i = -1; i * row * 2.3 < width; i++) {
      const left = x + (i + (at % 2) * 0.5) * row * 2.3
      const tone = chance()
      const colour = tone < 0.3 ? '#8d7c68' : tone < 0.7 ? '#a08c74' : '#b39c80'
      pen.fillStyle = colour
      // Each brick is 1.5 smaller on every side, so 3 units of the wall's own colour stay between
      // neighbours as mortar.
      pen.fillRect(left + 1.5, y + at * row + 1.5, row * 2.3 - 3, row - 3)
      ink(
        pen,
        [left + 4, y + at * row + 4, left + row * 2, y + at * row + 3.4],
        1.6,
        'rgba(255,240,210,.4)',
        EVEN,
      )
    }
}

/** The mouth of a hearth: half round above, embers or cold ashes within. Its foot lies at `y`. */
function mouth(pen: Pen, x: number, y: number, wide: number, high: number, isLit: boolean): void {
  // The arc's middle lies half a width below the crown, which puts the crown at `y - high`. `high`
  // must be at least half of `wide`: 138 by 124 leaves straight sides of 55. The path is laid anew
  // for each use, because a path is lost as soon as another one begins.
  const path = () => {
    pen.beginPath()
    pen.moveTo(x - wide / 2, y)
    pen.lineTo(x - wide / 2, y - high + wide / 2)
    pen.arc(x, y - high + wide / 2, wide / 2, Math.PI, 0)
    pen.lineTo(x + wide / 2, y)
    pen.closePath()
  }
  pen.save()
  path()
  pen.fillStyle = isLit
    ? ramp(pen, 0, y - high, 0, y, '#3a0f06', '#8a2a0c', '#ff9a3a')
    : ramp(pen, 0, y - high, 0, y, '#0f0a09', '#241a16', '#4a4038')
  pen.fill()
  pen.clip()
  // The seed is the same for a lit and a cold hearth, so embers and ashes of equally big mouths
  // lie in the same spots and only their colours differ.
  const chance = random(5)
  // Four sticks that slope in turn one way and the other; the thin second stroke, 2 higher, is
  // their glowing or ashen upper side.
  for (let i = 0; i < 4; i++) {
    const at = x - wide * 0.32 + i * wide * 0.21
    ink(
      pen,
      [at - wide * 0.2, y - 4 - (i % 2) * 7, at + wide * 0.2, y - 9 + (i % 2) * 5],
      12,
      '#1c100b',
      EVEN,
    )
    ink(
      pen,
      [at - wide * 0.2, y - 6 - (i % 2) * 7, at + wide * 0.2, y - 11 + (i % 2) * 5],
      4,
      isLit ? '#ff7a24' : '#6a5c50',
      EVEN,
    )
  }
  for (let i = 0; i < 16; i++)
    dot(
      pen,
      x + (chance() - 0.5) * wide,
      y - chance() * 14,
      2 + chance() * 3,
      isLit ? (i % 2 ? '#ffd070' : '#ff8a2e') : i % 2 ? '#8a8078' : '#5c524a',
    )
  pen.restore()
  // Outside the clip, which would have cut away the outer half of these lines. Wide ones come
  // first, so that ink, stone and light each leave a rim.
  for (const [line, colour] of [
    [15, INK],
    [10, '#8f7a62'],
    [3, '#d9c39a'],
  ] as const) {
    path()
    pen.strokeStyle = colour
    pen.lineWidth = line
    pen.stroke()
  }
}

/** An iron wok, seen from a little above; without `food` it waits. */
export function wok(pen: Pen, x: number, y: number, wide: number): void {
  // `wide` is half the wok's width, so 168 makes one 336 across.
  const high = wide * 0.25
  const oval = (w: number, h: number, fill: string | CanvasGradient, line = 0, dy = 0) => {
    pen.beginPath()
    pen.ellipse(x, y + dy, w, h, 0, 0, 7)
    pen.fillStyle = fill
    pen.fill()
    if (!line) return
    pen.strokeStyle = INK
    pen.lineWidth = line
    pen.stroke()
  }
  // The handles are drawn in numbers for a wok of 168 and scaled to others. Their lines never get
  // thinner than a third: at 42 the scale is 0.25, and the ink is 3.3 wide instead of 2.5.
  const part = wide / 168
  for (const side of [-1, 1])
    for (const [line, colour] of [
      [10, INK],
      [5, '#5c6064'],
    ] as const) {
      // Even places in the list are distances outwards from the rim, mirrored by `side`; odd ones
      // are heights. The handles come before the bowl, which hides their inner ends.
      const grip = [-8, -6, 16, -16, 18, 4, -6, 8].map((at, i) =>
        i % 2 ? y + at * part : x + side * (wide + at * part),
      )
      ink(pen, grip, Math.max(line / 3, line * part), colour, EVEN)
    }
  oval(wide, high, ramp(pen, x + wide, 0, x - wide, 0, '#a9adb0', '#54585c', '#26282c'), 3.4)
  oval(wide * 0.92, high * 0.86, ramp(pen, 0, y - high, 0, y + high, '#14100f', '#3a3230', '#6a5a50'), 1.6, 2)
  ink(
    pen,
    [x - wide * 0.6, y + high * 0.5, x, y + high * 0.78, x + wide * 0.6, y + high * 0.5],
    5,
    'rgba(255,226,180,.4)',
  )
}

/** The great stove of a kitchen: `x`, `y` is the middle of its wok, its foot lies 268 below. */
export function greatStove(pen: Pen, x: number, y: number): void {
  const [left, right, foot] = [x - 300, x + 290, y + 268]
  soft(pen, x, foot + 6, 1, '#140a06', 0.8, 380, 34)
  pen.save()
  polygon(pen, [left, y + 56, right, y + 56, right + 14, foot, left - 14, foot], '#6f5f4e', 3)
  // The clip takes the path the wall has just left on the pen, so no other path may begin between
  // the two calls. Bricks, firelight and shadows stay within the wall until the restore.
  pen.clip()
  bricks(pen, left - 20, y + 56, right - left + 40, foot - y - 56, 27, 8)
  soft(pen, x, foot - 90, 260, '#ff9a3a', 0.45)
  pen.fillStyle = ramp(
    pen,
    left,
    0,
    right,
    0,
    'rgba(30,14,8,.55)',
    'rgba(30,14,8,0)',
    'rgba(30,14,8,0)',
    'rgba(30,14,8,.4)',
  )
  pen.fillRect(left - 20, y + 50, right - left + 40, foot - y)
  pen.fillStyle = ramp(pen, 0, y + 56, 0, y + 100, 'rgba(24,10,6,.6)', 'rgba(24,10,6,0)')
  pen.fillRect(left - 20, y + 56, right - left + 40, 50)
  pen.restore()
  // Tiles on top, worn smooth.
  polygon(
    pen,
    [left + 34, y - 46, right - 34, y - 46, right + 16, y + 52, left - 16, y + 52],
    ramp(pen, right, y - 46, left, y + 52, '#f0dcb4', '#c9a678', '#8a6444'),
    3,
  )
  polygon(pen, [left - 16, y + 52, right + 16, y + 52, right + 14, y + 70, left - 14, y + 70], '#6a4228', 2.6)
  // The joints of the tiles draw apart towards the viewer: 522 / 7, about 75, at the back and 622
  // / 7, about 89, in front.
  for (let i = 1; i < 7; i++) {
    const part = i / 7
    ink(
      pen,
      [left + 34 + part * (right - left - 68), y - 45, left - 16 + part * (right - left + 32), y + 51],
      1.8,
      'rgba(90,54,30,.45)',
      EVEN,
    )
  }
  ink(pen, [left + 10, y + 4, right - 10, y + 4], 1.8, 'rgba(90,54,30,.4)', EVEN)
  soft(pen, x, y + 12, 1, '#1a0c06', 0.8, 210, 50)
  wok(pen, x, y, 168)
  // The foot lies at y + 254 and the crown at y + 130, well below the edge of the top, which ends
  // at y + 70.
  mouth(pen, x, foot - 14, 138, 124, true)
}

/** What lies over the hearth's mouth while nothing cooks. */
export function coldHearth(pen: Pen, width: number, height: number): void {
  // The margins hold the outline of 15: half of it, 7.5, fits into 9 at the sides, 10 above and 8
  // below. To match the great stove's mouth of 138 by 124, the picture has to be 156 by 142.
  mouth(pen, width / 2, height - 8, width - 18, height - 18, false)
}

/** A small stove, one of a row. */
export function smallStove(pen: Pen, width: number, height: number, { state }: PictureRecipe): void {
  // Only the state 'off' counts as locked; with any other value, or none, the stove looks ready
  // for use.
  const [x, foot, isLocked] = [width / 2, height - 8, state === 'off']
  const top = height * 0.48
  const half = width * 0.42
  soft(pen, x, foot, 1, '#140a06', 0.7, half * 1.15, 10)
  pen.save()
  polygon(pen, [x - half, top, x + half, top, x + half + 4, foot, x - half - 4, foot], '#6f5f4e', 2.6)
  pen.clip()
  bricks(pen, x - half - 6, top, half * 2 + 12, foot - top, 14, 3)
  pen.fillStyle = ramp(pen, 0, top, 0, top + 20, 'rgba(24,10,6,.6)', 'rgba(24,10,6,0)')
  pen.fillRect(0, top, width, 22)
  pen.restore()
  polygon(
    pen,
    [x - half + 8, top - 20, x + half - 8, top - 20, x + half + 5, top + 4, x - half - 5, top + 4],
    ramp(pen, x + half, 0, x - half, 0, '#f0dcb4', '#b98f64'),
    2.4,
  )
  mouth(pen, x, foot - 3, width * 0.26, height * 0.28, false)
  wok(pen, x, top - 10, half * 0.66)
  if (!isLocked) return
  // Darkens only where something is painted already, so the ground around the stove stays
  // transparent. It has to come last, or later strokes would keep their full colour.
  pen.globalCompositeOperation = 'source-atop'
  pen.fillStyle = 'rgba(22,18,22,.62)'
  pen.fillRect(0, 0, width, height)
}

/** Behind the stove that the player looks at. */
export function chosenPlace(pen: Pen, width: number, height: number): void {
  soft(pen, width / 2, height * 0.5, 1, '#ffb84a', 0.9, width * 0.5, height * 0.5)
  for (const [line, colour] of [
    [6, 'rgba(255,190,90,.35)'],
    [2.4, '#f6d488'],
  ] as const) {
    // Both lines run 4 within the edge. The wide one reaches 3 outwards, so 1 unit is left and the
    // glow isn't cut off.
    pen.beginPath()
    pen.roundRect(4, 4, width - 8, height - 8, 12)
    pen.strokeStyle = colour
    pen.lineWidth = line
    pen.stroke()
  }
}

/** Sticks that burn, as high as the picture. */
export function blaze(pen: Pen, wide: number, high: number): void {
  // Shares of the whole: at 100 wide the side flames stand at -32 and 32 and lean outwards by 6.
  // The middle one comes last and in front, and it alone reaches the full height.
  for (const [x, w, h, lean] of [
    [-0.32, 0.36, 0.62, -0.06],
    [0.32, 0.36, 0.66, 0.06],
    [0, 0.52, 1, 0],
  ] as const) {
    pen.save()
    pen.translate(x * wide, 0)
    flame(pen, w * wide, h * high, lean * wide)
    pen.restore()
  }
}

/** The lid of the great wok: boards in a hoop, with a bar to lift it by. Its rim lies around 0, 0. */
export function lid(pen: Pen, wide: number): void {
  const [high, thick] = [wide * 0.24, wide * 0.15]
  // `dy` lifts the same oval: at 0 it is the lower rim, at `-thick` the upper face.
  const oval = (dy: number, part = 1) => {
    pen.beginPath()
    pen.ellipse(0, dy, wide * part, high * part, 0, 0, 7)
  }
  oval(0)
  pen.fillStyle = ramp(pen, wide, 0, -wide, 0, '#a8673a', '#6a3a1c', '#3a1c0e')
  pen.fill()
  pen.strokeStyle = INK
  pen.lineWidth = Math.max(2, wide * 0.022)
  pen.stroke()
  // Fills the side between both ovals in the colour still set, and hides the back half of the
  // lower outline. The upper face must follow, as it covers the upper edge of this box.
  pen.fillRect(-wide, -thick, wide * 2, thick)
  pen.save()
  oval(-thick)
  pen.fillStyle = ramp(pen, wide, -high, -wide, high, '#f6d49a', '#cf955a', '#8a5430')
  pen.fill()
  pen.stroke()
  // Keeps the joints between the boards inside the round face; the outer ones, at 0.81 of `wide`,
  // would otherwise stick out.
  pen.clip()
  for (let i = -3; i <= 3; i++)
    ink(
      pen,
      [i * wide * 0.27, -thick - high, i * wide * 0.27, -thick + high],
      2.4,
      'rgba(90,46,16,.55)',
      EVEN,
    )
  ink(
    pen,
    [wide * 0.2, -thick - high * 0.7, wide * 0.72, -thick - high * 0.4],
    wide * 0.05,
    'rgba(255,250,226,.6)',
  )
  pen.restore()
  const bar = [
    -wide * 0.44,
    -wide * 0.36,
    wide * 0.44,
    -wide * 0.36,
    wide * 0.44,
    -wide * 0.25,
    -wide * 0.44,
    -wide * 0.25,
  ]
  // The two posts reach from the upper face to 0.28, while the bar covers 0.25 to 0.36. Painted
  // after them, it hides their tops.
  for (const side of [-1, 1])
    polygon(
      pen,
      [
        side * wide * 0.38,
        -wide * 0.28,
        side * wide * 0.28,
        -wide * 0.28,
        side * wide * 0.28,
        -thick,
        side * wide * 0.38,
        -thick,
      ],
      '#6a3a1c',
      2.2,
    )
  polygon(pen, bar, ramp(pen, wide * 0.4, 0, -wide * 0.4, 0, '#d9985a', '#7a4424'), Math.max(2, wide * 0.02))
}
