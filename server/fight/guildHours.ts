import { GUILD_BOSS_FIGHTS } from '../../game/shared/guild/bosses'
import { donations } from '../../game/shared/guild/donations'
import { isManaging } from '../../game/shared/guild/roles'
import { HOUR } from '../../game/shared/time'
import { contribute } from '../features/guildDeeds'
import { type Guild, leaderOf, matesOf } from '../features/guilds'
import type { Game } from '../routes/route'
import { Agenda } from '../world/agenda'
import { isResident } from '../world/areas'
import { type Player, passTime } from '../world/player'
import { challenge, currentBoss, isBossHour, openBoss } from './guildBosses'

/** What residents do for their guilds by day. */

declare module '../world/agenda' {
  interface Due {
    guildHour: object
  }
}

/** Each hour one in so many of them does something. */
const isUp = () => Math.random() < 1 / 3

Agenda.every(HOUR, 'guildHour', (game) => {
  const { world, clock } = game
  if (!world.isTalkative || !isBossHour(clock.seconds)) return
  for (const { guilds } of world.areaStates.values())
    for (const guild of Object.values(guilds)) {
      const mates = matesOf(world, guild)
      const residents = mates.filter(isResident)
      // They ask for nothing, which would begin their day as it does for players.
      for (const resident of residents) passTime(resident, clock.seconds)
      if (residents.length) spendHour(game, guild, residents, residents.length < mates.length)
    }
})

/** Nobody sees the bosses of guilds without players. */
function spendHour(game: Game, guild: Guild, residents: Player[], isSeen: boolean): void {
  for (const resident of residents)
    if (!guild.donations[resident.i.uId] && isUp()) contribute(game, guild, resident, donations[1]!)
  if (!isSeen) return
  const row = currentBoss(guild)
  const state = guild.bosses[row.id]!
  if (!state.isOpen) {
    // What a player's guild has is for him to spend.
    const leader = leaderOf(game.world, guild)
    const manager = residents.find(({ i }) => isManaging(guild.members[i.uId]!))
    if (!manager || !leader || !isResident(leader)) return
    if (guild.lv < row.lv || guild.wealth < row.cost) return
    openBoss(game, guild, row, manager)
  }
  for (const resident of residents)
    if (state.hp && resident.guildBossFights < GUILD_BOSS_FIGHTS && isUp())
      challenge(game, guild, row, resident)
}
