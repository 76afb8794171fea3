import { ink, patch, ramp } from '../brush/ink'
import type { Pen } from '../canvas'
import { blend } from '../palette'
import { beard } from './beards'
import { creases, fall, hem } from './cloth'
import { face, neck } from './face'
import { backHair, frontHair } from './hair'
import type { Look } from './look'

/** Sits with crossed legs under a wide robe, both hands in the lap; in the measures of a head. */
export function seated(pen: Pen, look: Look): void {
  const { robe, trim, skin, thread } = look
  const dark = blend(robe, '#16101c', 0.62)
  const pale = blend(robe, '#ffffff', 0.1)
  backHair(pen, look)
  const edge = '-250 640, -226 696, -100 716, 20 700, 140 716, 268 696, 292 640'
  const knees = edge.split(', ').reverse().join(', ')
  const hang = { into: dark, from: 430, to: 720, line: 5 }
  fall(pen, `-96 430, 20 440, 116 430, 220 540, ${knees}, -180 540`, pale, hang)
  creases(
    pen,
    `11: -50 470, -130 580, -220 660
    9: 0 480, -40 600, -90 700
    9: 50 480, 84 600, 130 700
    11: 90 470, 170 580, 262 660`,
    dark,
    0.5,
  )
  ink(pen, edge, 15, trim, { from: 0.8, to: 0.8 })
  const chest =
    '-20 130, -74 148, -112 196, -104 300, -86 420, 20 440, 104 430, 122 320, 140 210, 120 160, 62 122'
  fall(pen, chest, pale, { into: blend(robe, dark, 0.35), from: 130, to: 520, line: 5 })
  patch(pen, '-8 134, 56 116, 50 176, 20 240, 4 200', '#fbf5e8')
  for (const side of ['60 116, 60 170, 16 250, -40 330, -84 396', '-12 132, -4 180, 24 236, 60 310, 96 400'])
    hem(pen, side, 25, trim, thread, [8, 3])
  const sleeve =
    '40 138, 100 156, 150 240, 184 350, 170 450, 70 540, -8 560, -20 500, 40 440, 70 380, 76 300, 56 220'
  for (const side of [1, -1]) {
    pen.save()
    pen.translate(20, 0)
    pen.scale(side, 1)
    fall(pen, sleeve, pale, { into: dark, from: 130, to: 580, line: 5 })
    creases(pen, '9: 90 190, 130 300, 110 440\n7: 84 240, 104 330, 60 470', dark, 0.5)
    ink(pen, '-18 498, -8 528, -6 560', 13, trim, { from: 0.8, to: 0.8 })
    pen.restore()
  }
  const hands = ramp(pen, 0, 480, 0, 550, skin[0], skin[1])
  patch(pen, '-34 500, 20 484, 74 500, 76 532, 20 548, -36 532', hands, 4, '#4a2a1e')
  ink(pen, '-30 516, 20 524, 70 514', 3.4, '#4a2a1e')
  neck(pen, look)
  face(pen, look)
  beard(pen, look)
  frontHair(pen, look)
}
