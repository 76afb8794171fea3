import { writtenRows } from '../../game/shared/growth/rows/tables'
import { BATH_SALT, bathStart } from '../../game/shared/growth/rows/yaoyu'
import { bathStep } from '../../game/shared/growth/steps'
import { give } from '../world/holdings'
import { pay } from '../world/steps'
import type { Routes } from './route'

/** So much experience of bathing gives something back, and every salt spent adds to it. */
const FULL = 500
const EXP_A_SALT = 100

export const teachRoutes = {
  /** Asked whenever the bath opens. */
  'gp.xl': ({ player }) => {
    const addVal = Math.floor(player.i.teachExp / FULL)
    player.i.teachExp %= FULL
    if (addVal) give(player, [{ propId: BATH_SALT, num: addVal }])
    return { addVal }
  },

  'gp.xk': ({ player, params }) => {
    const { i } = player
    const type = params.within('type', 1, Object.keys(bathStart).length)
    const step = bathStep(i.teachDict[type]!, writtenRows)
    pay(player, step)
    i.teachDict[type]!++
    i.teachExp += EXP_A_SALT * step!.costs.reduce((sum, { num }) => sum + num, 0)
    return {}
  },
} satisfies Routes
