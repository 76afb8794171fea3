import type { AnswerTo } from '../../../core/net/replies'
import { cachedRequest } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { isOver } from '../../../core/time/gameDay'
import type { RankReply, RankRow } from '../../../models/rankDataCache'

/** `_max_`: so many rows were asked for when there had been too few. */
type Held = AnswerTo<'r.a'> & { _max_?: number }

/** The ladder of the own server, with at least so many rows while there are. */
export async function getArenaRank(max: number, force = false): Promise<RankReply> {
  const mustAsk = ({ ext = 0, _max_: held = 0 }: Held) => force || isOver(ext) || held < max
  const reply: Held = await cachedRequest('r.a', 'ArenaRank.getList', mustAsk, { type: 'arenaScore', max })
  // Also of the very first answer, or the next look would ask again.
  reply._max_ ??= max
  return reply
}

/** The player as others see him in a ranking. */
export function ownRankRow({ rank = 0, score = 0 }: RankRow): RankRow {
  const { uId, uNa: name, sId, skin, cShow, group, pos, fashion } = getUserField()
  return { uId, name, sId, skin, cShow, group, pos, fashion, rank, score, isMe: true }
}
