import { whileInSession } from '../../core/session/onSessionEnd'
import type { FightType } from '../../shared/fight'
import { jumpTo } from '../../world/router/jumpTo'
import type { FightReply } from './fightReplayDelegate'
import { FightReplayPanel } from './fightReplayPanel'

/** Of what was asked for, the answer that holds a fight. */
type Fought<R> = Exclude<R, boolean | string | null | undefined> & FightReply

const isRecord = <R>(reply: R): reply is R & Fought<R> => !!(reply as Partial<FightReply> | null)?.fightResult

/**
 * A fight that the server decides, for which the player leaves the scene he stands in: he leaves, `ask` requests the fight,
 * its record is played, `end` shows what came of it, closes the record and leads him back.
 *
 * False where he had to stay, of which he has been told, or where no record came. Only in the second case has he left, and
 * `ask` itself leads him back then: it is not called before he is out.
 */
export async function fightAway<R>(
  ask: () => Promise<R>,
  type: FightType,
  end: (reply: Fought<R>, close: () => void) => void,
  panel: Pick<typeof FightReplayPanel, 'show'> = FightReplayPanel,
): Promise<boolean> {
  const exit = await whileInSession(jumpTo('leaveBattle', undefined, undefined, false))
  if (exit === 'refused') return false
  const reply = await whileInSession(ask())
  if (!isRecord(reply)) return false
  panel.show(type, reply, (close: () => void) => end(reply, close))
  return true
}
