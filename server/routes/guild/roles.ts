/*
 * Handles leaving, disbanding, dismissal and changes of rank in a guild. Each route first gets the
 * guild from ownGuild, asking for the leader's role except where a member leaves by himself, and
 * then hands the change to the guild feature. Leaving, disbanding and dismissal are refused during
 * a guild battle, while changes of rank do not look at battles.
 */
import { battles } from '../../../game/shared/events/guildBattle'
import { LEADER, type Role } from '../../../game/shared/guild/roles'
import { HOUR } from '../../../game/shared/time'
import { appoint, type Guild, leaveGuild, matesOf, quitGuild, tellGuild } from '../../features/guilds'
import { Refusal, Status } from '../../refusal'
import { findRunning } from '../../world/activities'
import type { Call, Routes } from '../route'
import { mateIn, ownGuild } from './ownGuild'

/** Seconds until somebody who has left may join the next guild. */
const WAIT = HOUR

/** While guilds fight each other, everybody stays where he is. */
function refuseInBattle({ world }: Call): void {
  if (battles.some((id) => findRunning(world, id, true)))
    throw new Refusal(Status.failed, '武林大会期间不可进行此操作')
}

/** Whoever has another place now is told, but for the player who has seen to it. */
function give(call: Call, guild: Guild, role: Role): void {
  const mate = mateIn(call, guild)
  // Copied before appoint runs, because guild.members is read again afterwards and compared with
  // it. That way a third member whose role changes along with the appointment is found and told
  // too.
  const former = { ...guild.members }
  appoint(guild, mate.i.uId, role)
  for (const [uId, role] of Object.entries(guild.members))
    if (role !== former[uId] && Number(uId) !== call.player.i.uId)
      call.push(Number(uId), 'upush.uc', { role })
}

export const guildRoleRoutes = {
  'lg.m': (call) => {
    const { player, clock } = call
    const guild = ownGuild(call)
    if (guild.members[player.i.uId] === LEADER) throw new Refusal(Status.failed, '帮主不可退出帮会')
    refuseInBattle(call)
    quitGuild(call, player)
    // Set only once quitGuild has gone through, so a refused request starts no wait. The routes
    // lg.t and lg.p set no such time themselves.
    player.i.guildTime = clock.seconds + WAIT
    return {}
  },

  'lg.t': (call) => {
    const { world, player } = call
    const guild = ownGuild(call, LEADER)
    refuseInBattle(call)
    tellGuild(call, guild, 'upush.ud', { guildId: guild.id, guildName: guild.name }, player)
    for (const mate of matesOf(world, guild)) leaveGuild(world, mate)
    return {}
  },

  'lg.p': (call) => {
    const guild = ownGuild(call, LEADER)
    const mate = mateIn(call, guild)
    refuseInBattle(call)
    call.push(mate.i.uId, 'upush.ub', { guildId: guild.id, guildName: guild.name })
    quitGuild(call, mate)
    return {}
  },

  'lg.u': (call) => {
    const guild = ownGuild(call, LEADER)
    give(call, guild, call.params.within('role', 2, 3) as Role)
    return {}
  },

  'lg.s': (call) => {
    give(call, ownGuild(call, LEADER), LEADER)
    return {}
  },
} satisfies Routes
