/*
 * Decides the guild badges behind one set of gates, which also asks for a guildId. Two are made by
 * RedDotBase from a name alone. The formation row judges cached guild data against a level table,
 * while the donation row asks the server at each test and hands a good reply to keepBlock.
 */
import { getConfig } from '../../../../framework/data/tables'
import { isReply, keepBlock, sendIfConnected } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { dayEnd } from '../../../core/time/gameDay'
import { guildHome, isHomeKnown } from '../../../models/guild/guildHome'
import { FunKey } from '../../../shared/funKey'
import { LEADER } from '../../../shared/guild/roles'
import { fetchBlock } from '../fetchBlock'
import { RedDotBase, type RedRow } from '../redRow'

/** What a guild has for its members. */

const gates = { feature: 'newjinlan', fun: FunKey.guild, needs: 'guildId' } as const

export const GuildManageRed = RedDotBase('guild.manage', gates)
export const GuildBoxRed = RedDotBase('guild.box', gates)

/** The leader can raise the formation that is in use. */
export const JinLanZhenFaRed: RedRow = {
  ...gates,
  hears: ['user_guild_change', 'user_tactics_change', 'guild_member.home', 'socket_connected'],
  test: () => {
    // Without the guild's data there is nothing to judge, so it is requested without waiting. The
    // block's name is among the events heard, so its arrival can bring the test back.
    if (!isHomeKnown()) {
      void fetchBlock('lg.e', 'guild_member.home')
      return false
    }
    const { role, tactics, wealth = 0 } = guildHome()
    const formation = getUserField('tactics')
    const levels = getConfig('faction_zf_lv_json', formation) ?? []
    // Levels count from 1 and the list from 0: level 3 reads index 2, while level 0 or a missing
    // entry is held at index 0.
    const now = levels[Math.max(0, (tactics?.[formation] ?? 0) - 1)]
    // With lv one above its index, levels[now.lv] is the entry that follows, so a formation at its
    // top finds none and stays dark. The price is that of the current entry.
    return role === LEADER && !!now && !!levels[now.lv] && wealth >= now.wealth
  },
}

/** Nothing was donated today. Only the server knows, so it is asked every time. */
export const GuildBuildRed: RedRow = {
  ...gates,
  hears: ['guild_build_red_read', 'user_guild_change', 'socket_connected'],
  test: async (red) => {
    // Hidden before the wait, so that an earlier answer is not shown while the server is asked.
    // The look after the day's end is also planned first, so it does not depend on a reply.
    red.hide()
    red.at(dayEnd() + 1)
    const reply = await sendIfConnected('lg.g')
    if (!isReply(reply)) return false
    keepBlock('guild_member.getBuildList', reply, 'lg.g')
    return reply.isTrans !== 1 && !reply.l.some(({ num }) => num === 1)
  },
}
