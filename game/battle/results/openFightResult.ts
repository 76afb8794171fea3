import type { FightReply } from '../replay/fightReplayDelegate'

/** Tells how a recorded fight ended; `closed` once the player has seen it. */
export function openFightResult(_reply: FightReply, closed: () => void): void {
  closed()
}
