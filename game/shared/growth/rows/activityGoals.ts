import { type AchievementConfig, type AchievementRow, type GoalKind, RushTopTaskType } from '../../goals'
import { PropId } from '../../propIds'

const INGOTS = 30

/** Each goal brings more than the one before it, and the orders that double rewards. */
const goals = (kind: GoalKind, tip: string, rows: Omit<AchievementRow, 'id'>[]): AchievementRow[] =>
  rows.map((row, at) => {
    const awards = [
      { propId: PropId.gc, num: INGOTS * (at + 1) },
      { propId: PropId.bossBuff, num: 1 },
    ]
    return { id: at + 1, tip, costId: RushTopTaskType[kind], awards, ...row }
  })

const reached = (what: string, values: number[]): AchievementRow[] =>
  goals(
    'limitTask',
    '冲榜进阶',
    values.map((value) => ({ value, desc: `${what}达到${value}` })),
  )

const orders = goals('limitBuy', '限时特惠', [
  {
    value: 0,
    desc: '双倍令特惠',
    itemId: PropId.bossBuff,
    cost: 40,
    maxTimes: 5,
    awards: [{ propId: PropId.bossBuff, num: 1 }],
  },
])

/** By competition. What members reach together says of how many it is asked. */
const all: Record<string, AchievementConfig> = {
  fpRank: reached('战力', [5000, 10_000, 20_000, 50_000]),
  levelRank: reached('等级', [15, 25, 35, 50]),
  expRank: {
    limitTask: reached('历练所得', [5000, 20_000, 100_000, 500_000]),
    dailyTask: goals('dailyTask', '今日勤修', [{ value: 100, desc: '今日消耗体力100点' }]),
    limitBuy: orders,
  },
  arenaRiseRank: {
    limitTask: reached('论剑所得积分', [50, 150, 300, 600]),
    multiLimitTask: goals('multiLimitTask', '剑试群雄', [
      { type: 'pvpWin', value: 10, desc: '切磋获胜10次' },
      { type: 'pvp', value: 30, desc: '参与切磋30次' },
    ]),
  },
  guildExpRank: {
    limitTask: reached('个人历练所得', [20_000, 100_000, 500_000, 2_000_000]),
    limitRecharge: goals('limitRecharge', '同心协力', [{ value: 6, nums: 3, desc: '帮会中3人累计充值6元' }]),
    limitadvertising: goals('limitadvertising', '群策群力', [
      { value: 1, nums: 3, desc: '帮会中3人观看视频' },
    ]),
  },
  bcCrossRank: {
    limitTask: reached('武学币所得', [200, 1000, 3000, 10_000]),
    limitRecharge: goals('limitRecharge', '慷慨解囊', [{ value: 30, desc: '累计充值30元' }]),
    limitBuy: orders,
  },
  killGasRank: { limitTask: reached('杀气所得', [50, 200, 600, 2000]), limitBuy: orders },
  stoneRank: { limitTask: reached('强化石所得', [200, 800, 2000, 5000]), limitBuy: orders },
}

export const goalsOf = (competition: string): AchievementConfig => all[competition] ?? []
