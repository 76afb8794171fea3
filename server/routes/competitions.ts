/*
 * Sets up the competitions in the calendar and answers what players do in them: claiming prizes,
 * voting, buying and looking at the scores of a guild. The loop over `rounds` runs on import,
 * giving each competition its times and its goals. The routes read the round's id from `type` and
 * leave the rules to the features, which throw or return awards. Many are wrapped in `perActivity`
 * under their own route name, so a renamed route needs its name changed in both places.
 */
import { isCrossId } from '../../game/shared/entrances'
import { RushTopTaskType } from '../../game/shared/goals'
import { playerRow } from '../features/cards'
import { competitionOf, competitionScore } from '../features/competitions'
import { buyDoubles, buyOffer, claimGoal, memberProgress, showGoals, watchAdvert } from '../features/goals'
import { findGuild, matesOf } from '../features/guilds'
import { buyPack, openChest } from '../features/packs'
import { claim } from '../features/payouts'
import { vote, votesFor } from '../features/votes'
import { Refusal, Status } from '../refusal'
import { runningRound } from '../world/activities'
import { meetingAreas } from '../world/areas'
import { happens } from '../world/calendar'
import { perActivity } from './perActivity'
import type { Call, Routes } from './route'

/** From the first hour of a day until 22 h of the last; settled at once, and claimed until the next day is over. */
const rounds: [id: string, from: number, days: number][] = [
  ['fpRank', 1, 3],
  ['levelRank', 1, 1],
  ['arenaRiseRank', 2, 5],
  ['expRank', 4, 3],
  ['guildExpRank', 4, 3],
  ['bcCrossRank', 5, 2],
  ['killGasRank', 2, 2],
  ['stoneRank', 6, 2],
]
const REWARDED = 100
const MOST_AT_ONCE = 99
/**
 * Rounds end at this hour of their last day; both the length and the time for claiming are worked
 * out from it.
 */
const [LAST_HOUR, SETTLED] = [22, 1 / 6]

for (const [id, from, days] of rounds) {
  // Three days give 24 * 2 + 22 = 70 hours, and one day gives 22. The 26 hours for awards, 48 -
  // 22, then reach from 22 h to the end of the following day.
  const hours = 24 * (days - 1) + LAST_HOUR
  const fields = () => ({ num: REWARDED })
  happens({ id, days: [from], at: [0], hours, settle: SETTLED, awards: 48 - LAST_HOUR, fields })
  showGoals(id, isCrossId(id) ? (_, { i }) => ({ servers: meetingAreas(i.sId) }) : undefined)
}

/**
 * Shared by two routes that sell the same packs in the same way.
 */
const sells = (call: Call) => ({
  awards: buyPack(call, call.params.text('type'), call.params.int('gId')),
})

export const competitionRoutes = {
  'ac.l': perActivity('ac.l', (call) => {
    // Without `isPs` the prize for the own place is meant; any other number than 0 asks for the
    // `ps` one.
    const { params } = call
    return { awards: claim(call, params.text('type'), params.int('isPs', 0) ? 'ps' : 'own') }
  }),
  'ac.cl': perActivity('ac.cl', (call) => {
    const { params } = call
    return { awards: claim(call, params.text('type'), params.int('isSv', 0) ? 'sv' : 'own') }
  }),

  'ac.n': sells,
  'ac.bg': sells,

  /** What the members of a guild have done in a round, and whom they want as their best. */
  'ac.pk': perActivity('ac.pk', ({ world, player, params }) => {
    const id = params.text('type')
    // Looks for the id among all listed rounds without asking whether it runs, so a guild can
    // still be looked at after the end.
    const round = world.activities.list.find((each) => each.id === id)
    const guild = findGuild(world, params.int('guild'))
    // At least one member has to be of the player's own area, otherwise the guild is answered as
    // if it did not exist.
    const isNear = guild && matesOf(world, guild).some(({ i }) => i.sId === player.i.sId)
    if (!round || !competitionOf(id) || !guild || !isNear) throw new Refusal(Status.failed, '帮会不存在')
    const rows = matesOf(world, guild).map((mate) => {
      const score = competitionScore(world, mate, id, round.idx)
      return { ...playerRow(world, mate), score, voteNum: votesFor(guild, round, mate.i.uId) }
    })
    // Equal scores are ordered by `fp`, higher first. Ranks are given after sorting, so they count
    // from 1 without gaps, and equal scores still get different ranks.
    rows.sort((a, b) => b.score - a.score || b.fp! - a.fp!)
    return { l: rows.map((row, at) => ({ ...row, rank: at + 1 })) }
  }),

  'ac.vt': (call) => {
    const { world, player, params } = call
    // Unlike the list above, a vote goes through `runningRound`, so it depends on the round being
    // open to this player.
    vote(world, player, runningRound(world, player, params.text('type')), params.int('id'))
    return {}
  },

  'ac.ll': (call) => {
    const { params } = call
    // Limited to the kinds between these two, so other kinds cannot be claimed through this route.
    const kind = params.within('achieveType', RushTopTaskType.limitTask, RushTopTaskType.limitBuy)
    return { awards: claimGoal(call, params.text('type'), kind, params.int('id')) }
  },

  'ac.by': perActivity('ac.by', (call) => {
    const { params } = call
    const num = params.within('num', 1, MOST_AT_ONCE)
    return { awards: buyOffer(call, params.text('type'), params.int('id'), num) }
  }),

  'ac.ads': perActivity('ac.ads', (call) => {
    watchAdvert(call, call.params.text('type'))
    return {}
  }),

  /** Without a kind it is about what members have paid. */
  'ac.rk': perActivity('ac.rk', (call) => {
    const { params } = call
    // `kind` counts from 1: 2 is `limitTask` and 3 is `limitadvertising`. Values below 1 are
    // lifted to the first entry, and those above 3 fall back to `limitRecharge`.
    const kinds = [RushTopTaskType.limitRecharge, RushTopTaskType.limitTask, RushTopTaskType.limitadvertising]
    const kind = kinds[Math.max(0, params.int('kind', 1) - 1)] ?? RushTopTaskType.limitRecharge
    return { l: memberProgress(call, params.text('type'), kind) }
  }),

  'ac.cac': (call) => ({ awards: openChest(call, 'crossArena', call.params.int('num')) }),

  'ab.a': (call) => {
    buyDoubles(call, call.params.text('type'))
    return {}
  },
} satisfies Routes
