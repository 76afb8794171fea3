import { dot, ink, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { Figure } from '../figure'
import { paintThing } from '../things/paint'

/** Light that fills the screen when it grows. */
export function softDisc(pen: Pen, width: number, height: number): void {
  const middle = width / 2
  soft(pen, middle, height / 2, middle, '#fff6e0', 1)
  dot(pen, middle, height / 2, middle * 0.56, '#fffaf0')
  soft(pen, middle, height / 2, middle * 0.9, '#fffaf0', 0.9)
}

/** Something good on its way, under steam. */
export function partnerPot(pen: Pen, width: number, height: number): void {
  const x = width / 2
  soft(pen, x, height * 0.62, width * 0.5, '#ffb45a', 0.7, 1, 0.6)
  paintThing(pen, 'bowl', x, height * 0.66, height * 0.8)
  for (const [at, high] of [
    [-34, 0.46],
    [0, 0.62],
    [32, 0.5],
  ] as const)
    ink(
      pen,
      [
        x + at,
        height * 0.5,
        x + at + 10,
        height * (0.5 - high * 0.3),
        x + at - 6,
        height * (0.5 - high * 0.55),
        x + at + 8,
        height * (0.5 - high * 0.78),
      ],
      12,
      'rgba(255,250,238,.75)',
      { from: 0.4, to: 0 },
    )
}

/** A dark frame that opens a little: through it one looks from near. It plays in two seconds at its double rate. */
export const veil = (): Figure =>
  new Figure(96, 1)
    .picture(
      'band',
      1040,
      420,
      (pen) => {
        pen.fillStyle = ramp(pen, 0, -210, 0, 210, '#120c10', [0.6, 'rgba(18,12,16,.86)'], 'rgba(18,12,16,0)')
        pen.fillRect(-520, -210, 1040, 420)
      },
      4,
    )
    .part('upper', 'band', { y: -640 }, { y: '0 260 out, 30 0 inOut, 96 -30' })
    .part('lower', 'band', { y: 640, rotation: 180 }, { y: '0 -260 out, 30 0 inOut, 96 30' })
