/*
 * Builds the place where guilds fight over a boss and settles his fall. The place joins a table
 * row, a guild check and the shared cooling and ranking rules, so that the boss turns to the best
 * fighter of the leading guild. When he falls, the kill is first counted for each guild that
 * helped, and only then are the helpers' shares made, because their price reads that count.
 */
import { EntryRefusal, FightType } from '../../../game/shared/fight'
import { guildTrials, type Trial } from '../../../game/shared/trials'
import { type Guild, guildOf } from '../../features/guilds'
import { countGuildKill } from '../../features/trials'
import { Refusal } from '../../refusal'
import { areaOf } from '../../world/areas'
import { join } from '../chapters/common'
import { type BossKill, type Place, places, type Share } from '../place'
import { checkLevel, coolings, trialOf, trialPlace, trialShares } from './common'
import { ranked } from './ranked'

const RETURN = 600

places.guildFb = ({ player }, cId) => guildPlace(cId, player.i.sId)

/** A boss for whom the guilds of an area fight: he belongs to the one that hurts him most. */
export function guildPlace(cId: number, sId: number): Place {
  const row = trialOf(guildTrials, cId)
  const sceneId = `guildFb_${cId}`
  return {
    ...trialPlace(row),
    key: `${sId} ${sceneId}`,
    sceneId,
    sId,
    type: FightType.guildDaily,
    lives: ({ i }) => !!i.guildId,
    reborns: 0,
    revive: RETURN,
    inspire: 1,
    reminds: { type: 'guildFb' },
    admits(player) {
      if (!player.i.guildId) throw new Refusal(EntryRefusal.notYet, '你还没有帮会')
      checkLevel(player, row)
    },
    shares: (kill) => guildShares(kill, row),
    script: join(
      coolings,
      ranked('rankList', ({ guild = 0 }) => guild, true),
    ),
  }
}

/** Each guild that has helped counts the kill, once for all its members. */
function guildShares(kill: BossKill, row: Trial): Share[] {
  const { scene, owner, hurt } = kill
  const world = scene.world!
  const counted = new Map<Guild, boolean>()
  // Hardest hitters come first, so the first fighter met of a guild is its best. With A 500 and B
  // 300 of one guild and C 400 of another, A and C count and B is passed over. The owner's guild
  // is noted under the owner's name instead.
  for (const [fighter] of [...hurt].sort((a, b) => b[1] - a[1])) {
    const guild = guildOf(world, fighter.player!)
    if (!guild || counted.has(guild)) continue
    const isOwner = guild.id === owner?.guild
    const first = (isOwner ? owner : fighter)?.name ?? ''
    counted.set(guild, countGuildKill(world, guild, { bossId: row.bossId, time: scene.now, first, isOwner }))
  }
  if (owner) areaOf(world, scene.place.sId!).lastKillers[scene.place.sceneId] = owner.name ?? ''
  // The price is asked with the player alone, so his guild is looked up again; one that is not in
  // the map makes the answer false.
  return trialShares(kill, row, () => (player) => !!counted.get(guildOf(world, player)!))
}
