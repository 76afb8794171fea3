/*
 * Builds three figures from pictures, the parts that show them and tracks of keys written as
 * "frame value curve". The recipe gives the size, and the pictures are painted in proportion to
 * it. Tracks of different parts share their key frames, so a landing or a swap has to be moved in
 * all of them together.
 */
import type { Pen } from '../canvas'
import { Figure } from '../figure'
import { glow, rays, spark, wave } from '../marks/light'
import type { MovieRecipe } from '../recipes'
import { coffer } from '../things/coffer'
import { paintThing } from '../things/paint'
import { flash, light, scatter } from './motion'

/** A find among several: "1" it falls in and flashes up at the label, "2" it gleams once more. */
export function find(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 150
  const colour = light(recipe)
  const figure = new Figure(20, 1, 30)
    .picture('rays', size * 1.9, size * 1.9, rays(size * 0.95, colour, 12), 3)
    .picture('glow', size * 1.5, size * 1.5, glow(size * 0.75, colour), 4)
    .picture('ring', size * 1.4, size * 1.4, wave(size * 0.7, colour, '#5a2c06', 0.08), 2)
    .picture('thing', size, size, (pen) => paintThing(pen, recipe.thing ?? 'crown', 0, 0, size, recipe), 1.25)
    .picture('spark', 30, 30, spark(13, colour))
    .part('rays', 'rays', { blend: 'add' }, { alpha: '0 0, 7 0 out, 13 0.8', rotation: '0 0, 20 10' })
    .part('glow', 'glow', { blend: 'add' }, { alpha: '0 0, 6 0 out, 9 1 inOut, 20 0.6' })
    .part('ring', 'ring', { alpha: 0 }, { alpha: flash(7, 9, 19), scale: '7 0.3 out, 19 1.2' })
    .part('thing', 'thing', {}, { scale: '0 2.2 in, 7 0.92 out, 11 1', alpha: '0 0 out, 4 1' })
  // Frame 7 is the landing: the thing has shrunk from 2.2 to 0.92, and the ring, the rays, these
  // sparks and the label all start there.
  scatter(figure, 7, 7, 19, size * 0.8, 'spark')
  // Animation "2" takes up the values on which the first one ends, rays at 0.8 and 10 degrees and
  // glow at 0.6, so nothing jumps between them.
  return figure
    .label('shown', 7)
    .animation('2', 24)
    .move('rays', { alpha: '0 0.8 inOut, 12 0.4 inOut, 24 0.8', rotation: '0 10, 24 22' })
    .move('glow', { alpha: '0 0.6 inOut, 12 1 inOut, 24 0.6' })
}

/** A case of weapons: closed at its first frame; played, it rattles until its lid flies up. */
export function armsCase(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 320
  // Both pictures change over at frame 19 with stepped alpha, so the closed and the open case are
  // not seen together.
  return new Figure(30, 1)
    .picture('closed', size, size, (pen) => large(pen, size, false), 1.25)
    .picture('open', size, size * 1.2, (pen) => large(pen, size, true), 1.25)
    .part(
      'closed',
      'closed',
      {},
      { rotation: '0 0, 3 -5, 6 5, 9 -6, 12 6, 15 -4, 18 0', alpha: '0 1 step, 19 0 step, 30 0' },
    )
    .part('open', 'open', {}, { alpha: '0 0 step, 19 1', scale: '19 1.12 out, 25 1' })
}

function large(pen: Pen, size: number, isOpen: boolean): void {
  // The coffer is drawn in units of 320, so a size of 160 halves it.
  pen.scale(size / 320, size / 320)
  coffer(pen, isOpen)
}

/** What shines out of it, by the quality of the best piece: each has an animation of its name. */
export function caseLight(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 420
  const colours = { 3: '#7fc4ff', 4: '#b98aff', 6: '#ffd47a', 8: '#ff7a4a' }
  const figure = new Figure(1, 1)
  for (const [quality, colour] of Object.entries(colours))
    figure
      .picture(`rays${quality}`, size, size, rays(size / 2, colour, 16), 3)
      .picture(`glow${quality}`, size, size, glow(size / 2, colour), 4)
      .part(`rays${quality}`, `rays${quality}`, { blend: 'add', alpha: 0 })
      .part(`glow${quality}`, `glow${quality}`, { blend: 'add', alpha: 0 })
  // Each animation moves only its own pair; the other pairs stay at the alpha of 0 they were given
  // above.
  for (const quality of Object.keys(colours))
    figure
      .animation(quality, 24)
      .move(`rays${quality}`, {
        alpha: '0 0 out, 6 1, 24 0.8',
        scale: '0 0.3 out, 10 1',
        rotation: '0 0, 24 20',
      })
      .move(`glow${quality}`, { alpha: '0 0 out, 5 1 inOut, 24 0.7' })
  return figure
}
