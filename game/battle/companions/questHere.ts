import { isSameMission } from '../../core/scenes/missions'
import type { QuestKind } from '../../models/quests/claimQuest'
import type { GroupTaskModel } from '../../models/quests/groupTaskModel'
import type { MainTaskModel } from '../../models/quests/mainTaskModel'
import { getQuest } from '../../models/quests/plots'
import type { QuestRow } from '../../shared/world/rows'
import { TaskType } from '../../shared/world/taskType'

/** A quest that the player is at, in the scene that it is about. */
export interface QuestHere {
  kind: QuestKind
  row: QuestRow
  model: MainTaskModel | GroupTaskModel
  isOpen: boolean
}

export const questKinds = ['main', 'group'] as const

export function questHere(kind: QuestKind, mission: number): QuestHere | null {
  const model = getQuest(kind)
  const row = model?.c
  if (!model?.isRunning || !row || !isSameMission(mission, row.missionId)) return null
  return { kind, row, model, isOpen: !model.isDone }
}

export const openQuestsHere = (mission: number): QuestHere[] =>
  questKinds.map((kind) => questHere(kind, mission)).filter((quest) => !!quest?.isOpen) as QuestHere[]

/** Some quests are about several kinds of monsters. */
export const isAbout = ({ bossId = '' }: QuestRow, cId: number): boolean =>
  String(bossId).split(',').map(Number).includes(cId)

export const firstBoss = ({ bossId = 0 }: QuestRow): number => Number.parseInt(String(bossId), 10) || 0

/** Somebody to be rescued; the row names him by this. */
export const captive = 'saveXuezhu'
export const isRescue = ({ type, value1 }: QuestRow): boolean =>
  type === TaskType.special12 && value1 === captive
