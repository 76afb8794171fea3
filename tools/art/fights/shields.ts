/*
 * Draws what stands or burns around a fighter, a frame or a portrait. Each builder fills the gaps
 * of its recipe with defaults, lets `stage` lay the bone "at", registers pictures and then hangs
 * parts on that bone. A picture has to be registered before its part, because `Figure` looks up
 * how coarse it is. What is moved after `animation('2')` belongs to that animation; walls, flames
 * and glows begin it with the values they ended "1" with, so they don't jump.
 */
import { soft } from '../brush/ink'
import { Figure } from '../figure'
import { glow, type Mark, spark, wave } from '../marks/light'
import { flame, thorns } from '../marks/pieces'
import { bell, gust, mandala, shell, staffs, taiji, web } from '../marks/signs'
import type { MovieRecipe } from '../recipes'
import { flow, fly, pop, stage } from './play'
import { STYLES, type Style } from './styles'

/** What stands around a fighter, and by how much it may turn in a second without a jump. */
const WALLS: Record<string, { turn: number; mark(size: number, style: Style): Mark }> = {
  bell: { turn: 0, mark: (size, { light, dark }) => bell(size, light, dark) },
  taiji: { turn: 180, mark: (size, { light, dark }) => taiji(size * 0.48, light, dark) },
  petals: { turn: 45, mark: (size, { light, dark }) => mandala(size * 0.48, light, dark, 8) },
  staffs: { turn: 60, mark: (size, { light, dark }) => staffs(size * 0.46, light, dark) },
  ice: { turn: 45, mark: (size, { light }) => thorns(size * 0.48, light, 16) },
  web: { turn: 40, mark: (size, { light }) => web(size * 0.48, light) },
  shell: { turn: 60, mark: (size, { light, dark }) => shell(size * 0.48, light, dark) },
  lotus: { turn: 30, mark: (size, { light, dark }) => mandala(size * 0.48, light, dark, 12) },
}
/**
 * Indexed by the sect's number, 0 to 6. "shell" isn't among them, so it shows only when a recipe
 * names it as its mark.
 */
const OF_SECT = ['lotus', 'bell', 'taiji', 'petals', 'staffs', 'ice', 'web']

/** A shield is strong at its rim; whoever stands behind it stays to be seen. */
const clear =
  (size: number, mark: Mark): Mark =>
  (pen) => {
    // The mark comes first, because "destination-out" takes away paint that is already there. Only
    // the alpha of the two soft spots counts, not their black. They overlap, so the middle loses
    // most.
    mark(pen)
    pen.globalCompositeOperation = 'destination-out'
    soft(pen, 0, 0, size * 0.46, '#000000', 0.85)
    soft(pen, 0, 0, size * 0.3, '#000000', 0.5)
    pen.globalCompositeOperation = 'source-over'
  }

/** Rises once ("1"), then stands as long as it is needed ("2"). */
export function shield(recipe: MovieRecipe): Figure {
  const { sect = 1, drop = 0, size = 270 } = recipe
  const style = STYLES[sect]
  // The recipe's mark wins over the sect's own wall. A name that `WALLS` lacks gives undefined
  // here, and the call of `wall.mark` below throws.
  const wall = WALLS[recipe.mark ?? OF_SECT[sect]]
  // The wall turns from -turn to 0 in "1" and from 0 to turn in "2", then leaps back at each
  // repeat. That goes unseen only if the mark looks the same after this angle: petals give
  // `mandala` 8 and turn by 360 / 8 = 45 degrees, lotus gives 12 and turns by 30.
  const figure = stage(new Figure(12, 1), drop)
    .picture('wall', size, size, clear(size, wall.mark(size, style)), 1.5)
    .picture('piece', 30, 30, style.piece(12))
    .picture('glow', size, size, glow(size / 2, style.light, 0.7), 4)
    .part(
      'wall',
      'wall',
      { parent: 'at' },
      { alpha: '0 0 out, 5 1', scale: '0 0.3 out, 8 1.1 inOut, 12 1', rotation: `0 ${-wall.turn} out, 12 0` },
    )
    .part(
      'glow',
      'glow',
      { parent: 'at', blend: 'add', alpha: 0.5 },
      { alpha: '0 0 out, 4 1 inOut, 12 0.5', scale: '0 0.4 out, 8 1.1, 12 1' },
    )
    .animation('2', 24)
    .move('wall', {
      alpha: '0 1 inOut, 12 0.84 inOut, 24 1',
      scale: '0 1 inOut, 12 1.02 inOut, 24 1',
      ...(wall.turn && { rotation: `0 0, 24 ${wall.turn}` }),
    })
    .move('glow', { alpha: '0 0.5 inOut, 12 0.75 inOut, 24 0.5' })
  const radius = size * 0.44
  // These parts are added while "2" is current, so they move only there; `flow` places them with
  // alpha 0, which hides them during "1". The 24 frames must match the length of "2" for the round
  // to close.
  return flow(figure, 'piece', {
    count: 8,
    frames: 24,
    turn: 200,
    // y grows downwards, so the centre of the circling climbs from 0.6 of the radius below the
    // middle to 0.4 above it, for size 270 from about 71 below to 48 above. `flow` fades both ends
    // of the way, which hides the leap back to its start.
    way: (t, i) => [
      Math.cos(t * 3 + i * 0.8) * radius,
      Math.sin(t * 3 + i * 0.8) * radius * 0.5 + radius * (0.6 - t),
    ],
  })
}

/** The longer a sect's blow takes, the longer it gathers strength: the next one comes after two seconds. */
const CHARGES = [24, 17, 24, 27, 12, 27, 17]

/** Strength gathers around a portrait, which hides the middle. */
export function charge(recipe: MovieRecipe): Figure {
  const { sect = 1, size = 290 } = recipe
  const frames = CHARGES[sect]
  const style = STYLES[sect]
  const radius = size / 2
  // This charge takes only 12 frames, half a second, so it repeats without end and gets a gust as
  // well; the others play once.
  const pulses = sect === 4
  const figure = stage(new Figure(frames, pulses ? 0 : 1))
    .picture('ring', size, size, wave(radius, style.light, style.dark, 0.1), 2)
    .picture('piece', 30, 30, style.piece(13))
    .picture('glow', size, size, glow(radius, style.light, 0.9), 4)
  if (pulses) {
    figure.picture('gust', size, size * 0.7, gust(size, size * 0.66, style.light, style.dark), 2)
    pop(figure, 'gust', 'gust', { end: frames, grow: [0.8, 1.1] })
  }
  pop(figure, 'ring', 'ring', { end: frames, grow: [1, 0.72], turn: 200 })
  // The reach shrinks, so `fly` lets the pieces gather. For size 290 they start at most 145 from
  // the middle and stop at most 84 from it.
  fly(figure, 'piece', { count: 10, end: frames, reach: [radius, radius * 0.58], size: [0.7, 1.2] })
  // Brightest at 70 percent of the time, frame 16.8 of 24, and back to 0 at the end, so that a
  // repeating charge joins without a flash.
  return figure.part(
    'glow',
    'glow',
    { parent: 'at', blend: 'add', alpha: 0 },
    {
      alpha: `0 0 in, ${frames * 0.7} 1 in, ${frames} 0`,
      scale: `0 1.1, ${frames} 0.9`,
    },
  )
}

/** Flames round a frame: they leap up ("1") and burn on ("2"). */
export function rage(recipe: MovieRecipe): Figure {
  const { size = 400, drop = 0 } = recipe
  const colour = recipe.colour ?? '#e8431c'
  const figure = stage(new Figure(10, 1), drop).picture(
    'flame',
    size * 0.2,
    size * 0.36,
    flame(size * 0.34, colour),
    1.25,
  )
  // Fire rises: what burns at the sides and below licks up along the frame.
  const count = 15
  // Spreads the flames over angles from -0.16 to 1.16 of half a turn, which leaves the top open.
  // Flame 7 of 0 to 14 gets a quarter turn and sits lowest, at x 0 and y 72 for size 400; flame 0
  // sits 95 to the right and 47 up.
  const at = (i: number) => {
    const angle = (-0.16 + (i / (count - 1)) * 1.32) * Math.PI
    return { angle, x: Math.cos(angle) * size * 0.27, y: Math.sin(angle) * size * 0.2 - size * 0.02 }
  }
  const flames = Array.from({ length: count }, (_, i) => i)
  const fromMiddle = (i: number) => Math.abs(i - (count - 1) / 2)
  for (const i of flames.toSorted((a, b) => fromMiddle(b) - fromMiddle(a))) {
    const { angle, x, y } = at(i)
    // Counting in threes varies the heights between 0.7, 0.9 and 1.1 and lights the flames fully
    // at frame 3, 4 or 5. The pivot near the foot lets them stretch and sway from below.
    figure.part(
      `flame${i}`,
      'flame',
      {
        parent: 'at',
        x,
        y,
        rotation: Math.cos(angle) * 20,
        scaleY: 0.7 + (fromMiddle(i) % 3) * 0.2,
        pivot: [0.5, 0.8],
      },
      {
        alpha: `0 0 out, ${3 + (i % 3)} 1`,
        scaleY: '0 0.2 out, 7 1.4 inOut, 10 1',
      },
    )
  }
  figure
    .picture('glow', size, size, glow(size / 2, colour, 0.8), 4)
    .part('glow', 'glow', { parent: 'at', blend: 'add', alpha: 0.7 }, { alpha: '0 0 out, 4 1 inOut, 10 0.7' })
    .animation('2', 24)
    .move('glow', { alpha: '0 0.7 inOut, 12 1 inOut, 24 0.7' })
  for (const i of flames) {
    // 5 and 12 share no factor, so flames 0 to 11 get twelve different delays, and 0 and 1 lie 5
    // frames apart. The largest delay is 11, which puts the latest inner key at 20, still before
    // the closing one at 24.
    const late = (i * 5) % 12
    figure.move(`flame${i}`, {
      scaleY: `0 1 inOut, ${late + 3} 1.34 inOut, ${late + 9} 0.86 inOut, 24 1`,
      rotation: `0 0 inOut, ${late + 6} ${i % 2 ? 9 : -9} inOut, 24 0`,
    })
  }
  return figure
}

/** A small fire that marks somebody rare. */
export function torch(recipe: MovieRecipe): Figure {
  const { size = 90 } = recipe
  const colour = recipe.colour ?? '#8f5ae0'
  const figure = stage(new Figure(24)).picture('flame', size * 0.6, size, flame(size * 0.9, colour), 1.5)
  // Each flame lags 4 frames behind the one before in height. The third has its keys at 13 and 20,
  // so the frames still rise to 24, where the first values return and the endless round closes.
  for (const [i, x] of [-0.24, 0.24, 0].entries())
    figure.part(
      `flame${i}`,
      'flame',
      { parent: 'at', x: x * size, y: -size * 0.3, scale: i === 2 ? 1 : 0.7 },
      {
        scaleY: `0 1 inOut, ${5 + i * 4} 1.25 inOut, ${12 + i * 4} 0.85 inOut, 24 1`,
        rotation: `0 0 inOut, ${8 + i * 3} ${i % 2 ? 8 : -8} inOut, 24 0`,
      },
    )
  return figure
    .picture('glow', size * 1.4, size * 1.4, glow(size * 0.7, colour), 4)
    .part(
      'glow',
      'glow',
      { parent: 'at', y: -size * 0.2, blend: 'add' },
      { alpha: '0 0.6 inOut, 12 1 inOut, 24 0.6' },
    )
}

/** Friends who fight in formation: a faint sign turns behind them. */
export function formation(recipe: MovieRecipe): Figure {
  const { sect = 2, size = 172, power = 8 } = recipe
  // A full turn closes the round whatever number `power` hands to the mandala. The sparks hang on
  // "at", not on the sign, so they stay in place while it turns; one glows in the first half and
  // the other in the second.
  const { light, dark } = STYLES[sect]
  return stage(new Figure(96))
    .picture('sign', size, size, mandala(size / 2, light, dark, power), 1.25)
    .picture('spark', 22, 22, spark(10, light))
    .part(
      'sign',
      'sign',
      { parent: 'at' },
      { rotation: '0 0, 96 360', alpha: '0 0.5 inOut, 48 0.75 inOut, 96 0.5' },
    )
    .part(
      'a',
      'spark',
      { parent: 'at', blend: 'add', x: size * 0.4 },
      { alpha: '0 0 inOut, 24 1 inOut, 48 0, 96 0' },
    )
    .part(
      'b',
      'spark',
      { parent: 'at', blend: 'add', x: -size * 0.34, y: -size * 0.2 },
      { alpha: '0 0, 48 0 inOut, 72 1 inOut, 96 0' },
    )
}
