/*
 * Builds the place of an island boss on top of the shared meeting place, adding the need for a
 * guild, a ranking by guild and its own settling of the kill. Entering checks the guild first,
 * then the running round, the map and the level. A kill is counted for the owner's guild before
 * the shares are made.
 */
import { EntryRefusal, FightType } from '../../../game/shared/fight'
import { islandTrials } from '../../../game/shared/trials'
import { guildOf } from '../../features/guilds'
import { countIslandKill, ISLAND } from '../../features/island'
import { Refusal } from '../../refusal'
import type { Call } from '../../routes/route'
import type { Player } from '../../world/player'
import { join } from '../chapters/common'
import { type Place, places } from '../place'
import { coolings, trialOf, trialShares } from './common'
import { meetingPlace, nameWinner } from './events'
import { ranked } from './ranked'

places[`cross ${ISLAND}`] = (call, cId) => islandPlace(call, cId)

/** A boss of the island: guilds of several servers fight for him, and he belongs to the one that hurts him most. */
export function islandPlace({ world, player }: Pick<Call, 'world' | 'player'>, cId: number): Place {
  const row = trialOf(islandTrials, cId)
  const place = meetingPlace(world, player, ISLAND, row)
  return {
    ...place,
    type: FightType.heroLand,
    lives: ({ i }) => !!i.guildId,
    admits(player: Player) {
      if (!player.i.guildId) throw new Refusal(EntryRefusal.notYet, '你还没有帮会')
      place.admits(player)
    },
    shares(kill) {
      const { owner } = kill
      const guild = owner?.player && guildOf(world, owner.player)
      // Without an owner who has a guild nothing is counted and the former winner stays on the
      // list, but the helpers still get their shares.
      if (guild) {
        countIslandKill(world, guild, row.bossId, owner.name ?? '')
        nameWinner(world, place, guild.name)
      }
      // No helper has a price to pay here, and the outcome of the count above does not reach the
      // shares.
      return trialShares(kill, row, () => undefined)
    },
    script: join(
      coolings,
      ranked('rankList', ({ guild = 0 }) => guild, true),
    ),
  }
}
