import { isCrossId } from '../../entrances'
import type { AchievementConfig } from '../../goals'
import type { AwardRow } from '../../tables'
import { goalsOf } from './activityGoals'
import { byId } from './table'

export interface RankReward {
  id: number
  rankMin: number
  rankMax: number
  awards: AwardRow[]
  /** Where guilds are ranked, what each member gets. */
  awards2?: AwardRow[]
}

export interface RushRankRow {
  id: string
  name: string
  order: number
  icon: string
  /** What the ranking measures; points where it is missing. */
  title?: string
  rule: string
  list: {
    round: number
    detail: RankReward[]
    svRank?: RankReward[]
    gift: { id: number; sort: number }[]
    achievement: AchievementConfig
  }[]
}

const places: [from: number, to: number, ingots: number][] = [
  [1, 1, 1000],
  [2, 2, 600],
  [3, 3, 400],
  [4, 10, 200],
  [11, 50, 100],
  [51, 100, 50],
]

const rewards = places.map(([rankMin, rankMax, num], at): RankReward => {
  const title = rankMin === 1 ? [{ propId: 100031, num: 1 }] : []
  return { id: at + 1, rankMin, rankMax, awards: [...title, { propId: 102, num }, { propId: 109, num }] }
})

/** Of guilds: what the best member gets, and in `awards2` what each of them does. */
const guildRewards = rewards.map((reward): RankReward => {
  const { awards } = reward
  return { ...reward, awards2: awards.slice(-1).map(({ propId, num }) => ({ propId, num: num / 2 })) }
})

/** Sold with each of them; the one that costs money tells by its number which of them it belongs to. */
const packs = [41, 43, 44, 45]
const ownPack = 51

type Line = [id: string, name: string, title?: string]

const competitions: Line[] = [
  ['fpRank', '战力冲榜', '战力'],
  ['levelRank', '等级冲榜', '等级'],
  ['expRank', '历练冲榜'],
  ['arenaRiseRank', '论剑冲榜'],
  ['guildExpRank', '帮会历练冲榜'],
  ['bcCrossRank', '跨服武学冲榜'],
  ['killGasRank', '杀气冲榜'],
  ['stoneRank', '强化石冲榜'],
]

/** Competitions, and under its name without "Rank" the table that says what one of them gives points for. */
export const activityRank = byId<RushRankRow | { id: string; list: { round: number; detail: object[] }[] }>([
  ...competitions.map(([id, name, title], at): RushRankRow => {
    const svRank = isCrossId(id) && { svRank: rewards }
    return {
      id,
      name,
      order: at + 1,
      icon: `card${id[0]!.toUpperCase()}${id.slice(1)}`,
      ...(title && { title }),
      rule: id,
      list: [
        {
          round: 1,
          detail: id.startsWith('guild') ? guildRewards : rewards,
          ...svRank,
          gift: [...packs, ownPack + at].map((pack, sort) => ({ id: pack, sort })),
          achievement: goalsOf(id),
        },
      ],
    }
  }),
  { id: 'exp', list: [{ round: 1, detail: [{ id: 1, propId: 105, score: 1 }] }] },
])
