/*
 * Paints a raised stage with flags and drums, and sets it before a scene as the ground of an
 * arena. The stage is drawn once in its own small measures and then placed by a point and a scale,
 * so one drawing serves both the distant view and the close one. The scenery must come first, as
 * the stage goes over it.
 */
import { EVEN, INK, ink, local, polygon, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { hall } from '../land/houses'
import { scenery } from '../land/scenery'
import { blend } from '../palette'
import type { PictureRecipe } from '../recipes'

/** A stage of planks on stone, open to all sides, with a flag at each corner. */
export function stage(pen: Pen, x: number, y: number, scale: number, colour: string): void {
  local(pen, x, y, scale, () => {
    soft(pen, 0, 12, 1, '#20160e', 0.55, 124, 20)
    // The two rear flags come before stone and planks, so that the floor covers the feet of their
    // poles. The front pair and the drums come last and stand before everything else.
    flag(pen, -72, -34, 88, colour, -1)
    flag(pen, 72, -34, 88, colour, 1)
    polygon(pen, '-104 -8, 104 -8, 98 20, -98 20', ramp(pen, 0, -8, 0, 20, '#c9b796', '#7d6c56'), 2)
    // Seven joints, from -78 to 78. Their lower ends draw in by 4 percent because the stone front
    // narrows downwards, from 104 to 98 on each side.
    for (let joint = -78; joint <= 78; joint += 26)
      ink(pen, [joint, -6, joint * 0.96, 18], 1.6, '#5d4d3c', EVEN)
    polygon(pen, '-76 -36, 76 -36, 106 -8, -106 -8', ramp(pen, 0, -36, 0, -8, '#a9794a', '#d3a66c'), 2.4)
    polygon(pen, '-44 -32, 44 -32, 60 -12, -60 -12', blend(colour, '#fff0d0', 0.12), 1.6, '#f0d088')
    ink(pen, [-22, -22, 0, -28, 22, -22, 0, -16, -22, -22], 3, '#f3d78c', EVEN)
    for (const side of [-1, 1]) {
      flag(pen, side * 102, -6, 104, colour, side as 1 | -1)
      drum(pen, side * 84, 8)
    }
  })
}

function flag(pen: Pen, x: number, y: number, height: number, colour: string, side: 1 | -1): void {
  ink(pen, [x, y, x, y - height], 4.6, INK, EVEN)
  const top = y - height * 0.96
  // The sign of `side` makes the cloth fly outwards: a front flag 104 high reaches 35 to the left
  // or to the right of its pole.
  const wide = side * height * 0.34
  polygon(
    pen,
    [
      x,
      top,
      x + wide * 0.6,
      top + 5,
      x + wide,
      top + 1,
      x + wide * 0.9,
      top + height * 0.27,
      x + wide * 1.02,
      top + height * 0.5,
      x + wide * 0.5,
      top + height * 0.46,
      x,
      top + height * 0.5,
    ],
    ramp(pen, x, 0, x + wide, 0, colour, blend(colour, '#140c0a', 0.3)),
    1.8,
  )
  ink(pen, [x + wide * 0.2, top + 8, x + wide * 0.24, top + height * 0.42], 2, 'rgba(255,236,190,.55)', EVEN)
}

function drum(pen: Pen, x: number, y: number): void {
  polygon(
    pen,
    [x - 12, y - 20, x + 12, y - 20, x + 15, y - 6, x + 11, y + 8, x - 11, y + 8, x - 15, y - 6],
    '#a8321f',
    1.8,
  )
  polygon(pen, [x - 12, y - 20, x, y - 25, x + 12, y - 20, x, y - 15], '#f3e2bc', 1.6)
}

/** Where everybody gathers before. */
export const pavilion = (pen: Pen, x: number, y: number, scale: number): void =>
  hall(pen, x, y + 6 * scale, 1.5 * scale, { half: 60, lit: true })

/** One stage before a hall, as those see it who look up to it; with the shape "held", under the feet of who stands there. */
export function arenaGround(
  pen: Pen,
  width: number,
  height: number,
  recipe: PictureRecipe,
  seed: number,
): void {
  // The shape is taken out because 'held' speaks to the stage and not to the scenery, which gets
  // 'fight' only when no shape was given.
  const { shape, ...ground } = recipe
  scenery(pen, width, height, shape ? ground : { ...ground, shape: 'fight' }, seed)
  const colour = recipe.colour!
  // The middle of the carpet is 22 units above the stage's origin, so it lands near 1427 here and
  // near 670 in the view from afar. Both heights are fixed, while the place across follows the
  // width.
  if (shape === 'held') stage(pen, width / 2, 1517, 4.1, colour)
  else stage(pen, width / 2, 727, 2.6, colour)
}
