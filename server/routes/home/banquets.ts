/*
 * Lays, joins, takes back and turns down tables, each around one cooked dish. A host's price is
 * held as the table opens and noted on his dish, so that it can be given back if nobody comes; a
 * guest pays outright as he sits down. The status of a dish runs through it all: DEFAULT means
 * free to use, while another value ties it to a table until the host takes it back.
 */
import { BanquetInviteState, type CookedDish } from '../../../game/shared/food'
import { FunKey } from '../../../game/shared/funKey'
import { cookPrivateBanquet } from '../../../game/shared/growth/rows/kitchen'
import { parsePrizes } from '../../../game/shared/prizes'
import { PropId } from '../../../game/shared/propIds'
import type { AwardRow } from '../../../game/shared/tables'
import { endBanquet, hall, invitationsOf, join, openBanquet, tableFor } from '../../features/banquets'
import { Refusal, Status } from '../../refusal'
import { needFunction } from '../../world/functions'
import { give, hold, take } from '../../world/holdings'
import type { Call, Routes } from '../route'

const INGOTS = 1

function freeDish({ player, params }: Call, fId?: number): CookedDish {
  const dish = player.cookeds.find(({ id }) => id === params.int('id'))
  // An unknown id gives an undefined status, so it is refused together with a dish already on a
  // table. Guests pass the table's fId, for their dish must be of the same kind.
  if (dish?.status !== BanquetInviteState.DEFAULT || (fId && dish.fId !== fId))
    throw new Refusal(Status.failed, '没有可赴宴的菜品')
  return dish
}

/** What a table costs, in ingots or things, as the player has chosen. */
function priceIn({ params }: Call, fId: number): AwardRow {
  const { establishBanquetCost, establishBanquetGold } = cookPrivateBanquet[fId]!
  // A cost of 1 is paid in ingots, for instance 20 for kind 2 in the kitchen tests; 2 means the
  // first prize of the parsed list.
  if (params.within('cost', INGOTS, 2) === INGOTS) return { propId: PropId.gc, num: establishBanquetGold }
  return parsePrizes(establishBanquetCost)[0]!
}

export const banquetRoutes = {
  /** What the player is called to, or the tables of everybody, which clients ask for every few seconds. */
  'food.g'(call) {
    const { player, world, params, view } = call
    if (params.int('type') !== 1) return { l: hall(call, player) }
    return view.follow('Food.getPersonalInviteList', () => ({ l: invitationsOf(world, player) }))
  },

  'food.h'(call) {
    const { player, world, params } = call
    needFunction(player, FunKey.banquet)
    const dish = freeDish(call)
    const uId = params.int('tUid', 0)
    const guest = world.players.get(uId)
    // Without tUid the id is 0 and the table is laid for nobody in particular. A named guest must
    // exist, be somebody else and share the host's sId.
    if (uId && (!guest || guest === player || guest.i.sId !== player.i.sId))
      throw new Refusal(Status.failed, '无法邀请此人')
    dish.paid = priceIn(call, dish.fId)
    hold(player, dish.paid.propId, dish.paid.num)
    openBanquet(call, player, dish, guest, guest && params.within('tUserType', 1, 2))
    return {}
  },

  'food.i'(call) {
    const { player, params } = call
    needFunction(player, FunKey.banquet)
    const banquet = tableFor(call, player, params.int('tId'))
    if (!banquet) throw new Refusal(Status.failed, '宴席已经散了')
    const dish = freeDish(call, banquet.fId)
    const { propId, num } = priceIn(call, banquet.fId)
    // Paying comes before joining, so a guest who lacks the price is never seated.
    take(player, propId, num)
    join(call, banquet, player, dish)
    return {}
  },

  /** The player no longer waits, or knows that nobody has come: dish and price are his again. */
  'food.j'(call) {
    const { player, params } = call
    const id = params.int('id')
    // Only a dish whose status is not DEFAULT is found. Since the status is reset below, a second
    // call finds nothing and the price comes back once.
    const at = player.cookeds.findIndex((dish) => dish.id === id && dish.status)
    const dish = player.cookeds[at]
    if (!dish) throw new Refusal(Status.failed, '宴席已经散了')
    endBanquet(call, player, id, BanquetInviteState.DEFAULT)
    const { fId, hp, paid } = dish
    // The index was found before endBanquet, which must therefore leave the order of the list
    // alone. The new record carries no paid.
    player.cookeds[at] = { id, fId, hp, status: BanquetInviteState.DEFAULT }
    return { awds: paid ? give(player, [paid]) : [] }
  },

  'food.k'(call) {
    const { player, world, params } = call
    const banquet = invitationsOf(world, player).find(({ id }) => id === params.int('id'))
    if (!banquet) throw new Refusal(Status.failed, '宴席已经散了')
    // This ends the host's table as rejected; his price stays held until he asks for it with
    // food.j.
    endBanquet(call, world.players.get(banquet.uId)!, banquet.id, BanquetInviteState.REJECT)
    return {}
  },
} satisfies Routes
