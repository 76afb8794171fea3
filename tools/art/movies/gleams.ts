/*
 * Builds light for boxes and bars: a frame that gleams, a passing sweep, a bar that fills, a trail
 * behind its growing end, and sparks that gather and burst. The functions for boxes get their
 * measures from boxOf, where the recipe's size is the height and the width is a multiple of it;
 * gather takes the size as its whole extent. Pictures are painted to those measures, and parts
 * then move over them by frame. Timings often follow from one another, so that one light arrives
 * as the next begins.
 */
import type { Key } from '../../../engine/movie/format'
import type { Pen } from '../canvas'
import { Figure } from '../figure'
import { glow, spark } from '../marks/light'
import { blend, faint } from '../palette'
import type { MovieRecipe } from '../recipes'
import { beam, flash, light, scatter } from './motion'

/** Light on boxes: cells, buttons, rows, bars. `size` is how high they are, `wide` how many times as wide. */
const boxOf = ({ size = 112, wide = 1 }: MovieRecipe) => ({ width: size * wide, height: size })

/**
 * Returns a painter for the outline of a box, inset by 2 on each side.
 */
const rim =
  (width: number, height: number, colour: string) =>
  (pen: Pen): void => {
    // The same outline is drawn four times, from wide and faint to thin and strong, which adds up
    // to a soft glow around a sharp line.
    for (const [line, strength] of [
      [16, 0.1],
      [10, 0.16],
      [5, 0.34],
      [2, 0.9],
    ]) {
      pen.beginPath()
      pen.roundRect(-width / 2 + 2, -height / 2 + 2, width - 4, height - 4, 8)
      // The thinnest line is mixed half with white, so the core looks hotter than the coloured
      // haze around it.
      pen.strokeStyle = faint(line > 2 ? colour : blend(colour, '#ffffff', 0.5), strength)
      pen.lineWidth = line
      pen.stroke()
    }
  }

/** Runs round a frame for as long as there is something precious in it. */
export function gleaming(recipe: MovieRecipe): Figure {
  const { width, height } = boxOf(recipe)
  const colour = light(recipe)
  const [x, y] = [width / 2 - 4, height / 2 - 4]
  // Bigger boxes get a longer lap, and doubling the rounded number keeps it even, so the rim's key
  // at half time falls on a whole frame. For a box of 112 by 112 this is 2 * (16 + 8), which gives
  // 48.
  const frames = 2 * Math.round(16 + (width + height) / 28)
  // The travelling light grows with the height up to 90 and no further, so tall boxes are not
  // flooded.
  const reach = Math.min(height, 90)
  const figure = new Figure(frames)
    .picture('light', reach * 0.6, reach * 0.6, glow(reach * 0.3, colour), 2)
    .picture('spark', 30, 30, spark(13, colour))
    .picture('rim', width + 24, height + 24, rim(width, height, colour), 1.5)
    .part('rim', 'rim', { blend: 'add' }, { alpha: `0 0.5 inOut, ${frames / 2} 0.95 inOut, ${frames} 0.5` })
  // The corners go round from the upper left, by way of the upper right. The timing below relies
  // on this order, with the first side horizontal.
  const corners = [
    [-x, -y],
    [x, -y],
    [x, y],
    [-x, y],
  ]
  // Long sides take longer.
  const along = x / (x + y) / 2
  // Five times serve four corners, because the last brings the light back to where it started. A
  // box of 336 by 112 has x 164 and y 52, so a long side takes about 0.38 of the lap and a short
  // one 0.12. In a square each takes a quarter.
  const times = [0, along, 0.5, 0.5 + along, 1]
  const way = (start: number, axis: 0 | 1): Key[] =>
    times.map((time, i) => [Math.round(time * frames), corners[(start + i) % 4][axis]])
  // Two lights run at opposite corners. Both starts must be even: from corner 0 or 2 the first
  // side is horizontal and matches the times, while from 1 or 3 the long sides would get the short
  // times.
  for (const start of [0, 2])
    for (const [picture, strength] of [
      ['light', 0.85],
      ['spark', 1],
    ] as const)
      figure.part(
        `${picture}${start}`,
        picture,
        { blend: 'add', alpha: strength },
        { x: way(start, 0), y: way(start, 1) },
      )
  return figure
}

/** Light passes over once, from left to right. */
export function sweep(recipe: MovieRecipe): Figure {
  const { width, height } = boxOf(recipe)
  const colour = light(recipe)
  const figure = new Figure(20, 1)
    .picture('beam', height * 0.7, height * 1.3, (pen) => beam(pen, height * 0.7, height * 1.3, colour), 2)
    .picture('spark', 26, 26, spark(12, colour))
    .part(
      'beam',
      'beam',
      { rotation: 16, blend: 'add' },
      { x: `0 ${-width * 0.52} inOut, 15 ${width * 0.52}`, alpha: '0 0, 3 1, 12 1, 16 0' },
    )
  for (let i = 0; i < 6; i++) {
    // The sparks start two frames apart from left to right, in the wake of the beam that crosses
    // in 15 frames. The last starts at 13 and is gone at 20, exactly at the end. Their heights hop
    // about by remainders.
    const from = 3 + i * 2
    figure.part(
      `spark${i}`,
      'spark',
      {
        x: (i / 5 - 0.5) * width * 0.84,
        y: (((i * 37) % 10) / 10 - 0.45) * height * 0.7,
        blend: 'add',
        alpha: 0,
      },
      { alpha: flash(from, from + 2, from + 7), scale: `${from} 0.3 out, ${from + 4} 1` },
    )
  }
  return figure
}

/** A bar that is full: "1" lets light breathe along it, "2" is the moment when it fills. */
export function filled(recipe: MovieRecipe): Figure {
  const { width, height } = boxOf(recipe)
  const colour = light(recipe)
  const figure = new Figure(48)
    .picture(
      'line',
      width * 0.5,
      height * 2.4,
      (pen) => {
        // The round glow is stretched to fill the picture: its radius of a quarter of the width
        // becomes 1.2 times the height, half of the picture's 2.4. With width 448 and height 112
        // the factor is 268.8 / 224, or 1.2.
        pen.scale(1, (height * 2.4) / (width * 0.5))
        glow(width * 0.25, colour)(pen)
      },
      3,
    )
    .picture('star', 34, 34, spark(15, colour))
  // Each line is half as wide as the bar, so at these places they overlap and reach slightly past
  // both ends. The middle one is bright while the outer two are dim, which makes the light seem to
  // wander.
  const places = [-0.3, 0, 0.3]
  for (const [i, at] of places.entries())
    figure.part(
      `line${i}`,
      'line',
      { x: at * width, blend: 'add' },
      { alpha: `0 ${i % 2 ? 0.7 : 0.25} inOut, 24 ${i % 2 ? 0.25 : 0.7} inOut, 48 ${i % 2 ? 0.7 : 0.25}` },
    )
  figure.part(
    'star',
    'star',
    { blend: 'add' },
    { x: `0 ${-width / 2}, 40 ${width / 2}`, alpha: '0 0, 6 1, 34 1, 40 0' },
  )
  // The moves below belong to this second animation and use the parts made for the first. The star
  // runs the whole width in 6 frames and swells to 2.2 at the far end, while the lines flare at
  // frame 4.
  figure.animation('2', 18, 1)
  for (const [i] of places.entries())
    figure.move(`line${i}`, { alpha: '0 0.4 out, 4 1 in, 18 0.3', scaleY: '0 1 out, 4 1.8 inOut, 18 1' })
  return figure.move('star', {
    x: `0 ${-width / 2} in, 6 ${width / 2}`,
    scale: '6 1 out, 10 2.2 in, 18 0.4',
    alpha: '0 1, 10 1, 18 0',
  })
}

/** What runs along a bar while it grows. */
export function comet(recipe: MovieRecipe): Figure {
  const { height } = boxOf(recipe)
  const colour = light(recipe)
  const figure = new Figure(12)
    .picture('head', height, height, glow(height / 2, colour), 1.5)
    .picture('spark', 24, 24, spark(11, colour))
    .part('head', 'head', { blend: 'add' }, { scale: '0 0.9 inOut, 6 1.1 inOut, 12 0.9' })
  // Remainders put the five sparks in five different lanes, in the order -2, 1, -1, 2, 0. Each
  // falls 30 further behind the head while it fades to nothing: the last goes from -32 to -62.
  for (let i = 0; i < 5; i++)
    figure.part(
      `spark${i}`,
      'spark',
      { blend: 'add', y: (((i * 3) % 5) - 2) * height * 0.08 },
      { x: `0 ${-i * 8}, 12 ${-30 - i * 8}`, alpha: '0 1 in, 12 0', rotation: '0 0, 12 50' },
    )
  return figure
}

/** Sparks that gather from all sides, then burst: strength goes into something. */
export function gather(recipe: MovieRecipe): Figure {
  const size = recipe.size ?? 420
  const colour = light(recipe)
  const figure = new Figure(34, 1, 48)
    .picture(
      'trail',
      size * 0.3,
      26,
      (pen) => {
        // The flattening turns a round glow into a thin streak: at size 420 its radius of 63 is
        // under 8 in height, well inside the picture's 26.
        pen.scale(1, 0.12)
        glow(size * 0.15, colour)(pen)
      },
      2,
    )
    .picture('core', size * 0.8, size * 0.8, glow(size * 0.4, colour), 4)
    .picture('spark', 36, 36, spark(16, colour))
  for (let i = 0; i < 12; i++) {
    // The extra 0, 9 or 18 degrees breaks up the even circle: the first angles are 0, 39, 78 and
    // 90. The same angle turns the streak and sets its start, so it points along its path to the
    // middle.
    const angle = i * 30 + (i % 3) * 9
    const way = (angle * Math.PI) / 180
    // Starts fall between 0 and 8 and the flight takes 11 frames, so the last streak arrives at
    // 19. That is when the core swells from 0.6 and the sparks scatter, so a longer flight or a
    // later start would miss the burst.
    const from = (i * 5) % 9
    const far = size * (0.44 + (i % 4) * 0.05)
    figure.part(
      `trail${i}`,
      'trail',
      { rotation: angle, alpha: 0, blend: 'add' },
      {
        x: `${from} ${Math.cos(way) * far} in, ${from + 11} 0`,
        y: `${from} ${Math.sin(way) * far} in, ${from + 11} 0`,
        scaleX: `${from} 1, ${from + 11} 0.2`,
        alpha: flash(from, from + 3, from + 12),
      },
    )
  }
  figure.part(
    'core',
    'core',
    { blend: 'add', alpha: 0 },
    { alpha: flash(6, 20, 34), scale: '6 0.2 in, 19 0.6 out, 26 1.1' },
  )
  scatter(figure, 9, 19, 33, size * 0.42, 'spark')
  return figure
}
