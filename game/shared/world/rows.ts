import type { FightHeadBuffType } from '../fight'
import type { LetterText } from '../letters'
import type { AwardRow } from '../tables'
import type { TaskType } from './taskType'

/** Rows of the tables that maps, their people and their stories are read from. */

/** A point of the world map. */
export interface MapRow {
  id: number
  /** The region behind it. */
  groupId: number
  /** 1 a chapter, 2 a sect, 3 the guild or the city. */
  type: 1 | 2 | 3
  name: string
  lv: number
  /** The main quest from which on it shows, and from which on it can be entered. */
  showTaskId?: number
  entTaskId?: number
  desc?: string
  /** Lines of its first view, with bars between. */
  desc2?: string
}

export interface RegionRow {
  id: number
  missionGroup: number
  name: string
  lv: number
  /** What its monsters give, in words. */
  drop?: string
  /** The outer level first. */
  missionId: { missionId: number; missionDrop?: string }[]
}

/** Lists of ids are texts with commas. */
export interface MissionRow {
  id: number
  name: string
  /** The region it lies in. */
  groupId: number
  lv: number
  bossId: string
  monsterId: string
  /** Main quests during which its bosses belong to the story: "0", or the first and the last. */
  task: string
  taskBossId?: string
  taskMonsterId?: string
  /** The quest from which on these bosses show. */
  taskId?: number
  /** The level behind its door. */
  next?: number
  /** What opens the door to it, by ConditionKind. */
  condition?: Record<string, string>
  tip?: string
  drop: number
  pk: 0 | 1 | 2
  /** 1: a chased player can be met here. */
  chase: 0 | 1
  /** How often players may get up where they fell. */
  alive: number
  expAdd: number
  expAddMax: number
  /** Where those with a place of their own stand, by their id. */
  bossPosition: Record<string, [x: number, y: number, scale?: number]>
  plot: PlotGroup[]
  /** People who may have something for the player. */
  npc?: string
}

export interface PlotGroup {
  groupId?: number
  /** When it is said: all of them idle, one of them hit, or another occasion of the scene. */
  type?: { normal?: number[]; hit?: number; fhit?: number; [occasion: string]: number | number[] | undefined }
  word: PlotLine[]
}

export interface PlotLine {
  pid?: number
  /** 1 the player, 2 an inhabitant, 3 a monster. */
  role: 1 | 2 | 3
  cId?: number | string
  desc: string
  /** Side of the bubble: 1 left, 2 right. */
  dir?: 1 | 2 | 3 | 4
  /** Milliseconds. */
  time?: number
  /** The voice that goes with it. */
  res?: string
}

/** What the quests of the main road and those of a sect have in common. */
export interface QuestRow {
  id: number
  name: string
  desc: string
  /** In the few words that stand beside its progress. */
  text: string
  type: TaskType
  /** How often, how many; once when it says nothing. */
  value?: number | string
  /** What is to be picked, worn down, reached or done. */
  value1?: string | number
  /** Where; the levels of the player's own sect are 199998 and 199999. */
  missionId?: number
  /** Monsters it is about, joined by commas; for kind 7 the one who lies there hurt. */
  bossId?: number | string
  /** Whom it is about: somebody, or whoever has this position in the sect of that place. */
  npc?: number
  position?: number
  plot?: QuestPlotLine[]
  /** Said when it is done. */
  tipText?: string
  /** The power with which somebody beats its master; nothing where there is none. */
  power?: number
  /** The level that it asks for; until then players go hunting. */
  fromLevel?: number
  /** How to get there: rows of the goto table with their arguments. */
  goto?: string
  /** 1: what the next one has to say is said at once. */
  auto?: 0 | 1
  awards: AwardRow[]
  nextId?: number
}

export interface QuestPlotLine {
  pid: number
  /** 1 or nothing: spoken; 2: a choice; 3, 4: the sects are shown. */
  type?: 1 | 2 | 3 | 4
  /** The line after it, 0 for none; behind a choice one for each answer, with bars between. */
  nextPid: number | string
  /** The answers of a choice, with bars between. */
  option?: string
  text?: string
  /** 0 nobody, 1 the player, 2 an inhabitant, 3 a monster. */
  role?: 0 | 1 | 2 | 3
  npc?: number
  name?: string
  /** Given once, when the player comes by this line. */
  awards?: AwardRow[]
}

export interface MonsterRow {
  id: number
  name: string
  lv: number
  icon: number
  /** The frame of its portrait. */
  cShow: number
  atk: number
  def: number
  hp: number
  /** Experience for who beats it. */
  exp: number
  /** Forms of growing strength, in percent of the row. */
  stage?: { quality: number; stageAtkRatio: number; stageDefRatio: number; stageHpRatio: number }[]
}

/** What is won from whom; bosses have a reminder. */
export interface WorldBossRow {
  id: number
  /** 1: a boss. */
  type: 0 | 1
  /** Stamina that a share of it costs. */
  costNum: number
  /** Bars of health. */
  bloodline: number
  /** `belong` 1: for its owner only. */
  showAwards: (AwardRow & { belong?: 1 })[]
}

export interface NpcRow {
  id: number
  name: string
  icon: number
  sex: 1 | 2
  /** As strong as players usually are at this level, where one can fight him. */
  lv?: number
  /** The sect of those who have one, and what they are there. */
  group?: number
  position?: number
  missionId?: number
  /** One of these is said when nothing is the matter. */
  talk1?: string
  talk2?: string
  talk3?: string
  /** All letters between him and a player. */
  mail?: LetterText[]
  /** Of companions: how rare they are, and their place in lists. */
  quality?: number
  order?: number
  /** What she thinks of a player whom she has just met, and what people say about her. */
  disposition?: number
  talk?: string
}

export interface MissionBuffRow {
  id: number
  type: FightHeadBuffType
  desc: string
  /** Attributes by their keys, percentages by the key and "per". */
  effect: Record<string, number>
}

declare module '../../../framework/data/tables' {
  interface ConfigTables {
    map: MapRow
    mission_region: RegionRow
    mission: MissionRow
    monster: MonsterRow
    worldboss: WorldBossRow
    npc: NpcRow
    mission_buff: MissionBuffRow
  }
}
