import type { Routes } from '../route'
import { guildApplicationRoutes } from './applications'
import { guildHomeRoutes } from './home'
import { guildJoiningRoutes } from './joining'
import { guildRoleRoutes } from './roles'
import { guildSettingsRoutes } from './settings'

export const guildRoutes: Routes = {
  ...guildHomeRoutes,
  ...guildJoiningRoutes,
  ...guildApplicationRoutes,
  ...guildRoleRoutes,
  ...guildSettingsRoutes,
  'lg.fd': () => ({ fnum: 0, i: {} }),
  'lge.a': () => ({ l: [], gInfo: [], uInfo: [] }),
}
