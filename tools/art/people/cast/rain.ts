/*
 * Paints a woman under an open umbrella, as a Somebody written out by hand. The umbrella goes
 * first in the back layer and only when the picture is not near, then the long hair over it; face,
 * front hair and willow twig follow in the head layer. The umbrella is built round its own centre,
 * with one helper placing every rib.
 */
import { dot, ink, patch } from '../../brush/ink'
import type { Point } from '../../brush/points'
import type { Pen } from '../../canvas'
import { silk } from './cloth'
import { fairFace, SKIN } from './fair'
import { flowBefore, flowBehind } from './hairdos'
import { BLACK } from './mane'
import type { Somebody } from './somebody'

/** Oiled paper on bamboo, seen from within; the light shines through it. */
function umbrella(pen: Pen, x: number, y: number, wide: number, high: number, turn: number): void {
  // Keep this even: every second gap is shaded, and an odd count would put two shaded gaps side by
  // side where the circle closes.
  const ribs = 22
  pen.save()
  pen.translate(x, y)
  pen.rotate(turn)
  const tip = (i: number, reach = 1): Point => {
    const angle = (i / ribs) * Math.PI * 2
    return [Math.cos(angle) * wide * reach, Math.sin(angle) * high * reach]
  }
  // Points on the ribs alternate with points halfway between at 0.975, so the paper dips a little
  // from rib to rib.
  const rim = Array.from({ length: ribs }, (_, i) => [tip(i), tip(i + 0.5, 0.975)]).flat()
  patch(pen, rim, '#c9683a', 6)
  pen.save()
  // Clips to the path that patch leaves current, so nothing that starts a new path may come
  // between. The inner save lets the clip end before the move and turn do.
  pen.clip()
  const glow = pen.createRadialGradient(wide * 0.2, -high * 0.2, 10, 0, 0, wide)
  glow.addColorStop(0, '#fbe3ae')
  glow.addColorStop(0.55, '#eeb46c')
  glow.addColorStop(1, '#c96a3c')
  pen.fillStyle = glow
  pen.fillRect(-wide, -high, wide * 2, high * 2)
  for (let i = 0; i < ribs; i += 2) {
    pen.beginPath()
    pen.moveTo(0, 0)
    // Reaches past the rim so that the straight outer side of the wedge falls outside the clip and
    // leaves no unshaded sliver.
    pen.lineTo(...tip(i, 1.1))
    pen.lineTo(...tip(i + 1, 1.1))
    pen.fillStyle = 'rgba(140,50,26,.13)'
    pen.fill()
  }
  for (const [reach, width, colour] of [
    [0.9, 20, 'rgba(122,38,26,.75)'],
    [0.84, 3, 'rgba(122,38,26,.8)'],
    [0.34, 3, 'rgba(122,60,36,.5)'],
  ] as const) {
    pen.beginPath()
    pen.ellipse(0, 0, wide * reach, high * reach, 0, 0, 7)
    pen.lineWidth = width
    pen.strokeStyle = colour
    pen.stroke()
  }
  for (let i = 0; i < ribs; i++)
    ink(pen, [[0, 0], tip(i, 0.5), tip(i, 0.99)], 5, '#7a4426', { from: 0.8, to: 0.8 })
  for (let i = 0; i < ribs; i++) ink(pen, [[6, 30], tip(i, 0.34)], 3, '#a87044', { from: 0.8, to: 0.8 })
  pen.restore()
  pen.restore()
}

/** 柳含烟: warm paper over cool silk, and rain. */
export const rain: Somebody = {
  stand: 'grace',
  dye: {
    coat: silk('#7fb3a4', '#1f4a5c', 0.62),
    inner: silk('#e9efe6', '#4a7a86', 0.5, 0.5),
    legs: silk('#7fb3a4'),
    boots: silk('#c98a7a'),
    sash: silk('#b5533c', '#3a1020'),
    trim: '#5f9a8c',
    thread: '#e9dfc2',
    skin: SKIN.fair,
    holds: 'umbrella',
    mantle: '#5a4450',
  },
  behind(pen, isNear) {
    if (!isNear) {
      umbrella(pen, 84, 32, 300, 164, 0.16)
    }
    // hair behind
    flowBehind(pen, BLACK)
  },
  head(pen) {
    fairFace(pen, { eye: 8, eyebrow: 4, mouth: 5 })
    flowBefore(pen, BLACK)
    // a willow twig for a pin
    ink(pen, '48 -118, 92 -96, 138 -92', 5, '#e9dfc2', { from: 0.7 })
    for (const [x, y, turn] of [
      [60, -112, 2.4],
      [78, -104, 2.1],
      [100, -98, 2.2],
      [120, -94, 1.9],
      [136, -92, 1.6],
    ] as const) {
      pen.save()
      pen.translate(x, y)
      // Turns near 2 point the leaves down and to the left; at 1.6 the last one hangs almost
      // straight.
      pen.rotate(turn)
      patch(pen, '0 0, 14 -6, 32 0, 14 5', '#79b08c', 1.8)
      pen.restore()
    }
    dot(pen, 64, 28, 3.4, '#79c0a0', 1.4)
  },
}
