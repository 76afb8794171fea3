/*
 * Grows a bamboo stalk joint by joint from the foot upwards and hangs leafy twigs on its upper
 * part. `near` sets thickness, line width and colour strength together. One `chance`, made from
 * the seed, is handed on to the twigs, so adding or moving a call to it changes what is drawn
 * afterwards.
 */
import { ink, polygon, ramp } from '../brush/ink'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { random } from '../random'

/** One tall stalk with its leaves; `near` 0 fades into `air`. */
export function stalk(
  pen: Pen,
  x: number,
  foot: number,
  height: number,
  near: number,
  air: string,
  seed: number,
): void {
  const chance = random(seed)
  // Even at `near` 0 a quarter of the colour stays, so a far stalk still shows against the air.
  const tone = (colour: string) => blend(air, colour, 0.25 + near * 0.75)
  const half = 3 + near * 9
  const lean = (chance() - 0.5) * 0.1
  const joint = 76 + chance() * 44
  const line = tone('#1c3228')
  // Joints are drawn whole, so the tip may pass `height`: with joints of 110, a height of 300 ends
  // at 330.
  for (let up = 0; up < height; up += joint) {
    const low = x + lean * up
    const high = low + lean * joint
    const y = foot - up
    polygon(
      pen,
      [
        low - half,
        y - 2,
        low + half,
        y - 2,
        high + half * 0.96,
        y - joint + 2,
        high - half * 0.96,
        y - joint + 2,
      ],
      ramp(
        pen,
        low - half,
        0,
        low + half,
        0,
        tone('#2f5a42'),
        tone('#5f8f5c'),
        tone('#b9cf8a'),
        tone('#6f9a5e'),
      ),
      0.6 + near * 1.6,
      line,
    )
    ink(pen, [low - half * 1.25, y, low, y - 2.6, low + half * 1.25, y], 2 + near * 3, line, {
      from: 0.6,
      to: 0.6,
    })
    if (up > height * 0.3 && chance() < 0.8) twig(pen, low, y, near, tone, chance)
  }
}

function twig(
  pen: Pen,
  x: number,
  y: number,
  near: number,
  tone: (c: string) => string,
  chance: () => number,
) {
  const side = chance() < 0.5 ? -1 : 1
  const reach = (34 + chance() * 46) * (0.4 + near * 0.8)
  const endX = x + side * reach
  const endY = y - reach * (0.3 + chance() * 0.4)
  ink(pen, [x, y, (x + endX) / 2, (y + endY) / 2 - 4, endX, endY], 1 + near * 2, tone('#2f5a42'), { from: 1 })
  for (let i = 0; i < 9; i++) {
    // Leaves start 0.3 along the twig and the ninth sits at about 0.92.
    const t = 0.3 + (i / 9) * 0.7
    const lx = x + (endX - x) * t
    const ly = y + (endY - y) * t
    // About one leaf in four points back towards the stalk.
    const out = side * (chance() < 0.25 ? -1 : 1)
    const length = reach * (0.36 + chance() * 0.4)
    ink(
      pen,
      [
        lx,
        ly,
        lx + out * length * 0.6,
        ly + length * 0.16,
        lx + out * length,
        ly + length * (0.45 + chance() * 0.3),
      ],
      2 + near * 6,
      faint(tone(chance() < 0.4 ? '#86ab66' : '#2f5f48'), 0.92),
    )
  }
}
