import { isVisibleOnStage } from '../../core/view/layout'
import { TaskType } from '../../shared/world/taskType'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from '../panel/fightPanel'
import { captive, isAbout, isRescue, type QuestHere, questHere } from './questHere'

type Head = FightHeadBase | null | undefined

/** Scenes of sects know their people by position. */
type SectScene = FightPanel & { getHeadByPosition?(position: number): Head }

const asked: Record<string, 'main' | 'group'> = {
  guide_main_task_npc_c: 'main',
  guide_group_task_npc_c: 'group',
}

/** Where the pointer of a guide finds what a quest is about; a name that means nothing here comes back. */
export function findQuestTarget(panel: FightPanel, name: string): string | FightHeadBase {
  if (!isVisibleOnStage(panel)) return name
  const kind = asked[name]
  const quest = kind && questHere(kind, panel._delegate.cId)
  if (quest) return targetOf(panel, quest) ?? name
  const [tale, id] = name.split('|')
  if (tale !== 'guide_strange_tale_talk_c') return name
  return (
    panel.getFighter(`strange_tale_task_boss|${id}`) ??
    panel.getFighter(`strange_tale_task_pick|${id}`) ??
    name
  )
}

function targetOf(panel: FightPanel, { kind, row }: QuestHere): Head {
  switch (row.type) {
    case TaskType.FightNpc2:
    case TaskType.TalkToNpc1:
      return personOf(panel, row)
    case TaskType.Treat7:
      return personOf(panel, row) ?? panel.getFighter(`${kind}_treat`)
    case TaskType.RunTime5: {
      const [deed, monster] = String(row.value1).split('|')
      return deed === 'killWorldBoss'
        ? panel.getFighterByCId(Number.parseInt(monster ?? '', 10), 'monster')
        : null
    }
    case TaskType.ClickToTalk6:
      return panel.getFighter(`${kind}_boss`)
    case TaskType.ClickToFight8: {
      const mine = panel._data.ms.find(({ belongId = 0, cId = 0 }) => belongId > 0 && isAbout(row, cId))
      return mine && panel.getFighter(mine.id)
    }
    case TaskType.PickItem4:
      return panel.getFighter(`${kind}_pick`)
    case TaskType.ClickToReduceHp10:
      return panel.getFighter('main_reduceHp')
    case TaskType.special12:
      return isRescue(row)
        ? panel.getFighter(captive)
        : row.value1 === 'choujiang'
          ? personOf(panel, row)
          : null
    default:
      return null
  }
}

function personOf(panel: SectScene, { npc, position }: QuestHere['row']): Head {
  if (npc) return panel.getFighterByCId(npc, 'npc')
  return position ? panel.getHeadByPosition?.(position) : null
}
