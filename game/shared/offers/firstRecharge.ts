import { DAY, HOUR } from '../time'

/** The offers for first payments; all four count from the player's first day. */
export const firstRecharges = ['firstRecharge', 'secondRecharge', 'thirdRecharge', 'fourthRecharge'] as const
export type FirstRechargeId = (typeof firstRecharges)[number]

/**
 * When the reward of a day can be taken, by the second of the payment: the first at once, each later one with the last
 * second of the day before it, where the server is.
 */
export function rewardOpens(paidAt: number, day: number, zoneHours: number): number {
  if (day <= 1) return paidAt
  const ahead = zoneHours * HOUR
  return (Math.floor((paidAt + ahead) / DAY) + day - 1) * DAY - ahead - 1
}
