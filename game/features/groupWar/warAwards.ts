import { getConfig } from '../../../framework/data/tables'
import { sortByQuality } from '../../core/items/rewards'
import type { SectWarRow } from '../../shared/growth/rows/groupEvent'

/** For whom a reward is, or how likely it comes; the others are for everybody. */
export enum Special {
  owner = 1,
  ownerLikely = 2,
  likely = 3,
  maybe = 4,
}

type Award = SectWarRow['showAwards'][number]

const order = [Special.ownerLikely, Special.owner, Special.likely, Special.maybe, undefined]

/** What there is to win from him, the rarest first. */
export function warAwards(monster: number): Award[] {
  const rows = Object.values(getConfig('group_new_event_json') ?? {})
  const { showAwards = [] } = rows.findLast(({ mosterId }) => mosterId === monster) ?? {}
  const rank = ({ special }: Award) => order.indexOf(special || undefined)
  return sortByQuality(showAwards.map((award) => Object.assign({}, award))).sort((a, b) => rank(a) - rank(b))
}
