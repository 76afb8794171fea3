/*
 * Paints one hat over a head, chosen by the word in `look.hat`. The type of HATS asks for a
 * painter for each such word, so a new word in LOOKS does not compile until it has one here. The
 * painters share the measures of the face, with y growing downward, and the order of strokes
 * within each decides what covers what.
 */
import { contour, EVEN, INK, ink, patch, ramp } from '../brush/ink'
import { through, trace } from '../brush/points'
import type { Pen } from '../canvas'
import { blend } from '../palette'
import { creases } from './cloth'
import { gold, locks } from './hair'
import type { Look } from './look'

const BRIM =
  '-150 -18, -100 -52, -40 -100, 6 -132, 20 -132, 66 -98, 120 -48, 170 -8, 100 -26, 10 -34, -80 -32'
const HOOD = {
  out: '-66 60, -78 -10, -70 -70, -30 -120, 24 -134, 80 -104, 106 -40, 110 50, 130 130',
  in: '66 80, 68 20, 62 -30, 36 -66, -8 -78, -46 -56, -58 -10, -58 40',
}

const HATS: Record<Look['hat'], (pen: Pen, look: Look) => void> = {
  bare() {},
  band(pen, { accent }) {
    patch(
      pen,
      '-58 -46, -30 -62, 10 -66, 48 -54, 66 -34, 66 -22, 46 -40, 10 -52, -28 -48, -58 -32',
      accent,
      1.8,
    )
    locks(
      pen,
      `11: 64 -30, 100 -20, 116 20, 150 40
      10: 64 -26, 92 0, 98 44, 122 76`,
      accent,
      0.9,
    )
  },
  straw(pen) {
    patch(pen, BRIM, ramp(pen, -60, -130, 60, 0, '#e6c483', '#c99b52', '#7d5526'))
    pen.save()
    // The clip takes the path that patch has left on the pen, so nothing may begin another path in
    // between.
    pen.clip()
    // Straws fan out from the tip at x 12. The outermost end at x -164 and 188, past the brim's
    // own -150 and 170, and the clip trims them.
    for (let i = -16; i <= 16; i++)
      ink(pen, [12, -134, 12 + i * 5, -80, 12 + i * 11, -4], 2, 'rgba(84,52,18,.5)', { from: 0.5, to: 0.6 })
    // Each ring is the brim's curve drawn nearer to the tip: at 0.35 it runs from about -44 -93
    // over 12 -100 to 67 -89.
    for (const k of [0.35, 0.6, 0.82])
      ink(
        pen,
        [12 - 160 * k, -132 + 112 * k, 12, -132 + 92 * k, 12 + 156 * k, -132 + 122 * k],
        2,
        'rgba(84,52,18,.4)',
        EVEN,
      )
    // The clip must go before the last strokes, or it would cut off the outer half of the contour
    // and the cord, which hangs down to y 112.
    pen.restore()
    contour(pen, BRIM, 3.4, INK, true)
    locks(pen, '3: 66 -20, 70 30, 40 90, 6 112', '#7a2418', 0.8)
  },
  veil(pen, look) {
    patch(
      pen,
      '-122 -24, -70 -40, 10 -42, 110 -34, 136 -12, 140 60, 128 180, 84 214, 70 80, 40 -10, -56 -16, -76 70, -84 190, -108 150, -116 50',
      'rgba(250,246,236,.66)',
      1.6,
      'rgba(80,70,60,.4)',
    )
    // The hat comes second, so that its brim covers the upper edge of the veil.
    HATS.straw(pen, look)
  },
  official(pen) {
    patch(
      pen,
      '-58 -38, -62 -84, -40 -108, -6 -112, 6 -140, 48 -142, 66 -110, 72 -60, 70 -26, 40 -46, -10 -52',
      ramp(pen, -50, -140, 60, -30, '#4a4242', '#1c1616'),
      2.4,
      '#0f0b0b',
    )
    locks(
      pen,
      `17: 64 -78, 110 -96, 160 -88, 190 -72
      13: -56 -74, -84 -88, -112 -82`,
      '#1c1616',
      0.6,
    )
    jewel(pen, -18, -80, 9, 12, '#4f9a86', '#ecd08a', 3)
  },
  mask(pen, { accent }) {
    patch(
      pen,
      '-55 14, -34 20, -30 26, -14 22, 20 20, 58 4, 60 30, 50 56, 34 80, 8 98, -10 101, -26 94, -42 72, -54 46',
      ramp(pen, -50, 20, 50, 100, blend(accent, '#ffffff', 0.18), accent, '#100c0c'),
      2,
    )
    creases(
      pen,
      `3: -46 40, -14 50, 46 32
      3: -38 62, -10 72, 40 54`,
      '#000000',
    )
    ink(pen, '-30 28, -34 38, -28 46', 2, 'rgba(255,255,255,.16)')
  },
  hood(pen, { accent }) {
    const cloth = blend(accent, '#2a2220', 0.6)
    // One ring with the face left open: along the outer edge to 130 130, across by 60 140, then
    // back along the inner edge from 66 80. The two edges must run in opposite directions, or the
    // shape crosses itself. They get their contours separately, so the hem has no line.
    trace(pen, [...through(`${HOOD.out}, 60 140`), ...through(HOOD.in)])
    pen.fillStyle = ramp(pen, -60, -120, 110, 100, blend(cloth, '#ffffff', 0.22), cloth, '#0f0b0a')
    pen.fill()
    contour(pen, HOOD.out, 3.4, INK)
    contour(pen, HOOD.in, 2.6, INK)
    creases(
      pen,
      `4: -20 -124, -52 -76, -66 -20
      5: 30 -130, 74 -84, 90 -10
      4: 40 -120, 86 -60, 98 30`,
      cloth,
    )
  },
  crown(pen) {
    patch(
      pen,
      '-50 -60, -58 -100, -30 -92, -8 -140, 24 -150, 40 -136, 48 -98, 76 -104, 66 -54, 30 -72, -14 -74',
      gold(pen, -40, -150, 60, -50),
      2.4,
    )
    ink(pen, '-52 -64, -10 -80, 66 -60', 5, '#8a5a1f', { from: 0.7, to: 0.7 })
    jewel(pen, 4, -106, 9, 13, '#c2351f', INK, 2.4)
  },
}

function jewel(
  pen: Pen,
  x: number,
  y: number,
  wide: number,
  high: number,
  fill: string,
  rim: string,
  line: number,
) {
  pen.beginPath()
  // An end angle of 7 is more than a full turn of about 6.28, so the ellipse closes.
  pen.ellipse(x, y, wide, high, 0, 0, 7)
  pen.fillStyle = fill
  pen.fill()
  pen.strokeStyle = rim
  pen.lineWidth = line
  // Half of the rim lies outside the ellipse: with `wide` 9 and `line` 3 the jewel reaches 10.5
  // from its middle.
  pen.stroke()
}

export const hat = (pen: Pen, look: Look): void => HATS[look.hat](pen, look)
