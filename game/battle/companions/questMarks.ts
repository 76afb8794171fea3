/*
 * Decides which quest mark a head carries. `markOf` covers talking and things to act upon;
 * `fightMarkOf` asks it first and looks for monsters to fight only if it finds nothing, so talking
 * wins where both apply. An empty text means no mark.
 */
import { getUserField } from '../../core/player/userField'
import { FightHeadType } from '../../shared/fight'
import { TaskType } from '../../shared/world/taskType'
import { MissionBossList } from '../../world/bosses/missionBossList'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import { captive, isAbout, type QuestHere } from './questHere'

/** What a mark over a head says: a quest wants to be heard, or fought for. */
export type QuestMark = 'task_info' | 'task_fight' | ''

/**
 * Fighters with these ids are made from the quests themselves, so the id alone is enough for a
 * mark.
 */
const marked: readonly unknown[] = [
  'main_pick',
  'group_pick',
  'main_treat',
  'main_reduceHp',
  'main_boss',
  'group_boss',
]

export function markOf(head: FightHeadBase, role: Fighter, quests: readonly QuestHere[]): QuestMark {
  const { id, type, group } = role
  if (marked.includes(id) || quests.some((quest) => hasToTalk(quest, head, role))) return 'task_info'
  // Patrols of the player's own group are marked only while the count of brothers is 0.
  const isBrother = type === FightHeadType.ROLE_PATROL_NPC && group === getUserField('group')
  return isBrother && !MissionBossList.i.curBrotherCount ? 'task_info' : ''
}

function hasToTalk({ row }: QuestHere, head: FightHeadBase, { type, cId = 0 }: Fighter): boolean {
  if (row.type !== TaskType.TalkToNpc1) return false
  if (type === FightHeadType.Monster_Npc) return isAbout(row, cId)
  if (type !== FightHeadType.CommonNpc) return false
  const { pos, position = pos } = head.getUserInfo ?? {}
  // The row must have a position before the two are compared; otherwise a row and a head that both
  // lack one would match as undefined.
  return cId === row.npc || (!!row.position && position === row.position)
}

const fights = [TaskType.RunTime5, TaskType.ClickToFight8]

/** The same for those among the fighters. */
export function fightMarkOf(head: FightHeadBase, role: Fighter, quests: readonly QuestHere[]): QuestMark {
  const mark = markOf(head, role, quests)
  if (mark) return mark
  const isWanted = quests.some(({ row }) => fights.includes(row.type) && isAbout(row, role.cId ?? 0))
  // The captive is marked without asking the quests, but being wanted for a fight comes first.
  return isWanted ? 'task_fight' : head.id === captive ? 'task_info' : ''
}
