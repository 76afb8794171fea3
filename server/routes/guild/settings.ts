/*
 * Reads the settings of a guild from a request, checks them and writes them to the guild.
 * Everything is first gathered in a separate object and assigned in one step at the end, so a
 * refusal on the way leaves the guild as it was. Elders may change most settings, but contact
 * details and the name are the leader's.
 */
import { ELDER, LEADER } from '../../../game/shared/guild/roles'
import { GUILD_FLAGS, guildTexts, notInGuildNames, RENAMING_COST } from '../../../game/shared/guild/settings'
import { MAX_LEVEL } from '../../../game/shared/levels'
import { PropId } from '../../../game/shared/propIds'
import { type Guild, guildNamed } from '../../features/guilds'
import { asGiven } from '../../ownWords'
import type { Params } from '../../params'
import { Refusal, Status } from '../../refusal'
import { take } from '../../world/holdings'
import { opens } from '../../world/modules'
import type { Call, Routes } from '../route'
import { ownGuild } from './ownGuild'

opens('guildInfoEdit')

export const guildSettingsRoutes = {
  /** What is not named stays as it is. */
  'lg.n': (call) => {
    const { player, params } = call
    const guild = ownGuild(call, ELDER)
    const settings = settingsIn(call)
    // The dialog sends it whoever has opened it.
    if (guild.members[player.i.uId] !== LEADER) delete settings.contactInfo
    // Clients may send the present name along with other changes; then no leader is needed and
    // nothing is paid.
    if (params.has('name') && nameIn(params) !== guild.name) {
      ownGuild(call, LEADER)
      // Checked before the payment below, so that a malformed or taken name costs nothing.
      settings.name = freeName(call)
      take(player, PropId.gc, RENAMING_COST)
    }
    Object.assign(guild, settings)
    return {}
  },
} satisfies Routes

const nameIn = (params: Params): string => asGiven(params.words('name', guildTexts.name))

/** A name that no other guild of the area has. */
export function freeName({ world, player, params }: Call): string {
  const name = nameIn(params)
  if (!name || notInGuildNames.test(name)) throw new Refusal(Status.badName, '名字格式不正确')
  // The search is given no guild to leave out, which is why lg.n comes here only with a name that
  // differs from the present one.
  if (guildNamed(world, player.i.sId, name)) throw new Refusal(Status.nameTaken, '该名字已被使用')
  return name
}

export function settingsIn({ params }: Call): Partial<Guild> {
  const settings: Partial<Guild> = {}
  for (const field of ['declaration', 'contactInfo', 'notice'] as const)
    if (params.has(field)) settings[field] = params.words(field, guildTexts[field])
  if (params.has('icon')) settings.icon = params.within('icon', 1, GUILD_FLAGS)
  // Just two values are ever stored: 1 stays 1, and any other number, such as 0 or 2, becomes 3.
  if (params.has('open')) settings.open = params.int('open') === 1 ? 1 : 3
  if (params.has('limitLv')) settings.limitLv = params.within('limitLv', 0, MAX_LEVEL)
  return settings
}
