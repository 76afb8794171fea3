/*
 * Sets up the two events in which several servers fight for the same bosses, and answers their
 * routes. While the module loads, one loop registers for each event its times, its competition,
 * what the player sees of it and its list of bosses; nothing here works for an event missing from
 * rounds. The routes are made by small factories that bind an event's name to the shared handling
 * of packs and chests. Requests for boss lists come in through crossLists and end in
 * meetingRecords.
 */
import { eventDesigns, practiceChests, yumenPassChests } from '../../game/shared/growth/rows/eventRanks'
import { expOf, type Trial } from '../../game/shared/trials'
import { compete } from '../features/competitions'
import { buyPack, openChest, packsBought } from '../features/packs'
import type { Place } from '../fight/place'
import { type EventTrial, eventPlace, eventTrials, groupOf } from '../fight/trials/events'
import { activityHas } from '../world/activities'
import { meetingAreas } from '../world/areas'
import { happens } from '../world/calendar'
import { counted } from '../world/counters'
import { eventRules } from '../world/events'
import { crossAddress, crossLists } from './missions'
import type { Call, Routes } from './route'
import { recordOf, wantedOf } from './trials'

/** From ten until the evening, then half a day for the awards. */
const [FROM, HOURS, SETTLED, AWARDS] = [10, 12, 1 / 6, 12]
/** In twelve hours neighbours win about five fights. */
const MINUTES_A_WIN = 100

/**
 * Keyed by the same names as eventTrials and eventDesigns, since the loop below looks up all three
 * by one name.
 */
const rounds = {
  practice: { days: [1, 4], table: 'cross_experience', chests: practiceChests },
  yumenPass: { days: [2, 5], table: 'yumen_pass_cross', chests: yumenPassChests },
}

/**
 * Merged into the interfaces of the activities module, so that the parts and fields registered
 * below are typed there as well.
 */
declare module '../world/activities' {
  interface Parts extends Record<EventTrial, { awardNode: number[] }> {}
  /** Some have rounds about one map of them. */
  interface Seen extends Record<EventTrial, { phy: number; mapType?: number }> {}
}

/** The practice grounds have a map for each of three things, one a round. */
const maps = [...new Set(Object.values(eventTrials.practice.rows).map(({ type }) => type))]

for (const name of Object.keys(eventTrials) as EventTrial[]) {
  const { days, table, chests } = rounds[name]
  const { rows, score } = eventTrials[name]
  const design = eventDesigns[name]
  // Fighting lasts from 10:00 to 22:00, settling takes ten minutes more, and the awards stay for
  // twelve hours. Only the practice grounds get a mapType: with three maps, turn 4 leaves a
  // remainder of 1 and so takes the second.
  happens({
    id: name,
    days,
    at: [FROM],
    hours: HOURS,
    settle: SETTLED,
    awards: AWARDS,
    ...(name === 'practice' && { fields: (turn) => ({ mapType: maps[turn % maps.length] }) }),
    // The map loads the one, the bag the other.
    design: () => ({ [table]: design, [`${table}_buy`]: design }),
  })
  compete(name, {
    measure: (player) => counted(player, score),
    isFromStart: true,
    // Takes the last row whose level is not above lv, which is the strongest only while the rows
    // stand in rising order of level. With rows at 40 and 50, somebody at 45 gains a hundredth of
    // what the boss at 40 gives; below the first row the pace is 0.
    pace(lv) {
      const strongest = Object.values(rows).findLast((row) => row.lv <= lv)
      return strongest ? expOf(strongest) / MINUTES_A_WIN : 0
    },
    ...eventRules(name, chests),
  })
  activityHas(name, {
    start: { awardNode: [] },
    deed: 'costPhy',
    field: 'phy',
    read: (_world, { i }) => ({ servers: meetingAreas(i.sId) }),
  })
  crossLists[name] = (call) => {
    const type = call.params.int('type', 0)
    // Type 0, which also stands for a missing one, leaves the rows of all maps in.
    const wanted = wantedOf(call, rows, 'id').filter((row) => !type || row.type === type)
    return { l: meetingRecords(call, name, wanted, (call, id) => eventPlace(call, name, id)) }
  }
}

/** How the bosses are for whom several servers meet, and where each of them is to be found. */
export function meetingRecords(
  call: Call,
  name: string,
  rows: Trial[],
  placeOf: (call: Call, id: number) => Place,
) {
  const gId = groupOf(call.player.i.sId)
  return rows.map(({ id }) => {
    // The record's kill is taken out here because the answer carries it under the name guild; the
    // other fields go out unchanged.
    const { kill, ...record } = recordOf(call, placeOf(call, id), gId, `${name}_${id}`)
    return { id, ...record, gId, guild: kill, ...crossAddress(call) }
  })
}

/**
 * Counts the packs inside the callback, so whenever the view calls it the answer is that of the
 * moment.
 */
const giftsOf =
  (activity: EventTrial, key: string) =>
  ({ world, player, view }: Call) =>
    view.follow(key, () => packsBought(world, player, activity))

const sells = (activity: EventTrial) => (call: Call) => ({
  awards: buyPack(call, activity, call.params.int('gId')),
})

const opens = (activity: EventTrial) => (call: Call) => ({
  awards: openChest(call, activity, call.params.int('num')),
})

export const eventTrialRoutes = {
  'ac.xa': sells('practice'),
  'ac.xb': giftsOf('practice', 'Practice.getInfo'),
  'ac.xc': opens('practice'),
  'ac.ya': opens('yumenPass'),
  'ac.yb': sells('yumenPass'),
  'ac.yc': giftsOf('yumenPass', 'YumenPass.getInfo'),
} satisfies Routes
