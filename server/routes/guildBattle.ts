import { isCrossId } from '../../game/shared/entrances'
import {
  type BattleId,
  battleMapIds,
  battles,
  DECIDED,
  WINNING_SCORE,
} from '../../game/shared/events/guildBattle'
import { guildPlaces, serverPlaces } from '../../game/shared/growth/rows/guildBattle'
import { coolingOf } from '../fight/coolings'
import '../fight/events/arena'
import { arenaHolders, isDecided } from '../features/guildBattle'
import { groupOf } from '../fight/trials/events'
import { activityHas } from '../world/activities'
import { meetingAreas } from '../world/areas'
import { happens } from '../world/calendar'
import type { Player } from '../world/player'
import { crossAddress, crossLists } from './missions'
import type { Routes } from './route'

/** From Monday on, and when several servers meet, at weekends. */
const days: Record<BattleId, number[]> = { guildBattle: [1, 2, 3, 4, 5], crossGuildBattle: [6, 7] }
const design: Record<BattleId, object> = {
  guildBattle: { detail: guildPlaces.guildBattle },
  crossGuildBattle: { personalRank: guildPlaces.crossGuildBattle, svRank: serverPlaces },
}
const tables: Record<BattleId, string> = {
  guildBattle: 'guild_battle',
  crossGuildBattle: 'cross_guild_battle',
}

declare module '../world/activities' {
  interface Seen extends Record<BattleId, { cds: Record<string, { cd: number }> }> {}
}

for (const id of battles) {
  happens({
    id,
    days: days[id],
    at: [10, 12, 14, 16, 18, 20],
    hours: 0.5,
    // Nobody may leave his guild meanwhile, so half of the day has to be free of it.
    awards: 0.5,
    design: () => ({ [tables[id]]: { guildScore: [{ guildScore: WINNING_SCORE }], ...design[id] } }),
  })
  activityHas(id, {
    read: (world, player, { idx }) => ({
      status: isDecided(world, player.i.sId, id, idx) ? DECIDED : 1,
      cds: coolingsIn(player, id, world.clock.seconds),
      ...(isCrossId(id) && { servers: meetingAreas(player.i.sId) }),
    }),
  })
}

/** When the player may come back to an arena where he has fallen. */
function coolingsIn(player: Player, id: BattleId, now: number): Record<string, { cd: number }> {
  const all = battleMapIds.map((map) => [map, { cd: coolingOf(player, `${id}_${map}`) }] as const)
  return Object.fromEntries(all.filter(([, { cd }]) => cd > now))
}

/** All servers are one here, which carries every map. */
crossLists.crossGuildBattle = (call) => ({
  l: battleMapIds.map((id) => ({ id, gId: groupOf(call.player.i.sId), ...crossAddress(call) })),
})

export const guildBattleRoutes = {
  /** Which guilds hold the arenas. Where several servers meet the client names their group. */
  'ac.at': (call) => ({
    l: arenaHolders(call, call.player.i.sId, call.params.has('gId') ? 'crossGuildBattle' : 'guildBattle'),
  }),
} satisfies Routes
