import { getConfig } from '../../../framework/data/tables'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { isSameMission } from '../../core/scenes/missions'
import { getGroupNpc } from '../../core/scenes/sects'
import { FunKey } from '../../shared/funKey'
import type { NpcRow } from '../../shared/world/rows'
import { TaskType } from '../../shared/world/taskType'
import type { QuestKind } from './claimQuest'
import { GroupTaskModel } from './groupTaskModel'
import { MainTaskModel } from './mainTaskModel'
import { reportQuest } from './reportQuest'

const gates = { main: FunKey.task, group: FunKey.groupTask }

export function getQuest(kind: QuestKind): MainTaskModel | GroupTaskModel | undefined {
  return kind === 'main' ? MainTaskModel.i : GroupTaskModel.getCurrent()
}

/** Says what the quest has to say, and tells the game server how the player answered. */
export function playTaskPlot(kind: QuestKind): void {
  getQuest(kind)?.playPlot()
}

// A quest comes before what people have to say themselves. They are named by their row, or by sect and position.

export const talkMainTaskNpc = (npc: number, position?: number, click = false): boolean =>
  talkTo('main', npc, position, click)

export const talkGroupTaskNpc = (npc: number, position?: number, click = false): boolean =>
  talkTo('group', npc, position, click)

export const isMainTaskFightNpc = (npc: number, position?: number): boolean => fights('main', npc, position)

export const isGroupTaskFightNpc = (npc: number, position?: number): boolean => fights('group', npc, position)

function talkTo(kind: QuestKind, id: number, position: number | undefined, click: boolean): boolean {
  const [quest, npc] = [findOpen(kind), findNpc(id, position)]
  const row = quest?.c
  if (!quest || !row || !npc) return false
  if (row.type !== (click ? TaskType.ClickToTalk6 : TaskType.TalkToNpc1)) return false
  const holdsPosition =
    !!row.position && row.position === npc.position && isSameMission(npc.missionId, row.missionId)
  if (row.npc !== npc.id && !holdsPosition) return false
  quest.talkTo(npc)
  return true
}

/** Such quests are gone; whoever still has one at least hears nothing else from their opponent. */
function fights(kind: QuestKind, id: number, position?: number): boolean {
  const [row, npc] = [findOpen(kind)?.c, findNpc(id, position)]
  if (row?.type !== TaskType.FightNpc2 || !npc || row.npc !== npc.id) return false
  console.error('fightTaskBoss 已废弃')
  return true
}

function findOpen(kind: QuestKind) {
  const quest = FunUnlockManager.i.isOpen(gates[kind]) ? getQuest(kind) : undefined
  return quest?.isRunning && quest.progress !== quest.maxNum ? quest : undefined
}

function findNpc(id: number, position?: number): NpcRow | null {
  return position === undefined ? getConfig('npc_json', id) : getGroupNpc(id, position)
}

/** Some quests ask the player to have a look at a part of the game. */
export function completeModOpenTask(key: FunKey): void {
  const quest = MainTaskModel.i
  const isAsked = quest.c?.type === TaskType.PickItem4 && quest.c.value1 === `mod_open|${key}`
  if (isAsked && !quest.isDone) void reportQuest('main', quest.id)
}
