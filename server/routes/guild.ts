import { Refusal, Status } from '../refusal'
import { playerRows } from '../world/cards'
import { guildHome, guildOf } from '../world/guilds'
import type { Routes } from './route'

/** Guilds cannot be founded yet, so none can be found. */
export const guildRoutes: Routes = {
  'lg.e': ({ world, player, view }) => view.follow('guild_member.home', () => guildHome(world, player)),
  'lg.j': ({ params }) => {
    params.int('gId')
    throw new Refusal(Status.failed, '帮会不存在')
  },
  'lg.fd': () => ({ fnum: 0, i: {} }),
  /** Whom a member can call. */
  'lg.f': ({ world, player, view }) =>
    view.follow('GuildMember.getList', () => ({
      l: playerRows(world, Object.keys(guildOf(world, player)?.members ?? {}).map(Number)),
    })),
  'lge.a': () => ({ l: [], gInfo: [], uInfo: [] }),
}
