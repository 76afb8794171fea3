/*
 * Serves the daily donation: a followed list of what can be given, and the giving itself. Giving
 * checks guild, row and today's record, takes a token or the price, has the guild credited, and
 * last hands the donor his reward. Who gave which row lies in the guild's donations by user id,
 * and both requests read it from there.
 */
import { donations } from '../../../game/shared/guild/donations'
import { parsePrizes } from '../../../game/shared/prizes'
import { PropId } from '../../../game/shared/propIds'
import { contribute } from '../../features/guildDeeds'
import { guildOf } from '../../features/guilds'
import { badParam, Refusal, Status } from '../../refusal'
import { areaOf } from '../../world/areas'
import { give, owned, take } from '../../world/holdings'
import type { Player } from '../../world/player'
import type { World } from '../../world/world'
import type { Routes } from '../route'
import { ownGuild } from './ownGuild'

export const guildDonationRoutes = {
  'lg.g': (call) => {
    const { world, player, view } = call
    ownGuild(call)
    return view.follow('guild_member.getBuildList', () => stateFor(world, player))
  },

  'lg.h': (call) => {
    const { world, player, params } = call
    const guild = ownGuild(call)
    const row = donations[params.int('id')]
    if (!row) throw badParam('id')
    if (hasGiven(world, player)) throw new Refusal(Status.failed, '今日已建设过帮会')
    const [token] = parsePrizes(row.cost)
    // The token goes first if he holds enough of it. Otherwise take refuses whoever cannot pay,
    // which ends the request before the guild is credited.
    if (token && owned(player, token.propId) >= token.num) take(player, token.propId, token.num)
    else take(player, row.propId, row.num)
    contribute(call, guild, player, row)
    return { awds: give(player, [{ propId: PropId.jinlanbi, num: row.contribution }]) }
  },
} satisfies Routes

/** Today, in whatever guild: one who changes guilds gives nothing twice. */
function hasGiven(world: World, { i }: Player): boolean {
  // A truthy entry counts as given, so no donation row may have the id 0.
  return Object.values(areaOf(world, i.sId).guilds).some((guild) => guild.donations[i.uId])
}

function stateFor(world: World, player: Player) {
  const given = guildOf(world, player)?.donations ?? {}
  const own = given[player.i.uId]
  // isTrans is 1 for a donation made today in another guild: if he gave row 2 here, own is 2, row
  // 2 gets num 1 and isTrans is 0.
  return {
    l: Object.values(donations).map(({ id }) => ({ id, num: Number(id === own) })),
    isTrans: Number(!own && hasGiven(world, player)),
    buildNum: Object.keys(given).length,
  }
}
