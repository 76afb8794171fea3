import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { getPalaceConfig } from '../../core/activity/activityConfigs'
import { findActivity } from '../../core/activity/activityList'
import { serverBadge } from '../../core/net/serverBadge'
import { getSessionValue } from '../../core/session/sessionValues'
import { serverNow } from '../../core/time/serverClock'
import { capitalize } from '../../core/view/wording'
import { isCrossId } from '../../shared/entrances'
import {
  type AchievementConfig,
  type AchievementRow,
  RushTopTaskType,
  type TaggedRow,
  tagAchievements,
} from '../../shared/goals'
import type { RushRankRow } from '../../shared/growth/rows/activityRank'
import { RankDataCache, type RankReply } from '../rankDataCache'
import { isClaimable, isReceived } from './achievements'
import { getDoubleBuffType } from './doubleBuffs'
import { type GiftPack, isGiftDue, loadGifts } from './gifts'
import type { AchievementEntry, RushRecord, RushReward, RushRound } from './records'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** A competition has its ranking. */
    rank_data_change: true
  }
}

/** Where a competition stands for the player. */
export enum RushTopState {
  noReceive = 1,
  awdReceived = 2,
  awdTime = 3,
  noActivity = 4,
  noStart = 5,
  settleTime = 6,
  rankLack = 7,
  noJoin = 8,
}

const ALL_ROWS = 100
/** Puts what is over behind everything that runs. */
const OVER = 9_999_999_999

/** A competition for places. What it says changes with the clock, so nothing of it is kept but the ranking. */
export class RushTopModel {
  rankData: Partial<RankReply> = {}

  constructor(readonly id: string) {}

  get rushTopType(): string {
    return this.id
  }

  /** The table that says what gives points. */
  get scoreID(): string | undefined {
    const id = this.id.replace(/Rank$/, '')
    return id !== this.id && !isCrossId(id) && getConfig('activity_rank_json', id) ? id : undefined
  }

  get p(): RushRecord | undefined {
    return findActivity(this.id) as RushRecord | undefined
  }

  get conf(): RushRankRow | null {
    if (this.id !== 'palace') return getConfig('activity_rank_json', this.id)
    const row = getConfig<RushRankRow | null>('visit_capital_rank_json', this.id)
    const detail = getPalaceConfig()?.detail
    if (!row || !detail) return row
    return { ...row, list: row.list.map((round, at) => (at ? round : { ...round, detail })) }
  }

  get title(): string {
    return tr(this.conf?.name ?? '')
  }

  get rankNum(): number {
    return this.p?.num ?? 0
  }

  get minAwd(): number {
    return this.rankNum
  }

  get svMinAwd(): number {
    return this.p?.svNum ?? 0
  }

  get myRank(): number {
    return this.rankData.self?.rank ?? 0
  }

  get buyNum(): number {
    return this.p?.buyNum ?? 0
  }

  get vote(): number {
    return this.p?.vote ?? 0
  }

  get bl(): AchievementEntry[] {
    return this.p?.bl ?? []
  }

  get achieveNum(): number {
    return this.p?.achieveNum ?? 0
  }

  get rechargeNum(): number {
    return this.p?.rechargeNum ?? 0
  }

  get adNum(): number {
    return this.p?.adNum ?? 0
  }

  get dailyNum(): number {
    return this.p?.dailyNum ?? 0
  }

  getMulNumByType(type: string | number): number {
    return this.p?.multiAchieveNum?.[type] ?? 0
  }

  /** Rises in the order of lists; the race for power leads while it runs. */
  get sort(): number {
    const end = this.p?.end ?? 0
    const isOver = serverNow() > end
    if (this.id === 'fpRank' && !isOver) return 0
    return (this.conf?.order ?? 0) + end + (isOver ? OVER : 0)
  }

  get isActOver(): boolean {
    return !this.p || serverNow() >= this.p.end
  }

  get isClose(): boolean {
    return !this.p || serverNow() >= this.p.awardEnd
  }

  get canDoubleBuff(): boolean {
    return getDoubleBuffType(this.id) >= 0
  }

  /** A reward for the player's place waits, or one for that of the server. */
  get canAwd(): boolean {
    return hasRankReward(this.id)
  }

  get svAwd(): boolean {
    return isCrossId(this.id) && hasRankReward(`sv${capitalize(this.id)}`)
  }

  get state(): RushTopState {
    return this.stateFor(this.p?.award, this.canAwd)
  }

  get svState(): RushTopState {
    return this.stateFor(this.p?.svAward, this.svAwd)
  }

  get awdsConf(): RushReward[] {
    return this.round?.detail ?? []
  }

  getAwdsByTab(tab: string): RushReward[] {
    return (tab === 'sv' && this.round?.svRank) || this.awdsConf
  }

  get scoreConf(): object[] {
    type Scores = { round: number; detail: object[] }[]
    const rounds = this.scoreID ? getConfig<Scores>('activity_rank_json', `${this.scoreID}.list`, []) : []
    return rounds.find(({ round }) => round === this.p?.cId)?.detail ?? []
  }

  getGift(): RushRound['gift'] {
    return this.round?.gift ?? []
  }

  /** With the default only the own place and the first one. */
  async refreshData(max = 1): Promise<void> {
    const isCross = isCrossId(this.id)
    const isSv = isOfServers()
    const params = isCross ? { max, isSv } : { max }
    const data = await RankDataCache.getData(this.id, params, isCross ? 'ac.ck' : 'ac.k')
    // The player may look at the other ranking by now.
    if (isCross && isSv !== isOfServers()) return
    this.rankData = data
    put('rank_data_change')
  }

  getAllData(): Promise<void> {
    if (!isCrossId(this.id)) RankDataCache.setDataOver(this.id, ALL_ROWS)
    return this.refreshData(ALL_ROWS)
  }

  get awdsAchieve(): TaggedRow[] {
    return this.getGuildAchieve(this.round?.achievement)
  }

  getGuildAchieve(config: AchievementConfig | null | undefined): TaggedRow[] {
    return tagAchievements(config)
  }

  /** What can be bought, and what adverts lead to. */
  get buyList(): AchievementRow[] {
    return this.awdsAchieve.filter(({ taskType }) => taskType === RushTopTaskType.limitBuy)
  }

  get adList(): AchievementRow[] {
    return this.awdsAchieve.filter(({ taskType }) => taskType === RushTopTaskType.limitadvertising)
  }

  isAchieveReceive(id: number, kind: RushTopTaskType): boolean {
    return isReceived(this.p, this.buyList, kind, id)
  }

  async getAchieveRed(): Promise<boolean> {
    const record = this.p
    return !!record && this.awdsAchieve.some((row) => isClaimable(record, row))
  }

  async getGiftPacksData(): Promise<(GiftPack[] | undefined)[]> {
    return this.p ? loadGifts(this.p, this.getGift()) : []
  }

  /** Tab 1 asks for free packs among those that cost diamonds, no tab for all there is to take. */
  async getGiftRed(tab = 0): Promise<boolean> {
    const tabs = await this.getGiftPacksData()
    // A purchase may have changed the record meanwhile.
    const record = this.p
    if (!record) return false
    return tab > 0
      ? isGiftDue(record, tabs[tab] ?? [], false)
      : isGiftDue(record, tabs.flat().filter(isPack), true)
  }

  private get round(): RushRound | undefined {
    const round = this.p?.cId
    return this.conf?.list.find((each) => each.round === round)
  }

  private stateFor(award: number | undefined, canAwd: boolean): RushTopState {
    const record = this.p
    const now = serverNow()
    if (!record) return RushTopState.noActivity
    if (now < record.start) return RushTopState.noStart
    if (now < record.end) return RushTopState.noReceive
    if (award === 1) return RushTopState.awdReceived
    if (now < record.awardStart) return RushTopState.settleTime
    if (now >= record.awardEnd) return RushTopState.noActivity
    const rank = this.rankData.self?.rank
    if (rank === undefined) return RushTopState.awdTime
    if (rank < this.rankNum && !canAwd) return RushTopState.noJoin
    return rank > this.rankNum ? RushTopState.rankLack : RushTopState.awdTime
  }
}

/** Of a competition between servers they are ranked as well as their players. */
const isOfServers = () => (getSessionValue('rushTopRankType') === 'server' ? 1 : 0)

const isPack = (pack: GiftPack | undefined): pack is GiftPack => pack !== undefined

/** The server says so of a player's place, and of that of his server or guild by names of their own. */
export const hasRankReward = (name: string): boolean => serverBadge(`rankActivity.${name}`) === 1
