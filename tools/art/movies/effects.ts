/*
 * Builds the general effects of light and ink: a touch, a breathing glow, turning rays, rising
 * strength, an appearance, a shimmering blade. Each function reads size and colour from the
 * recipe, paints a few pictures once and shows them through many parts, each with its own start
 * and place. Where places look random they are drawn from a stream, and the order of the draws
 * decides who gets which value. The lasting glows come back to their starting alpha, while the
 * brief effects fade away.
 */
import { Figure } from '../figure'
import { brushRing, rays, glow as shine, spark } from '../marks/light'
import { dust } from '../marks/pieces'
import { COLOURS } from '../palette'
import { random } from '../random'
import type { MovieRecipe } from '../recipes'
import { beam, flash, light, scatter, wordStamp } from './motion'

/** A ring and sparks: a finger touched here. */
export function burst(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 110
  // Halo and ring both open from small to full, but the halo is gone at 10 and the ring at 13, so
  // the ring outlives the light inside it.
  const figure = new Figure(14, 1)
    .soft('halo', size * 0.7, size * 0.7, shine(size * 0.35, light(recipe)))
    .picture('ring', size, size, brushRing(size / 2, light(recipe), size * 0.09))
    .picture('star', 24, 24, spark(12, light(recipe)))
    .part(
      'halo',
      'halo',
      { alpha: 0, blend: 'add' },
      {
        alpha: flash(0, 2, 10, 0.9),
        scale: '0 0.3 out, 10 1',
      },
    )
    .part(
      'ring',
      'ring',
      { alpha: 0 },
      {
        alpha: flash(0, 2, 13),
        scale: '0 0.2 out, 13 1',
        rotation: '0 0 out, 13 70',
      },
    )
  scatter(figure, 7, 0, 12, size * 0.52, 'star')
  return figure
}

/** Light that breathes behind something worth a look. */
export function glow(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 160
  const figure = new Figure(48)
    .soft('halo', size, size, shine(size / 2, light(recipe)))
    .picture('star', 28, 28, spark(14, light(recipe)))
    .part(
      'halo',
      'halo',
      { blend: 'add' },
      {
        alpha: '0 0.35 inOut, 24 0.8 inOut, 48 0.35',
        scale: '0 0.9 inOut, 24 1.05 inOut, 48 0.9',
      },
    )
  // The stream is started from the size, so a change of size also changes the pattern of stars,
  // not just its scale.
  const chance = random(size)
  for (let i = 0; i < 4; i++) {
    // Stars start at 0, 11, 22 and 33 and last 14 frames, so each overlaps the next by three. The
    // last is out at 47, just before the movie's end at 48.
    const from = i * 11
    figure.part(
      `star${i}`,
      'star',
      { x: (chance() - 0.5) * size * 0.7, y: (chance() - 0.5) * size * 0.7, alpha: 0, blend: 'add' },
      {
        alpha: flash(from, from + 6, from + 14),
        rotation: `${from} 0, ${from + 14} 60`,
      },
    )
  }
  return figure
}

/** Rays that turn without end, for the back of a prize. */
export function spin(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 420
  // One picture of rays is shown twice, the fainter and smaller copy turning against the other, so
  // that the beams cross. The halo swells twice in the 192 frames and ends at 0.5, where it began.
  return new Figure(192)
    .soft('rays', size, size, rays(size / 2, light(recipe)))
    .soft('halo', size * 0.6, size * 0.6, shine(size * 0.3, light(recipe)))
    .part(
      'back',
      'rays',
      { blend: 'add', alpha: 0.45, scale: 0.9 },
      {
        rotation: '0 0, 192 -120',
      },
    )
    .part(
      'rays',
      'rays',
      { blend: 'add', alpha: 0.8 },
      {
        rotation: '0 0, 192 120',
      },
    )
    .part(
      'halo',
      'halo',
      { blend: 'add' },
      {
        alpha: '0 0.5 inOut, 48 0.9 inOut, 96 0.5 inOut, 144 0.9 inOut, 192 0.5',
      },
    )
}

/** Strength that rises: a ring on the ground, columns of light, sparks going up, the word on a seal. */
export function rise(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 300
  const colour = light(recipe)
  // The ring is flattened to 0.34 of its height and set 0.3 of the size below the middle, so that
  // it seems to lie on the ground. The columns and sparks start a little above it, at 0.25.
  const figure = new Figure(40, 1)
    .soft('rays', size * 1.3, size * 1.3, rays(size * 0.65, colour, 14))
    .soft('halo', size, size, shine(size / 2, colour))
    .picture('ring', size, size, brushRing(size / 2, colour, size * 0.07))
    .soft('beam', 26, size, (pen) => beam(pen, 26, size, colour))
    .picture('star', 30, 30, spark(15, colour))
    .part(
      'rays',
      'rays',
      { alpha: 0, blend: 'add' },
      {
        alpha: flash(4, 12, 38, 0.8),
        rotation: '0 0, 40 60',
        scale: '4 0.4 out, 16 1',
      },
    )
    .part(
      'ring',
      'ring',
      { y: size * 0.3, scaleY: 0.34, alpha: 0 },
      {
        alpha: flash(0, 4, 30),
        scaleX: '0 0.2 out, 16 1.2',
        scaleY: '0 0.2 out, 16 1.2',
      },
    )
    .part(
      'halo',
      'halo',
      { alpha: 0, blend: 'add' },
      {
        alpha: flash(2, 8, 34, 0.9),
        scale: '0 0.3 out, 12 1',
      },
    )
  // Columns and sparks share this stream. Adding a column, or a draw inside its loop, changes the
  // sparks that follow.
  const chance = random(7)
  for (let i = 0; i < 9; i++) {
    // A column starts before frame 12 and lasts 20, so it is gone by 31. Its pivot is at the
    // bottom edge, so stretching makes it grow upward from the ground instead of both ways from
    // its middle.
    const from = Math.floor(chance() * 12)
    figure.part(
      `beam${i}`,
      'beam',
      { x: (i / 8 - 0.5) * size * 0.8, y: size * 0.25, pivot: [0.5, 1], alpha: 0, blend: 'add' },
      {
        alpha: flash(from, from + 6, from + 20, 0.75),
        scaleY: `${from} 0.1 out, ${from + 12} ${0.7 + chance() * 0.5}`,
      },
    )
  }
  for (let i = 0; i < 10; i++) {
    // Sparks start before frame 16 and last 22, so the latest is gone by 37, inside the 40 frames.
    // They climb between 0.4 and 0.8 of the size.
    const from = Math.floor(chance() * 16)
    figure.part(
      `star${i}`,
      'star',
      {
        x: (chance() - 0.5) * size * 0.9,
        y: size * 0.25,
        alpha: 0,
        blend: 'add',
        scale: 0.5 + chance() * 0.6,
      },
      {
        alpha: flash(from, from + 5, from + 22),
        y: `${from} 0 out, ${from + 22} ${-size * (0.4 + chance() * 0.4)}`,
      },
    )
  }
  // The words are optional, and a recipe without them gets the same light and no seal.
  if (recipe.words) wordStamp(figure, recipe.words, 8, 30, size * 0.3)
  return figure
}

/** Ink spreads from a drop and clears again: something comes into being. */
export function appear(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 200
  const figure = new Figure(26, 1)
    .soft('puff', size, size * 0.7, dust(size, size * 0.7, COLOURS.ink, 3))
    .soft('halo', size, size, shine(size / 2, light(recipe)))
    .part(
      'halo',
      'halo',
      { blend: 'add', alpha: 0 },
      {
        alpha: flash(2, 8, 24, 0.9),
        scale: '0 0.3 out, 14 1',
      },
    )
  // Six copies of one puff drift outward 60 degrees apart, each turned to its own direction so
  // that the repeated picture is harder to notice.
  for (let i = 0; i < 6; i++) {
    const angle = (i / 6) * 360
    // The part's rotation is in degrees, but cosine and sine need radians. At size 200 puff 1
    // stands at 60 degrees and drifts 32 to the right and about 55 down.
    const way = (angle * Math.PI) / 180
    figure.part(
      `puff${i}`,
      'puff',
      { rotation: angle, alpha: 0 },
      {
        alpha: flash(0, 5, 24 - (i % 3) * 2, 0.95),
        scale: '0 0.3 out, 22 1.2',
        x: `0 0 out, 24 ${Math.cos(way) * size * 0.32}`,
        y: `0 0 out, 24 ${Math.sin(way) * size * 0.32}`,
      },
    )
  }
  return figure
}

/** What plays along a blade: a long glow, sparks running from hilt to point. */
export function aura(recipe: MovieRecipe): Figure {
  const length = recipe.size ?? 260
  const colour = light(recipe)
  // The recipe's size is the blade's length here, and the glow is about a third as wide. It widens
  // as it brightens and is back at its first values at frame 36.
  const figure = new Figure(36)
    .soft('glow', length * 0.34, length, (pen) => beam(pen, length * 0.34, length, colour))
    .picture('star', 30, 30, spark(15, colour))
    .part(
      'glow',
      'glow',
      { blend: 'add' },
      {
        alpha: '0 0.35 inOut, 18 0.75 inOut, 36 0.35',
        scaleX: '0 0.8 inOut, 18 1.1 inOut, 36 0.8',
      },
    )
  const chance = random(length)
  // A spark leaves every 3 frames and runs for 16, so the seventh goes from 18 to 34. It starts
  // 0.36 of the length below the middle and climbs 0.74, which takes it to 0.38 above: at 260 from
  // about 94 down to 99 up. The sideways spread is just 0.08 each way, which keeps the sparks on
  // the blade.
  for (let i = 0; i < 7; i++) {
    const from = i * 3
    figure.part(
      `star${i}`,
      'star',
      {
        x: (chance() - 0.5) * length * 0.16,
        y: length * 0.36,
        blend: 'add',
        alpha: 0,
        scale: 0.4 + chance() * 0.6,
      },
      {
        y: `${from} 0, ${from + 16} ${-length * 0.74}`,
        alpha: flash(from, from + 5, from + 16),
      },
    )
  }
  return figure
}
