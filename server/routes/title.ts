/*
 * Puts on one title the player has already gained, marking it as the one in use and clearing that
 * mark on the rest.
 */
import { Refusal, Status } from '../refusal'
import type { Routes } from './route'

export const titleRoutes = {
  'sh.c': ({ player, params }) => {
    const cId = params.int('cId')
    if (!player.titleList.some((title) => title.cId === cId && title.get))
      throw new Refusal(Status.failed, '尚未获得该称号')
    for (const title of player.titleList) title.use = title.cId === cId ? 1 : 0
    player.i.title = cId
    return {}
  },
} satisfies Routes
