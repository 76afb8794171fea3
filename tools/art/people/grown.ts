import type { Pen } from '../canvas'
import { beard } from './beards'
import { frontHair, roots } from './hair'
import { litHair } from './light'
import type { Look } from './look'

/** What grows on a head and lies before or upon it: hair and beard in one light. A bald head is skin. */
export function grown(pen: Pen, look: Look): void {
  if (look.build === 'wooden') return
  const isBald = look.hair === 'bald'
  if (isBald) frontHair(pen, look)
  litHair(pen, look, (pen) => {
    roots(pen, look)
    beard(pen, look)
    if (!isBald) frontHair(pen, look)
  })
}
