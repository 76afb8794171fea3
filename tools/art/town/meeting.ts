/*
 * Builds the moving figures of a meeting, and a boat that rocks on the water. Each function names
 * its pictures on a Figure first and then adds parts that show them by that name, with tracks of
 * frames and values. The field and the boat end their round on the values they began with, so a
 * repeat shows no jump; the burst fades out, while the role and the clouds come to rest. Field and
 * burst take their tint from the recipe through light.
 */
import { dot, soft } from '../brush/ink'
import { Figure } from '../figure'
import { cloud } from '../land/clouds'
import { matBoat } from '../land/waterside'
import { brushRing, burst, glow, wave } from '../marks/light'
import { petal } from '../marks/pieces'
import { light, scatter } from '../movies/motion'
import { blend } from '../palette'
import type { MovieRecipe } from '../recipes'

/** Behind somebody who was just met: a moon in the colour of how rare she is, and petals that pass. */
export function meetingField(recipe: MovieRecipe): Figure {
  const colour = light(recipe)
  const figure = new Figure(240)
    .picture('glow', 1000, 1000, glow(490, colour, 0.8), 5)
    .picture(
      'moon',
      620,
      620,
      (pen) => {
        // The pen starts in the middle of the picture, so a reach of 306 just fits into the 310
        // between there and the edge.
        soft(pen, 0, 0, 306, blend(colour, '#fff6e0', 0.6), 1)
        dot(pen, 0, 0, 250, blend(colour, '#fff8ea', 0.82))
        soft(pen, 60, -70, 200, '#ffffff', 0.9)
      },
      2,
    )
    .picture('ring', 640, 640, brushRing(312, blend(colour, '#3a1c10', 0.3), 26), 1.5)
    .picture('petal', 34, 26, petal(14, blend(colour, '#f2a0ac', 0.6)))
    .part('glow', 'glow', { blend: 'add' }, { alpha: '0 0.6 inOut, 120 0.95 inOut, 240 0.6' })
    .part('moon', 'moon', {}, { scale: '0 1 inOut, 120 1.02 inOut, 240 1' })
    .part('ring', 'ring', {}, { rotation: '0 0, 240 360' })
  for (let i = 0; i < 16; i++) {
    // The factor 67 shares no divisor with 240, so the sixteen petals all get different delays.
    // Petal 1 has 67: it begins 67/240 of the way along at x -221.6, arrives at -409 on frame 173,
    // is back at its start of -149 on frame 174 and reaches -221.6 again on 240. Math.min keeps
    // the keys inside the round when the delay is small.
    const late = (i * 67) % 240
    const [x, y] = [((i * 211) % 900) - 360, ((i * 137) % 900) - 560]
    const way = (part: number) => x - 260 * part
    const fall = (part: number) => y + 330 * part
    // Each is somewhere on its way when the round begins, and jumps back while it cannot be seen.
    const at = late / 240
    figure.part(
      `petal${i}`,
      'petal',
      { scale: 0.6 + (i % 4) * 0.2 },
      {
        x: [
          [0, way(at)],
          [240 - late, way(1), 'step'],
          [Math.min(240, 241 - late), way(0)],
          [240, way(at)],
        ],
        y: [
          [0, fall(at)],
          [240 - late, fall(1), 'step'],
          [Math.min(240, 241 - late), fall(0)],
          [240, fall(at)],
        ],
        rotation: `0 ${i * 40}, 240 ${i * 40 + (i % 2 ? 360 : -360)}`,
        alpha: [
          [0, Math.sin(at * Math.PI)],
          [240 - late, 0],
          [Math.min(240, 240 - late + 60), 0.9],
          [240, Math.sin(at * Math.PI)],
        ],
      },
    )
  }
  return figure
}

/** The moment itself. */
export function meetingBurst(recipe: MovieRecipe): Figure {
  const colour = light(recipe)
  const figure = new Figure(30, 1)
    .picture('flash', 900, 900, glow(440, '#fff3d0'), 5)
    .picture('wave', 560, 560, wave(270, colour, blend(colour, '#2a1008', 0.5), 0.07), 1.5)
    .picture('strokes', 700, 700, burst(340, colour, 30), 1.5)
    .picture('petal', 34, 26, petal(14, blend(colour, '#f2a0ac', 0.5)))
    .part('flash', 'flash', { blend: 'add' }, { alpha: '0 0 out, 5 1 in, 22 0', scale: '0 0.3 out, 9 1.3' })
    .part(
      'strokes',
      'strokes',
      { blend: 'add' },
      { alpha: '0 0 out, 4 0.9 in, 16 0', scale: '0 0.3 out, 16 1.5' },
    )
    .part('wave', 'wave', {}, { alpha: '0 0 out, 3 1 in, 26 0', scale: '0 0.2 out, 26 1.9' })
  // Refers to the petal picture by its name, so the two have to be changed together.
  scatter(figure, 22, 2, 29, 460, 'petal')
  return figure
}

/** She steps out of the light. Whoever she is stands in the slot "1", placed by the upper left corner of her 420 × 760. */
export const meetingRole = (): Figure =>
  new Figure(20, 1)
    .picture('nobody', 2, 2, () => {})
    .part('step', null, {}, { y: '0 46 out, 14 -6 inOut, 20 0', scale: '0 0.9 out, 14 1.01 inOut, 20 1' })
    .part('1', 'nobody', { parent: 'step', x: -210, y: -380 }, { alpha: '0 0 out, 8 1' })

/** Clouds gather at her feet. */
export function meetingBottom(): Figure {
  const look = { fill: '#fffaf0', shade: '#dfd3c4', line: '#a99a8a', count: 6, heads: 1.3 }
  const figure = new Figure(24, 1)
    .picture('left', 600, 200, (pen) => cloud(pen, 0, 64, 470, 104, 5, look), 1.5)
    .picture('right', 600, 200, (pen) => cloud(pen, 0, 64, 470, 96, 11, look), 1.5)
  // The sign of x decides from which side a cloud slides in: 260 from the right, -260 from the
  // left. They settle on frames 18, 20 and 22, one after the other, and all inside the 24 frames.
  for (const [i, [picture, x, y]] of (
    [
      ['right', 60, -14],
      ['left', -290, 6],
      ['right', 300, 14],
    ] as const
  ).entries())
    figure.part(
      `cloud${i}`,
      picture,
      { x, y },
      { x: `0 ${x < 0 ? -260 : 260} out, ${18 + i * 2} 0`, alpha: '0 0 out, 12 1' },
    )
  return figure
}

/**
 * Tilts from -1 to 1 and back while it sinks by 3 and rises again, both over the same 96 frames,
 * so that the two movements stay in step.
 */
export const townBoat = (): Figure =>
  new Figure(96)
    .picture('boat', 250, 190, (pen) => {
      pen.translate(0, 44)
      matBoat(pen, 0, 0, 0.6)
    })
    .part(
      'boat',
      'boat',
      { y: -40 },
      { rotation: '0 -1 inOut, 48 1 inOut, 96 -1', y: '0 0 inOut, 48 3 inOut, 96 0' },
    )
