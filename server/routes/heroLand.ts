/*
 * Answers the client's requests about the island event: its bosses, the guild's kills and goals,
 * claims and rankings. State and rules lie in the island feature, and the handlers here read
 * parameters and shape the results into rows. Three of them register themselves in shared tables
 * when the module is loaded, so it has to be imported even where islandRoutes is not used.
 */
import { MemberTask } from '../../game/shared/goals'
import { islandTrials } from '../../game/shared/trials'
import {
  claimIslandShare,
  ISLAND,
  islandClaims,
  islandKills,
  islandScores,
  newsOfGoals,
  watchIslandAdvert,
} from '../features/island'
import { islandPlace } from '../fight/trials/island'
import { roleOf } from '../fight/view'
import { knownRound } from '../world/activities'
import { meetingRecords } from './eventTrials'
import { crossLists } from './missions'
import { answers } from './perActivity'
import type { Routes } from './route'
import { wantedOf } from './trials'

crossLists[ISLAND] = (call) => {
  const { world, player, view } = call
  // Called for its refusal alone: once the time for awards is over, no list is given.
  knownRound(world, player, ISLAND)
  const records = meetingRecords(call, ISLAND, wantedOf(call, islandTrials, 'id'), islandPlace)
  return {
    l: Object.fromEntries(records.map((record) => [record.id, record])),
    gInfo: view.follow('HeroLand.gInfo', () => ({ l: islandKills(world, player) })).l,
    uInfo: view.follow('HeroLand.uInfo', () => ({ l: islandClaims(world, player) })).l,
  }
}

answers('ac.ads', ISLAND, ({ world, player }) => {
  watchIslandAdvert(world, player)
  return {}
})

/** Without a kind it is about what members have paid. */
answers('ac.rk', ISLAND, ({ world, player, params }) => {
  const kind = params.int('kind', MemberTask.recharge)
  const scores = islandScores(world, player, kind)
  // The rank is the place in the list, so it relies on the order of islandScores, and equal scores
  // still get different ranks.
  return { l: scores.map(({ mate, score }, at) => ({ name: mate.i.uNa, score, rank: at + 1 })) }
})

export const islandRoutes = {
  'ac.au': ({ world, player, params }) => {
    // The time is needed beside the boss to tell one kill from another.
    claimIslandShare(world, player, { bossId: params.int('bossId'), time: params.int('time') })
    return {}
  },

  /** What the guild has reached since the player looked last, and who has helped. */
  'ac.gta': ({ world, player }) => ({
    l: newsOfGoals(world, player).map((news) => ({
      ...news,
      l: news.l.flatMap((uId) => {
        // A helper whom the world no longer knows is left out instead of leaving a gap: of two
        // numbers with one unknown, one row remains.
        const member = world.players.get(uId)
        return member ? [roleOf(member)] : []
      }),
    })),
  }),
} satisfies Routes
