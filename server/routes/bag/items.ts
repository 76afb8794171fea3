/*
 * Serves the bag's basic requests: sending the item list again, using an item and changing the
 * name. Using an item passes through checks of existence, number and level before useItem does the
 * work. A new name is validated first, then paid for, and only then stored.
 */
import { item } from '../../../game/shared/growth/rows/item'
import { RENAME_COST } from '../../../game/shared/names'
import { PropId } from '../../../game/shared/propIds'
import { chosenName } from '../../features/birth'
import { noteName } from '../../features/guildPrefix'
import { checkReached, useItem } from '../../features/useItem'
import { badParam, Refusal, Status } from '../../refusal'
import { owned, take } from '../../world/holdings'
import { opens } from '../../world/modules'
import type { Routes } from '../route'

opens('bag', 'rename')

export const itemRoutes = {
  /** The whole list anew, for a client whose own got out of step. */
  'cm.d': ({ player, params }) => {
    if (params.text('field') !== 'props') throw badParam('field')
    return { i: player.props }
  },

  'b.c': (call) => {
    const { player, params } = call
    const row = item[params.int('cId')]
    const num = params.within('num', 1, 1_000_000)
    // An unknown id and too small a stock get the same answer. The lower bound of 1 above keeps a
    // negative number from passing this comparison.
    if (!row || owned(player, row.id) < num) throw new Refusal(Status.itemLack, '物品数量不足')
    checkReached(player, row)
    return useItem(call, row, num)
  },

  'u.e': ({ player, params, world }) => {
    const name = chosenName(world, player, params.text('name'))
    // chosenName accepts the name a player already bears, so this check is needed to keep them
    // from paying for it.
    if (name === player.i.uNa) throw new Refusal(Status.nameTaken, '该名字已被使用')
    // A card is used up before ingots are touched.
    if (owned(player, PropId.gaiming)) take(player, PropId.gaiming, 1)
    else take(player, PropId.gc, RENAME_COST)
    player.i.uNa = name
    noteName(world, player)
    return {}
  },
} satisfies Routes
