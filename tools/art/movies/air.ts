/*
 * Builds movies of driven snow, clapping palms, swaying lanterns, a won prize and circling
 * crescents. Each function makes a Figure with a length in frames, gives it named pictures, adds
 * parts that show them, and returns it. Motion is written as keys of frame, value and easing, so
 * "10 300 in, 16 46" goes from 300 to 46 between frames 10 and 16. Sizes fall back to a default
 * when the recipe has none, and most distances are multiples of that size.
 */
import { ink, soft } from '../brush/ink'
import { Figure } from '../figure'
import { lantern } from '../land/lantern'
import { glow, rays, spark, wave, wholeCrescent } from '../marks/light'
import { palm } from '../marks/signs'
import { random } from '../random'
import type { MovieRecipe } from '../recipes'
import { paintThing } from '../things/paint'
import { flash, light, scatter } from './motion'

/** Snow driven across the whole screen. */
export function blizzard(): Figure {
  // One stream feeds all flakes, in the order start, height, scale, drift. One more call inside
  // the loop would shift the values of the flakes after it.
  const chance = random(8)
  const figure = new Figure(72)
    .picture('flake', 18, 18, (pen) => soft(pen, 0, 0, 8, '#ffffff', 1))
    .picture(
      'gust',
      520,
      60,
      (pen) =>
        ink(pen, '-250 10, -80 -12, 90 8, 250 -14', 16, 'rgba(255,255,255,.5)', { from: 0.05, belly: 0.5 }),
      3,
    )
  for (let i = 0; i < 76; i++) {
    // A start below 40 plus a crossing of 30 frames ends by frame 69, so no flake is cut off by
    // the figure's end at 72.
    const from = Math.floor(chance() * 40)
    const y = chance() * 1200 - 660
    figure.part(
      `flake${i}`,
      'flake',
      { x: -430, y, scale: 0.5 + chance() * 1.7, alpha: 0 },
      {
        x: `${from} 0, ${from + 30} 860`,
        y: `${from} 0, ${from + 30} ${200 + chance() * 160}`,
        alpha: [
          [0, 0, 'step'],
          [from, 1],
          [from + 28, 1],
          [from + 30, 0],
        ],
      },
    )
  }
  // Gusts start 7 frames apart and take 34 to cross. The last one runs from 35 to 69, still inside
  // the 72 frames.
  for (let i = 0; i < 6; i++)
    figure.part(
      `gust${i}`,
      'gust',
      { x: -520, y: i * 190 - 520, rotation: 14, alpha: 0 },
      { x: `${i * 7} 0 inOut, ${i * 7 + 34} 1040`, alpha: flash(i * 7, i * 7 + 14, i * 7 + 34) },
    )
  return figure
}

/** Two palms meet over whatever is between them. */
export function clap(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 230
  const colour = light(recipe)
  const figure = new Figure(36, 1)
    .picture('palm', size, size, palm(size * 0.92, colour, '#5a2c06'))
    .picture('ring', size * 2, size * 2, wave(size, colour, '#5a2c06', 0.08), 2)
    .picture('glow', size * 2, size * 2, glow(size, colour), 5)
    .picture('spark', 40, 40, spark(18, colour))
  // One set of numbers serves both hands: side mirrors the picture, the tilt and the path. The
  // palms are nearest at frame 16, 46 from the middle, then spring back to 66 and rest at 60.
  for (const [i, side] of [-1, 1].entries())
    figure.part(
      `palm${i}`,
      'palm',
      { scaleX: side, rotation: side * -12 },
      {
        x: `0 ${side * 420} out, 10 ${side * 300} in, 16 ${side * 46} out, 20 ${side * 66} inOut, 30 ${side * 60}`,
        alpha: '0 0 out, 5 1, 26 1 in, 36 0',
      },
    )
  // The ring and the glow wake at 15, one frame before the palms are closest, so that the light
  // seems to come from the blow.
  figure
    .part('ring', 'ring', { alpha: 0 }, { alpha: flash(15, 17, 34), scale: '15 0.1 out, 32 1.1' })
    .part('glow', 'glow', { blend: 'add', alpha: 0 }, { alpha: flash(15, 17, 32), scale: '15 0.4 out, 28 1' })
  scatter(figure, 12, 16, 34, size * 1.1, 'spark')
  return figure
}

/** Lanterns sway in the evening wind. */
export function lanterns(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 22
  const figure = new Figure(120).picture('lantern', size * 8, size * 8, (pen) =>
    lantern(pen, 0, 0, size, true),
  )
  // The index changes the swing as well as the name: the first lantern goes from -4 to 5 degrees,
  // the second from -1 to 2, the third from 2 to -1, against the others. The pivot lies high in
  // the picture, so they hang rather than spin, and frame 120 repeats the angle of frame 0.
  for (const [i, [x, scale]] of [
    [-size * 3, 1],
    [0, 0.8],
    [size * 3, 0.92],
  ].entries())
    figure.part(
      `lantern${i}`,
      'lantern',
      { x, scale, pivot: [0.5, 0.23] },
      { rotation: `0 ${-4 + i * 3} inOut, 60 ${5 - i * 3} inOut, 120 ${-4 + i * 3}` },
    )
  return figure
}

/** Something won: "1" it falls in with a flash, "2" rays turn behind it for as long as it is looked at. */
export function prize(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 260
  const colour = light(recipe)
  const figure = new Figure(24, 1)
    .picture('rays', size * 2, size * 2, rays(size, colour, 14), 3)
    .picture('glow', size * 1.6, size * 1.6, glow(size * 0.8, colour), 5)
    .picture('ring', size * 1.5, size * 1.5, wave(size * 0.75, colour, '#5a2c06', 0.08), 2)
    .picture(
      'thing',
      size,
      size,
      (pen) => paintThing(pen, recipe.thing ?? 'manual', 0, 0, size, recipe),
      1.25,
    )
    .picture('spark', 36, 36, spark(16, colour))
    .part(
      'rays',
      'rays',
      { blend: 'add' },
      { alpha: '0 0, 9 0 out, 16 0.9', rotation: '0 0, 24 12', scale: '9 0.3 out, 18 1' },
    )
    .part('glow', 'glow', { blend: 'add' }, { alpha: '0 0, 8 0 out, 11 1 inOut, 24 0.6' })
    .part('ring', 'ring', { alpha: 0 }, { alpha: flash(9, 11, 22), scale: '9 0.3 out, 22 1.2' })
    .part('thing', 'thing', {}, { scale: '0 2.4 in, 9 0.94 out, 14 1', alpha: '0 0 out, 5 1' })
  scatter(figure, 9, 9, 22, size * 0.8, 'spark')
  // The second animation takes up the values the first one ended on: rays at 0.9 and 12 degrees,
  // glow at 0.6. The speed carries over too, 12 degrees in 24 frames and then 72 in 144, so change
  // both together or the rays will jerk.
  return figure
    .animation('2', 144)
    .move('rays', { alpha: '0 0.9', rotation: '0 12, 144 84' })
    .move('glow', { alpha: '0 0.6 inOut, 36 0.9 inOut, 72 0.6 inOut, 108 0.9 inOut, 144 0.6' })
    .move('thing', { y: '0 0 inOut, 72 -8 inOut, 144 0' })
}

/** Light of a sect's strongest blow: its crescents circle a sign without end. */
export function circling(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 260
  const colour = light(recipe)
  const figure = new Figure(96)
    .picture('moon', size, ...wholeCrescent(size * 0.9, size * 0.1, colour, '#1d1512'), 1.5)
    .picture('glow', size * 1.3, size * 1.3, glow(size * 0.62, colour), 4)
    .picture('spark', 30, 30, spark(13, colour))
    .part('glow', 'glow', { blend: 'add' }, { alpha: '0 0.45 inOut, 48 0.85 inOut, 96 0.45' })
  // Each moon hangs on a part without a picture that sits in the middle and turns. The moon itself
  // is just moved out by 0.4 of the size, and its parent's full turn in 96 frames carries it round
  // and back to its start.
  for (const i of [0, 1, 2])
    figure
      .part(`turn${i}`, null, { rotation: i * 120 }, { rotation: '0 0, 96 360' })
      .part(`moon${i}`, 'moon', { parent: `turn${i}`, y: -size * 0.4 })
  // The remainder of i * 53 scatters the sparks without chance: spark 1 gets 0.53 - 0.5, which is
  // 0.03 of the size from the middle. The last one starts at 70 and is gone at 94, before the
  // figure ends.
  for (let i = 0; i < 6; i++)
    figure.part(
      `spark${i}`,
      'spark',
      { x: (((i * 53) % 100) / 100 - 0.5) * size, y: size * 0.36, blend: 'add', alpha: 0 },
      { y: `${i * 14} 0, ${i * 14 + 24} ${-size * 0.7}`, alpha: flash(i * 14, i * 14 + 8, i * 14 + 24) },
    )
  return figure
}
