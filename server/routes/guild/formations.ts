/*
 * Lets the leader choose the guild's formation and raise formation levels from the guild's funds.
 * guild.tactics holds levels by formation id, guild.formation the one in use, and members carry a
 * copy of that id. News about the formation in use goes to the whole area.
 */
import { formationLevels, formationUnlocks } from '../../../game/shared/guild/formations'
import { FormationNews } from '../../../game/shared/guild/guild'
import { LEADER } from '../../../game/shared/guild/roles'
import { areaMates } from '../../features/chat'
import { type Guild, matesOf } from '../../features/guilds'
import { badParam, Refusal, Status } from '../../refusal'
import type { Call, Routes } from '../route'
import { ownGuild } from './ownGuild'

export const guildFormationRoutes = {
  'lg.mc': (call) => {
    const guild = ownGuild(call, LEADER)
    const id = formationIn(call)
    const lv = guild.tactics[id]
    if (!lv) throw new Refusal(Status.failed, '请先激活此阵法')
    const rows = formationLevels[id]!
    if (lv >= rows.length) throw new Refusal(Status.failed, '阵法已满级')
    // Row lv - 1 holds the price of leaving level lv: at level 1, rows[0] is paid and level 2
    // follows.
    const { wealth } = rows[lv - 1]!
    if (guild.wealth < wealth) throw new Refusal(Status.failed, '帮会通宝不足')
    // Nothing is awaited between the check and this line, so two requests cannot spend the same
    // funds.
    guild.wealth -= wealth
    guild.tactics[id] = lv + 1
    // Raising a formation that is not in use changes nothing others can see, so it stays silent.
    if (guild.formation === id) tell(call, guild, { type: FormationNews.level, to: lv + 1 })
    return {}
  },

  /** Members stand in it from now on. The first time brings its first level. */
  'lg.md': (call) => {
    const guild = ownGuild(call, LEADER)
    const id = formationIn(call)
    const { contractLv } = formationUnlocks[id]!
    if (guild.lv < contractLv) throw new Refusal(Status.failed, '帮会{lv}级可激活', { lv: contractLv })
    // A formation chosen again keeps its level: 3 stays 3, and a missing entry becomes 1.
    guild.tactics[id] ??= 1
    guild.formation = id
    for (const { i } of matesOf(call.world, guild)) i.tactics = id
    tell(call, guild, { type: FormationNews.which, to: id, lv: guild.tactics[id] })
    return {}
  },
} satisfies Routes

function formationIn({ params }: Call): number {
  const id = params.int('cId')
  if (!formationLevels[id]) throw badParam('cId')
  return id
}

/** To everybody of the area, since all see formations on heads. */
function tell({ world, player, push }: Call, { id }: Guild, news: object): void {
  // id is the guild's, and news is spread after it, so the formation has to travel as "to" and not
  // as "id".
  for (const uId of areaMates(world, player.i.sId)) push(uId, 'upush.utc', { id, ...news })
}
