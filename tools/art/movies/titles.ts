/*
 * Builds the figures that go with titles and waiting: a band of ink, a turning ring, falling
 * petals and drifting mist. Sizes and colours come from the recipe or a default, and pictures are
 * added to a figure before the parts that show them. Petals and mist end on the values they began
 * with, so their rounds can repeat without a seam. The petals work out their keys in a loop, while
 * the others write theirs as strings.
 */
import type { Key } from '../../../engine/movie/format'
import { icon } from '../brush/icons'
import { mist } from '../brush/mist'
import { stroke } from '../brush/strokes'
import { Figure } from '../figure'
import { brushRing, glow, rays, spark } from '../marks/light'
import { petal } from '../marks/pieces'
import { COLOURS } from '../palette'
import { random } from '../random'
import type { MovieRecipe } from '../recipes'
import { paintThing } from '../things/paint'
import { light, scatter, wordStamp } from './motion'

/** A band of ink sweeps in and stays, light behind it, a thing or words landing on it. */
export function brushStroke(recipe: MovieRecipe): Figure {
  const width = recipe.size ?? 620
  const height = width * 0.24
  const colour = light(recipe)
  const figure = new Figure(44, 1)
    .soft('rays', width * 0.8, width * 0.8, rays(width * 0.4, colour, 16))
    .picture('band', width, height, (pen) =>
      stroke(pen, -width / 2, -height / 2, width, height, COLOURS.ink, 4),
    )
    .soft('line', width, 14, (pen) => {
      // Flattens a round glow as wide as the band into a streak 14 high; the upper and the lower
      // line both use this picture.
      pen.scale(1, 14 / width)
      glow(width / 2, colour)(pen)
    })
    .picture('star', 34, 34, spark(17, colour))
    .part(
      'rays',
      'rays',
      { blend: 'add', alpha: 0 },
      {
        alpha: '0 0, 8 0 out, 18 0.75 inOut, 44 0.45',
        rotation: '0 0, 44 40',
        scale: '8 0.3 out, 22 1',
      },
    )
    .part(
      'band',
      'band',
      { x: -width / 2, pivot: [0, 0.5] },
      {
        scaleX: '0 0.02 out, 11 1',
        alpha: '0 0, 2 1',
      },
    )
  for (const [name, side] of [
    ['upper', -1],
    ['lower', 1],
  ] as const)
    figure.part(
      name,
      'line',
      { y: side * height * 0.46, blend: 'add', alpha: 0 },
      {
        alpha: '0 0, 9 0 out, 14 1 inOut, 44 0.7',
        scaleX: '9 0.1 out, 20 1',
      },
    )
  // The sparks fly from frame 9, when the band is nearly drawn out. It is pinned at its left edge
  // and reaches full width at frame 11.
  scatter(figure, 12, 9, 34, width * 0.42, 'star')
  // Held in a constant so that the check below still counts inside the painter, which runs later.
  const { thing } = recipe
  if (thing) {
    const size = height * 1.1
    figure
      .picture('thing', size, size, (pen) => paintThing(pen, thing, 0, 0, size, recipe))
      .part(
        'thing',
        'thing',
        { alpha: 0 },
        {
          alpha: '0 0, 9 0 out, 13 1',
          scale: '9 2.4 in, 14 1',
        },
      )
  }
  // With null for the end the words stay. They start at frame 10, and an empty text adds nothing.
  if (recipe.words) wordStamp(figure, recipe.words, 10, null, height * 0.62)
  return figure
}

/** Loading: an ink ring that turns round the yin and yang. */
export function loading(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 110
  const colour = light(recipe)
  return new Figure(48)
    .picture('ring', size, size, brushRing(size / 2, colour, size * 0.1))
    .picture('core', size * 0.5, size * 0.5, (pen) =>
      icon(pen, 'yin-yang', -size * 0.24, -size * 0.24, size * 0.48, '#f6ead0'),
    )
    .part(
      'ring',
      'ring',
      {},
      {
        rotation: '0 0, 48 360',
      },
    )
    .part(
      'core',
      'core',
      {},
      {
        rotation: '0 0, 48 -180',
        scale: '0 0.94 inOut, 24 1.04 inOut, 48 0.94',
      },
    )
}

/** Petals that fall across a whole screen, swaying. Each is somewhere on its way when the round begins. */
export function petals(recipe: MovieRecipe): Figure {
  const steps = 16
  const frames = 288
  const figure = new Figure(frames).picture(
    'petal',
    22,
    22,
    petal(9, recipe.colour ? light(recipe) : '#c8452c'),
  )
  const chance = random(3)
  for (let i = 0; i < 18; i++) {
    // Each petal begins at one of 16 stages of its fall, and a stage lasts 18 frames.
    const start = Math.floor(chance() * steps)
    const sway = 30 + chance() * 50
    const turns = chance() < 0.5 ? 360 : -360
    const x: Key[] = []
    const y: Key[] = []
    const rotation: Key[] = []
    const alpha: Key[] = []
    const at = (frame: number, fallen: number, curve: Key[2] = 'linear') => {
      // The petal swings by `sway` while drifting 190 to the left over the whole fall; the 110
      // added to its place below makes up for part of that.
      x.push([frame, Math.sin(fallen * 11) * sway - fallen * 190, curve])
      y.push([frame, fallen * 1240, curve])
      rotation.push([frame, fallen * turns, curve])
      // Clear at both ends of the fall, which hides the jump from the bottom back to the top.
      alpha.push([frame, fallen <= 0 || fallen >= 1 ? 0 : 0.92, curve])
    }
    for (let step = 0; step <= steps; step++) {
      const frame = (step / steps) * frames
      const fallen = (start + step) % steps
      // Where the fall starts over, the bottom is set one frame earlier and held, so the petal
      // jumps up instead of gliding back. Starting at stage 13 it reaches the bottom at frame 53
      // and is at the top at 54. At step 0 there is no earlier frame to set.
      if (fallen === 0 && step > 0) at(frame - 1, 1, 'step')
      at(frame, fallen / steps)
    }
    figure.part(
      `petal${i}`,
      'petal',
      { x: (i / 17 - 0.5) * 760 + 110, y: -620, scale: 0.55 + chance() * 0.7 },
      { x, y, rotation, alpha },
    )
  }
  return figure
}

/** Banks of mist that pass each other, for the foot of a title. */
export function drifting(recipe: MovieRecipe): Figure {
  const frames = 480
  const colour = recipe.colour ? light(recipe) : '#f6ecd6'
  const figure = new Figure(frames)
    .soft('near', 520, 130, (pen) => mist(pen, -260, -65, 520, 130, 0.6, 5, colour))
    .soft('far', 420, 90, (pen) => mist(pen, -210, -45, 420, 90, 0.6, 8, colour))
  // The sign of `way` gives the direction: "b" starts 105 to the right and moves left, against the
  // other three. Each bank turns back at half time and ends where it began.
  for (const [name, picture, x, y, way, scale] of [
    ['a', 'far', -190, -60, 190, 1.3],
    ['b', 'near', 170, 40, -210, 1.5],
    ['c', 'far', 120, 150, 160, 1.6],
    ['d', 'near', -140, 250, 230, 1.5],
  ] as const) {
    figure.part(
      name,
      picture,
      { x, y, scale },
      {
        x: `0 ${-way / 2} inOut, ${frames / 2} ${way / 2} inOut, ${frames} ${-way / 2}`,
        alpha: `0 0.55 inOut, ${frames / 4} 1 inOut, ${(frames * 3) / 4} 0.6 inOut, ${frames} 0.55`,
      },
    )
  }
  return figure
}
