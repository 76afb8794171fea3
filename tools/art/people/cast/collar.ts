/*
 * Paints the inner cloth at the chest and then two hems over its edges. Cloth has to come first,
 * and the second hem runs on below the end of the first.
 */
import type { Pen } from '../../canvas'
import { cloth, hem } from './cloth'
import type { Dye } from './dye'

/** What shows between the crossed hems of a lady's gown. */
export function collar(pen: Pen, { inner, trim, thread }: Dye): void {
  cloth(
    pen,
    '-6 134, -44 150, -56 200, -48 262, -42 318, 90 316, 96 250, 108 190, 104 152, 70 132, 50 170, 30 206, 8 168',
    inner,
    {
      shade: '84 150, 70 230, 76 320, 130 320, 130 150',
      folds: '5: 70 220, 64 280, 66 316\n4: -30 220, -28 270, -34 312',
    },
  )
  hem(pen, '-8 134, -2 170, 16 210', 19, trim, thread)
  hem(pen, '62 126, 58 176, 22 236, -14 300', 19, trim, thread)
}
