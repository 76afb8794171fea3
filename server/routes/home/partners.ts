/*
 * Wins partners over and looks after them: letters, lessons, exchanged notes, gifts, and the
 * choice of who is shown at home. Handlers first make sure that the partner and the thing fit
 * together, then take the price, and only then change the partner's record or give something in
 * return.
 */
import { FunKey } from '../../../game/shared/funKey'
import { PARTNER_NOTES, PartnerGiftItemIds } from '../../../game/shared/growth/ids'
import { item } from '../../../game/shared/growth/rows/item'
import { npcPartnerLv } from '../../../game/shared/growth/rows/partner'
import { writtenRows } from '../../../game/shared/growth/rows/tables'
import { partnerStep } from '../../../game/shared/growth/steps'
import { meet, partnerOf, qualityOf, unmetOf } from '../../features/partners'
import { Refusal, Status } from '../../refusal'
import { needFunction } from '../../world/functions'
import { give, take } from '../../world/holdings'
import { pay } from '../../world/steps'
import type { Routes } from '../route'

const MOST_AT_ONCE = 9999

const noUse = () => new Refusal(Status.failed, '该物品无法使用')

export const partnerRoutes = {
  /** Letters that win somebody over, one or a list of them. */
  'nfa.o'({ player, params }) {
    needFunction(player, FunKey.fate)
    const letters = params.has('ids') ? params.ints('ids', 20) : [params.int('id')]
    // An empty list is refused and does not pass as a success.
    if (!letters.length) throw noUse()
    for (const letter of letters) {
      // The unmet are looked up anew for each letter. Naming the same letter twice therefore fails
      // the second time, as she has been met by then.
      const partner = unmetOf(player).find(({ cId }) => npcPartnerLv[cId]!.act_id === letter)
      if (!partner) throw noUse()
      take(player, letter, 1)
      meet(partner)
    }
    return {}
  },

  'nfa.d'({ player, params }) {
    const partner = partnerOf(player, params.int('cId'))
    // The price is that of the current level, so it must be paid before the level goes up.
    pay(player, partnerStep(partner, writtenRows))
    partner.lv++
    return {}
  },

  /** Notes for all of a kind become what teaches one of them. */
  'nfa.n'({ player, params }) {
    const [id, own, num] = [params.int('id'), params.int('tId'), params.within('num', 1, MOST_AT_ONCE)]
    const partner = player.partner.find(({ cId }) => npcPartnerLv[cId]!.cost === own)
    // The notes must be of the same quality as she is. The list is checked first, so the row of an
    // arbitrary id is not read.
    if (!partner || !PARTNER_NOTES.includes(id) || item[id]!.quality !== qualityOf(partner.cId)) throw noUse()
    take(player, id, num)
    // The exchange is one for one: two notes give two learning items.
    return { awds: give(player, [{ propId: own, num }]) }
  },

  'nfa.b'({ player, params }) {
    const partner = partnerOf(player, params.int('cId'))
    const [gift, num] = [params.int('itemId'), params.within('num', 1, MOST_AT_ONCE)]
    if (!PartnerGiftItemIds.includes(gift)) throw noUse()
    take(player, gift, num)
    // Each gift adds its item's value, such as 5 for item 937, with no upper limit here.
    partner.af += num * Number(item[gift]!.value)
    return {}
  },

  /** Whom the player shows at home. */
  'nfa.m'({ player, params }) {
    // Going through partnerOf refuses a partner who was not met.
    player.i.npcWife = partnerOf(player, params.int('cId')).cId
    return {}
  },
} satisfies Routes
