import { type AchievementRow, MemberTask } from './goals'
import { PropId } from './propIds'

/** What guilds reach together while the island is open; each goal brings letters, without which its bosses give nothing. */

type Goal = [value: number, nums: number, tokens: number, desc: string]

const goals = (kind: MemberTask, tip: string, picture: number, lines: Goal[]): AchievementRow[] =>
  lines.map(([value, nums, num, desc], at) => ({
    id: 10 * kind + at + 1,
    tip,
    desc,
    costId: picture,
    value,
    ...(kind !== MemberTask.task && { nums }),
    awards: [{ propId: PropId.hlToken, num }],
  }))

/** By the names that the design of the round has for them. */
export const islandGoals = {
  limitadvertising: goals(MemberTask.ad, '千里传书', 3, [
    [1, 1, 1, '帮会中1人观看视频1次'],
    [2, 2, 2, '帮会中2人各观看视频2次'],
  ]),
  limitRecharge: goals(MemberTask.recharge, '慷慨解囊', 5, [
    [6, 1, 2, '帮会中1人累计充值6元'],
    [6, 3, 3, '帮会中3人累计充值6元'],
  ]),
  limitTask: goals(MemberTask.task, '同舟共济', 1, [
    [100, 0, 2, '帮会成员共消耗体力100点'],
    [300, 0, 3, '帮会成员共消耗体力300点'],
    [600, 0, 5, '帮会成员共消耗体力600点'],
  ]),
}

export type IslandGoals = typeof islandGoals

/** Of each kind of goal: where the design lists them, and where the player's record of the round says how far they are. */
export const islandLists = [
  { kind: MemberTask.ad, rows: 'limitadvertising', progress: 'adl' },
  { kind: MemberTask.recharge, rows: 'limitRecharge', progress: 'rl' },
  { kind: MemberTask.task, rows: 'limitTask', progress: 'l' },
] as const

/** A won boss has cost a letter: each member may claim as many shares as the guild has ever had letters. */
export const sharesLeft = (letters: number, won: number, claimed: number): number =>
  Math.max(0, letters + won - claimed)
