import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { FunKey } from '../../core/const/funKey'
import { TalkAction, talks } from '../../core/flow/talks'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { OpenModule } from '../../core/openers/openModule'
import {
  isGroupTaskFightNpc,
  isMainTaskFightNpc,
  talkGroupTaskNpc,
  talkMainTaskNpc,
} from '../../models/quests/plots'
import { MapTabView } from '../../world/maps/mapTabView'

/** Who serves players in the city. */
export const constable = 29
export const rankTeller = 30
export const arenaKeeper = 32
export const chiefEscort = 234

interface Service {
  type: TalkAction
  open(): unknown
  /** Offered once the player may use it. */
  fun?: FunKey
}

const services: Record<number, Service[]> = {
  [arenaKeeper]: [{ type: TalkAction.arena, open: () => OpenModule.openArena(), fun: FunKey.arena }],
  [rankTeller]: [
    { type: TalkAction.bxs_jhl, open: () => MapTabView.show() },
    { type: TalkAction.bxs_rank, open: () => OpenModule.openRank(null, 'svFp', 'svFp') },
  ],
  [chiefEscort]: [{ type: TalkAction.escort, open: () => OpenModule.openEscort(), fun: FunKey.escort }],
}

/** False when a quest has something to say first. */
export function npcTapCheck(npc: number): boolean {
  if (isGroupTaskFightNpc(npc) || isMainTaskFightNpc(npc)) return false
  return !talkGroupTaskNpc(npc) && !talkMainTaskNpc(npc)
}

const lineMs = 1200

/** Where this build has no dialogues, somebody says his line and then leads to the first thing that he offers. */
export function talkToNpc(npc: number, head: FightHeadBase | null | undefined): void {
  const row = getConfig('npc_json', npc)
  if (!row) return
  const offers = (services[npc] ?? []).filter(
    ({ fun }) => fun === undefined || FunUnlockManager.i.isOpen(fun),
  )
  if (talks.show)
    talks.show({
      info: { ...row },
      talk: row.talk,
      isShowProperty: true,
      greenBtns: offers.map(({ type }) => ({ type })),
      callBk: talks.onSelect,
      callBkArg: [row],
    })
  else head?.oneTalk(row.talk ?? '', 'right', lineMs, () => offers[0]?.open())
  put('btn_click', { name: 'talk_to_npc|32' })
}
