/*
 * Turns quests into fighters for the scene: people to talk to, and things or persons to act upon.
 * The ids are built from the kind of quest and a suffix, as in 'main_boss' or 'group_pick'. The
 * guide and the marks find these fighters by the same ids, so a change here must be made there
 * too.
 */
import { getSessionValue } from '../../core/session/sessionValues'
import { FightHeadType } from '../../shared/fight'
import { TaskType } from '../../shared/world/taskType'
import type { Fighter } from '../fighter'
import { captive, firstBoss, isRescue, type QuestHere } from './questHere'

/** Those whom only this player meets: quests put them into the scene, and the server knows nothing of them. */

const { ClickToTalk6, PickItem4, Treat7, ClickToReduceHp10 } = TaskType

/** People to talk to, in the row of people. */
export function questPeople(quests: readonly QuestHere[]): Fighter[] {
  return quests
    .filter(({ row }) => row.type === ClickToTalk6)
    .map(({ kind, row }): Fighter => {
      // The main quest takes 0 or 1 and the other 2 or 3, so their places never coincide, whether
      // a person or a monster is shown.
      const order = kind === 'main' ? 0 : 2
      const alive = { id: `${kind}_boss`, hp: 1, maxHp: 1 }
      return row.npc
        ? { ...alive, type: FightHeadType.CommonNpc, cId: row.npc, sort: order }
        : { ...alive, type: FightHeadType.Monster_Npc, cId: firstBoss(row), sort: order + 1 }
    })
}

/** What stands among the fighters, in this order. */
export function questThings(quests: readonly QuestHere[]): Fighter[] {
  const items = quests
    .filter(({ row }) => row.type === PickItem4)
    .map(({ kind, row }) => item(kind, row.value1))
  // Only the main quest can add something beyond items to pick up, hence the fixed ids in
  // `mainThing`.
  const main = quests.find(({ kind }) => kind === 'main')
  const more = main ? mainThing(main) : null
  const guide = getSessionValue('guide_collect') === 1 ? [item('guide', guideItem)] : []
  return [...items, ...(more ? [more] : []), ...guide]
}

const guideItem = 501

const item = (whose: string, cId: unknown): Fighter => ({
  id: `${whose}_pick`,
  type: FightHeadType.PickItem,
  cId: Number(cId),
})

function mainThing({ row, model }: QuestHere): Fighter | null {
  if (isRescue(row)) return { id: captive, type: FightHeadType.Monster, cId: firstBoss(row) }
  if (row.type === Treat7)
    return { id: 'main_treat', type: FightHeadType.Monster_Npc, cId: firstBoss(row), hp: 10, maxHp: 100 }
  if (row.type !== ClickToReduceHp10) return null
  const { progress, maxNum } = model
  return {
    id: 'main_reduceHp',
    type: FightHeadType.TaskItem,
    cId: Number(row.value1),
    hp: maxNum - progress,
    maxHp: maxNum,
  }
}
