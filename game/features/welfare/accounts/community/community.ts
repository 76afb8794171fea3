import type { AnswerTo } from '../../../../core/net/replies'
import { cachedRequest } from '../../../../core/net/requests'
import type { RewardEntry } from '../../../../core/types/records'
import type { PropItemComp } from '../../../../ui/items/propItemComp'

/** Where players meet outside the game, and what they find there: a group, by number and key, and a social page. */
export type Community = AnswerTo<'cm.a'>['i']

/** Nothing when the server does not answer; the player has heard of it. */
export async function getCommunity(): Promise<Partial<Community>> {
  const reply = await cachedRequest('cm.a', 'Common.getQqGroup').catch(() => null)
  return reply?.i ?? {}
}

/** Shows as many rewards as there are cells for. */
export function showRewards(cells: PropItemComp[], awards: readonly RewardEntry[] = []): void {
  for (const [at, cell] of cells.entries()) {
    const award = awards[at]
    cell.visible = cell.includeInLayout = !!award
    // They lie on paper.
    cell.isLightBg = true
    if (award) cell.setProp(award)
  }
}
