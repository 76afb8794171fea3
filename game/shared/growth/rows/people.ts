import { partnerIds } from '../ids'
import { byId } from './table'

/** Who is glad of which gift. */
export const npcFate = byId(
  partnerIds.slice(0, 3).map((id, at) => ({
    id,
    gift: [7301, 7302, 7303].map((propId, i) => ({ propId, likeAdd: i === at ? 10 : 3 + at, id })),
  })),
)

/** From this level on players cook. */
export const KITCHEN_LEVEL = 37

/** Dishes of private banquets. */
export const cookPrivateBanquet = byId(
  [7201, 7202, 7203, 7204, 7205].map((food, at) => ({ id: at + 1, food })),
)
