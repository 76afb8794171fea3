import { noLists, type PlayerList } from '../../game/shared/blocks'
import type {
  ArmSkinRecord,
  FateRecord,
  Holdings,
  ManualRecord,
  PartnerRecord,
  TokenRecord,
} from '../../game/shared/growth/holdings'
import { partnerIds } from '../../game/shared/growth/ids'
import { groupPosition } from '../../game/shared/growth/rows/groupPosition'
import { param } from '../../game/shared/growth/rows/param'
import { collectionTitles } from '../../game/shared/growth/titles'
import { levelGrowth } from '../../game/shared/levels'
import type { BagItem, RegrowingPoint, UserRecord } from '../../game/shared/userRecord'
import { dayStart, nextDay, weekOf, ZONE } from '../clock'
import type { Feud } from '../features/feuds'
import { isRecord } from '../params'
import { checkForm } from './form'
import { together } from './together'

/** A feature says what lies in its own by declaring that field of `Player` anew. */
type FeatureLists = Omit<Record<PlayerList, unknown[]>, keyof Holdings>

interface Start extends Holdings, FeatureLists {
  account: string
  lastPlay: number
  i: UserRecord
  props: BagItem[]
  /** Tokens that the player has ever had. */
  tokenObtained: number[]
  tokenList: TokenRecord[]
  armSkins: ArmSkinRecord[]
  cardEsos: ManualRecord[]
  npcFate: FateRecord[]
  awardBuff: Record<string, number>
  /** Bosses whose return the player wants to hear of, by kind. */
  reminders: Record<string, string[]>
  friends: number[]
  blacklist: number[]
  /** Who killed the player lately. */
  enemies: Feud[]
}

/**
 * Everything the server keeps of one role. Features add their fields beside their routes, see `playerHas`;
 * `game/shared/blocks.ts` says what of it all the client is told.
 */
export interface Player extends Start {}

const STAMINA_SECONDS = 300
const POINT_SECONDS = 1800
/** Of those to invite partners by; travel points go by the position in the sect. */
const POINTS_MAX = Number(param.randomPartnerTimes!.value)

/** The level of patrons that first hears of the service for them. */
export const SERVED_FROM = 2

export interface NewRole {
  account: string
  uId: number
  sId: number
  name: string
  sex: number
  gm: boolean
  now: number
}

/** Fields of a player, those of the record under `i`. */
type Fields = Record<string, unknown> & { i?: Partial<UserRecord> }

interface Feature {
  start: (role: NewRole) => Fields
  day?: (player: Player) => Fields | undefined
  week?: (player: Player) => Fields | undefined
  passing?: (player: Player, now: number) => void
}

const features: Feature[] = []

/**
 * What a feature keeps of every player, with what its fields hold at first. `day` and `week` name those that begin
 * anew then, `passing` changes what depends on the hour. Players saved before the feature came get its fields too.
 */
export function playerHas(start: Feature['start'], later: Omit<Feature, 'start'> = {}): void {
  features.push({ start, ...later })
}

function set(player: Player, { i, ...fields }: Fields = {}): void {
  Object.assign(player, fields)
  Object.assign(player.i, i)
}

export function newPlayer(role: NewRole): Player {
  const { account, uId, sId, name, sex, gm, now } = role
  const points = (point: number): RegrowingPoint => ({
    point,
    nextTime: now + POINT_SECONDS,
    cd: POINT_SECONDS,
  })
  const six = <T>(make: (at: number) => T): Record<string, T> =>
    Object.fromEntries([1, 2, 3, 4, 5, 6].map((at) => [at, make(at)]))
  const start: Start = {
    ...noLists(),
    account,
    lastPlay: now,
    i: {
      uId,
      uNa: name,
      sId,
      sex,
      skin: sex === 1 ? [1, 1, 1, 1, 1, 1, 0, 0, 1] : [2, 1, 1, 1, 1, 1, 0, 0, 1],
      lv: 1,
      mlv: 1,
      exp: 0,
      fp: 0,
      attr: { atk: 0, hp: 0 },
      kill: 0,
      vip: 0,
      vipExp: 0,
      vipAward: 0,
      vipGift: [],
      firstRecharge: 0,
      vipExclusive: { show: SERVED_FROM, active: 4, able: ['wechat', 'line'], status: 0 },
      tq1: { time: 0, awardTs: 0 },
      tq2: { time: 0, awardTs: 0 },
      sc: 5000,
      gc: 300,
      anc: 0,
      bc: 0,
      nl: 0,
      bountyScore: 0,
      btc: 0,
      guildContri: 0,
      respect: 0,
      smeltCurrency: 0,
      hc: 0,
      talentExp: 0,
      csc: 0,
      phyInfo: {
        phy: levelGrowth(1).power,
        nextTime: now + STAMINA_SECONDS,
        phyCd: STAMINA_SECONDS,
        payPhy: 0,
      },
      phy1Info: { phy: 0 },
      tourPoint: points(travelMax(0)),
      invitePoint: points(POINTS_MAX),
      mainTask: { id: 1, do: 0, pg: 0 },
      mainTaskTs: 0,
      groupTask: { index: 0, num: 0, cId: 0 },
      group: 0,
      groupTime: { ts: 0, cost: 0 },
      preGroup: 0,
      pos: 0,
      guildId: 0,
      guildLv: 0,
      guildTime: 0,
      title: 0,
      heroTitle: 0,
      fashion: [0, 0, 0],
      cShow: 0,
      arm: 0,
      armSkin: 0,
      armTs: 0,
      token: { cId: 0 },
      tactics: 0,
      cards: six((pos) => ({ pos, group: 0, num: 0, lv: 1 })),
      cardTalents: six((pos) => ({ pos, val: 0 })),
      cardAc: 1,
      cardEso: 0,
      cardSkill: { atk: 0, def: 0 },
      cardSkVal: 0,
      cardSkillExp: 0,
      cardShopCost: 0,
      cardMind: { floor: 0, lv: 0, val: 0 },
      mindExp: 0,
      equip: six(() => ({ cId: 0, lv: 0, gem1: 0, gem2: 0, gem3: 0, gem4: 0, gem5: 0, gem6: 0, gem7: 0 })),
      equipMaster: 1,
      equipWearInfo: 0,
      autoSmelt: [],
      gemMaster: 0,
      lianTi: { lv: 0 },
      period: 0,
      dyFloor: 0,
      barrier: 0,
      moAwds: [],
      loginDays: 1,
      signIn: { data: '', initTime: dayStart(now, ZONE) },
      fund: {},
      npcWife: 0,
      npcDate: { times: 0 },
      fateShowPos: 0,
      cookNum: 0,
      worship: [],
      teachDict: { 1: 1000, 2: 2000 },
      teachExp: 0,
      patrolMap: 0,
      patrolTimes: 0,
      hangId: 0,
      hangTs: 0,
      hangGiftTime: 0,
      bossBuff: { end: 0 },
      bounty: { expire: 0, map: '' },
      pvpSets: { atkRange: 0, crossAtkRange: 0, auto: 0, beatBack: 0, autoSkill: 0, autoDefSkill: 0 },
      guide: 2047,
      certification: 0,
      account: 0,
      activity: gm ? 1 : 0,
      // Reckoned anew whenever the player comes.
      moduleOff: '',
      refuse: 0,
      refuseEnd: {},
      gameData: {},
      nowTime: now,
      nextDayTime: nextDay(now, ZONE),
      initTime: now,
      zone: ZONE,
      syncSec: 30,
    },
    props: [
      { cId: 174, num: 1 },
      { cId: 172, num: 20 },
      { cId: 175, num: 30 },
      { cId: 200, num: 3 },
    ],
    titleList: collectionTitles(),
    partner: withUnmet([]),
    awardBuff: { exp: 0, bc: 0, killGas: 0, stone: 0 },
    reminders: {},
    friends: [],
    blacklist: [],
    enemies: [],
  }
  const player = start as Player
  const fields = features.map((feature) => feature.start(role))
  const i = together(fields.map((each) => each.i ?? {}))
  set(player, { ...together(fields.map(({ i: _, ...own }): object => own)), i })
  return player
}

/** Everybody has a record of each partner, also of those never met. */
export function withUnmet(partners: PartnerRecord[]): PartnerRecord[] {
  const unmet = partnerIds.filter((id) => !partners.some(({ cId }) => cId === id))
  return [...partners, ...unmet.map((cId) => ({ cId, af: 0, lv: 0 }))]
}

/** What came into the game since the player was saved begins as for a new player. Throws where the record is damaged. */
export function upToDate(saved: Player): Player {
  const { uId, sId, uNa: name, sex, initTime: now } = saved.i
  const fresh = newPlayer({ account: saved.account, uId, sId, name, sex, gm: saved.i.activity === 1, now })
  const player = { ...filled(fresh, saved), partner: withUnmet(saved.partner) }
  checkForm(fresh, player, 'player')
  return player
}

/** Fields that a saved record lacks, also within records. Lists stay as they were. */
function filled<T>(fresh: T, saved: T): T {
  if (!isRecord(fresh) || !isRecord(saved)) return saved
  const kept = Object.entries(saved).map(([field, value]) => [field, filled(fresh[field], value)])
  return { ...fresh, ...Object.fromEntries(kept) }
}

/** Puts items into the bag or, with a negative number, takes them out. */
export function addItem(player: Player, cId: number, num: number): void {
  const item = player.props.find((held) => held.cId === cId)
  if (!item) {
    if (num > 0) player.props.push({ cId, num })
    return
  }
  item.num += num
  if (item.num <= 0) player.props.splice(player.props.indexOf(item), 1)
}

/** Brings what grows and resets with time up to `now`. */
export function passTime(player: Player, now: number): void {
  const { i } = player
  i.nowTime = now
  const stamina = i.phyInfo
  const grown = periods(stamina.nextTime, stamina.phyCd, now)
  stamina.phy = Math.max(stamina.phy, Math.min(levelGrowth(i.lv).power, stamina.phy + grown))
  stamina.nextTime += grown * stamina.phyCd
  regrow(i.tourPoint, travelMax(i.pos), now)
  regrow(i.invitePoint, POINTS_MAX, now)
  for (const { passing } of features) passing?.(player, now)
  if (now >= i.nextDayTime) {
    const weekBegins = weekOf(i.nextDayTime - 1, i.zone) < weekOf(now, i.zone)
    i.nextDayTime = nextDay(now, i.zone)
    i.loginDays++
    stamina.payPhy = 0
    for (const { day, week } of features) {
      if (day) set(player, day(player))
      if (week && weekBegins) set(player, week(player))
    }
  }
}

function regrow(points: RegrowingPoint, most: number, now: number): void {
  const more = periods(points.nextTime, points.cd, now)
  points.point = Math.max(points.point, Math.min(most, points.point + more))
  points.nextTime += more * points.cd
}

const travelMax = (position: number): number => groupPosition[position || 1]!.travelMax

function periods(next: number, length: number, now: number): number {
  return now < next ? 0 : Math.floor((now - next) / length) + 1
}
