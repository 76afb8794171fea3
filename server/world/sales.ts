import type { AwardRow } from '../../game/shared/tables'
import type { Player } from './player'
import type { World } from './world'

/** Who pays, and for which pack where the good is one of several. */
export interface Buyer {
  world: World
  player: Player
  now: number
  giftId: number
}

interface Offer {
  /** Refuses who may not buy it now. Asked before anybody pays. */
  check?(to: Buyer): void
  /**
   * Hands it over. Paid is paid: this never refuses, whatever has changed meanwhile. What the buyer does not see come by
   * itself it answers.
   */
  deliver(to: Buyer): AwardRow[] | undefined
}

export const offers = new Map<number, Offer>()

/** Says what becomes of a purchase; called once for each good, beside the feature's routes. */
export function sells(goodId: number, offer: Offer): void {
  offers.set(goodId, offer)
}

export const whenPaid: ((by: Buyer) => void)[] = []

/** Told of every payment, whatever it was for, with all of it counted. */
export function onPaid(tell: (by: Buyer) => void): void {
  whenPaid.push(tell)
}
