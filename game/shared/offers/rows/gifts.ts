import { parsePrizes } from '../../prizes'
import type { AwardRow } from '../../tables'

interface Gift {
  id: string
  name: string
  awards: AwardRow[]
}

const gift = (id: string, name: string, awards: string): Gift => ({ id, name, awards: parsePrizes(awards) })

/** For deeds that belong to no round: the guild's name taken, an own name proven, an account bound. */
export const awards: Record<string, Gift> = {
  leagueRename: gift('leagueRename', '使用帮会专属昵称', '102~50|172~25'),
  trueName: gift('trueName', '实名认证', '102~100|175~250'),
  bindAccount: gift('bindAccount', '绑定账号', '102~100|172~50'),
}

interface LevelGift {
  id: number
  lv: number
  /** How many there are for the whole area; -1: for everybody. */
  count: number
  awards: AwardRow[]
}

export const greatKnight: Record<string, LevelGift> = Object.fromEntries(
  (
    [
      [20, -1, '102~50|175~150'],
      [35, 50, '102~100|172~100'],
      [50, 20, '102~300|505~1'],
    ] as const
  ).map(([lv, count, awards], at) => [at + 1, { id: at + 1, lv, count, awards: parsePrizes(awards) }]),
)
