/*
 * Answers a tap on somebody in the city. One function lets quests take the tap and reports whether
 * an ordinary talk may follow; the other opens that talk, with an idle line and a button for each
 * service now open to the player. Both know people by their id alone, and the table in between
 * ties ids to services.
 */
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { TalkAction } from '../../core/flow/talks'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import {
  isGroupTaskFightNpc,
  isMainTaskFightNpc,
  talkGroupTaskNpc,
  talkMainTaskNpc,
} from '../../models/quests/plots'
import { FunKey } from '../../shared/funKey'
import { randomNpcTalk } from '../../ui/talk/idleLine'
import { onSelect } from '../../world/talk/onSelect'
import { talkToNpc } from '../../world/talk/talkToNpc'

/** Who serves players in the city. */
export const constable = 29
export const rankTeller = 30
const arenaKeeper = 32
export const chiefEscort = 234

interface Service {
  type: TalkAction
  /** Offered once the player may use it. */
  fun?: FunKey
}

/**
 * Who has no entry here can still be talked to, just without buttons. An entry without `fun` is
 * offered regardless of what is unlocked.
 */
const services: Record<number, Service[]> = {
  [arenaKeeper]: [{ type: TalkAction.arena, fun: FunKey.arena }],
  [rankTeller]: [{ type: TalkAction.bxs_jhl }, { type: TalkAction.bxs_rank }],
  [chiefEscort]: [{ type: TalkAction.escort, fun: FunKey.escort }],
}

/** False when a quest has something to say first. */
export function npcTapCheck(npc: number): boolean {
  if (isGroupTaskFightNpc(npc) || isMainTaskFightNpc(npc)) return false
  // Asking may already start the quest's talk, so the order counts: when the group task answers
  // true, the main task is not asked.
  return !talkGroupTaskNpc(npc) && !talkMainTaskNpc(npc)
}

export function talkToInhabitant(npc: number): void {
  const row = getConfig('npc_json', npc)
  if (!row) return
  // For 32 the button stays only if `FunKey.arena` is open, for 30 both stay, and for 29 the list
  // is empty.
  const offers = (services[npc] ?? []).filter(
    ({ fun }) => fun === undefined || FunUnlockManager.i.isOpen(fun),
  )
  talkToNpc({
    info: row,
    talk: randomNpcTalk(npc),
    isShowProperty: true,
    greenBtns: offers.map(({ type }) => ({ type })),
    callBk: onSelect,
    callBkArg: [row],
  })
  put('btn_click', { name: 'talk_to_npc|32' })
}
