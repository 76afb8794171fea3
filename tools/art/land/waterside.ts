/*
 * Paints what stands in or by the water: a landing bank, an arched bridge with its reflection, a
 * roofed boat and a jetty. The first three are placed by their caller, while the jetty is fixed on
 * the sheet around x 376. Bank and bridge mix the air into their colours and so look distant; boat
 * and jetty keep theirs strong. Bridge and boat move and scale the pen and restore it before they
 * return.
 */
import { dot, EVEN, INK, ink, patch, polygon, ramp, soft } from '../brush/ink'
import { points } from '../brush/points'
import { type Pen, sheet } from '../canvas'
import { blend, faint } from '../palette'
import { random } from '../random'
import { lantern } from './lantern'

/** Where a bridge comes to land: grass on a low edge of earth. */
export function bank(pen: Pen, x: number, y: number, wide: number, air: string): void {
  const high = wide * 0.2
  soft(pen, x, y + high, 1, '#16282e', 0.5, wide * 1.1, high * 0.8)
  // One outline at two heights, as shares of `high` and `wide` around the middle. The earth is
  // painted first and lower, so the grass leaves just a strip of it showing: with `wide` 100 that
  // is 8.4.
  const edge = (lift: number) => {
    const at = [-1, 0, -0.7, -0.62, -0.1, -0.86, 0.5, -0.7, 1, 0, 0.6, 0.62, -0.1, 0.8, -0.72, 0.56]
    return at.map((part, i) => (i % 2 ? y + lift + part * high : x + part * wide))
  }
  patch(pen, edge(high * 0.42), blend('#7a6248', air, 0.16), 2, '#2a2420')
  patch(
    pen,
    edge(0),
    ramp(pen, x + wide, 0, x - wide, 0, blend('#a3b878', air, 0.14), blend('#5f7d4a', air, 0.14)),
    1.6,
    '#2f3a26',
  )
}

/** A stone bridge over still water, middle of its arch at 0, 0; what is far takes the air's colour. */
export function moonBridge(pen: Pen, x: number, y: number, scale: number, air: string): void {
  // A larger `part` is darker; the air is mixed in last, so light and dark stone fade alike.
  const stone = (part: number) => blend(blend('#8d6a60', '#2e2634', part), air, 0.16)
  const deck = '-330 -6, -250 -34, -160 -84, -80 -120, 0 -132, 80 -120, 160 -84, 250 -34, 330 -6'
  // Half a circle of radius 98 around 0, 6, from right to left. The deck runs left to right, so
  // the outline can come back along the arch and leave the opening free. Turned round, it would
  // cross itself.
  const arch = Array.from({ length: 25 }, (_, i) => {
    const angle = (i / 24) * Math.PI
    return [Math.cos(angle) * 98, 6 - Math.sin(angle) * 98]
  }).flat()
  const draw = (pen: Pen) => {
    polygon(
      pen,
      [...points(deck).flat(), 330, 6, ...arch, -330, 6],
      ramp(pen, 60, -130, -40, 10, '#e0a67c', stone(0.1), stone(0.75)),
      3,
      '#2c1a1c',
    )
    // Made anew on each run, so that the bridge and its reflection get the same stones.
    const chance = random(8)
    for (let course = 1; course < 7; course++)
      for (let k = -9; k < 9; k++) {
        const at = (k + chance() * 0.4) * 36
        const top = -132 + (at / 330) ** 2 * 126 + course * 18
        // Leaves out joints below the waterline and those whose middle lies within 112 of the
        // arch's centre, which is 14 more than its radius.
        if (top > 0 || Math.hypot(at + 14, top - 6) < 112) continue
        ink(pen, [at, top, at + 14, top - 1, at + 28, top + 1], 2, faint('#2c1a1c', 0.35), EVEN)
        if (chance() < 0.3) ink(pen, [at, top, at, top + 16], 1.6, faint('#2c1a1c', 0.3), EVEN)
      }
    ink(pen, arch, 10, stone(0.5), EVEN)
    ink(pen, arch, 2, '#f0be8c', EVEN)
    for (let i = -10; i <= 10; i++) {
      const at = i * 30
      // Follows the deck closely enough without reading it: -132 at the middle, -6 at 330 on
      // either side.
      const foot = -132 + (Math.abs(at) / 330) ** 1.8 * 126
      polygon(
        pen,
        [at - 4, foot + 4, at - 4, foot - 26, at + 4, foot - 26, at + 4, foot + 4],
        stone(0.3),
        1.6,
        '#2c1a1c',
      )
      dot(pen, at, foot - 29, 5, '#d9a07a', 1.6, '#2c1a1c')
    }
    const rail = points(deck).flatMap(([px, py]) => [px, py - 16])
    ink(pen, rail, 7, '#2c1a1c', EVEN)
    ink(pen, rail, 3.6, '#d59a74', EVEN)
    for (const at of [-334, 334]) {
      polygon(pen, [at - 8, 10, at - 8, -38, at + 8, -38, at + 8, 10], stone(0.3), 2, '#2c1a1c')
      dot(pen, at, -43, 8, '#d9a07a', 2, '#2c1a1c')
    }
  }
  pen.save()
  pen.translate(x, y)
  pen.scale(scale, scale)
  // the water gives it back, softer and torn
  const below = sheet(pen.canvas.width, pen.canvas.height)
  // Takes over place and scale, so the reflection is drawn in the bridge's own units.
  below.pen.setTransform(pen.getTransform())
  below.pen.translate(0, 12)
  // Flips and flattens: the deck's top at -132 lands at about 125 below the waterline, its foot at
  // 6 at about 7.
  below.pen.scale(1, -0.86)
  draw(below.pen)
  // From here strokes take paint away. They tear gaps into the reflection, and a fifth of it stays
  // visible within each.
  below.pen.globalCompositeOperation = 'destination-out'
  const chance = random(4)
  for (let i = 0; i < 90; i++) {
    const [at, deep] = [chance() * 700 - 350, -chance() * 140]
    ink(
      below.pen,
      [at, deep, at + 40, deep + 2, at + 50 + chance() * 60, deep],
      2 + chance() * 7,
      'rgba(0,0,0,.8)',
    )
  }
  pen.save()
  // The sheet already holds place and scale. Drawn under the current transform, it would be moved
  // and scaled twice.
  pen.resetTransform()
  pen.globalAlpha = 0.5
  pen.drawImage(below.canvas, 0, 0)
  pen.restore()
  // Comes after the reflection, so that the bridge covers the part that reaches up behind it.
  draw(pen)
  pen.restore()
}

/** A boat with a mat roof, a lantern at its bow. */
export function matBoat(pen: Pen, x: number, y: number, scale: number): void {
  pen.save()
  pen.translate(x, y)
  pen.scale(scale, scale)
  soft(pen, 0, 34, 1, '#0e1c26', 0.75, 210, 30)
  // Ripples get shorter and fainter further down, from 0.4 to 0.16, and every third one carries
  // the lantern's colour.
  for (let i = 0; i < 9; i++)
    ink(
      pen,
      [-150 + i * 12, 34 + i * 6, 0, 38 + i * 6, 150 - i * 14, 33 + i * 6],
      4,
      faint(i % 3 ? '#14222c' : '#ff9a4a', 0.4 - i * 0.03),
    )
  patch(
    pen,
    '-64 8, -62 -44, -34 -76, 4 -84, 44 -74, 70 -44, 74 8',
    ramp(pen, -60, -80, 80, 0, '#c79a62', '#7a5436', '#38261f'),
    4,
  )
  for (const k of [-44, -24, -2, 20, 44])
    ink(pen, [k, 6, k * 0.9, -40, k * 0.66, -78], 2.4, 'rgba(40,22,14,.6)', EVEN)
  for (const h of [-20, -46]) ink(pen, [-62, h, 4, h - 10, 70, h], 2.4, 'rgba(40,22,14,.5)', EVEN)
  patch(pen, '-38 8, -36 -30, -14 -52, 10 -52, 30 -30, 34 8', '#20161a', 3)
  soft(pen, 0, -12, 34, '#ff9a3c', 0.7, 1, 0.9)
  // The hull follows roof, opening and glow, and hides what reaches below its edge.
  patch(
    pen,
    '-176 -26, -120 0, -40 8, 60 8, 130 -4, 186 -40, 160 8, 116 32, 20 40, -80 36, -140 18',
    ramp(pen, 0, -20, 0, 40, '#9a6844', '#5a3826', '#241614'),
    4,
  )
  ink(pen, '-172 -22, -120 4, -30 13, 60 13, 132 1, 182 -34', 4, '#e0a468', { from: 0.5, to: 0.5 })
  ink(pen, '-150 8, -60 25, 60 26, 140 10', 2.4, 'rgba(255,190,130,.4)')
  ink(pen, '-150 -14, -148 -70, -130 -96', 5, INK, { from: 1, to: 0.7 })
  lantern(pen, -128, -76, 13, true)
  ink(pen, '118 -8, 150 -90, 176 -150', 6, INK, { from: 1, to: 0.8 })
  ink(pen, '118 -8, 96 40, 84 74', 6, INK, { from: 1, to: 1 })
  pen.restore()
}

/** Planks that lead from the viewer into the picture. */
export function jetty(pen: Pen): void {
  // Half the width is 44 at y 980 and grows by 0.42 for each step down: at 1200 the planks reach
  // about 136 to either side of 376.
  const edge = (y: number, side: number) => 376 + side * (44 + (y - 980) * 0.42)
  soft(pen, 376, 1200, 1, '#0a141c', 0.8, 260, 240)
  const chance = random(12)
  let y = 984
  while (y < 1501) {
    // Planks deepen towards the viewer, from about 8 at the far end to 28 at 1200. Each next one
    // starts at `near`, while the paint stops 2 short of it and leaves a gap.
    const deep = 8 + (y - 980) * 0.09
    const near = y + deep
    const shift = chance() * 8 - 4
    const tone = blend('#a07050', '#2c2026', Math.min(1, 0.12 + (y - 980) / 420 + chance() * 0.16))
    polygon(
      pen,
      [
        edge(y, -1) + shift,
        y,
        edge(y, 1) + shift,
        y,
        edge(near, 1) + shift,
        near - 2,
        edge(near, -1) + shift,
        near - 2,
      ],
      tone,
      2,
      '#1a1014',
    )
    ink(
      pen,
      [edge(y, -1) + shift + 3, y + 2, 376, y + 2, edge(y, 1) + shift - 3, y + 2],
      1.8,
      faint('#ffc48a', 0.5 - (y - 980) / 900),
      EVEN,
    )
    for (let k = 0; k < 3; k++) {
      // The 40 held back keep the whole mark of grain on the plank.
      const at = edge(y, -1) + chance() * (edge(y, 1) - edge(y, -1) - 40)
      ink(
        pen,
        [at, y + deep * 0.5, at + 20, y + deep * 0.6, at + 40, y + deep * 0.5],
        1.4,
        'rgba(20,10,12,.5)',
      )
    }
    y = near
  }
  for (const [at, side] of [
    [992, -1],
    [992, 1],
    [1080, -1],
    [1080, 1],
    [1200, -1],
    [1200, 1],
  ]) {
    // Posts grow with nearness, from 0.54 at 992 to 1.23 at 1200, and are listed far to near so
    // that nearer ones lie on top.
    const size = 0.5 + (at - 980) / 300
    const x = edge(at, side) + side * 6
    polygon(
      pen,
      [
        x - 9 * size,
        at + 26 * size,
        x - 8 * size,
        at - 44 * size,
        x + 8 * size,
        at - 44 * size,
        x + 9 * size,
        at + 26 * size,
      ],
      ramp(pen, x - 9, 0, x + 9, 0, '#b07a54', '#4a3028', '#1e1416'),
      2.4,
    )
    ink(
      pen,
      [x - 9 * size, at - 20 * size, x, at - 16 * size, x + 9 * size, at - 20 * size],
      5 * size,
      '#c9a06a',
      EVEN,
    )
  }
}
