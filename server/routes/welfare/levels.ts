/*
 * Gives each player one gift for each listed level he has reached. Two records are kept together:
 * the levels the player has taken, and how many gifts of each level are gone in his area, which
 * limits the scarce ones.
 */
import { greatKnight } from '../../../game/shared/offers/rows/gifts'
import { checkClaim, Refusal, Status } from '../../refusal'
import { areaHas, areaOf } from '../../world/areas'
import { give } from '../../world/holdings'
import { opens } from '../../world/modules'
import { playerHas } from '../../world/player'
import type { Routes } from '../route'

declare module '../../world/areas' {
  interface AreaState {
    /** How many of each level's gift are gone. */
    levelGifts: Record<string, number>
  }
}
declare module '../../world/player' {
  interface Player {
    /** Levels whose gift was taken. */
    levelGifts: number[]
  }
}
opens('levelGift')
areaHas(() => ({ levelGifts: {} }))
playerHas(() => ({ levelGifts: [] }))

/** Gifts for levels: of some there are only so many in an area. */
export const levelGiftRoutes = {
  'kg.a': ({ world, player, view }) =>
    view.follow('greatKnight.getInfo', () => ({
      i: player.levelGifts,
      l: areaOf(world, player.i.sId).levelGifts,
    })),

  'kg.b': ({ world, player, params }) => {
    // This is the area's own record, so raising it below counts for all its players.
    const { levelGifts: gone } = areaOf(world, player.i.sId)
    const lv = params.int('lv')
    const gift = Object.values(greatKnight).find((each) => each.lv === lv)
    if (!gift) throw new Refusal(Status.badParams, '没有这个奖励')
    // The player's own claim is checked before the stock.
    checkClaim(player.levelGifts.includes(lv), player.i.lv >= lv)
    // A negative count means no limit. With a count of 20, the claim that finds 19 gone still
    // passes and the next is refused.
    if (gift.count >= 0 && (gone[lv] ?? 0) >= gift.count) throw new Refusal(Status.failed, '礼包已领完')
    // Gifts without a limit are counted too.
    gone[lv] = (gone[lv] ?? 0) + 1
    player.levelGifts.push(lv)
    return { awards: give(player, gift.awards) }
  },
} satisfies Routes
