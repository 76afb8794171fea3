import { Refusal, Status } from '../../refusal'
import type { Routes } from '../route'
import { guildHomeRoutes } from './home'
import { guildRoleRoutes } from './roles'
import { guildSettingsRoutes } from './settings'

export const guildRoutes: Routes = {
  ...guildHomeRoutes,
  ...guildRoleRoutes,
  ...guildSettingsRoutes,
  /** Players cannot join yet, so they find none. */
  'lg.j': ({ params }) => {
    params.int('gId')
    throw new Refusal(Status.failed, '帮会不存在')
  },
  'lg.fd': () => ({ fnum: 0, i: {} }),
  'lge.a': () => ({ l: [], gInfo: [], uInfo: [] }),
}
