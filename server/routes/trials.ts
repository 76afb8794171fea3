/*
 * Answers requests about daily bosses and guild bosses: how they are, buying a fight, claiming a
 * share of a kill and the ranking of a fight. The two lists pick their trials with wantedOf and
 * describe each with recordOf, which joins the state of the fight, the player's own cooling and
 * the last killer in the area. What belongs to the player or his guild is followed by the view, so
 * later changes reach an open window, while the bosses' records are taken once per request.
 */
import { dailyTrials, guildTrials, type Trial } from '../../game/shared/trials'
import { buyDailyFight, claimGuildKill, guildKills } from '../features/trials'
import { coolingOf } from '../fight/coolings'
import type { Place } from '../fight/place'
import { dailyPlace } from '../fight/trials/daily'
import { guildPlace } from '../fight/trials/guild'
import { memberRanks } from '../fight/trials/ranked'
import { areaOf } from '../world/areas'
import type { Call, Routes } from './route'

/** Clients ask for all of them, or for some by their numbers. */
export function wantedOf({ params }: Call, rows: Record<number, Trial>, name: string): Trial[] {
  // Unknown ids drop out silently, and an empty list means the same as none: all rows. If only
  // 61501 exists, asking for 61501 and 5 gives one trial.
  const ids = params.has(name) ? params.ints(name, 100) : []
  return ids.length ? ids.flatMap((id) => rows[id] ?? []) : Object.values(rows)
}

/** How a boss is, and when this player may come back to him. */
export function recordOf({ world, fights, player }: Call, place: Place, area: number, name = place.sceneId) {
  // The last killer is looked up by scene unless a caller gives another name. A boss nobody has
  // killed yet gives an empty text.
  return {
    ...fights.state(place),
    cd: coolingOf(player, place.sceneId),
    kill: areaOf(world, area).lastKillers[name] ?? '',
  }
}

export const trialRoutes = {
  'md.a': (call) => {
    const { player, view } = call
    const { sId } = player.i
    const l = wantedOf(call, dailyTrials, 'mId').map(
      ({ id }) => [id, recordOf(call, dailyPlace(id, sId), sId)] as const,
    )
    const { info } = view.follow('DailyBoss.getInfo', () => ({ info: player.dailyFights }))
    return { l: Object.fromEntries(l), info }
  },

  'md.b': ({ player, params }) => {
    // A cost of 1 pays with a token and 2 with ingots; other numbers do not pass.
    buyDailyFight(player, params.int('type'), params.within('cost', 1, 2) === 1)
    return {}
  },

  'lge.a': (call) => {
    const { world, player, view } = call
    const { sId } = player.i
    const l = wantedOf(call, guildTrials, 'mId').map(
      ({ id }) => [id, { ...recordOf(call, guildPlace(id, sId), sId), gId: 1 }] as const,
    )
    return {
      l: Object.fromEntries(l),
      gInfo: view.follow('GuildBoss.gInfo', () => ({ l: guildKills(world, player) })).l,
      uInfo: view.follow('GuildBoss.uInfo', () => ({ l: player.guildClaims })).l,
    }
  },

  'lge.b': ({ world, player, params }) => {
    claimGuildKill(world, player, { bossId: params.int('bossId'), time: params.int('time') })
    return {}
  },

  /** What each member of a guild has done to the boss. */
  'lge.c': ({ fights, player, params }) => {
    const scene = fights.find(guildPlace(params.int('cId'), player.i.sId).key)
    return { l: memberRanks(scene, params.int('guild')) }
  },
} satisfies Routes
