/*
 * Decides when the badges for patrols, escorts, travels, bosses and free draws are lit. Each row
 * lists the news and items that call for a new look, and its `test` works the answer out afresh
 * from cached blocks, tables and the player's fields. The rows for bosses and draws use the
 * server's short badge state until their own blocks are loaded. What comes true by the clock alone
 * is handed to `red.at`, since no event would tell of it.
 */
import { cache, getCache } from '../../../../framework/data/cache'
import { getConfig } from '../../../../framework/data/tables'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { PropModel } from '../../../core/items/propModel'
import { getBlock } from '../../../core/net/getBlock'
import { serverBadge } from '../../../core/net/serverBadge'
import { checkCondition } from '../../../core/player/conditions'
import { getUserField } from '../../../core/player/userField'
import { isOver } from '../../../core/time/gameDay'
import { DailyBossList, isDailyBossLvOut } from '../../../models/bosses/dailyBossList'
import { GuildBossList } from '../../../models/bosses/guildBossList'
import {
  getGuildBossLeft,
  getGuildBossPersonalLeft,
  getUnclaimedGuildBossAwards,
} from '../../../models/bosses/guildKills'
import type { TrialBoss } from '../../../models/bosses/trialBoss'
import { FunKey } from '../../../shared/funKey'
import { PropId } from '../../../shared/propIds'
import { patrolMission } from '../keepers/patrol'
import type { Red, RedRow } from '../redRow'

/** Ways through the world: patrols, escorts, travels, trials and draws. */

/** The first disciple gives stamina once a day. */
export const MapActRed: RedRow = {
  feature: 'welfare',
  hears: ['user_patrolMap_change', 'user_patrolTimes_change', 'user_group_change'],
  // A missing `patrolTimes` counts like 0, so the badge is lit until a first patrol is noted.
  test: () => patrolMission() > 0 && !getUserField('patrolTimes'),
}

interface EscortRow {
  mapid: number
  /** Respect that it takes, unless there is a ticket. */
  cost: number
}

/**
 * A ticket replaces the whole cost: at cost 50, respect 49 fails alone and passes with one ticket.
 * Even a way that costs 0 needs some respect or a ticket. A way whose map is not in the table is
 * never open.
 */
function canEscort({ mapid, cost }: EscortRow): boolean {
  const map = getConfig('map_json', mapid)
  const [respect, tickets] = [PropModel.getNum(PropId.respect), PropModel.getNum(PropId.escortCost)]
  const isReached = !!map && checkCondition({ taskId: map.entTaskId }, false)
  return isReached && (respect > 0 || tickets > 0) && (cost <= respect || tickets > 0)
}

export const EscortRed: RedRow = {
  feature: 'escort',
  fun: FunKey.escort,
  hears: ['Escort.getInfo', 'RedDot.getInfo', 'main_task_id_change'],
  later: true,
  counts: [PropId.respect, PropId.escortCost],
  test: () => {
    const own = getBlock('Escort.getInfo')?.i
    if (!own) return false
    // An award comes before everything else, whatever the status. Setting out needs `status` 0 and
    // at least one way that can be taken.
    if (own.award === 1 || serverBadge('escort.state')) return true
    const ways = Object.values(getConfig<Record<string, EscortRow> | null>('escort_json') ?? {})
    return own.status === 0 && ways.some(canEscort)
  },
}

export const FateFindRed: RedRow = {
  feature: 'fateFind',
  fun: FunKey.youli,
  counts: [PropId.tourPoint],
  test: () => PropModel.getNum(PropId.tourPoint) > 0,
}

// Trials: bosses whose return the player awaits

const trialEvents = ['scene_boss_revive', 'boss_revive_select_change', 'RedDot.getInfo'] as const

/** One of them is back, or will be. */
function isAwaitedBack(bosses: TrialBoss[], red: Red): boolean {
  // Locked bosses and those the player has not marked neither light the badge nor set a time.
  const awaited = bosses.filter((boss) => boss.isSign && !boss.isLock())
  // Times are set for all that are still away, even when another is back already, so the badge is
  // looked at again at each return.
  for (const { nextTime, isBack } of awaited) if (!isBack) red.at(nextTime)
  return awaited.some(({ isBack }) => isBack)
}

const kinds = [1, 2, 3]

export const DailyBossRed: RedRow = {
  feature: 'dailyboss',
  fun: FunKey.dailyBoss,
  later: true,
  hears: [...trialEvents, 'user_lv_change', 'DailyBoss.getInfo', 'DailyBoss.getList'],
  test: (red) => {
    if (!cache.has('DailyBoss.getInfo') || !cache.has('DailyBoss.getList')) {
      // This state is a level and not a flag: 41 lights from level 41 on, and 0 never does.
      const lv = serverBadge('dailyFb.state')
      return lv > 0 && getUserField('lv') >= lv
    }
    // Kinds without fights left drop out before their bosses are looked at, so no time is set for
    // them either. A kind missing from the block counts as 0.
    const open = kinds.filter((kind) => getCache('DailyBoss.getInfo', `info.${kind}.num`, 0) > 0)
    const bosses = open.flatMap((kind) => DailyBossList.i.getListByType(kind))
    return isAwaitedBack(
      bosses.filter(({ c }) => !isDailyBossLvOut(c)),
      red,
    )
  },
}

/**
 * Serves both as news to hear and as the condition for leaving the server's word; a block added
 * here takes part in both.
 */
const guildBlocks = ['GuildBoss.gInfo', 'GuildBoss.uInfo', 'GuildBoss.getList'] as const

export const GuildDailyRed: RedRow = {
  feature: 'dailyboss',
  fun: FunKey.guildBoss,
  needs: 'guildId',
  later: true,
  hears: [...trialEvents, ...guildBlocks],
  test: (red) => {
    if (!guildBlocks.every((block) => cache.has(block))) return serverBadge('guildDaily.state')
    // Without fights left for the guild the bosses are not asked and no times are set. Unclaimed
    // awards can still light the badge, provided the player has personal fights left.
    if (getGuildBossLeft() > 0 && isAwaitedBack(GuildBossList.i.getList(), red)) return true
    return getUnclaimedGuildBossAwards().length > 0 && getGuildBossPersonalLeft() > 0
  },
}

// Free draws of martial arts, one or ten at once

const tiers = [FunKey.chouka1, FunKey.chouka2, FunKey.chouka3]

export const LotteryRed: RedRow = {
  feature: 'lottery',
  fun: FunKey.wuxueShop,
  hears: ['RedDot.getInfo', 'Card.getDrawInfo', 'module_unlock'],
  test: (red) => {
    const tables = getBlock('Card.getDrawInfo')?.l
    if (!tables) return serverBadge('cardDraw.state')
    // The filter has to come first: a tier is known by its place in the list, which `flatMap` no
    // longer keeps. A single draw counts while `freeTimes` is not 0, ten draws unless `tenFreeCd`
    // is -1. A tier with `freeTimes` 0 and `tenFreeCd` 0 thus still gives one time, long past.
    const times = tables
      .filter((_, tier) => FunUnlockManager.i.isOpen(tiers[tier]))
      .flatMap(({ freeTimes, freeCd, tenFreeCd }) => [
        ...(freeTimes ? [freeCd] : []),
        ...(tenFreeCd > -1 ? [tenFreeCd] : []),
      ])
    for (const time of times) red.at(time)
    return times.some(isOver)
  },
}
