import { UI } from '../../../framework/ui/ui'
import { inSession } from '../../core/session/onSessionEnd'
import type { FightOver } from '../fighter'
import type { FightReply } from '../replay/fightReplayDelegate'
import { FightResultEmptyPanel, FightResultPanel } from './fightResultPanel'

/** Tells how a recorded fight ended; `closed` once the player has seen it. */
export function openFightResult(reply: FightReply & Partial<FightOver>, closed: () => void): void {
  const isEmpty = reply.fightResult.isWin && !reply.awds?.length
  const box = isEmpty ? UI.openBox(new FightResultEmptyPanel()) : UI.openBox(new FightResultPanel(), reply)
  box.exit(inSession(closed))
}
