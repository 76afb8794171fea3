import type { WonRow } from './tables'

/** What fights are told in: server and client speak of fighters, blows and scenes in these forms. */

/** Kinds of scenes; the server and stored settings know them by number. */
export enum FightType {
  worldboss,
  guildBoss,
  tower,
  arena,
  npcDaily,
  broFight,
  guide,
  groupWar,
  city,
  lanJie,
  groupSettle,
  group,
  escortRobbing,
  groupPosition,
  peace,
  worldbossServer,
  cityWar,
  cityWarBoss,
  settle,
  dailyBoss,
  visitCapital,
  guildBattle,
  selectGroup,
  jinlanBoss,
  bloodBattle,
  crossToken,
  heroLand,
  guildDaily,
  tombBoss,
  lunjian,
}

/** Kinds of fighters. */
export enum FightHeadType {
  Player = 1,
  Boss = 2,
  Monster = 3,
  Copy = 4,
  Npc = 5,
  CommonNpc = 6,
  ROLE_TOWER = 7,
  ROLE_BOSS_TOWER = 8,
  HELP_NPC = 9,
  SpecialMonster = 11,
  /** An escort cart. */
  Biaoche = 12,
  PickMonster = 13,
  EliteMonster = 14,
  Alien_Monster = 15,
  Monster_Npc = 16,
  ZhenfaMonster = 17,
  GroupDefMonster_Npc = 18,
  ROLE_PATROL_NPC = 19,
  No_Attack_Monster = 20,
  Top_Monster = 21,
  /** A throne that players of several servers fight for. */
  PickCrossThread = 22,
  PickItem = 100,
  TaskItem = 101,
}

/** Skills a fighter releases; keys of its `skill` map. */
export enum SkillKind {
  /** Attack ultimate. */
  JueXue = 1,
  /** Secret manual. */
  MiJi = 2,
  /** Defence ultimate. */
  JueXueDef = 3,
}

/** Power that an ultimate takes from those without tokens. */
export const ULTIMATE_POWER = 50

/** Whole tokens save some of it. */
export const ultimateCost = (saved: number): number => Math.max(1, ULTIMATE_POWER - saved)

/** What a buff does to how its bearer looks. */
export enum FightHeadBuffType {
  property_down = 1,
  dodge = 2,
  property_up = 3,
  rage = 4,
  hpper = 5,
  yingZi = 6,
}

/** Buffs that scenes put on heads themselves, by their rows. */
export const FightHeadBuffId = {
  propertyDown_ZNS: 1,
  propertyDown_ZQJ: 3,
  propertyDown_YHG: 4,
  propertyDown_JQG: 11,
  propertyUp_WZL: 21,
  propertyUp_YWG1: 41,
  propertyUp_YWG2: 40,
  propertyUp_dailyboss_inspire: 40,
  rage_TZF: 42,
} as const

export enum FightHeadStatus {
  common,
  yinShen,
}

/** Unique within one scene; the pseudo fighters of quests have names. */
export type FighterId = number | string

/** Until when a released skill runs, and when the next may follow, in server seconds. */
export interface SkillState {
  ts?: number
  cd?: number
}

export interface FightBuff {
  id: number
  /** Server seconds at which it ends; 0 or -1 for one that stays. */
  duration?: number
  type?: FightHeadBuffType
}

/** A fighter as snapshots and pushes show it. Times are server seconds. */
export interface FightRole {
  id: FighterId
  type: FightHeadType
  /** The user of a player. */
  uId?: number
  /** The table row of everybody else; with it, the row covers what is said here. */
  cId?: number
  sId?: number
  name?: string
  lv?: number
  hp?: number
  maxHp?: number
  /** What a shield still takes. */
  extHp?: number
  /** Whom it fights, 0 for nobody; a boss belongs to its target. */
  target?: FighterId

  guild?: number
  guildName?: string
  group?: number
  pos?: number
  /** 1: the best fighter of the sect. */
  groupTop?: 0 | 1
  sex?: number
  kill?: number
  fp?: number
  skin?: number[]
  cShow?: number
  arm?: number
  armSkin?: { id: number; du: number }
  fashion?: number[]
  /** Durability of the worn clothes. */
  fdu?: number
  equipMaster?: number
  /** Of those who train: clients reckon their blows themselves. */
  attr?: { atk: number }
  token?: { cId: number }
  cardEso?: { id: number; du: number }
  /** Levels of the ultimates. */
  cardSkill?: { atk: number; def: number }
  /** Gathered power, and what one release costs. */
  cardSkillVal?: number
  cardSkillOneCon?: number
  skill?: Partial<Record<SkillKind, SkillState>>
  eCards?: number[]
  eNpcs?: number[]
  tacticType?: number
  tacticLv?: number

  buffs?: FightBuff[]
  status?: number
  /** Looks like somebody of the palace, by the number of that shape. */
  henshin?: number
  /** Keys to a chamber; 1 in `openDoor`: busy opening it. */
  boxKey?: number
  openDoor?: 0 | 1
  /** Return of somebody fallen; without it nobody returns. */
  nextTime?: number
  /** To whom a monster of a quest belongs; on players, that they are in the middle of a quest. */
  belongId?: number
  isTask?: 0 | 1
  /** A link to another fighter of the scene. */
  connect?: FighterId
  bountyTs?: number
  hideTs?: number
  timeSpot?: number
  fadeTime?: number
  nextAoeTime?: number
  firstAtk?: number
  isBuff?: number
  callId?: FighterId
  owner?: number
  holder?: number
  carId?: number
  escortTime?: number
  beSnatchCount?: number
  /** Order among the people of a place. */
  sort?: number
  atkFloor?: number
  /** In a change: clothes or a weapon fell apart. */
  drop?: 0 | 1
}

/** What a blow or a fall gives; a negative number was lost. */
export interface FightAward extends WonRow {
  double?: 1
}

/** The attacker's own gain from a blow. */
export interface FightGain {
  hp: number
  addHp: number
}

export enum FightLogKind {
  attack = 1,
  group = 2,
  stunt = 3,
  heal = 4,
}

/** One blow. `hp`, `extHp` and `maxHp` are the target's after it; a missing `maxHp` did not change. */
export interface FightLog {
  t: FightLogKind
  fId: FighterId
  tId?: FighterId
  hp?: number
  maxHp?: number
  extHp?: number
  /** Damage, and in a recorded fight that of its first fighter. */
  ht?: number
  rht?: number
  miss?: 1
  /** Critical. */
  ct?: 1
  /** Two hits of one blow. */
  muiltHt?: { ht: number; hp: number; extHp?: number; ct?: 1 }[]
  /** A column of numbers for one blow. */
  cht?: { ht: number }[]
  /** Life taken from the target, and life gained beside the blow. */
  rhp?: FightGain
  ahp?: FightGain
  addHp?: number
  /** The attacker's target from now on, where it is not this one. */
  ow?: FighterId
  awds?: FightAward[]
  /** Durability left to the attacker's weapon and the target's clothes. */
  du?: number
  fdu?: number
  isTask?: 0 | 1
  cardSkLv?: number
  cardEsoId?: number
  /** The companion who dealt the blow. */
  hId?: number
  /** 1: the killer was after this player. */
  atkType?: number
  simulate?: 1
  /** One for each target, in kinds `group` and `stunt`. */
  logs?: FightLog[]
}

/** Why one player goes after another. */
export const ChaseKind = { revenge: 1, arrest: 2 } as const
export type ChaseKind = (typeof ChaseKind)[keyof typeof ChaseKind]

/** A whole scene at one moment; a recorded fight also holds its rounds and their times in milliseconds. */
export interface FightSnapshot {
  ps: FightRole[]
  ms: FightRole[]
  scene?: string
  room?: number
  room_num?: number
  /** 1: the player is the best fighter of the own sect. */
  groupTop?: 0 | 1
  inspire?: number
  buyRevive?: number
  rebornTime?: number
  timer?: number
  atkFloor?: number | string
  atkIds?: string[]
  allAtkIds?: string[]
  logs?: FightLog[][]
  logsTime?: number[]
  callNpcs?: Record<string, unknown>
  /** Who has hurt the boss most: guilds, or players. */
  rankList?: DamageRanks
  rankPsList?: DamageRanks
}

/** A place among those who hurt a boss, a player's or a guild's; rank 0 for none. */
export interface DamageRank {
  id: number
  name: string
  score: number
  rank: number
  sId?: number
  flag?: number
}

export interface DamageRanks {
  l: DamageRank[]
  /** The own place, or that of the own guild. */
  self?: DamageRank | null
}

/** A recorded fight and how it ended for the first fighter, who dealt `trht` damage. */
export interface FightRecord {
  fightResult: FightSnapshot & { isWin: boolean; trht: number }
}

/**
 * Whoever asks for a place has arrived when he is answered with its snapshot, whose `scene` names it. Else he was refused,
 * and stands where he stood before: these statuses say why. Any other failure says nothing about the place.
 */
export const EntryRefusal = {
  /** Not for him yet, or not now: level, quest, guild, round. */
  notYet: 1013,
  /** He left it in the middle of a fight; `mp.time` seconds are left. */
  cooling: 1015,
  /** Its door asks for something. */
  closed: 1016,
  /** Other servers carry it now, or no longer: the list of bosses tells which. */
  moved: 1017,
  /** Whom he is after is not there, or cannot be attacked there. */
  noTarget: 1018,
} as const

/** The types of the pushes that fights send. */
export const FightPushType = {
  role: '2001',
  logs: '2002',
  over: '2003',
  player: '2005',
  monster: '2006',
  appear: '2007',
  /** A plain list of the fighters whose targets were dropped. */
  dropped: '2008',
  several: '2011',
  notice: '2012',
  timer: '2013',
  anger: '2014',
  /** A boss that the player waits for is back soon. */
  bossSoon: '2101',
  bounty: '2102',
  /** Until when the player cannot leave. */
  lock: '2103',
} as const

/** What every push of a scene says; those without a scene are for any. The client stamps the time of arrival. */
interface ScenePush {
  sceneId?: string
  pushTime?: number
}

export enum FightRoleAction {
  enter = 1,
  leave = 2,
  change = 3,
}

const roleChanges = [
  'lv eCards hp maxHp armSkin beSnatchCount cNpcs eNpcs cardSkill cardSkillOneCon status',
  'nextTime boxKey buffs openDoor fashion cardEso hideTs name holder owner timeSpot',
].flatMap((line) => line.split(' '))

/** Clients take these over with a changed role; all others go as single fields, by a push of their own. */
export const isRoleChange = (field: string): boolean => roleChanges.includes(field)

/** Push 2001. */
export interface FightRolePush extends ScenePush {
  action: FightRoleAction
  role: Partial<FightRole>
  isGuide?: 1
}

/** Push 2002. Lists of fighters are texts, divided by commas; `ua` leaves the marks of attackers as they are. */
export interface FightLogPush extends ScenePush {
  logs: FightLog[]
  ua?: 1
  atkIds?: string
  /** Who may be attacked where not everybody may; "0" for nobody. */
  allAtkIds?: string
}

/** Push 2003: a fight ended, for a boss by its fall. */
export interface FightOverPush extends ScenePush {
  id: FighterId
  owner?: FighterId
  awds?: FightAward[]
  ownerAwds?: FightAward[]
  /** Stamina it cost; with 1 in `phyFail` there was too little, and nothing is given. */
  phy?: number
  phyFail?: number
  /** 1: the boss went to another server. */
  difSid?: 1
  boxAwds?: FightAward[]
  /** Of a duel for rank: points won, above 0 for a win, with their awards, and what became of the other one. */
  addScore?: number
  awards?: FightAward[]
  tInfo?: { score: number; rank: number; sChange: number; rChange: number }
  /** Of a visit to the palace, once it is over: stages cleared, 1 for a gem, experience, when it would have ended. */
  stages?: number
  gemNums?: 0 | 1
  exp?: number
  expire?: number
  isWin?: boolean
}

/** Pushes 2005 and 2006: one player or monster changed. */
export type FightChangePush = ScenePush & Partial<FightRole>

/** Push 2007: monsters that were not there before. */
export interface FightAppearPush extends ScenePush {
  ms: FightRole[]
}

/** Push 2011: several monsters or players at once. */
export interface FightSeveralPush extends ScenePush {
  change: { role: Partial<FightRole>[] }
}

/** Push 2013. */
export interface FightTimerPush extends ScenePush {
  timer: number
}

/** Push 2102. */
export interface BountyPush {
  fUid: number
  expire: number
  map: string
  /** Who is after the player, for revenge (1) or to arrest him (2). */
  name: string
  btype: 1 | 2
}

/** Push 2014, by fighter: what became of its power and skills. The client stamps the time of arrival between them. */
export type FightAngerPush = Record<string, FightAnger>

export interface FightAnger {
  /** The skill it is about; 0 for the power alone. */
  id: SkillKind | 0
  /** Power, or of a secret manual its durability. */
  v: number
  ts?: number
  cd?: number
  /** The worn manual. */
  cId?: number
  /** 1: the server began the skill, not the player. */
  isBeat?: 1
}
