/*
 * Runs a seasonal pass: experience comes from spent stamina and from bought levels, and the levels
 * it reaches open an ordinary line of rewards and a second one for buyers. The season's part of
 * the player records the purchase, the bought experience and the lines already taken, and both the
 * sale and the routes go by it. Experience is worked out whenever it is needed, so a raise has to
 * come before the level is read. What has been handed over is marked in the same step, so that it
 * cannot be had twice.
 */
import { knightOrder as pass } from '../../../game/shared/growth/rows/knightOrder'
import {
  BOUGHT_LEVELS,
  EXTRA_COST,
  EXTRA_LEVELS,
  type PassLine,
  passLevel,
  raisedExp,
  unlockedAtOnce,
} from '../../../game/shared/offers/pass'
import { PropId } from '../../../game/shared/propIds'
import { goods } from '../../../game/shared/purchases'
import type { AwardRow } from '../../../game/shared/tables'
import { Refusal, Status } from '../../refusal'
import {
  activityHas,
  doneIn,
  findRunning,
  type Parts,
  partHeld,
  partOf,
  type Round,
  runningRound,
} from '../../world/activities'
import { happens } from '../../world/calendar'
import { give, take } from '../../world/holdings'
import { opens } from '../../world/modules'
import { type Player, playerHas } from '../../world/player'
import { sells } from '../../world/sales'
import type { Routes } from '../route'

const PASS = 'knightOrder'
const GOOD = 2101

declare module '../../world/activities' {
  interface Parts {
    knightOrder: {
      isBuy: 0 | 1
      big: 0 | 1
      /** 1: levels were bought today. */
      buyExp: 0 | 1
      /** Experience that was bought, besides the stamina spent. */
      extra: number
      awardIndexes: Record<string, PassLine[]>
      /** Tests say how far somebody is. */
      exp?: number
    }
  }
  interface Seen {
    knightOrder: { exp: number }
  }
}
type Season = Round<typeof PASS>

opens('knightOrderOnoff')
// 25 days of play and 3 more for rewards fill four weeks. Lookups given `true` also find the
// season in those last days.
happens({ id: PASS, weeks: [1], days: [1], at: [0], hours: 25 * 24, awards: 3 * 24 })
activityHas(PASS, {
  start: { isBuy: 0, big: 0, buyExp: 0, extra: 0, awardIndexes: {} },
  deed: 'costPhy',
  read: (_world, player, round) => ({ exp: expOf(player, round) }),
})
playerHas(() => ({}), {
  day({ parts }) {
    if (parts[PASS]) parts[PASS].buyExp = 0
  },
})

/**
 * Stamina spent in the round plus what was bought. An `exp` set by a test replaces the first but
 * not the second: 1950 with 1000 extra gives 2950.
 */
function expOf(player: Player, round: Season): number {
  const { exp, extra = 0 } = partHeld(player, round) ?? {}
  return (exp ?? doneIn(player, round, 'costPhy')) + extra
}

/**
 * `raisedExp` gives the new total, so only the difference goes into `extra`: from 1950 to 2950 it
 * adds 1000.
 */
function raise(player: Player, round: Season, levels: number): void {
  const exp = expOf(player, round)
  partOf(player, round).extra += raisedExp(pass, exp, levels) - exp
}

/**
 * Does not look for duplicates; callers first make sure that the line has not been taken.
 */
function takeLine({ awardIndexes }: Parts['knightOrder'], id: number, line: PassLine): void {
  awardIndexes[id] = [...(awardIndexes[id] ?? []), line]
}

sells(GOOD, {
  check({ world, player }) {
    if (partOf(player, runningRound(world, player, PASS)).isBuy)
      throw new Refusal(Status.failed, '已购买侠士令')
  },
  // Runs when the money arrives, which may be long after `check`, so it looks at the season and at
  // `isBuy` again.
  deliver({ world, player }) {
    const round = findRunning(world, PASS, true)
    const part = round && partOf(player, round)
    // Nobody pays for nothing: whose money came too late, or twice, has ingots for it.
    if (!part || part.isBuy) {
      player.i.gc += goods.find(({ id }) => id === GOOD)!.num
      return
    }
    part.isBuy = 1
    raise(player, round, BOUGHT_LEVELS)
    const lv = passLevel(pass, expOf(player, round))
    // Goes by the lines taken so far, so the new ones are marked only afterwards.
    give(player, unlockedAtOnce(pass, lv, part.awardIndexes))
    for (const { id } of pass.activity)
      if (id <= lv && !part.awardIndexes[id]?.includes('awards2')) takeLine(part, id, 'awards2')
    // Keeps `ac.ax` from giving the great reward again after a purchase that reached its level.
    if (pass.big.some(({ level }) => level <= lv)) part.big = 1
  },
})

export const passRoutes = {
  /** All that the player's levels have brought. */
  'ac.ag': ({ world, player }) => {
    const round = runningRound(world, player, PASS, true)
    const part = partOf(player, round)
    const lines: PassLine[] = part.isBuy ? ['awards1', 'awards2'] : ['awards1']
    const won: AwardRow[] = []
    for (const row of pass.activity) {
      // Stopping here relies on the rows being in order of rising experience.
      if (row.exp > expOf(player, round)) break
      for (const line of lines) {
        if (part.awardIndexes[row.id]?.includes(line)) continue
        takeLine(part, row.id, line)
        won.push(...row[line])
      }
    }
    // Nothing has been marked when this is thrown, since each marked line adds its awards to
    // `won`.
    if (!won.length) throw new Refusal(Status.failed, '没有可领取的奖励')
    return { awards: give(player, won) }
  },

  'ac.ax': ({ world, player }) => {
    const round = runningRound(world, player, PASS, true)
    const part = partOf(player, round)
    const [big] = pass.big
    if (!big || !part.isBuy || part.big || passLevel(pass, expOf(player, round)) < big.level)
      throw new Refusal(Status.failed, '没有可领取的奖励')
    part.big = 1
    return { awards: give(player, [big.award]) }
  },

  'ac.ab': ({ world, player }) => {
    // Without `true`: in the days kept for rewards no more levels are sold.
    const round = runningRound(world, player, PASS)
    const part = partOf(player, round)
    if (!part.isBuy) throw new Refusal(Status.failed, '请先购买侠士令')
    if (part.buyExp) throw new Refusal(Status.failed, '今日已购买过侠士令等级')
    if (passLevel(pass, expOf(player, round)) >= pass.activity.length)
      throw new Refusal(Status.failed, '已达到最高等级')
    // Paid before anything is marked, so a refusal here leaves the day's purchase open.
    take(player, PropId.gc, EXTRA_COST)
    part.buyExp = 1
    raise(player, round, EXTRA_LEVELS)
    return {}
  },
} satisfies Routes
