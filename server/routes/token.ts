/*
 * Puts on one token the player owns, if his level reaches what its row needs.
 */
import { token } from '../../game/shared/growth/rows/token'
import { Refusal, Status } from '../refusal'
import type { Routes } from './route'

export const tokenRoutes = {
  't.c': ({ player, params }) => {
    const tId = params.int('tId')
    if (!player.tokenList.some(({ cId }) => cId === tId)) throw new Refusal(Status.failed, '尚未获得该令牌')
    // Ownership is checked first, so the row is looked up with a number from his own list.
    if (player.i.lv < token[tId]!.needLv) throw new Refusal(Status.levelLack, '等级不足，无法佩戴')
    for (const owned of player.tokenList) owned.use = owned.cId === tId ? 1 : 0
    player.i.token.cId = tId
    return {}
  },
} satisfies Routes
