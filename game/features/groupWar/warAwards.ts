/*
 * Finds what a monster of the war may drop and tells how each kind of reward is marked.
 */
import { getConfig } from '../../../framework/data/tables'
import type { SpecialAward } from '../../shared/tables'
import { awardItem, sortAwards } from '../../ui/bosses/bossAwards'

export const GWNPropItem = awardItem({
  1: { isOwners: true },
  2: { isOwners: true, chance: 'main@hPro' },
  3: { chance: 'main@hPro' },
  4: { chance: 'main@pro' },
})

/** What there is to win from him, the rarest first. */
export function warAwards(monster: number): SpecialAward[] {
  const rows = Object.values(getConfig('group_new_event_json') ?? {})
  // If several rows name the monster, the last one counts; without any, the list is empty.
  return sortAwards(rows.findLast(({ mosterId }) => mosterId === monster)?.showAwards ?? [])
}
