import { PropId } from './propIds'

/** What raises the worth of a kill, in percent: the server pays by it, and the bar over the scene explains it. */

/** For each other player who is there, up to a limit. */
export const crowdBonus = { each: 2, most: 8 }
/** With the privilege card of the month. */
export const cardBonus = 10
/** While the player has doubles of the thing. */
export const doubleBonus = 100

/** Things that players buy doubles of, and where the count of these stands. A map's `drop` is a place in this list. */
export const doubledThings = [
  { key: 'exp', propId: PropId.exp },
  { key: 'bc', propId: PropId.bc },
  { key: 'killGas', propId: PropId.ArmIntensify },
  { key: 'stone', propId: PropId.qianghuashi },
] as const
