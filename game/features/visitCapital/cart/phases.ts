import { RIDE } from '../../../shared/events/palace'

/** Seconds that a cart needs to come or to leave, and between both. */
export const SLIDE = 2
const PAUSE = 2
/** So long it waits for passengers. */
export const STAY = RIDE - 2 * SLIDE - PAUSE

export enum Phase {
  away,
  arriving,
  standing,
  leaving,
}

/** What is seen of the cart that leaves at `timer`; seconds, with their parts. */
export function phaseAt(now: number, timer: number): Phase {
  const gone = RIDE - (timer - now)
  if (gone < SLIDE) return Phase.leaving
  if (gone < SLIDE + PAUSE) return Phase.away
  return gone < 2 * SLIDE + PAUSE ? Phase.arriving : Phase.standing
}
