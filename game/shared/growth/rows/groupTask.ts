import { FightHeadType } from '../../fight'
import type { AwardRow } from '../../tables'
import { chapters, type Level, mastersOf } from '../../world/chapters'
import { monsters } from '../../world/monsters'
import type { QuestRow } from '../../world/rows'
import { SectPosition } from '../../world/sects'
import { TaskType } from '../../world/taskType'
import { SERIES_DRAW } from '../sectSeries'
import { Goto, wayToQuest } from './goto'
import { byId } from './table'

/** A task of the sect. */
export interface GroupTaskRow extends QuestRow {
  /** The next of its chain; at 0 the day's series pays. */
  nextId: number
}

/** The inner level of the player's own sect, whichever it is. */
const OWN_COURTYARD = 199_999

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

/** Errands within the sect: whom to see, and what is said. */
const errands: [
  name: string,
  desc: string,
  position: SectPosition,
  ...lines: [mine: boolean, text: string][],
][] = [
  [
    '聆听教诲',
    '回内院聆听掌门教诲',
    SectPosition.master,
    [false, '你来得正好。近来山下不太平，功夫可有荒废？'],
    [true, '弟子日日练功，不敢懈怠。'],
    [false, '好。功夫是练给自己的，名声是别人给的，莫要弄反了。'],
  ],
  [
    '请教师兄',
    '向大师兄请教运气之法',
    SectPosition.brother,
    [true, '师兄，我运气时总觉得胸口发闷。'],
    [false, '你太急了。气如流水，堵不得，也催不得。'],
    [false, '照这口诀练三日，再来找我。'],
  ],
  [
    '山门消息',
    '把山下的消息告诉大师兄',
    SectPosition.brother,
    [true, '师兄，山下来了几个生面孔，在打听山门的路。'],
    [false, '果然来了。此事我去禀报师父，你今晚守好山门。'],
  ],
]

const FIRST_ERRAND = 10 * (places.length + 1) + 1

const errandRows = errands.map(([name, desc, position, ...lines], at): GroupTaskRow => {
  const plot = lines.map(([mine, text], line) => ({
    pid: line + 1,
    nextPid: line + 1 < lines.length ? line + 2 : 0,
    text,
    role: mine ? (1 as const) : (2 as const),
  }))
  return {
    id: FIRST_ERRAND + 10 * at,
    name,
    desc,
    text: name,
    type: TaskType.TalkToNpc1,
    value: 1,
    missionId: OWN_COURTYARD,
    position,
    plot,
    goto: [Goto.group, Goto.sectQuestPerson].join(),
    awards: [],
    nextId: 0,
  }
})

/** When the day's work is done there is nothing more to do than to draw. */
const draw: GroupTaskRow = {
  id: SERIES_DRAW,
  name: '师门赏赐',
  desc: '今日的差事都办妥了，很好。这里有三份赏赐，你自己挑一份吧。',
  text: '向掌门领取赏赐',
  type: TaskType.special12,
  value: 1,
  value1: 'choujiang',
  missionId: OWN_COURTYARD,
  position: SectPosition.master,
  goto: [Goto.group, Goto.sectQuestPerson].join(),
  awards: [],
  nextId: 0,
}

/** A chain for each place: its ordinary monsters and, behind doors, their master as well. */
export const groupTask = byId([
  ...places.flatMap((level, at): GroupTaskRow[] => {
    const id = 10 * (at + 1) + 1
    const monster = level.spawns.findLast(({ kind }) => kind === FightHeadType.Monster)!.cId
    const withBoss = at % 2 === 1
    const first = fight(id, level, [monster], 5, withBoss ? id + 1 : 0)
    return withBoss ? [first, fight(id + 1, level, mastersOf(level), 1, 0)] : [first]
  }),
  ...errandRows,
  draw,
])

/** The offer begins with one of these. */
export const firstGroupTasks = [
  ...places.map((_, at) => 10 * (at + 1) + 1),
  ...errandRows.map(({ id }) => id),
]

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
  [1800, 3600, 5400, 0, 0, 0, 0, 0].map((awardsTime, at): GroupTaskAwardsRow => {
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
