/*
 * Lets a player draw cards for his sect and lights a badge while a free draw is due. A request is
 * checked for its size, its tier and the tier's function before drawCards takes payment, and the
 * finds are announced afterwards.
 */
import { cardDraw } from '../../game/shared/growth/rows/cardDraw'
import { drawCards } from '../features/cardDraws'
import { announceFinds } from '../features/finds'
import { badParam } from '../refusal'
import { hasBadges } from '../world/badges'
import { hasFunction, needFunction } from '../world/functions'
import type { Routes } from './route'

hasBadges((_world, player) => {
  const { cardDraws, i } = player
  const isFree = Object.values(cardDraw).some(({ id, openId }) => {
    const { freeTimes, freeCd, tenFreeCd } = cardDraws[id - 1]!
    // A single draw needs both a free one left and its waiting time over. For ten draws the time
    // alone decides, with -1 for tiers that have none.
    const isDue = (freeTimes > 0 && freeCd <= i.nowTime) || (tenFreeCd > -1 && tenFreeCd <= i.nowTime)
    return isDue && hasFunction(player, openId)
  })
  return { cardDraw: { state: Number(isFree) } }
})

/** The library of the player's sect. */
export const lotteryRoutes = {
  'cdn.d': ({ player, view }) => view.follow('Card.getDrawInfo', () => ({ l: player.cardDraws })),
  'cdn.c'(call) {
    const { player, params, clock } = call
    const times = params.among('times', 1, 10)
    const row = cardDraw[params.int('qlty')]
    if (!row) throw badParam('qlty')
    needFunction(player, row.openId)
    const drawn = drawCards(player, row, times, clock.seconds)
    announceFinds(call, drawn.award)
    return drawn
  },
} satisfies Routes
