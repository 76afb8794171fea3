import { Refusal, Status } from '../refusal'
import { guildHome } from '../world/guilds'
import type { Routes } from './route'

/** Guilds cannot be founded yet, so none can be found. */
export const guildRoutes: Routes = {
  'lg.e': ({ world, player, view }) => view.follow('guild_member.home', () => guildHome(world, player)),
  'lg.j': ({ params }) => {
    params.int('gId')
    throw new Refusal(Status.failed, '帮会不存在')
  },
  'lg.fd': () => ({ fnum: 0, i: {} }),
  'lge.a': () => ({ l: [], gInfo: [], uInfo: [] }),
}
