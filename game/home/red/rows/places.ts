import { getConfig } from '../../../../framework/data/tables'
import { getUserField } from '../../../core/player/userField'
import { isMissionOnMap, isSameMission } from '../../../core/scenes/missions'
import { isRed } from '../../../core/scenes/redTips'
import { getGroupMapId, NpcPosition } from '../../../core/scenes/sects'
import { GroupTaskModel } from '../../../models/quests/groupTaskModel'
import { MainTaskModel } from '../../../models/quests/mainTaskModel'
import type { QuestRow } from '../../../shared/world/rows'
import { TaskType } from '../../../shared/world/taskType'
import type { RedRow } from '../redRow'

/** Marks on places and people: the quest that leads there first, then whatever else waits. */

const { FightNpc2, ClickToFight8, ClickToTalk6 } = TaskType

const hears = ['main_task_change', 'group_task_change', 'user_group_change', 'module_unlock'] as const

/** The kind of mark that the nearest quest puts there, if one does. */
function questMark(isThere: (row: QuestRow) => boolean, fights: TaskType[]): string | undefined {
  const quests = [MainTaskModel.getCurrent(), GroupTaskModel.getCurrent()]
  const quest = quests.find((each) => each?.isRunning && !each.isDone && isThere(each.c!))
  return quest && (fights.includes(quest.c!.type) ? 'task_fight' : 'task_info')
}

/** Regions that others than quests lead to. */
const badgesOfMaps: Record<number, string> = { 4: '验兵', 2001: '帮派', 2003: '襄阳城' }

export function MapRed(map: number): RedRow {
  const badge = badgesOfMaps[map]
  return {
    hears,
    follows: ['门派', ...(badge ? [badge] : [])],
    later: true,
    test: () =>
      questMark(({ missionId }) => isMissionOnMap(missionId, map), [FightNpc2, ClickToFight8]) ??
      ((getGroupMapId(getUserField('group')) === map && isRed('门派')) || (!!badge && isRed(badge))),
  }
}

/** What the people of a sect have for its members. */
const badgesOfPositions: Partial<Record<number, string>> = {
  [NpcPosition.ZhangMen]: '门派掌门',
  [NpcPosition.DaShiXiong]: '门派大师兄',
  [NpcPosition.XiaoShiDi]: '挂机',
}

const badgesOfPeople: Partial<Record<number, readonly string[]>> = {
  30: ['江湖录', '江湖排行'],
  32: ['华山论剑'],
  234: ['镖局'],
}

export function NpcRed(id: number): RedRow {
  const npc = getConfig('npc_json', id)
  const ofSect = npc?.position === undefined ? undefined : badgesOfPositions[npc.position]
  const own = badgesOfPeople[id] ?? []
  const isMeant = ({ type, npc: wanted, position, missionId }: QuestRow) =>
    // They are about monsters and things beside somebody.
    type !== ClickToFight8 &&
    type !== ClickToTalk6 &&
    (wanted === id || (!!position && position === npc?.position && isSameMission(npc.missionId, missionId)))
  return {
    hears,
    follows: ofSect ? [ofSect, ...own] : own,
    later: true,
    test: () =>
      questMark(isMeant, [FightNpc2]) ??
      ((!!ofSect && getUserField('group') === npc?.group && isRed(ofSect)) || own.some(isRed)),
  }
}
