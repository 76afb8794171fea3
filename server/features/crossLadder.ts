/*
 * Sets up a ladder on which players meet only those of other servers, and ranks them by it as a
 * competition. A player's standing belongs to one round, told by its `idx`; ladder and activity
 * reach it through one function that renews it when the round has changed. The ranking reads the
 * held standing directly and has to compare the `idx` itself.
 */
import type { ArenaNews } from '../../game/shared/arena'
import { crossArenaChests } from '../../game/shared/growth/rows/eventRanks'
import { activityHas, findRunning } from '../world/activities'
import { areaHas, areaOf, isResident, meetingAreas } from '../world/areas'
import { eventRules } from '../world/events'
import { type Player, playerHas } from '../world/player'
import type { World } from '../world/world'
import { compete } from './competitions'
import { APART, FIRST_SCORE, type Ladder, newStanding, regrow, type Standing } from './ladder'

const ACTIVITY = 'crossArena'

declare module '../world/player' {
  interface Player {
    /** In the latest round that he has had to do with. */
    crossArena: Standing & { idx: number }
  }
}
declare module '../world/activities' {
  interface Parts {
    crossArena: { awardNode: number[] }
  }
  interface Seen {
    crossArena: Pick<Standing, 'num' | 'nextTime' | 'rank' | 'score'> & { phy: number; firstLog: ArenaNews[] }
  }
}
declare module '../world/areas' {
  interface AreaState {
    crossArenaNews: ArenaNews[]
  }
}

playerHas(({ now }) => ({ crossArena: { ...newStanding(now), idx: 0 } }), {
  passing: ({ crossArena }, now) => regrow(crossArena, now),
})
areaHas(() => ({ crossArenaNews: [] }))

/**
 * Finds the round by its id alone, whether or not it is running; `isOpen` asks for that.
 */
const roundOf = ({ activities }: World) => activities.list.find(({ id }) => id === ACTIVITY)

/** Everybody begins anew in each round. */
function standingOf(world: World, player: Player): Standing {
  const idx = roundOf(world)?.idx
  // With 3 held and round 4 in the list he gets a new standing; without a round the old one stays.
  // The object is replaced, so one fetched earlier must not be written to afterwards.
  if (idx !== undefined && player.crossArena.idx !== idx)
    player.crossArena = { ...newStanding(world.clock.seconds), idx }
  return player.crossArena
}

/** Those who live there have fought already. */
const firstScore = ({ i }: Player): number => FIRST_SCORE + (APART / 2) * i.lv + (i.uId % APART)

/** For some days the best of several servers meet each other. */
export const crossLadder: Ladder = {
  name: 'crossArena',
  isOpen: (world) => !!findRunning(world, ACTIVITY),
  standing: standingOf,
  // Half of `APART` for each level and a remainder below `APART` from the id: residents of one
  // level are spread out, and two levels more outweigh any remainder.
  firstScore: (_, player) => (isResident(player) ? firstScore(player) : FIRST_SCORE),
  areas: meetingAreas,
  mayMeet: (player, other) => player.i.sId !== other.i.sId,
  news: 'crossArenaNews',
  push: 'push.crossArena',
}

compete(ACTIVITY, {
  // Of players only those who have fought: else everybody would be rewarded.
  measure(player, idx) {
    // A standing of another round may still be held here, since only `standingOf` renews it.
    const { idx: held, log, score } = player.crossArena
    if (isResident(player)) return (held === idx && score) || firstScore(player)
    // Zero keeps him out of the ranking, which takes scores above zero only.
    return held === idx && log.length ? score : 0
  },
  ...eventRules('crossArena', crossArenaChests),
})

activityHas(ACTIVITY, {
  start: { awardNode: [] },
  deed: 'costPhy',
  field: 'phy',
  read(world, player) {
    const { num, nextTime, rank, score } = standingOf(world, player)
    const { sId } = player.i
    const firstLog = areaOf(world, sId).crossArenaNews.slice(-1)
    return { num, nextTime, rank, score: score || FIRST_SCORE, firstLog, servers: meetingAreas(sId) }
  },
})
