import { FightHeadType } from '../../fight'
import type { AwardRow } from '../../tables'
import { chapters, type Level, mastersOf } from '../../world/chapters'
import { monsters } from '../../world/monsters'
import type { QuestRow } from '../../world/rows'
import { TaskType } from '../../world/taskType'
import { Goto, wayToQuest } from './goto'
import { byId } from './table'

/** A task of the sect. */
export interface GroupTaskRow extends QuestRow {
  /** The next of its chain; at 0 the day's series pays. */
  nextId: number
}

const reasons = ['有人向师门求助', '山下的茶农又遭了难', '同门失手被擒', '师叔的药材被劫', '路人不敢再走此道']

/** Who comes to a sect has been through these places, and finds them full again. */
const places = chapters
  .slice(1, 8)
  .flatMap(({ levels }) => levels)
  .slice(0, 10)

function fight(id: number, level: Level, whom: number[], value: number, nextId: number): GroupTaskRow {
  const { name } = monsters[whom[0]!]!
  const reason = reasons[Math.round(id / 9) % reasons.length]
  return {
    id,
    name: `${level.name}除害`,
    desc: `${reason}，到${level.name}击败${name}`,
    awards: [],
    text: `击败${name}`,
    goto: wayToQuest(level.id, Goto.sectQuestPerson),
    type: TaskType.RunTime5,
    value: String(value),
    value1: `killWorldBoss|${whom[0]}`,
    missionId: level.id,
    bossId: whom.join(),
    nextId,
  }
}

/** A chain for each place: its ordinary monsters and, behind doors, their master as well. */
export const groupTask = byId(
  places.flatMap((level, at): GroupTaskRow[] => {
    const id = 10 * (at + 1) + 1
    const monster = level.spawns.findLast(({ kind }) => kind === FightHeadType.Monster)!.cId
    const withBoss = at % 2 === 1
    const first = fight(id, level, [monster], 5, withBoss ? id + 1 : 0)
    return withBoss ? [first, fight(id + 1, level, mastersOf(level), 1, 0)] : [first]
  }),
)

/** The offer begins with one of these. */
export const firstGroupTasks = places.map((_, at) => 10 * (at + 1) + 1)

export interface GroupTaskAwardsRow {
  id: number
  awards: (AwardRow & { uid: number; isGood: number })[]
  /** Seconds of idle training that come on top. */
  awardsTime: number
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    group_task: GroupTaskRow
    group_task_awards: GroupTaskAwardsRow
  }
}

/** By the task of the day's series for the first three, and by the player's position for the sect's lottery. */
export const groupTaskAwards = byId(
  [600, 1200, 1800, 0, 0, 0, 0, 0].map((awardsTime, at): GroupTaskAwardsRow => {
    const times = at + 1
    const awards = [
      { propId: 144, num: 10 * times, isGood: 0 },
      { propId: 101, num: 200 * times, isGood: 0 },
      { propId: 109, num: 30 * times, isGood: 1 },
      { propId: 1065, num: times, isGood: 2 },
    ]
    return { id: at + 1, awards: awards.map((award, i) => ({ uid: i + 1, ...award })), awardsTime }
  }),
)
