import { oneOf } from '../../../game/shared/chance'
import { FunKey } from '../../../game/shared/funKey'
import type { PartnerRecord } from '../../../game/shared/growth/holdings'
import { PARTNER_NOTES } from '../../../game/shared/growth/ids'
import { item } from '../../../game/shared/growth/rows/item'
import { npcPartnerInvite, npcPartnerLv } from '../../../game/shared/growth/rows/partner'
import { ONE_KEY_PATRON, type Outing, outingCost } from '../../../game/shared/outings'
import { PropId } from '../../../game/shared/propIds'
import type { AwardRow } from '../../../game/shared/tables'
import { cook, freePit } from '../../features/dishes'
import { metOf, partnerOf, qualityOf } from '../../features/partners'
import { Refusal, Status } from '../../refusal'
import { needFunction } from '../../world/functions'
import { give, take } from '../../world/holdings'
import type { Call, Routes } from '../route'

/** Of what she needs for her next level. */
const SHARE = 2 / 3
const NOTES = 2

/** What she brings home: something to learn by, or for others of her kind when she knows all. */
function findOf({ cId, lv }: PartnerRecord): AwardRow {
  const { cost, lv: levels } = npcPartnerLv[cId]!
  if (levels[lv]) return { propId: cost, num: Math.ceil(levels[lv - 1]!.exp * SHARE) }
  return { propId: PARTNER_NOTES.find((id) => item[id]!.quality === qualityOf(cId))!, num: NOTES }
}

function goOut(call: Call, partner: PartnerRecord, cooks: boolean): Outing {
  const { cId: npc } = partner
  const find = findOf(partner)
  give(call.player, [find])
  const time = cooks ? cook(call, call.player, npc) : undefined
  return { npc, ...find, ...(time && { time }) }
}

export const outingRoutes = {
  /** With whoever has time, or with `quick` as often as there are points; then nobody cooks. */
  'nfa.k'(call) {
    const { player, params } = call
    needFunction(player, FunKey.fate)
    const met = metOf(player)
    if (!met.length) throw new Refusal(Status.failed, '暂未结识红颜')
    const isQuick = params.int('quick', 0) === 1
    if (isQuick && player.i.vip < ONE_KEY_PATRON) throw new Refusal(Status.failed, '贵客等级不足')
    const count = isQuick ? Math.max(1, player.i.invitePoint.point) : 1
    take(player, PropId.invitePoint, count)
    return { npcs: Array.from({ length: count }, () => goOut(call, oneOf(met, Math.random), !isQuick)) }
  },

  /** With one of the player's choice, who always cooks afterwards: for a card, or for diamonds. */
  'nfa.j'(call) {
    const { player, params } = call
    needFunction(player, FunKey.fate)
    const partner = partnerOf(player, params.int('cId'))
    const byCard = params.within('type', 1, 2) === 1
    needFunction(player, FunKey.cooking)
    if (freePit(player) === undefined) throw new Refusal(Status.failed, '灶台已满，无法烹饪')
    if (byCard) take(player, PropId.inviteUseItem, 1)
    else take(player, PropId.gc, outingCost(npcPartnerInvite[partner.cId]!.cost, partner.af))
    return { npcs: [goOut(call, partner, true)] }
  },
} satisfies Routes
