/*
 * Builds the figures for what befalls a fighter apart from blows: falling, fleeing, being carried
 * off, coming back and being healed. Each function takes its size from the recipe or falls back to
 * 260, sets up a stage, registers named pictures and then places them by pop, fly, flow or part.
 * Sizes, offsets and reaches are mostly shares of that size, so a figure keeps its shape when
 * scaled. The figures of reborn and heal share their climbing sparks through rising, which needs a
 * picture called 'spark' to be there already.
 */
import { ink, soft } from '../brush/ink'
import { Figure } from '../figure'
import { glow, type Mark, spark, wave } from '../marks/light'
import { dust, petal } from '../marks/pieces'
import { noise, random } from '../random'
import type { MovieRecipe } from '../recipes'
import { flow, fly, pop, stage } from './play'

/** Ink thrown on wet paper. */
const splash =
  (radius: number, colour: string, seed = 4): Mark =>
  (pen) => {
    // Both sources take the same seed. chance() is called three times for each streak, for length,
    // width and drop, so a call added or moved changes the look of the streaks after it.
    const chance = random(seed)
    const wander = noise(seed)
    for (let i = 0; i < 26; i++) {
      const angle = (i / 26) * Math.PI * 2
      // Streaks reach from 0.5 to 0.96 of the radius. Together with a drop of 0.07 that is 1.03
      // radii, or 0.494 of the size that death passes, just inside the picture's edge.
      const far = radius * (0.5 + 0.46 * chance())
      // Bends the outer end alone; the middle point keeps the straight angle, which gives the
      // streak its curve.
      const side = wander(i, 1) * 0.2
      ink(
        pen,
        [
          0,
          0,
          Math.cos(angle) * far * 0.5,
          Math.sin(angle) * far * 0.5,
          Math.cos(angle + side) * far,
          Math.sin(angle + side) * far,
        ],
        radius * (0.08 + chance() * 0.16),
        colour,
        { from: 1, to: 0.3, belly: 0.2 },
      )
      // About half the streaks end in a drop. It sits on the unbent angle, so it falls slightly
      // beside the tip.
      if (chance() < 0.5) soft(pen, Math.cos(angle) * far, Math.sin(angle) * far, radius * 0.07, colour, 1)
    }
    // Comes last to cover the centre, where all the streaks begin.
    soft(pen, 0, 0, radius * 0.6, colour, 1)
  }

/** A fighter falls: he bursts into ink, and red leaves fly up. */
export function death(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 260
  const figure = stage(new Figure(20, 1))
    .picture('splash', size, size, splash(size * 0.48, '#1a1214'), 1.5)
    .picture('ring', size, size, wave(size / 2, '#d8492b', '#3a0c06', 0.1), 2)
    .picture('leaf', 26, 20, petal(11, '#d8492b'))
    .picture('glow', size * 0.8, size * 0.8, glow(size * 0.4, '#ff8a5c'), 4)
  // The layers leave one after another: the glow by frame 7, the ring by 12, the ink by 18, and
  // the leaves stay to the end at 20.
  pop(figure, 'splash', 'splash', { end: 18, grow: [0.3, 1], turn: 20, strength: 0.92 })
  pop(figure, 'ring', 'ring', { end: 12, grow: [0.2, 1.1], turn: 70 })
  // A negative sink lifts, as y grows downwards. The strikes of the sects use positive values to
  // let their pieces fall.
  fly(figure, 'leaf', { count: 13, from: 1, end: 20, reach: [14, size * 0.5], sink: -34 })
  return pop(figure, 'glow', 'glow', { end: 7, grow: [0.5, 1.2], place: { blend: 'add' } })
}

/** Gone in a cloud, with a streak to where he went. */
export function flight(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 260
  const figure = stage(new Figure(16, 1))
    .picture('dust', size, size * 0.8, dust(size, size * 0.8, '#cfc8b8', 5), 2.5)
    .picture(
      'streak',
      size,
      30,
      (pen) => {
        ink(pen, [-size / 2, 4, 0, -6, size / 2, 0], 16, '#fff8e6', { belly: 0.8 })
      },
      2,
    )
  // One picture serves as three clouds, turned by 120 degrees each so that they do not look alike.
  // They drift to -30, 0 and 30, and the later ones grow larger and last longer; the third ends at
  // 16, the figure's last frame.
  for (let i = 0; i < 3; i++)
    pop(figure, `dust${i}`, 'dust', {
      from: i,
      end: 12 + i * 2,
      grow: [0.4, 1 + i * 0.12],
      place: { rotation: i * 120 },
      moves: { x: `0 0 out, 16 ${(i - 1) * 30}` },
    })
  // Four streaks, 34 apart and evenly about the middle: -51, -17, 17 and 51. Each starts one frame
  // after the one above it and runs for 8 frames, from -20 to 104 at the normal size.
  for (let i = 0; i < 4; i++)
    pop(figure, `streak${i}`, 'streak', {
      from: i,
      end: 8 + i,
      grow: [0.3, 1.1],
      place: { y: (i - 1.5) * 34 },
      moves: { x: `${i} -20 in, ${8 + i} ${size * 0.4}` },
    })
  return figure
}

/** Carried off by the wind: all is said after a third of a second. */
export function leave(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 260
  const figure = stage(new Figure(16, 1))
    .picture('ring', size, size, wave(size / 2, '#f4ead2', '#3a4a44', 0.16, 8), 2)
    .picture('leaf', 24, 18, petal(10, '#7fae6f'))
    .picture('dust', size, size * 0.7, dust(size, size * 0.7, '#e6e2d2', 9), 2.5)
  pop(figure, 'dust', 'dust', { end: 13, grow: [0.5, 1.1] })
  pop(figure, 'ring', 'ring', { end: 9, grow: [0.3, 1], turn: 170 })
  // The second ring reuses the first one's picture, smaller, later and turned by a quarter, so
  // that the whirl seems to go on when the first is gone at frame 9.
  pop(figure, 'ring2', 'ring', { from: 2, end: 12, grow: [0.2, 0.8], turn: 220, place: { rotation: 90 } })
  return fly(figure, 'leaf', { count: 12, end: 15, reach: [20, size * 0.48], sink: -50 })
}

const column =
  (width: number, height: number, colour: string): Mark =>
  (pen) => {
    // Makes an upright light from a round one: the glow takes its radius from the height and the
    // pen narrows it. In reborn at size 260 the picture is 156 by 338, so the glow of radius 169
    // shrinks to 78 on each side.
    pen.scale(width / height, 1)
    glow(height / 2, colour)(pen)
  }

/** Light from below, a ring, sparks that climb. */
export function reborn(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 260
  const figure = stage(new Figure(24, 1))
    .picture('ring', size, size, wave(size / 2, '#ffe6a0', '#7a4a14', 0.13), 2)
    .picture('spark', 26, 26, spark(12, '#ffe6a0'))
    .picture('column', size * 0.6, size * 1.3, column(size * 0.6, size * 1.3, '#ffd47a'), 4)
  // Two rings from one picture, six frames apart. The 'step' key holds the strength at 0 until the
  // ring's own start; without it the second would fade in from frame 0. Both are gone at 20, so
  // the second grows in 14 frames what the first does in 20.
  for (const from of [0, 6])
    figure.part(
      `ring${from}`,
      'ring',
      { parent: 'at', y: size * 0.34, scaleY: 0.34, alpha: 0 },
      {
        alpha: [
          [0, 0, 'step'],
          [from, 0],
          [from + 2, 1],
          [20, 0],
        ],
        scaleX: `${from} 0.2 out, 20 1.05`,
        scaleY: `${from} 0.2 out, 20 1.05`,
        y: `${from} 0, 20 ${-size * 0.2}`,
      },
    )
  // The light widens quickly to full by frame 8, then narrows while it fades, so it seems to close
  // rather than go out.
  figure.part(
    'column',
    'column',
    { parent: 'at', blend: 'add', alpha: 0 },
    {
      alpha: '0 0 out, 5 0.9, 14 0.8 in, 24 0',
      scaleX: '0 0.2 out, 8 1 in, 24 0.3',
    },
  )
  return rising(figure, size, 24)
}

/**
 * The number of frames must be that of the figure it is given, 24 in both uses. It hands the
 * figure back, so the callers can end on it.
 */
const rising = (figure: Figure, size: number, frames: number) =>
  flow(figure, 'spark', {
    count: 12,
    frames,
    add: true,
    // Multiplying by 37 and keeping the last two digits scatters neighbours: sparks 0, 1, 2 and 3
    // stand at 0, 0.37, 0.74 and 0.11 of the width. At size 260 spark 1 thus keeps near -27,
    // swaying by 8, while t takes it from 104 up to -117.
    way: (t, i) => [
      (((i * 37) % 100) / 100) * size * 0.8 - size * 0.4 + Math.sin(t * 6 + i) * 8,
      size * (0.4 - t * 0.85),
    ],
  })

/** Green sparks that climb as long as somebody is being healed. */
export function heal(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 260
  const figure = stage(new Figure(24))
    .picture('leaf', 26, 20, petal(11, '#8fd66a'))
    .picture('spark', 28, 28, spark(13, '#a8f08a'))
    .picture(
      'glow',
      size,
      size * 0.5,
      (pen) => {
        // Flattens the round glow to half its height, so it fits the picture and looks like light
        // lying on the ground.
        pen.scale(1, 0.5)
        glow(size / 2, '#7fd05a', 0.8)(pen)
      },
      4,
    )
  flow(figure, 'leaf', {
    count: 6,
    frames: 24,
    turn: 300,
    // The cosine carries the leaves from side to side as they climb, up to 0.36 of the size. The
    // 1.1 for each leaf sets them apart, so the six do not swing together.
    way: (t, i) => [Math.cos(t * 5 + i * 1.1) * size * 0.36, size * (0.36 - t * 0.76)],
  })
  // The glow is as strong at frame 24 as at frame 0, which lets the figure repeat for as long as
  // it is needed without a flicker.
  figure.part(
    'glow',
    'glow',
    { parent: 'at', y: size * 0.3, blend: 'add' },
    { alpha: '0 0.6 inOut, 12 0.95 inOut, 24 0.6' },
  )
  return rising(figure, size, 24)
}
