import { guildHome, guildOf } from '../../features/guilds'
import type { Routes } from '../route'
import { memberRows } from './rows'

/** Clients keep the members under either, as the screen needs them that has asked first. */
const lists = ['guild_member.getMembers', 'GuildMember.getList']

export const guildHomeRoutes = {
  'lg.e': ({ world, player, view }) => view.follow('guild_member.home', () => guildHome(world, player)),

  /** Nobody says under which key the list will lie. Whoever has it under one already goes on to hear its changes. */
  'lg.f': ({ world, player, view }) => {
    const read = () => {
      const guild = guildOf(world, player)
      return { l: guild ? memberRows(world, guild) : [] }
    }
    for (const key of lists) if (!view.isFollowed(key)) view.follow(key, read)
    return read()
  },
} satisfies Routes
