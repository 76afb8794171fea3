import { partnerIds } from '../ids'
import { byId } from './table'

/** Who is glad of which gift. */
export const npcFate = byId(
  partnerIds.slice(0, 3).map((id, at) => ({
    id,
    gift: [7301, 7302, 7303].map((propId, i) => ({ propId, likeAdd: i === at ? 10 : 3 + at, id })),
  })),
)
