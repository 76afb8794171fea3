/** What an outing brought. */
export interface Outing {
  /** Who came along. */
  npc: number
  propId: number
  num: number
  /** For so many seconds she now cooks for the player. */
  time?: number
}

/** In diamonds: old friends expect more. */
export const outingCost = (least: number, intimacy: number): number =>
  Math.max(least, Math.floor(intimacy / 10))

/** From this rank of patrons on all points for journeys and outings can be spent at once. */
export const ONE_KEY_PATRON = 2
