/*
 * Fills a bag with up to 300 things, gives each number of FunKey a row in open_level, and times
 * one changed count plus a frame against reading isRed on every model of the bag. Tables, player
 * and bag are in place before the rules' init runs, and both timed sides work on that prepared
 * state.
 */
import { runFrame } from '../../../engine/time/frame'
import { cache } from '../../../framework/data/cache'
import { RedPointManager } from '../../../framework/data/redPoint/redPointManager'
import { PropModel } from '../../../game/core/items/propModel'
import { openerPorts } from '../../../game/core/openers/openerPorts'
import { setTable } from '../../../game/core/testing'
import { playTypical, useGrowthTables } from '../../../game/models/testing'
import { FunKey } from '../../../game/shared/funKey'
import { item } from '../../../game/shared/growth/rows/item'
import type { Contest } from '../rows'
import '../../../game/home/red/tree'

/** One thing more in a full bag, with every badge of the game, against a look at each thing there. */
export function setup(): Contest {
  useGrowthTables()
  // As if this build had every feature.
  openerPorts.findBundle = () => async () => ({})
  // A numeric enum also maps its numbers back to names, so its values hold strings that must be
  // dropped.
  const functions = Object.values(FunKey).filter((key) => typeof key === 'number')
  setTable('open_level', Object.fromEntries(functions.map((id) => [id, { id, lv: 1 }])))
  playTypical(60)
  const things = Object.keys(item).slice(0, 300)
  cache.set('Bag.getList', { l: things.map((cId) => ({ cId: Number(cId), num: 1 })) })
  for (const rule of RedPointManager.rules) rule.init?.()
  let num = 1
  return {
    ours() {
      // The count starts at 2 and rises with each run, so no update repeats the one before.
      cache.update({ 'Bag.getList': { l: { '@f_cId_@172': { '@s.num': ++num } } } })
      runFrame(false)
    },
    reference() {
      for (const model of PropModel.getList()) model.isRed
    },
  }
}
