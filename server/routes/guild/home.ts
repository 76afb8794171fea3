import { playerRow } from '../../world/cards'
import type { Fields } from '../../world/delta'
import { guildHome, guildOf, matesOf } from '../../world/guilds'
import type { Call, Routes } from '../route'

/** Clients keep the members under either, as the screen needs them that has asked first. */
const lists = ['guild_member.getMembers', 'GuildMember.getList']

export const guildHomeRoutes: Routes = {
  'lg.e': ({ world, player, view }) => view.follow('guild_member.home', () => guildHome(world, player)),

  /** Nobody says under which key the list will lie. Whoever has it under one already goes on to hear its changes. */
  'lg.f': (call) => {
    const read = () => membersOf(call)
    for (const key of lists) if (!call.view.isFollowed(key)) call.view.follow(key, read)
    return read()
  },
}

/** The player's mates and himself, each with what heads show of him. */
function membersOf({ world, player }: Call): { l: Fields[] } {
  const guild = guildOf(world, player)
  if (!guild) return { l: [] }
  const l = matesOf(world, guild).map((mate) => {
    const { uId, pos, kill, arm, armSkin, token, equipMaster } = mate.i
    const row = playerRow(world, mate)
    const online = row.online || mate.lastPlay
    const looks = { pos, kill, arm, armSkin, token, equipMaster }
    return { ...row, ...looks, online, role: guild.members[uId], guild: guild.id }
  })
  return { l }
}
