/*
 * Merges the guild route tables into one, keyed by request name. With the same key in two tables
 * the later spread would win silently, so names must differ. The rights test walks these keys and
 * needs an entry for each.
 */
import type { Routes } from '../route'
import { guildApplicationRoutes } from './applications'
import { guildBossRoutes } from './bosses'
import { guildDonationRoutes } from './donations'
import { guildFormationRoutes } from './formations'
import { guildHomeRoutes } from './home'
import { guildJoiningRoutes } from './joining'
import { guildRoleRoutes } from './roles'
import { guildRoomRoutes } from './rooms'
import { guildSettingsRoutes } from './settings'

export const guildRoutes = {
  ...guildHomeRoutes,
  ...guildJoiningRoutes,
  ...guildApplicationRoutes,
  ...guildDonationRoutes,
  ...guildBossRoutes,
  ...guildFormationRoutes,
  ...guildRoleRoutes,
  ...guildRoomRoutes,
  ...guildSettingsRoutes,
} satisfies Routes
