import { isCrossId } from '../../entrances'
import type { AwardRow } from '../../tables'
import { byId } from './table'

export interface RankReward {
  id: number
  rankMin: number
  rankMax: number
  awards: AwardRow[]
  /** Where guilds are ranked, what each member gets. */
  awards2?: AwardRow[]
}

interface RankAchievement {
  id: number
  /** What has to be reached while the competition runs. */
  value: number
  awards: AwardRow[]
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
    achievement: RankAchievement[]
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

type Line = [id: string, name: string, title: string | undefined, goals: number[]]

const competitions: Line[] = [
  ['fpRank', '战力冲榜', '战力', [5000, 10_000, 20_000, 50_000]],
  ['levelRank', '等级冲榜', '等级', [15, 25, 35, 50]],
  ['expRank', '历练冲榜', undefined, [5000, 20_000, 100_000, 500_000]],
  ['arenaRiseRank', '论剑冲榜', undefined, [50, 150, 300, 600]],
  ['guildExpRank', '帮会历练冲榜', undefined, [20_000, 100_000, 500_000, 2_000_000]],
  ['bcCrossRank', '跨服武学冲榜', undefined, [200, 1000, 3000, 10_000]],
]

/** Competitions, and under its name without "Rank" the table that says what one of them gives points for. */
export const activityRank = byId<RushRankRow | { id: string; list: { round: number; detail: object[] }[] }>([
  ...competitions.map(([id, name, title, goals], at): RushRankRow => {
    const achievement = goals.map((value, i) => ({
      id: i + 1,
      value,
      awards: [{ propId: 102, num: 30 * (i + 1) }],
    }))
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
          gift: [{ id: 41, sort: 1 }],
          achievement,
        },
      ],
    }
  }),
  { id: 'exp', list: [{ round: 1, detail: [{ id: 1, propId: 105, score: 1 }] }] },
])
