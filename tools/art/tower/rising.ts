/*
 * Builds the figure for a change of storey: three banks of mist slide in and thicken, then slide
 * on in the same direction and fade.
 */
import { mist } from '../brush/mist'
import { Figure } from '../figure'

const [WIDE, TALL] = [1010, 700]
const places = [-620, 0, 620]

/** Mist fills the well while somebody goes up ("1"), and clears where he comes out ("2"). */
export function rising(): Figure {
  const figure = new Figure(26, 1).soft('mist', WIDE, TALL, (pen) => {
    for (const [at, seed] of [-250, -120, 0, 120, 250].entries())
      mist(pen, -WIDE / 2 - 60, seed - 60, WIDE + 120, 150, 0.95, 31 + at, '#f3ead2')
  })
  for (const [at, y] of places.entries())
    figure.part(`mist${at}`, 'mist', { y }, { y: `0 ${y - 500} out, 26 ${y}`, alpha: '0 0, 12 1, 26 1' })
  figure.animation('2', 30, 1)
  // It starts at the y and alpha where the first movement ends, so nothing jumps between them.
  for (const [at, y] of places.entries())
    figure.move(`mist${at}`, { y: `0 ${y} in, 30 ${y + 560}`, alpha: '0 1, 14 .9, 30 0' })
  return figure
}
