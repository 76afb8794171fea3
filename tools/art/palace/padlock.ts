/*
 * Plays a lock opening once: it rattles until frame 6, the bow springs up in a flash of light,
 * then both pieces drop and fade until frame 22. Bow, body and light hang on one scaled part, so
 * size changes the whole movement along with the pictures.
 */
import { dot, EVEN, INK, ink, patch, polygon, ramp } from '../brush/ink'
import type { Pen } from '../canvas'
import { Figure } from '../figure'
import { glow } from '../marks/light'
import type { MovieRecipe } from '../recipes'

/** A lock of brass, which springs open and falls away. */
export function padlock({ size = 90 }: MovieRecipe): Figure {
  const scale = size / 100
  // The bow's pivot falls at about -29, 26 in its picture, by the foot of its left leg. It
  // therefore swings open around that leg while the right one comes free.
  return new Figure(24, 1)
    .soft('light', 170, 170, glow(80, '#ffd98a'))
    .picture('bow', 76, 66, bow)
    .picture('body', 96, 72, body)
    .part('lock', null, { scale })
    .part(
      'light',
      'light',
      { parent: 'lock', alpha: 0, blend: 'add' },
      { alpha: '6 0, 9 1, 18 0', scale: '6 0.4 out, 18 1.5' },
    )
    .part(
      'bow',
      'bow',
      { parent: 'lock', y: -30, pivot: [0.12, 0.9], x: -26 },
      {
        rotation: '0 0, 3 -4, 6 4, 8 -46 out, 12 -40',
        y: '6 0, 9 -14 out, 14 -10, 22 60',
        alpha: '14 1, 22 0',
      },
    )
    .part(
      'body',
      'body',
      { parent: 'lock', y: 14 },
      { rotation: '0 0, 3 5, 6 -5, 9 0, 22 26', y: '10 0, 22 96', alpha: '14 1, 22 0' },
    )
    .animation('2', 1)
}

function bow(pen: Pen): void {
  // One path serves both strokes; the ink is 17 wide and the steel 11, which leaves an even
  // outline.
  const line = '-26 30, -26 -4, -14 -24, 14 -24, 26 -4, 26 30'
  ink(pen, line, 17, INK, EVEN)
  ink(pen, line, 11, '#c9cdd0', EVEN)
  ink(pen, '-23 10, -22 -6, -12 -20, 8 -21', 3, '#ffffff', EVEN)
}

function body(pen: Pen): void {
  const brass = ramp(pen, 0, -32, 0, 32, '#f6dc94', '#c48f35', '#7a4a1a')
  patch(pen, '-42 -24, -30 -31, 30 -31, 42 -24, 42 20, 28 32, -28 32, -42 20', brass, 4)
  ink(pen, '-34 -20, 34 -20', 3, '#fff3c8', EVEN)
  dot(pen, 0, -2, 9, INK)
  polygon(pen, '-4 0, 4 0, 7 20, -7 20', INK)
  for (const x of [-32, 32]) dot(pen, x, 0, 3.4, '#6a3c14')
}
