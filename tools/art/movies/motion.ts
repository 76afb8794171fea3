/*
 * Helpers that the movie recipes share: one picks the colour of the light, one makes the keys of a
 * flash, and others add whole groups of moving parts to a figure they are handed. A curve named in
 * a key shapes the way from that key to the next. The parts are named by picture and index, so a
 * second call with the same names on one figure would clash.
 */
import type { Key } from '../../../engine/movie/format'
import { write } from '../brush/letters'
import type { Pen } from '../canvas'
import type { Figure } from '../figure'
import { glow } from '../marks/light'
import { toneOf } from '../palette'
import { random } from '../random'
import type { MovieRecipe } from '../recipes'

/**
 * A colour written with "#" is used as it stands; a name, or no colour, goes through the palette
 * with 'gold' beside it.
 */
export const light = (recipe: MovieRecipe) =>
  recipe.colour?.startsWith('#') ? recipe.colour : toneOf(recipe.colour, 'gold').light

/** Out and gone between two frames. */
export const flash = (from: number, peak: number, end: number, strength = 1): Key[] => [
  [0, 0, 'step'],
  [from, 0, 'out'],
  [peak, strength, 'in'],
  [end, 0],
]

/** Sparks that fly apart from the middle. */
export function scatter(
  figure: Figure,
  count: number,
  from: number,
  end: number,
  reach: number,
  picture: string,
): void {
  const chance = random(count)
  // Each spark keeps to its own slice of the circle and uses at most 0.7 of it, so no two fly the
  // same way. With 7 sparks a slice is about 51 degrees and neighbours stay at least 15 apart.
  for (let i = 0; i < count; i++) {
    const angle = ((i + chance() * 0.7) / count) * Math.PI * 2
    const far = reach * (0.55 + chance() * 0.45)
    // A spark may start up to 2 frames late and peaks 2 frames after that, so `end` must lie more
    // than 4 frames after `from`.
    const late = from + Math.floor(chance() * 3)
    figure.part(
      `${picture}${i}`,
      picture,
      { alpha: 0, blend: 'add', scale: 0.4 + chance() * 0.6 },
      {
        x: `${late} 0 out, ${end} ${Math.cos(angle) * far}`,
        y: `${late} 0 out, ${end} ${Math.sin(angle) * far}`,
        rotation: `${late} 0, ${end} 90`,
        alpha: flash(late, late + 2, end),
      },
    )
  }
}

/**
 * Squeezes a round glow into an ellipse: at width 20 and height 100 the radius of 50 becomes 10
 * across. The scale has to be set before the glow is painted.
 */
export function beam(pen: Pen, width: number, height: number, colour: string): void {
  const upright = glow(height / 2, colour)
  pen.scale(width / height, 1)
  upright(pen)
}

/** Great brush signs that land on the paper and fade when their time is over; without `end` they stay. */
export function wordStamp(
  figure: Figure,
  words: string,
  from: number,
  end: number | null,
  size: number,
): void {
  // Spreading splits by code point, so a rare sign stored as two units stays whole.
  const signs = [...words]
  signs.forEach((sign, i) => {
    const start = from + i * 3
    const alpha: Key[] = [
      [0, 0, 'step'],
      [start, 0, 'out'],
      [start + 3, 1],
    ]
    // All signs fade together over 8 frames, though they land 3 frames apart; `end` must come
    // after the last sign is fully shown.
    if (end !== null) alpha.push([end, 1, 'in'], [end + 8, 0])
    figure
      .picture(`sign${i}`, size * 1.3, size * 1.3, (pen) =>
        write(pen, sign, 0, 0, size, '#fff1cf', {
          font: 'Brush',
          outline: 'rgba(74,16,6,.92)',
          outlineWidth: size * 0.14,
        }),
      )
      .part(
        `sign${i}`,
        `sign${i}`,
        { x: (i - (signs.length - 1) / 2) * size * 1.05, alpha: 0 },
        {
          alpha,
          scale: `${start} 2.2 in, ${start + 4} 0.94 out, ${start + 7} 1`,
        },
      )
  })
}
