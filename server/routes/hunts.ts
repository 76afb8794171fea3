/*
 * Answers the requests for the two hunts and the equipment pavilion, and tells the badges when one
 * of them is free. A draw reads its size, has the feature take the payment and pick the finds, and
 * then passes these through found, which announces them before they are returned. Times are in
 * seconds.
 */
import { FunKey } from '../../game/shared/funKey'
import type { WonRow } from '../../game/shared/tables'
import { announceFinds } from '../features/finds'
import { drawEquipment, hunt } from '../features/hunts'
import { hasBadges } from '../world/badges'
import { hasFunction, needFunction } from '../world/functions'
import type { Call, Routes } from './route'

hasBadges((_world, player) => {
  const { bootyDraw, equipDraw, i } = player
  const isFree =
    bootyDraw.free <= i.nowTime || (hasFunction(player, FunKey.gaojixunbao) && bootyDraw.sFree <= i.nowTime)
  // The senior hunt counts just for players who have its function; otherwise the badge would light
  // for a draw that bt.g refuses.
  return {
    bootyDraw: { state: Number(isFree) },
    // 0: now.
    equipDraw: { state: equipDraw.free <= i.nowTime ? 0 : equipDraw.free },
  }
})

function found(call: Call, awards: WonRow[]) {
  announceFinds(call, awards)
  return { awards }
}

export const huntRoutes = {
  'bt.d': ({ player, view }) => view.follow('Booty.getDrawInfo', player.bootyDraw),
  'bt.c'(call) {
    const { player, params, clock } = call
    const times = params.flag('isTen') ? 10 : 1
    return found(call, hunt(player, 0, times, clock.seconds, params.flag('useGc')))
  },
  'bt.g'(call) {
    const { player, params, clock } = call
    // Comes before the hunt, so that a player without the function is turned away before anything
    // is paid.
    needFunction(player, FunKey.gaojixunbao)
    return found(call, hunt(player, 1, params.among('times', 1, 10), clock.seconds))
  },

  'e.i': ({ player, view }) => view.follow('Equip.getDrawInfo', player.equipDraw),
  'e.j'(call) {
    const { player, params, clock } = call
    needFunction(player, FunKey.equipTreasure)
    const times = params.flag('isTen') ? 10 : 1
    return found(call, drawEquipment(player, times, clock.seconds, params.flag('useGc')))
  },
} satisfies Routes
