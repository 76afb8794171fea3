/*
 * Finds the object on the panel that a guide should point at. A name for the main or group quest
 * leads to the quest of this scene, and the type of that quest decides which head is looked up;
 * names of strange tales carry the id themselves. Wherever the search ends empty the name comes
 * back, so a string as result means that nothing was found.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { isVisibleOnStage } from '../../core/view/layout'
import { TaskType } from '../../shared/world/taskType'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from '../panel/fightPanel'
import { isOfKind } from '../panel/lookup'
import { captive, isAbout, isRescue, type QuestHere, questHere } from './questHere'

type Head = FightHeadBase | null | undefined

type Scene = FightPanel & {
  /** Scenes of sects know their people by position. */
  getHeadByPosition?(position: number): Head
  /** Where somebody hides who does not show. */
  findHideout?(): DisplayObject | null | undefined
}

const asked: Record<string, 'main' | 'group'> = {
  guide_main_task_npc_c: 'main',
  guide_group_task_npc_c: 'group',
}

/** Where the pointer of a guide finds what a quest is about; a name that means nothing here comes back. */
export function findQuestTarget(panel: FightPanel, name: string): string | DisplayObject {
  if (!isVisibleOnStage(panel)) return name
  const kind = asked[name]
  // Stays undefined for names that are not asked for here, and null if the quest is not running or
  // is about another scene. Both go on to the check for tales.
  const quest = kind && questHere(kind, panel._delegate.cId)
  if (quest) return targetOf(panel, quest) ?? name
  // From 'guide_strange_tale_talk_c|12' comes the id '12'; its boss is tried before the thing to
  // pick up.
  const [tale, id] = name.split('|')
  if (tale !== 'guide_strange_tale_talk_c') return name
  return (
    panel.getFighter(`strange_tale_task_boss|${id}`) ??
    panel.getFighter(`strange_tale_task_pick|${id}`) ??
    name
  )
}

function targetOf(panel: Scene, { kind, row }: QuestHere): DisplayObject | null | undefined {
  switch (row.type) {
    case TaskType.FightNpc2:
    case TaskType.TalkToNpc1:
      return personOf(panel, row)
    case TaskType.Treat7:
      return personOf(panel, row) ?? panel.getFighter(`${kind}_treat`)
    case TaskType.RunTime5:
      // Quests of this type have a target only if their value names a world boss. For others null
      // leads back to the name.
      return String(row.value1).startsWith('killWorldBoss|') ? preyOf(panel, row) : null
    case TaskType.ClickToTalk6:
      return panel.getFighter(`${kind}_boss`)
    case TaskType.ClickToFight8: {
      // Takes only monsters with an owner, `belongId` above 0, that are among those the quest
      // names.
      const mine = panel._data.ms.find(({ belongId = 0, cId = 0 }) => belongId > 0 && isAbout(row, cId))
      return mine && panel.getFighter(mine.id)
    }
    case TaskType.PickItem4:
      return panel.getFighter(`${kind}_pick`)
    case TaskType.ClickToReduceHp10:
      // The id is fixed because `mainThing` makes this one for the main quest alone.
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

/** Who can be fought comes before whoever protects him, and before the fallen, who at least show when they are back. */
function preyOf(panel: Scene, { bossId = '' }: QuestHere['row']): DisplayObject | null | undefined {
  const wanted = String(bossId).split(',').map(Number)
  const monsters = panel.monsterList.filter((head) => isOfKind(head, 'monster'))
  // Keeps the order of the row: for '5021,5022' all heads of 5021 come before those of 5022.
  const heads = wanted.flatMap((cId) => monsters.filter((head) => head.cId === cId))
  // The current target counts as open even where `canSelect` would refuse it.
  const isOpen = ({ id, hp, visible }: FightHeadBase) =>
    hp > 0 && visible && (id === panel._myTarget || panel.canSelect(id))
  // When nobody is open, the hideout comes next, and then the first head even if it has fallen.
  return heads.find(isOpen) ?? panel.findHideout?.() ?? heads[0]
}

function personOf(panel: Scene, { npc, position }: QuestHere['row']): Head {
  // A person named by id takes precedence; the position helps only on panels that can look it up.
  if (npc) return panel.getFighterByCId(npc, 'npc')
  return position ? panel.getHeadByPosition?.(position) : null
}
