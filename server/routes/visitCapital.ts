/*
 * Sets up two events, palace and crossPalace, and answers their requests. On loading, one loop
 * enters each kind in the calendar, gives it a competition and says what its round keeps and
 * shows. The requests are likewise built once per kind by routesOf and then put under two
 * prefixes, so a change there touches both events. The rules of a visit itself lie in the palace
 * feature; here parameters are read and replies shaped.
 */
import { activityLevel } from '../../game/shared/entrances'
import { type PalaceKind, type PalaceStage, palaceKinds, stageId } from '../../game/shared/events/palace'
import { type EventDesign, eventDesigns, palaceChests } from '../../game/shared/growth/rows/eventRanks'
import { bandOf } from '../../game/shared/growth/rows/palace'
import { expOf } from '../../game/shared/trials'
import { compete } from '../features/competitions'
import { buyPack, openChest, packsBought } from '../features/packs'
import { happens } from '../world/calendar'
import { counted } from '../world/counters'
import { eventRules } from '../world/events'
import '../fight/events/palace'
import { drawDisguise, endVisit, startVisit, sweepVisit, visitAwards, visitOf } from '../features/palace'
import { groupOf } from '../fight/trials/events'
import { Refusal, Status } from '../refusal'
import { activityHas, runningRound } from '../world/activities'
import { meetingAreas } from '../world/areas'
import { crossAddress, crossLists } from './missions'
import { type Call, type Routes, under } from './route'

/** From the morning on until late, and the awards until the next morning. */
const [FROM, HOURS, SETTLED, AWARDS] = [8, 14, 1 / 6, 10]
/**
 * Each table name is used twice, as it stands and with _buy added, and both lead to the same
 * design.
 */
const rounds = {
  palace: { days: [1, 2, 3, 4, 5], table: 'visit_capital' },
  crossPalace: { days: [6, 7], table: 'visit_cross_capital' },
}
/** In its fourteen hours neighbours go there twice. */
const MINUTES_A_VISIT = 420

declare module '../world/activities' {
  // Parts is what a player keeps for a round and begins with an empty awardNode. Seen is what is
  // told besides, such as the level worked out by read.
  interface Parts extends Record<PalaceKind, { awardNode: number[] }> {}
  interface Seen extends Record<PalaceKind, { phy: number; level: number }> {}
}

for (const kind of palaceKinds) {
  const { days, table } = rounds[kind]
  const design: EventDesign = eventDesigns[kind]
  happens({
    id: kind,
    days,
    at: [FROM],
    hours: HOURS,
    settle: SETTLED,
    awards: AWARDS,
    // The palace loads the one, the bag the other.
    design: () => ({ [table]: design, [`${table}_buy`]: design }),
  })
  compete(kind, {
    measure: (player) => counted(player, `${kind}Exp`),
    isFromStart: true,
    // Experience a minute for a neighbour of this level: one visit's worth spread over 420
    // minutes. Fourteen hours are 840 minutes, so a whole round comes to two visits. Below the
    // entry level it is zero.
    pace: (lv) =>
      lv < activityLevel(kind) ? 0 : expOf({ awards: visitAwards(bandOf(lv)) }) / MINUTES_A_VISIT,
    ...eventRules(kind, palaceChests),
  })
  activityHas(kind, {
    start: { awardNode: [] },
    deed: 'costPhy',
    field: 'phy',
    // For the palace the condition is false, and spreading false adds nothing, so servers appears
    // for crossPalace alone.
    read: (_world, { i }) => ({
      level: bandOf(i.mlv),
      ...(kind === 'crossPalace' && { servers: meetingAreas(i.sId) }),
    }),
  })
}

/** All servers are one here, which carries every stage. */
crossLists.crossPalace = (call) => {
  // The group comes from the player's own server and is the same for all five stages; only their
  // ids differ.
  const gId = groupOf(call.player.i.sId)
  const stages = [1, 2, 3, 4, 5] as PalaceStage[]
  return { l: stages.map((stage) => ({ id: stageId('crossPalace', stage), gId, ...crossAddress(call) })) }
}

const MOST_LETTERS = 6

/**
 * Gives back a name that is not empty and holds none of the signs @, < and %, or refuses the
 * request.
 */
function nameIn({ params }: Call): string {
  const name = params.words('name', MOST_LETTERS, true)
  if (!name || /[@<%]/.test(name)) throw new Refusal(Status.failed, '名字不可用')
  return name
}

const keys: Record<PalaceKind, string> = { palace: 'Palace.getInfo', crossPalace: 'CrossPalace.getInfo' }

/** The same requests for both kinds, under their own names. */
const routesOf = (kind: PalaceKind) =>
  ({
    a: ({ world, player, view }) => {
      runningRound(world, player, kind, true)
      // The player's own record is spread last, so its fields win over a pack field of the same
      // name.
      return view.follow(keys[kind], () => ({ ...packsBought(world, player, kind), ...player[kind] }))
    },
    b: (call) => {
      startVisit(call, call.player, kind)
      return {}
    },
    c: (call) => {
      // The visit is looked up before the name is read, so a refusal there comes first. If the
      // name is refused, the old one stays.
      visitOf(call.player, kind, call.clock.seconds).name = nameIn(call)
      return {}
    },
    d: ({ player, clock }) => {
      drawDisguise(player, kind, clock.seconds)
      return {}
    },
    e: (call) => ({ awds: sweepVisit(call, call.player, kind) }),
    f: (call) => {
      endVisit(call, call.player, kind)
      return {}
    },
    h: (call) => ({ awards: openChest(call, kind, call.params.int('num')) }),
  }) satisfies Routes

/**
 * The prefix joins the short key: a becomes ac.pa for the one kind and ac.cpa for the other. There
 * is no g in routesOf, so the sale of packs added below does not replace a shared request.
 */
export const palaceRoutes = {
  ...under('ac.p', routesOf('palace')),
  ...under('ac.cp', routesOf('crossPalace')),
  // Those of several servers are sold as all others are.
  'ac.pg': (call) => ({ awards: buyPack(call, 'palace', call.params.int('gId')) }),
} satisfies Routes
