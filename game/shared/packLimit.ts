/** Offers that sell packs by the day, the week and the month. */
export const packSellers = ['dailyGift', 'weeklyGift', 'monthlyGift'] as const

/** How often a pack can be had, by experience of patrons. */
export type PackTiers = readonly { vipExp: number | string; totalLimit: number | string }[]

export function packLimit(tiers: PackTiers, vipExp: number): number {
  const tier = tiers.findLast((each) => Math.trunc(Number(each.vipExp)) <= vipExp)
  return Math.trunc(Number(tier?.totalLimit ?? 0))
}

/** Of packs that know two kinds of patrons only: "100|1" allows one up to that experience, and `totalLimit` above it. */
export function timedLimit(
  { vipExpTotalLimit, totalLimit }: { vipExpTotalLimit: string; totalLimit: number },
  vipExp: number,
): number {
  const [bound = 0, low = 0] = vipExpTotalLimit.split('|').map((part) => Math.trunc(Number(part)))
  return vipExp > bound ? totalLimit : low
}
