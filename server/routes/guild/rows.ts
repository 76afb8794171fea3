import { guildLevels } from '../../../game/shared/guild/levels'
import { playerRow } from '../../features/cards'
import { type Guild, leaderOf, matesOf } from '../../features/guilds'
import type { Player } from '../../world/player'
import type { World } from '../../world/world'

/** A player as lists of guilds show him, with what his head wears. */
export function headRow(world: World, player: Player) {
  const { pos, kill, arm, armSkin, token, equipMaster } = player.i
  return { ...playerRow(world, player), pos, kill, arm, armSkin, token, equipMaster }
}

/** Whoever is away says since when. */
export function memberRows(world: World, guild: Guild) {
  return matesOf(world, guild).map((mate) => {
    const row = headRow(world, mate)
    const { id, members, donations } = guild
    const place = { role: members[row.uId], guild: id, buildId: donations[row.uId] ?? 0 }
    return { ...row, ...place, online: row.online || mate.lastPlay }
  })
}

/** A guild as it shows itself to somebody who might join. */
export function guildCard(world: World, guild: Guild, { i: { uId } }: Player) {
  const { id, name, icon, open, limitLv, lv, declaration, applications } = guild
  const mates = matesOf(world, guild)
  return {
    id,
    name,
    icon,
    open,
    limitLv,
    lv,
    declaration,
    num: mates.length,
    maxNum: guildLevels[lv]!.member,
    president: leaderOf(world, guild)?.i.uNa ?? '',
    totalFp: mates.reduce((sum, { i }) => sum + i.fp, 0),
    apply: Number(applications.some((application) => application.uId === uId)),
  }
}
