import { eventDesigns } from '../../game/shared/growth/rows/eventRanks'
import { tombMaps } from '../../game/shared/growth/rows/tomb'
import { TOMB_SEARCHES, type TombForm, TombStatus } from '../../game/shared/tomb'
import { packsBought } from '../features/packs'
import { buySearch, searchesIn } from '../features/tombSearches'
import { openBox, search, tombAreas, tombEvent, tombEvents, tombIn } from '../features/tombs'
import { bossOf } from '../fight/chapters/common'
import { coolingOf } from '../fight/coolings'
import { tombPlace } from '../fight/trials/tomb'
import { activityHas, knownRound } from '../world/activities'
import { meetingAreas } from '../world/areas'
import { happens } from '../world/calendar'
import { copyOf } from '../world/tracked'
import { crossAddress } from './missions'
import type { Call, Routes } from './route'

/** From ten until the evening, then half a day for the awards; the maps take turns. */
const rounds = { hours: 12, settle: 1 / 6, awards: 12, at: [10], fields: mapOf }
happens({
  id: 'tomb',
  days: [3, 6],
  ...rounds,
  design: () => ({ tomb_forbidden_area: eventDesigns.tomb }),
})
happens({
  id: 'crossTomb',
  days: [7],
  ...rounds,
  design: () => ({ cross_tomb_forbidden_area: eventDesigns.crossTomb }),
})

declare module '../world/activities' {
  /** What its monsters guard, and which of the tombs it is. */
  interface Seen extends Record<TombForm, { mapType: number; acId: number }> {}
}

function mapOf(turn: number) {
  const { mapType, activityId } = tombMaps[turn % tombMaps.length]!
  return { mapType, acId: activityId }
}

activityHas('tomb', { start: { psAward: 0 } })
activityHas('crossTomb', { read: (_world, { i }) => ({ servers: meetingAreas(i.sId) }) })

const formOf = ({ params }: Call): TombForm => (params.int('isCross', 0) ? 'crossTomb' : 'tomb')

export const tombRoutes = {
  'ac.tb': (call) => {
    const { world, player, view } = call
    const form = formOf(call)
    const { sId } = player.i
    const round = knownRound(world, player, form)
    // As it lies there in this round: who still follows it in the next one must not dig it up again.
    const tomb = tombIn(world, sId, form, round)
    const { boxNum, msNum } = tomb
    searchesIn(player, round.idx)
    return view.follow('Tomb.getInfo', () => {
      const { findNum, ts, buyNum } = player.tombSearches
      return {
        uInfo: { findNum, max: TOMB_SEARCHES, ts, buyNum },
        // Pushes tell how many are left, and clients count along: only the time is told by changes.
        svInfo: { boxNum, msNum, ts: tomb.ts },
        gId: tombAreas(form, sId)[0],
        ...packsBought(world, player, form),
      }
    })
  },

  /** Clients follow what their guild does. On cross servers they end by themselves what they have opened. */
  'ac.tbet': (call) => {
    const { world, player, view } = call
    const form = formOf(call)
    const l = copyOf(tombEvents(world, player, form))
    return view.follow(
      'TombFind.getInfo',
      form === 'tomb' ? () => ({ l: tombEvents(world, player, form) }) : { l },
    )
  },

  'ac.tbfd': (call) => ({ ...search(call, call.player, 'tomb') }),
  'ac.tbob': (call) => openedBox(call, 'tomb'),

  'ac.tbms': (call) => {
    const { world, player, params, fights } = call
    const event = tombEvent(world, player, formOf(call), params.int('id'))
    const place = tombPlace(call, formOf(call), event.id)
    const scene = fights.find(place.key)
    return {
      hp: (event.status === TombStatus.open && scene && bossOf(scene)?.hp) || event.hp,
      cd: coolingOf(player, place.sceneId),
      kill: event.endUserName ?? '',
      onNum: fights.state(place).onNum,
      gId: tombAreas(formOf(call), player.i.sId)[0]!,
      ...crossAddress(call),
      pt: 1,
    }
  },

  'ac.tbby': (call) => {
    buySearch(call.world, call.player, formOf(call), call.params.int('num'))
    return {}
  },
} satisfies Routes

/** The same where several servers search together. */
export const crossTombRoutes = {
  'ctr.tbfd': (call) => ({ ...search(call, call.player, 'crossTomb') }),
  'ctr.tbob': (call) => openedBox(call, 'crossTomb'),
} satisfies Routes

function openedBox({ world, player, params }: Call, form: TombForm) {
  const awds = openBox(world, player, form, params.int('id'))
  const { endTime, endUser, endUserName } = tombEvent(world, player, form, params.int('id'))
  return { awds, endTime, endUser, endUserName }
}
