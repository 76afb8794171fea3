/*
 * Builds small movies for a cell or an object: a landing, a chest that waits or opens, a swap of
 * signs, a book's new grade, flying stone. Each function settles its size, defines pictures at
 * that scale and returns a Figure whose parts are timed by frame. One of them reuses another and
 * adds a label, so a change to the landing also reaches the graded book. The chests keep a fixed
 * gold light, while other effects take theirs from the recipe.
 */
import { Figure } from '../figure'
import { glow, rays, spark, wave, wholeCrescent } from '../marks/light'
import { dust, shard } from '../marks/pieces'
import type { MovieRecipe } from '../recipes'
import { paintThing } from '../things/paint'
import { flash, light } from './motion'

/** Something lands in a cell: a ring, a flash, sparks. */
export function landing(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 170
  const colour = light(recipe)
  const figure = new Figure(16, 1)
    .picture('ring', size, size, wave(size / 2, colour, '#5a2c06', 0.1), 1.5)
    .picture('spark', 34, 34, spark(15, colour))
    .picture('glow', size, size, glow(size / 2, colour), 4)
    .part(
      'ring',
      'ring',
      {},
      { alpha: '0 1, 4 1 in, 16 0', scale: '0 0.2 out, 14 1.1', rotation: '0 0, 16 60' },
    )
    .part('glow', 'glow', { blend: 'add' }, { alpha: '0 0.7 out, 3 1 in, 13 0', scale: '0 0.4 out, 10 1.1' })
  // Eight sparks leave the centre 45 degrees apart and travel half the size. At size 170 spark 1
  // ends 60 to the right and 60 down. They start one frame after the ring and are gone at 15.
  for (let i = 0; i < 8; i++) {
    const angle = (i / 8) * Math.PI * 2
    figure.part(
      `spark${i}`,
      'spark',
      { blend: 'add', alpha: 0 },
      {
        x: `1 0 out, 15 ${Math.cos(angle) * size * 0.5}`,
        y: `1 0 out, 15 ${Math.sin(angle) * size * 0.5}`,
        alpha: flash(1, 4, 15),
      },
    )
  }
  return figure
}

/** A chest that may be opened: it glows, and shakes now and then. */
export function readyChest(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 110
  // The chest is still for 52 frames, then rocks with swings of 7, 7, 5 and 4 degrees and is
  // straight again at 76. Glow and chest both end on their first values, so a repeat shows no
  // jump.
  return new Figure(84)
    .picture('glow', size * 1.5, size * 1.5, glow(size * 0.75, '#ffd47a'), 3)
    .picture('closed', size, size, (pen) => paintThing(pen, 'chest', 0, 0, size, recipe), 1.25)
    .part('glow', 'glow', { blend: 'add' }, { alpha: '0 0.35 inOut, 42 0.85 inOut, 84 0.35' })
    .part('closed', 'closed', {}, { rotation: '0 0, 52 0, 56 -7, 61 7, 66 -5, 71 4, 76 0, 84 0' })
}

/** A chest that waits, closed, at its first frame; played, it shakes and springs open. */
export function chest(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 260
  // At frame 0 the open chest, the rays and the glow are at alpha 0, which leaves just the closed
  // chest to see. The step key brings the open one in at full strength at 12, while the closed one
  // fades from 12 to 13, so there is no frame without a chest. The shaking ends at 12 as well, so
  // the two pictures meet upright.
  return new Figure(26, 1)
    .picture('rays', size * 1.6, size * 1.6, rays(size * 0.8, '#ffd47a', 14), 2)
    .picture('closed', size, size, (pen) => paintThing(pen, 'chest', 0, 0, size), 1.25)
    .picture('open', size, size * 1.2, (pen) => paintThing(pen, 'open chest', 0, 0, size), 1.25)
    .picture('glow', size * 1.4, size * 1.4, glow(size * 0.7, '#ffd47a'), 4)
    .part(
      'closed',
      'closed',
      {},
      {
        rotation: '0 0, 2 -5, 5 6, 8 -6, 10 4, 12 0',
        scale: '0 1 inOut, 9 0.94 in, 12 1.1',
        alpha: '0 1, 12 1, 13 0',
      },
    )
    .part(
      'open',
      'open',
      { alpha: 0 },
      {
        alpha: [
          [0, 0, 'step'],
          [12, 1],
        ],
        scale: '12 0.9 out, 16 1.12 inOut, 22 1',
      },
    )
    .part(
      'rays',
      'rays',
      { blend: 'add', alpha: 0, y: -size * 0.1 },
      {
        alpha: [
          [0, 0, 'step'],
          [12, 0, 'out'],
          [17, 0.9],
          [26, 0.75],
        ],
        rotation: '0 0, 26 50',
        scale: '12 0.3 out, 20 1',
      },
    )
    .part(
      'glow',
      'glow',
      { blend: 'add', alpha: 0 },
      {
        alpha: [
          [0, 0, 'step'],
          [11, 0, 'out'],
          [13, 1, 'in'],
          [26, 0.3],
        ],
      },
    )
}

/** A quick turn of light when one sign takes another's place. */
export function exchange(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 110
  const colour = light(recipe)
  const figure = new Figure(12, 1)
    .picture('moon', size, ...wholeCrescent(size * 0.96, size * 0.14, colour, '#3a1a06'), 1.25)
    .picture('glow', size, size, glow(size / 2, colour), 4)
  // The crescents lie opposite each other, half a turn apart: at size 110 one sits 22 above the
  // middle and the other 22 below. Both sweep 220 degrees the same way and so stay opposed.
  for (const i of [0, 1])
    figure.part(
      `moon${i}`,
      'moon',
      { rotation: i * 180, y: (i ? 1 : -1) * size * 0.2 },
      {
        rotation: '0 -120 out, 9 100',
        alpha: '0 1, 7 1 in, 12 0',
        scale: '0 0.5 out, 8 1',
      },
    )
  return figure.part('glow', 'glow', { blend: 'add' }, { alpha: '0 0.3 out, 4 1 in, 12 0' })
}

/** A book rises a grade; its new star stands from the label on. */
export function graded(recipe: MovieRecipe): Figure {
  // The default of 240 replaces the landing's own 170, but a size in the recipe still wins, and
  // the other fields pass through untouched. The label falls at the middle of the landing's 16
  // frames.
  return landing({ ...recipe, size: recipe.size ?? 240 }).label('graded', 8)
}

/** Splinters of stone fly up and fall. */
export function rubble(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 420
  const figure = new Figure(34, 1)
    .picture('dust', size, size * 0.5, dust(size, size * 0.5, '#b5ab98', 3), 3)
    .part(
      'dust',
      'dust',
      { alpha: 0, y: size * 0.1 },
      { alpha: '0 0 out, 5 0.8 in, 34 0', scale: '0 0.3 out, 20 1.1' },
    )
  // The three stones have sizes 20, 16 and 12, and the sixteen parts below take them in turn.
  for (const kind of [0, 1, 2]) figure.picture(`stone${kind}`, 44, 44, shard(20 - kind * 4, '#a9a69a'))
  for (let i = 0; i < 16; i++) {
    // Angles run from 198 to 342 degrees. Since y grows downward, their sines are negative, and
    // the stones fan out upward.
    const angle = Math.PI * (1.1 + (i / 15) * 0.8)
    // The reach varies from 0.3 to about 0.58 of the size. Stone 1 at size 420 gets 0.3 + 7/32,
    // about 218.
    const far = size * (0.3 + ((i * 7) % 10) / 32)
    // Ends lie between 20 and 32, so the fade at end + 1 still fits in 34 frames. The top of the
    // flight comes at 45 percent of the time: stone 1 ends at 25, is about 101 up at frame 11,
    // then falls to 126 below the start. Easing out on the way up and in on the way down gives the
    // look of weight.
    const end = 20 + ((i * 5) % 13)
    figure.part(
      `stone${i}`,
      `stone${i % 3}`,
      { alpha: 0 },
      {
        x: `0 0, ${end} ${Math.cos(angle) * far * 1.3}`,
        y: `0 0 out, ${Math.round(end * 0.45)} ${Math.sin(angle) * far} in, ${end} ${size * 0.3}`,
        rotation: `0 0, ${end} ${i % 2 ? 400 : -330}`,
        alpha: flash(0, 1, end + 1),
      },
    )
  }
  return figure
}
