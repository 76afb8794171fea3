import type { ChatLine } from './chat'

/** Somebody who is there for a patron alone. */
export interface PatronService {
  /** From which level of patrons on it shows, and from which on it can be chosen. */
  show: number
  active: number
  /** Ways to reach him: one is chosen, once, and his name there told. */
  able: ('wechat' | 'line')[]
  status: 0 | 1
  wechat?: string
  line?: string
  /** Of his picture. */
  icon?: number
}

/** The player's record as the game server sends it: field `i` of "User.getInfo". Times are server seconds. */
export interface UserRecord {
  uId: number
  uNa: string
  sId: number
  /** 1 male, 2 female. */
  sex: number
  /** Avatar description: sex, then one id for each of eight face parts. */
  skin: number[]
  lv: number
  /** Highest level ever reached; unlocks count from it. */
  mlv: number
  exp: number
  /** Combat power. */
  fp: number
  /** What a guild's formation adds a share to. */
  attr: { atk: number; hp: number }
  kill: number
  vip: number
  vipExp: number
  /** Bit n: the reward of VIP level n was claimed. */
  vipAward: number
  /** Levels whose pack was taken. */
  vipGift: number[]
  /** Privilege cards of a month and a year: end, and the last reward. */
  tq1: { time: number; awardTs: number }
  tq2: { time: number; awardTs: number }
  /** 0 until money was paid for the first time. */
  firstRecharge: number
  vipExclusive: PatronService

  sc: number
  gc: number
  anc: number
  bc: number
  nl: number
  bountyScore: number
  btc: number
  guildContri: number
  respect: number
  smeltCurrency: number
  hc: number
  talentExp: number
  csc: number

  phyInfo: { phy: number; nextTime: number; phyCd: number; payPhy: number }
  /** Adverts watched for stamina today. */
  phyAd?: number
  phy1Info: { phy: number }
  tourPoint: RegrowingPoint
  invitePoint: RegrowingPoint

  mainTask: { id: number; do: number; pg?: number }
  /** When a quest that is about waiting is over. */
  mainTaskTs: number
  groupTask: { index: number; num: number; cId: number; pg?: number; award?: number }
  /** Sect, 0 for none, and the position in it. */
  group: number
  pos: number
  /** Until when another sect cannot be joined, and diamonds for each hour less. */
  groupTime: { ts: number; cost: number }
  /** The sect that was chosen and not joined yet. */
  preGroup: number
  guildId: number
  guildLv: number
  /** Until when no other guild can be joined. */
  guildTime: number

  title: number
  heroTitle: number
  /** Worn hair, face and clothes. */
  fashion: number[]
  cShow: number
  arm: number
  armSkin: number
  armTs: number
  /** From so many players slain today there still is spirit for the weapon. */
  gasKill?: number
  token: { cId: number }
  tactics: number
  /** Martial arts by position; `group` is the sect of the last step. */
  cards: Record<string, CardRecord>
  cardTalents: Record<string, { pos: number; val: number }>
  cardAc: number
  cardEso: number
  cardSkill: { atk: number; def: number }
  cardSkVal: number
  cardSkillExp: number
  cardShopCost: number
  cardMind: { floor: number; lv: number; val: number }
  mindExp: number
  equip: Record<string, SlotRecord>
  equipMaster: number
  /** Positions that are ready for the next master tier. */
  equipWearInfo: number
  /** Grades that are smelted as they are found. */
  autoSmelt: number[]
  gemMaster: number
  lianTi: { lv: number }
  period: number

  dyFloor: number
  /** Highest stage cleared, and the next one of each road. */
  barrier: number
  mainBarrier?: Record<string, { main: number }>
  /** Previews whose reward was taken. */
  moAwds: number[]
  loginDays: number
  /** One sign a day, 1 for a day signed in. */
  signIn: { data: string; initTime: number }
  /** Fund kind to the row on offer. */
  fund: Record<string, number>
  npcWife: number
  npcDate: { times: number }
  fateShowPos: number
  cookNum: number
  worship: string[]
  teachDict: Record<string, number>
  teachExp: number
  patrolMap: number
  patrolTimes: number

  hangId: number
  hangTs: number
  hangGiftTime: number
  bossBuff: { end: number }
  /** Somebody is after the player, who cannot leave the scene until then: by whom, for revenge (1) or to arrest (2). */
  bounty: { expire: number; map: string; name?: string; btype?: 1 | 2 }
  pvpSets: PvpSets

  /** The newest line of the world's chat when the player came. */
  firstChat?: ChatLine

  /** Bit flags of the guides that are done; 2047 = all. */
  guide: number
  certification: number
  account: number
  /** 1 for a game master. */
  activity: number
  /** Switch n is the character n + 1 from the right; "1" = off. */
  moduleOff: string
  refuse: number
  refuseEnd: Record<string, number>
  /** The client's own settings, kept for it. */
  gameData: Record<string, unknown>

  nowTime: number
  nextDayTime: number
  initTime: number
  zone: number
  syncSec: number
}

/** The way to a field of the record, or of a record inside it: "phyInfo.phy". */
export type RecordPath = keyof UserRecord | `${keyof UserRecord}.${string}`

export interface CardRecord {
  pos?: number
  group?: number
  num: number
  lv: number
}

/** A position for equipment: the worn piece, how far the position is strengthened, and its gems. */
export interface SlotRecord {
  cId: number
  lv: number
  gem1?: number
  gem2?: number
  gem3?: number
  gem4?: number
  gem5?: number
  gem6?: number
  gem7?: number
}

/** How the player fights others; switches are 0 and 1. */
export interface PvpSets {
  /** 0 spares the own guild, 1 nobody, 2 the own server, which is possible only where several servers meet. */
  atkRange: number
  crossAtkRange: number
  /** Goes on to the next ordinary monster. */
  auto: number
  /** Strikes back at players, and with which ultimates. */
  beatBack: number
  autoSkill: number
  autoDefSkill: number
}

export interface RegrowingPoint {
  point: number
  nextTime: number
  /** Seconds per point. */
  cd: number
}

export interface BagItem {
  cId: number
  num: number
}

/** One round of a timed activity, with what several kinds of them have; further fields belong to its feature. */
export interface ActivityRecord {
  id: string
  idx: number
  cId: number
  open?: number
  start: number
  end: number
  awardStart?: number
  awardEnd?: number
  /** Who is younger does not hear of it. */
  lv?: number
  /** Whose players meet in it. */
  servers?: number[]
  /** Of a battle that is over before its time. */
  status?: number
  /** How many places bring a reward. */
  num?: number
  /** 1: the player has his reward, that of his server, or his own beside his guild's. */
  award?: number
  svAward?: number
  psAward?: number
}
