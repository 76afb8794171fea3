/*
 * Draws the single pages of the tale on a pen handed in by the caller. `faces` and `shade` keep
 * their changes apart, one by saving and restoring the pen, the other by working on a second
 * sheet. `rush`, `hand`, `boughs` for part 2 and `leap` move or scale the pen and leave it so;
 * what is drawn on it afterwards uses their units unless the caller restores it. Where chance is
 * used, the order of draws belongs to the picture.
 */
import { EVEN, ink, patch, polygon, ramp, soft } from '../brush/ink'
import { write } from '../brush/letters'
import { type Pen, sheet } from '../canvas'
import { faint } from '../palette'
import { duellist } from '../people/duellist'
import { readLook } from '../people/look'
import { person, portrait } from '../people/portrait'
import { random } from '../random'
import type { PictureRecipe } from '../recipes'
import { masters, tyrant } from './people'

const grounds = ['#7a3a26', '#38597a', '#5a4a66', '#6a5230', '#376a62', '#7a2c44']

/** Three of the masters side by side, each before his own colour, as pages of picture tales show them. */
export function faces(pen: Pen, width: number, height: number, { part = 1 }: PictureRecipe): void {
  // Parts count from 1: part 1 shows masters 0 to 2, part 2 shows 3 to 5. The six grounds reach no
  // further than that.
  const first = (part - 1) * 3
  const lean = 54
  // The slant is taken off first so that the last panel still fits. With a width of 1014 a step is
  // 320, and the third panel's top right corner is at 640 + 320 + 54 - 6 = 1008.
  const step = (width - lean) / 3
  masters.slice(first, first + 3).forEach((said, i) => {
    const left = i * step
    const edge = [
      left + lean + 6,
      6,
      left + step + lean - 6,
      6,
      left + step - 6,
      height - 6,
      left + 6,
      height - 6,
    ]
    const colour = grounds[first + i]!
    pen.save()
    polygon(pen, edge, ramp(pen, left, 0, left + step, height, colour, '#1c1210'), 0)
    // Clips to the outline `polygon` has just traced, so no other path may be begun between the
    // two calls.
    pen.clip()
    soft(pen, left + step * 0.6, height * 0.4, step * 0.7, '#ffd9a0', 0.5)
    for (let k = 0; k < 16; k++) {
      const y = (k / 16) * height
      ink(pen, [left - 20, y + 60, left + step + lean, y - 60], 3 + (k % 3) * 3, faint('#ffe9c8', 0.13), {
        from: 0.1,
      })
    }
    // Halfway down, the slanted panel's middle lies half a lean to the right of its upright one.
    pen.translate(left + step / 2 + lean / 2 + 6, height * 0.5)
    pen.scale(height / 330, height / 330)
    portrait(pen, readLook(said, first + i + 3))
    pen.restore()
    // Drawn after `restore`, or the clip would cut away the outer half of the frame. The narrower
    // dark line leaves a light rim on both sides.
    polygon(pen, edge, 'rgba(0,0,0,0)', 7, '#f1e3c6')
    polygon(pen, edge, 'rgba(0,0,0,0)', 3, '#221a16')
  })
}

/** Lines that run from the edges to where one looks. */
export function rush(
  pen: Pen,
  width: number,
  height: number,
  { colour = '#fff3dc' }: PictureRecipe,
  seed: number,
): void {
  const chance = random(seed)
  const far = Math.hypot(width, height) / 2
  pen.translate(width / 2, height * 0.44)
  for (let i = 0; i < 110; i++) {
    // Lines are 0.057 radians apart and stray by less than 0.05, so they look uneven but never
    // swap places.
    const angle = (i / 110) * Math.PI * 2 + chance() * 0.05
    const from = far * (0.44 + chance() * 0.34)
    const [x, y] = [Math.cos(angle), Math.sin(angle)]
    // The outer end, at 1.3 times half the diagonal, lies beyond even the lower corners, which are
    // further off because the centre sits above the middle.
    ink(
      pen,
      [x * from, y * from, x * far * 0.9, y * far * 0.9, x * far * 1.3, y * far * 1.3],
      4 + chance() * 22,
      faint(colour, 0.55 + chance() * 0.4),
      { to: 1, belly: 1 },
    )
  }
}

/** Somebody who stands in the light: only his shape is seen. */
export function shade(pen: Pen, width: number, height: number, { look }: PictureRecipe, seed: number): void {
  // The figure needs a sheet of its own: "source-in" keeps paint only where something was drawn
  // before, and on the shared pen it would treat the background as part of the shape.
  const whole = sheet(width, height)
  person(whole.pen, width, height, { kind: 'person', size: [width, height], look }, seed)
  whole.pen.globalCompositeOperation = 'source-in'
  whole.pen.fillStyle = ramp(
    whole.pen,
    0,
    0,
    0,
    height,
    'rgba(20,8,8,.86)',
    'rgba(20,8,8,.6)',
    'rgba(20,8,8,.1)',
  )
  whole.pen.fillRect(0, 0, width, height)
  pen.drawImage(whole.canvas, 0, 0)
}

/** The player's own hand, and in it the tablet that bears his name. */
export function hand(pen: Pen, width: number): void {
  pen.scale(width / 420, width / 420)
  const skin = ['#fbe6cd', '#e9b993'] as const
  const line = '#4a2418'
  patch(
    pen,
    '120 330, 300 330, 350 560, 390 800, 40 800, 78 560',
    ramp(pen, 330, 330, 80, 700, '#8fb0bd', '#4f7c9a', '#27415c'),
    5,
  )
  for (const fold of ['160 350, 130 520, 110 780', '230 350, 240 560, 220 780', '280 350, 320 560, 330 780'])
    ink(pen, fold, 7, '#27415c', { from: 0.5 })
  ink(pen, '118 336, 210 352, 304 334', 26, '#f1e3c6', EVEN)
  ink(pen, '118 336, 210 352, 304 334', 5, '#b98a3a', EVEN)
  patch(pen, '130 210, 290 200, 300 330, 210 350, 124 332', ramp(pen, 290, 200, 120, 340, ...skin), 4.4, line)
  pen.save()
  pen.translate(212, 130)
  pen.rotate(-0.05)
  // The first pass, shifted by -3 and 4, is the dark edge that gives the tablet thickness; the
  // second, with x at 0, gets the wood colours and covers the rest.
  for (const [x, y] of [
    [-3, 4],
    [0, 0],
  ] as const) {
    pen.beginPath()
    pen.roundRect(-62 + x, -116 + y, 124, 236, 16)
    pen.fillStyle = x ? '#2c160c' : ramp(pen, 60, -110, -60, 110, '#d9a566', '#a86c3a', '#6a3a1c')
    pen.fill()
    pen.strokeStyle = '#221a16'
    pen.lineWidth = 4.4
    pen.stroke()
  }
  for (const x of [-40, -18, 10, 34])
    ink(pen, [x, -100, x + 6, 0, x - 3, 110], 2.4, 'rgba(60,28,10,.4)', { from: 0.6 })
  pen.strokeStyle = '#e8c888'
  pen.lineWidth = 2.4
  pen.strokeRect(-48, -100, 96, 150)
  write(pen, '名', 0, -26, 84, '#3a1a0c', { font: 'Brush' })
  ink(pen, '0 -112, -12 -134, 4 -152, 18 -134, 2 -112', 6, '#a8321f', EVEN)
  // Fingers and thumb are placed in the hand's units, not the tilted tablet's, and come last so
  // that they close over it.
  pen.restore()
  // Four fingers before it, the thumb from the other side.
  for (const [i, y] of [196, 232, 266, 298].entries())
    patch(
      pen,
      [288, y - 18, 214, y - 20, 176 + i * 5, y - 10, 174 + i * 5, y + 10, 214, y + 16, 290, y + 14],
      ramp(pen, 290, y - 20, 170, y + 16, ...skin),
      4,
      line,
    )
  patch(
    pen,
    '126 300, 108 240, 120 178, 146 160, 164 178, 158 226, 168 280',
    ramp(pen, 160, 160, 110, 300, ...skin),
    4,
    line,
  )
  ink(pen, '130 172, 142 166, 152 176', 3, '#c98762')
}

/** A red bough from the left edge, or the right one, before all that lies behind. */
export function boughs(
  pen: Pen,
  width: number,
  _height: number,
  { part = 1 }: PictureRecipe,
  seed: number,
): void {
  if (part === 2) {
    // Mirrors the page: x becomes width - x, so the code below can go on as if the bough came from
    // the left.
    pen.translate(width, 0)
    pen.scale(-1, 1)
  }
  const chance = random(seed)
  const colours = ['#7a2416', '#a83a22', '#c8562c', '#e08a4a']
  for (const [foot, tip, drop] of [
    [180, 0.92, 160],
    [560, 0.66, 120],
    [1020, 0.8, -90],
    [1500, 0.9, -160],
  ] as const) {
    const end = width * tip
    ink(pen, [-20, foot, end * 0.5, foot + drop * 0.2, end, foot + drop], 26, '#2b2420', { from: 1, to: 0.2 })
    for (let i = 0; i < 420; i++) {
      // The power below 1 sends more leaves towards the tip, while `spread` narrows from 132 at
      // the foot to 60 there.
      const t = chance() ** 0.8
      const spread = 120 * (1.1 - t * 0.6)
      const x = t * end + (chance() - 0.5) * spread * 0.8
      // The square follows the sag of the bough: halfway along, leaves have dropped by a quarter,
      // near the 0.2 of its middle point.
      const y = foot + drop * t * t + (chance() - 0.5) * spread * 2
      pen.beginPath()
      // A leaf is at most 20 long from its middle, so stopping at 26 from the edge keeps it whole.
      // An end angle of 7 is more than a full turn and closes the ellipse.
      pen.ellipse(Math.min(x, width - 26), y, 9 + chance() * 11, 5 + chance() * 6, chance() * 3, 0, 7)
      pen.fillStyle = faint(colours[Math.floor(chance() * 4)]!, 0.86)
      pen.fill()
    }
  }
}

/** He leaps at whoever looks, blade first. */
export function leap(pen: Pen, width: number): void {
  // Both shifts and the scale come from the width alone, so the height has no say: at 710 wide the
  // figure is drawn at half size around 355, 177.5.
  pen.translate(width * 0.5, width * 0.25)
  pen.scale(width / 1420, width / 1420)
  duellist(pen, Object.assign(readLook(tyrant, 2), { accent: '#221a16' }))
}
