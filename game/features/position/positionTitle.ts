import { getPositionTitle } from '../../core/player/sectPosition'
import { getUserField } from '../../core/player/userField'
import type { PositionRow } from '../../shared/growth/rows/groupPosition'

/** What the player is called in his own sect at a position. */
export const positionTitle = ({ id }: PositionRow): string =>
  getPositionTitle(getUserField('group'), getUserField('sex'), id)
