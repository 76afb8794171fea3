import type { AdSpots } from '../../../ui/shop/adverts'

const first: Record<string, number | undefined> = {
  tomb: 12044,
  crossTomb: 12044,
  palace: 12048,
  crossPalace: 12048,
  practice: 12052,
  yumenPass: 12056,
  heroLand: 12060,
  crossArena: 12076,
}

/** What publishers count the adverts of an event by; nothing where they don't. */
export function adSpotsOf(activity: string): AdSpots | undefined {
  const at = first[activity]
  return at === undefined ? undefined : [at, at + 1, at + 2, at + 3]
}
