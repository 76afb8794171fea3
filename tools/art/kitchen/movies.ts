/*
 * Builds the moving figures for cooking: a simmering wok, a hearth fire, a finished dish and a
 * small pot. Each maker paints a few pictures, sets them out as parts and gives those parts keys
 * over a number of frames. Steam, embers and sparks share one loop helper that starts each part at
 * a different point of its rise. Moves belong to the animation begun last, so the steam is set in
 * motion again after each `figure.animation`, with that animation's length. The parts have to
 * exist before they are moved.
 */
import type { Key } from '../../../engine/movie/format'
import { dot, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { Figure } from '../figure'
import { glow, rays, spark } from '../marks/light'
import { scatter } from '../movies/motion'
import type { MovieRecipe } from '../recipes'
import { blaze, lid } from './stove'

/**
 * Every length used with it here, 16, 24, 48, 72 and 96, divides by 8, so the keys fall on whole
 * frames.
 */
const STEPS = 8

/** A motion that repeats, begun somewhere on its way; it jumps back to its beginning from one frame to the next. */
function round(frames: number, begun: number, value: (part: number) => number): Key[] {
  // With 96 frames and `begun` 3, frame 0 starts at 3/8, frame 59 reaches 1, frame 60 is back at
  // 0, and frame 96 ends at 3/8 again, so the loop closes. `begun` must be a whole number or the
  // jump is never met, and `frames` must be more than 8 so that the key one frame before the jump
  // follows the key before it.
  const keys: Key[] = []
  for (let i = 0; i <= STEPS; i++) {
    const frame = (i * frames) / STEPS
    const step = (i + begun) % STEPS
    // `!i` keeps a motion that begins at 0 from putting its jump at frame -1.
    if (step || !i) keys.push([frame, value(step / STEPS)])
    else keys.push([frame - 1, value(1), 'step'], [frame, value(0)])
  }
  return keys
}

/** A little cloud that curls as it rises. */
const puff = (size: number) => (pen: Pen) => {
  for (const [x, y, part] of [
    [-0.06, 0.34, 0.2],
    [0.05, 0.2, 0.26],
    [0.1, 0.03, 0.3],
    [-0.02, -0.12, 0.34],
    [-0.1, -0.26, 0.28],
  ] as const)
    soft(pen, x * size, y * size, part * size, '#fffaf0', 0.5)
}

/**
 * Zero at both ends and 1 in the middle: a part is invisible at the moment it jumps back to its
 * start.
 */
const swell = (part: number) => Math.sin(part * Math.PI)

interface Rising {
  count: number
  wide: number
  high: number
  frames: number
}

/** The parts "steam0", "steam1" … rise one after another. */
function steaming(figure: Figure, { count, high, frames }: Rising, strength = 1): Figure {
  // Steps of 3 in a round of 8 give the starts 0, 3, 6, 1, 4, 7, 2, so up to eight puffs each
  // begin at a different point. `y` is counted from the part's own place, and upwards is negative.
  for (let i = 0; i < count; i++)
    figure.move(`steam${i}`, {
      y: round(frames, (i * 3) % STEPS, (part) => -high * part),
      alpha: round(frames, (i * 3) % STEPS, (part) => swell(part) * strength),
    })
  return figure
}

function withSteam(figure: Figure, { count, wide }: Rising, size: number): Figure {
  figure.picture('steam', size, size * 1.2, puff(size), 2)
  // Spreads the puffs without a visible order: the first three stand at -0.45, 0.25 and -0.05 of
  // `wide`. Up to ten get places of their own. They start invisible, and `steaming` brings them
  // out.
  for (let i = 0; i < count; i++)
    figure.part(`steam${i}`, 'steam', { x: ((((i * 37) % 10) + 0.5) / 10 - 0.5) * wide, alpha: 0 })
  return figure
}

/** What simmers under its lid: "2" quietly, "1_2" so that the lid jumps. The wok's middle lies on the origin. */
export function simmering({ size = 150 }: MovieRecipe): Figure {
  // `frames` is the length of the quiet animation; the lively one below replaces it with 24,
  // because steam and animation must be equally long to loop.
  const rising = { count: 7, wide: size * 1.5, high: size * 1.1, frames: 96 }
  const figure = new Figure(24)
  withSteam(figure, rising, size * 0.9)
  figure
    .picture('lid', size * 2.1, size * 0.9, (pen) => {
      // The lid reaches 0.39 of `size` above its rim but only 0.24 below it. Moved down by 0.2, it
      // ends at 0.44, just within the picture's half height of 0.45.
      pen.translate(0, size * 0.2)
      lid(pen, size)
    })
    .picture('spark', 26, 26, spark(11, '#ffd070'))
    .part('lid', 'lid', { y: -size * 0.24 })
  scatter(figure, 9, 1, 23, size * 1.1, 'spark')
  // The jumps are fixed numbers and don't grow with `size`.
  figure.animation('1_2', 24).move('lid', {
    y: '0 0 out, 4 -24 in, 8 0 out, 12 -15 in, 16 0 out, 20 -20 in, 24 0',
    rotation: '0 0, 4 4, 8 0, 12 -5, 16 0, 20 3, 24 0',
  })
  steaming(figure, { ...rising, frames: 24 })
  figure.animation('2', 96).move('lid', {
    y: '0 0, 40 0 out, 44 -5 in, 48 0 out, 52 -3 in, 55 0, 96 0',
    rotation: '0 0, 40 0, 44 1.4, 48 0, 52 -1, 55 0, 96 0',
  })
  return steaming(figure, rising, 0.8)
}

/** Flames that stand on the origin: "1" they leap up around a wok, "2" they lick the wood. */
export function hearthFire({ size = 100 }: MovieRecipe): Figure {
  const figure = new Figure(16)
    .picture('glow', size * 3, size * 3, glow(size * 1.45, '#ff8a2e', 0.7), 4)
    .picture('blaze', size * 1.3, size * 1.3, (pen) => {
      // The foot of the flames lies 0.6 below the middle of a picture 1.3 high, so (0.65 + 0.6) /
      // 1.3 = 0.96. That is the pivot used below, and it keeps the foot still while the flames
      // stretch. Change one and the other must follow.
      pen.translate(0, size * 0.6)
      blaze(pen, size, size * 1.1)
    })
    .picture('ember', 12, 12, (pen) => dot(pen, 0, 0, 4, '#ffd070'))
    .part('glow', 'glow', { y: -size * 0.4, blend: 'add' }, { alpha: '0 0.7, 5 1, 10 0.75, 16 0.7' })
  // Odd and even flames stretch in turn, one group high while the other is low, and end as they
  // began.
  const places = [-1.15, -0.6, 0, 0.6, 1.15]
  for (const [i, at] of places.entries())
    figure.part(
      `blaze${i}`,
      'blaze',
      { x: at * size, pivot: [0.5, 0.96] },
      {
        scaleY: `0 ${i % 2 ? 0.9 : 1.25} inOut, 8 ${i % 2 ? 1.3 : 0.95} inOut, 16 ${i % 2 ? 0.9 : 1.25}`,
        scaleX: `0 1 inOut, 8 ${i % 2 ? -0.96 : 1.08} step, 16 1`,
      },
    )
  for (let i = 0; i < 6; i++)
    figure.part(`ember${i}`, 'ember', { x: (((i * 7) % 6) / 5 - 0.5) * size * 2, alpha: 0, blend: 'add' })
  // The x keys are added to each ember's own place. With `size` 100 the first ember stands at
  // -100; `wide` 1.3 adds -30 and `wide` 0.6 adds 40, so the same embers spread out or draw
  // together. The last 8 units are a drift to the right on the way up.
  const embers = (frames: number, wide: number, high: number) => {
    for (let i = 0; i < 6; i++)
      figure.move(`ember${i}`, {
        x: round(
          frames,
          (i * 3) % STEPS,
          (part) => (wide - 1) * (((i * 7) % 6) / 5 - 0.5) * size * 2 + 8 * part,
        ),
        y: round(frames, (i * 3) % STEPS, (part) => -high * part),
        alpha: round(frames, (i * 3) % STEPS, swell),
      })
  }
  embers(16, 1.3, size * 1.9)
  figure.animation('2', 48).move('glow', { alpha: '0 0.5 inOut, 14 0.75 inOut, 30 0.5 inOut, 48 0.5' })
  // In the quiet fire the two outer flames vanish and the three inner ones move halfway to the
  // middle. Their keys depend on i, so they don't flicker together, yet they stay in order before
  // frame 38.
  for (const [i, at] of places.entries())
    figure.move(
      `blaze${i}`,
      Math.abs(at) > 0.7
        ? { alpha: '0 0, 48 0' }
        : {
            x: `0 ${-at * size * 0.5}, 48 ${-at * size * 0.5}`,
            scaleX: '0 0.7, 48 0.7',
            scaleY: `0 0.7 inOut, ${10 + i * 3} 0.9 inOut, ${24 + i * 2} 0.66 inOut, 38 0.86 inOut, 48 0.7`,
          },
    )
  embers(48, 0.6, size * 1.2)
  return figure
}

/** A dish that is done shines and steams. */
export function served({ size = 150 }: MovieRecipe): Figure {
  const rising = { count: 5, wide: size * 1.2, high: size * 0.9, frames: 96 }
  // The rays turn by 360 / 14, about 25.7 degrees, so that each ends where the next one stood and
  // the loop shows no jump. Both 14s have to be the same.
  const figure = new Figure(96)
    .picture('rays', size * 3, size * 3, rays(size * 1.5, '#ffe09a', 14), 4)
    .picture('glow', size * 3, size * 3, glow(size * 1.4, '#ffc860', 0.7), 5)
    .picture('spark', 30, 30, spark(13, '#fff0b0'))
    .part('glow', 'glow', { blend: 'add' }, { alpha: '0 0.6 inOut, 48 0.9 inOut, 96 0.6' })
    .part('rays', 'rays', { blend: 'add', alpha: 0.7 }, { rotation: `0 0, 96 ${360 / 14}` })
  withSteam(figure, rising, size * 0.8)
  for (let i = 0; i < 6; i++) {
    // Six steps of 1.05 make 6.3, nearly a whole turn, so the sparks stand evenly around the dish.
    const angle = i * 1.05 + 0.4
    figure.part(
      `spark${i}`,
      'spark',
      { x: Math.cos(angle) * size * 1.1, y: Math.sin(angle) * size * 0.8, blend: 'add' },
      {
        alpha: round(96, (i * 3) % STEPS, swell),
        scale: round(96, (i * 3) % STEPS, (part) => 0.3 + swell(part)),
      },
    )
  }
  return steaming(figure, rising, 0.8)
}

/** A small pot on its fire: "2" it steams, "1" all boils over. The pot's rim lies on the origin. */
export function smallPot({ size = 44 }: MovieRecipe): Figure {
  const rising = { count: 4, wide: size * 1.1, high: size * 1.1, frames: 72 }
  const fire = (pen: Pen) => {
    // Foot and pivot belong together here too: (0.5 + 0.42) / 1 = 0.92, so the fire grows upwards
    // from its foot.
    pen.translate(0, size * 0.42)
    blaze(pen, size * 0.8, size * 0.8)
  }
  const figure = withSteam(new Figure(16), rising, size)
    .picture('lid', size * 2.1, size * 0.95, (pen) => {
      pen.translate(0, size * 0.22)
      lid(pen, size)
    })
    .picture('fire', size, size, fire)
    .part('lid', 'lid', { y: -size * 0.24 }, { y: '0 0 out, 4 -9 in, 8 0 out, 12 -6 in, 16 0' })
    .part('fire', 'fire', { y: size * 1.9, pivot: [0.5, 0.92] }, { scaleY: '0 1, 5 1.35, 10 1, 16 1' })
  steaming(figure, { ...rising, frames: 16 })
  figure.animation('2', 72).move('fire', { scaleY: '0 0.7 inOut, 20 0.9 inOut, 44 0.66 inOut, 72 0.7' })
  return steaming(figure, rising, 0.8)
}
