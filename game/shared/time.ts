/** In seconds, the unit of every time in the protocol. */
export const HOUR = 3600
export const DAY = 24 * HOUR
