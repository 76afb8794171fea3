/** How often a pack can be had, by experience of patrons. */
export type PackTiers = readonly { vipExp: number | string; totalLimit: number | string }[]

export function packLimit(tiers: PackTiers, vipExp: number): number {
  const tier = tiers.findLast((each) => Math.trunc(Number(each.vipExp)) <= vipExp)
  return Math.trunc(Number(tier?.totalLimit ?? 0))
}
