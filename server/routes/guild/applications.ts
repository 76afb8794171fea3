/*
 * Lets those who run a guild see and answer the applications to it. The list, the badge and the
 * answers all draw on guild.applications, and both routes first ask ownGuild for the rank of an
 * elder. Applicants may have gone elsewhere in the meantime, so every answer looks at the player
 * and the waiting list again before it acts.
 */
import { ELDER, isManaging } from '../../../game/shared/guild/roles'
import { accept, refuse } from '../../features/guildDeeds'
import { type Guild, guildOf, isFull } from '../../features/guilds'
import { Refusal, Status } from '../../refusal'
import { hasBadges } from '../../world/badges'
import type { Player } from '../../world/player'
import type { World } from '../../world/world'
import type { Routes } from '../route'
import { ownGuild } from './ownGuild'
import { headRow } from './rows'

hasBadges((world, player) => ({ guild: { manage: applicationsFor(world, player).length } }))

export const guildApplicationRoutes = {
  'lg.r': (call) => {
    const { world, player, view } = call
    ownGuild(call, ELDER)
    return view.follow('guild_member.applyList', () => ({ l: applicationRows(world, player) }))
  },

  /** 1 accepts and 2 refuses one, 3 and 4 all of them. */
  'lg.o': (call) => {
    const { world, params } = call
    const guild = ownGuild(call, ELDER)
    const action = params.within('ac', 1, 4)
    const isForAll = action > 2
    // The ids are copied first, so the loop does not depend on a list that accepting and refusing
    // may change.
    const waiting = guild.applications.map(({ uId }) => uId)
    const meant = isForAll ? waiting : [params.int('tId')]
    // Accepting a single one into a full guild is an error. Accepting all is not: with room for
    // two and four waiting, the loop takes two and passes over the others.
    if (action === 1 && isFull(guild)) throw new Refusal(Status.failed, '帮会人数已满')
    let alreadyGuild = 0
    for (const uId of meant) {
      const other = world.players.get(uId)
      // Somebody else was quicker: another manager, or another guild.
      if (!other || !waiting.includes(uId)) {
        // Counts those who have meanwhile joined another guild; somebody who is already in this
        // one does not count.
        if (other?.i.guildId && other.i.guildId !== guild.id) alreadyGuild++
      } else if (action % 2 === 0) refuse(call, guild, uId)
      else if (!isFull(guild)) accept(call, guild, other)
    }
    return { alreadyGuild }
  },
} satisfies Routes

/** They wait for those who run the guild. */
function applicationsFor(world: World, player: Player): Guild['applications'] {
  const guild = guildOf(world, player)
  return guild && isManaging(guild.members[player.i.uId]!) ? guild.applications : []
}

function applicationRows(world: World, player: Player) {
  // Whoever is no longer among the players is left out of the rows.
  return applicationsFor(world, player).flatMap(({ uId, time }) => {
    const other = world.players.get(uId)
    return other ? [{ ...headRow(world, other), uName: other.i.uNa, time }] : []
  })
}
