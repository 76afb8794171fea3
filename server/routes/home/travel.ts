import { oneOf, type Random } from '../../../game/shared/chance'
import { FunKey } from '../../../game/shared/funKey'
import { FIRST_MEETING, PARTNER_NOTES } from '../../../game/shared/growth/ids'
import { groupPosition } from '../../../game/shared/growth/rows/groupPosition'
import { item } from '../../../game/shared/growth/rows/item'
import { npcPartnerLv } from '../../../game/shared/growth/rows/partner'
import { groupNewTravel, type TravelGain, type TravelMeeting } from '../../../game/shared/growth/rows/travel'
import { ONE_KEY_PATRON } from '../../../game/shared/outings'
import { PropId } from '../../../game/shared/propIds'
import { meet, metOf, qualityOf, unmetOf } from '../../features/partners'
import { Refusal, Status } from '../../refusal'
import { needFunction } from '../../world/functions'
import { give, take } from '../../world/holdings'
import type { Player } from '../../world/player'
import type { Routes } from '../route'

/** Out of a hundred journeys, how many lead to somebody new, and how many to somebody at all. */
const STRANGERS = 0.2
const PEOPLE = 0.65

/** What a meeting adds to the intimacy; who is closer than her level allows gives threads of fate in its place. */
const CLOSER = 5
const THREADS = 10
const closestAt = (lv: number) => 10 * (lv + 5)

const places = Object.values(groupNewTravel).filter(({ id }) => id !== FIRST_MEETING)
const meetings = places.flatMap(({ npcAwards }) => npcAwards)
const finds = places.flatMap(({ id, eventAwards }) => eventAwards.map((find) => ({ ...find, id })))

/** Takes the player to a place in town, and gives him what comes of it. */
export function travel(player: Player, random: Random = Math.random): TravelGain {
  const met = metOf(player)
  const roll = random()
  const strangers = unmetOf(player).filter(({ cId }) => player.i.pos >= npcPartnerLv[cId]!.position)
  const stranger = !met.length || roll < STRANGERS ? strangers[0] : undefined
  if (stranger) {
    meet(stranger)
    return placed(groupNewTravel[FIRST_MEETING]!.npcAwards.find(({ npc }) => npc === stranger.cId)!)
  }
  if (met.length && roll < PEOPLE) {
    const friend = oneOf(met, random)
    const gain = {
      ...placed(
        oneOf(
          meetings.filter(({ npc }) => npc === friend.cId),
          random,
        ),
      ),
      num: CLOSER,
    }
    if (friend.af < closestAt(friend.lv)) {
      friend.af += CLOSER
      return gain
    }
    give(player, [{ propId: PropId.fateCoin, num: THREADS }])
    return { ...gain, toHc: THREADS }
  }
  // Notes about people of one kind are of use to nobody who knows none of them.
  const kinds = new Set(met.map(({ cId }) => qualityOf(cId)))
  const useful = finds.filter(
    ({ propId }) => !PARTNER_NOTES.includes(propId) || kinds.has(item[propId]!.quality),
  )
  const { id, propId, num } = oneOf(useful, random)
  give(player, [{ propId, num }])
  return { buildingId: id, eventId: id, propId, num }
}

const placed = ({ buildingId, eventId, npc }: TravelMeeting): TravelGain => ({ buildingId, eventId, npc })

export const travelRoutes = {
  /** One journey, or with `quick` as many as there are points for. */
  'nfa.a'({ player, params }) {
    needFunction(player, FunKey.youli)
    const { i } = player
    const { cost } = groupPosition[i.pos || 1]!
    const isQuick = params.int('quick', 0) === 1
    if (isQuick && i.vip < ONE_KEY_PATRON) throw new Refusal(Status.failed, '贵客等级不足')
    const journeys = isQuick ? Math.max(1, Math.floor(i.tourPoint.point / cost)) : 1
    take(player, PropId.tourPoint, journeys * cost)
    return { awds: Array.from({ length: journeys }, () => travel(player)) }
  },
} satisfies Routes
