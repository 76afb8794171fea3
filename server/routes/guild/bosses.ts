/*
 * Serves the guild boss requests: a followed view of the bosses, the opening of one by an elder or
 * a higher place, and a member's challenge. Opening and challenge first go through the same check
 * of hour, health and turn, then hand guild, row and player to the fight code. A board ranks
 * members by the damage that the guild's boss entry holds for them.
 */
import { type GuildBossRow, guildBosses } from '../../../game/shared/guild/bosses'
import { ELDER } from '../../../game/shared/guild/roles'
import { bossHp, challenge, currentBoss, isBossHour, openBoss } from '../../fight/guildBosses'
import '../../fight/guildHours'
import { ranked } from '../../features/competitions'
import { type Guild, guildOf, matesOf } from '../../features/guilds'
import { badParam, Refusal, Status } from '../../refusal'
import { hasBoard } from '../ranks'
import type { Call, Routes } from '../route'
import { ownGuild } from './ownGuild'

/** Members by what they have taken from a boss today. */
hasBoard('guildBoss', ({ world, player, params }) => {
  const guild = guildOf(world, player)
  // An id without a boss entry gives an empty record, so members count as 0 instead of the board
  // failing.
  const hurt = guild?.bosses[params.int('cId')]?.hurt ?? {}
  return guild ? ranked(matesOf(world, guild), ({ i }) => hurt[i.uId] ?? 0) : []
})

export const guildBossRoutes = {
  'lg.fd': ({ world, player, view }) =>
    view.follow('GuildBoss.getInfo', () => {
      const guild = guildOf(world, player)
      return { fnum: player.guildBossFights, i: guild ? statesOf(guild) : {} }
    }),

  'lg.ff': (call) => {
    const guild = ownGuild(call, ELDER)
    openBoss(call, guild, bossIn(call, guild), call.player)
    return {}
  },

  'lg.fa': (call) => {
    const guild = ownGuild(call)
    return challenge(call, guild, bossIn(call, guild), call.player)
  },
} satisfies Routes

function statesOf(guild: Guild) {
  const { id: pg } = currentBoss(guild)
  return Object.fromEntries(
    Object.values(guildBosses).map((row) => {
      // hp is what this guild's boss has left, while mhp is worked out from the row. pg repeats
      // the id of the boss whose turn it is in each entry.
      const { isOpen, hp } = guild.bosses[row.id]!
      return [row.id, { isOpen, hp, mhp: bossHp(row), pg }]
    }),
  )
}

/** The one whose turn it is, at an hour when he fights. */
function bossIn({ params, clock }: Call, guild: Guild): GuildBossRow {
  const row = guildBosses[params.int('cId')]
  if (!row) throw badParam('cId')
  if (!isBossHour(clock.seconds)) throw new Refusal(Status.failed, '不在挑战时间内')
  // Stands before the check of turns, so that a beaten boss is reported as beaten and not as out
  // of turn.
  if (!guild.bosses[row.id]!.hp) throw new Refusal(Status.failed, '该首领已被击败')
  // Compared by identity, so currentBoss has to hand out the very row objects of guildBosses.
  if (currentBoss(guild) !== row) throw new Refusal(Status.failed, '请先击败前一位首领')
  return row
}
