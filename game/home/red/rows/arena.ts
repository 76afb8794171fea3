/*
 * Decides when arenas, tower, weapon check and guild events show a badge. The rows combine three
 * sources: blocks already in the cache, small states the server sends along for badges, and
 * settings that remember which round the player has seen. Where a block has not been loaded, some
 * rows fall back on the server's state. Times that lie ahead are passed to `red` through returns
 * or red.at, so that a row can change without an event being put.
 */
import { cache } from '../../../../framework/data/cache'
import { getConfig } from '../../../../framework/data/tables'
import { ActivityManager } from '../../../core/activity/activityManager'
import { getBlock } from '../../../core/net/getBlock'
import { serverBadge } from '../../../core/net/serverBadge'
import { getGameSetValue } from '../../../core/player/gameSet'
import { getUserField } from '../../../core/player/userField'
import { isOver } from '../../../core/time/gameDay'
import { getHeroLandChallengeLeft, getUnclaimedHeroLandAwards } from '../../../models/bosses/guildKills'
import { tableRows } from '../../../models/tableRows'
import { FunKey } from '../../../shared/funKey'
import { WEAPON_ID } from '../../../shared/growth/kinds'
import type { checkAchievement } from '../../../shared/growth/rows/checkAchievement'
import { FIRST_SWEEP } from '../../../shared/tower'
import { worldPorts } from '../../../world/worldPorts'
import { fetchBlock } from '../fetchBlock'
import { type RedRow, returns } from '../redRow'

/**
 * Declaration merging adds these names to the bus's event map for the type checker; nothing of it
 * remains at run time.
 */
declare module '../../../../framework/runtime/events' {
  /** Put by the screens of these fights when the player has seen or done something there. */
  interface BusEvents {
    league_assemble_red_change: true
    league_rename_red_change: true
    on_upDate_guildBattle_time: true
    tower_clear: true
    update_heroLand_start: true
  }
}

/** Arenas, the tower, the check of weapons, and what guilds do together. */

export const ArenaRed: RedRow = {
  feature: 'arena',
  fun: FunKey.arena,
  hears: ['NewArena.getInfo', 'RedDot.getInfo'],
  // A waiting log wins over everything else. Without the ladder's block the server's state has to
  // answer; with it, any of three things will do: num above 0, a box within reach, or nextTime
  // having come.
  test: (red) => {
    if (serverBadge('newArenaLog.state') > 0) return true
    const ladder = getBlock('NewArena.getInfo')
    // Below 2 it says yes or no, above it when.
    const next = serverBadge('newArena.state')
    if (!ladder) return next > 1 ? returns(next, red) : next
    const boxes = getConfig('pvp_week_award_json') ?? {}
    // The table's keys are strings while ids holds numbers, hence the conversion. With win at 5, a
    // box asking for 5 counts unless its id is already in ids.
    const hasBox = Object.entries(boxes).some(
      ([id, { winStreak }]) => !ladder.ids.includes(Number(id)) && ladder.win >= winStreak,
    )
    return ladder.num > 0 || hasBox || returns(ladder.nextTime, red)
  },
}

export const CrossTimesRed: RedRow = {
  feature: 'arena',
  act: 'crossArena',
  hears: ['RedDot.getInfo'],
  test: (red) => {
    if (serverBadge('crossArenaLog.state') > 0) return true
    const event = ActivityManager.getActivity('crossArena')
    if (!event || isOver(event.end) || !returns(event.start, red)) return false
    // Passed on before the answer is worked out, so the end is known whichever way the next line
    // turns out.
    red.at(event.end)
    return Number(event.num) > 0 || returns(Number(event.nextTime), red)
  },
}

export const NewTowerRed: RedRow = {
  feature: 'newTower',
  fun: FunKey.dayanta,
  hears: ['Tower.getInfo', 'tower_clear', 'next_day_change', 'socket_connected'],
  test: () => {
    const tower = getBlock('Tower.getInfo')
    // The fetch is not awaited: this pass answers from the block at hand, or with false if there
    // is none. The row hears 'Tower.getInfo' and is tested again when that comes.
    if (!tower || isOver(tower.ext)) void fetchBlock('dy.a', 'Tower.getInfo')
    return !!tower && tower.i.f >= FIRST_SWEEP && tower.i.t === 0
  },
}

const WAITS = 2

/** The smith has something to say to the weapon, or to give for it. */
export const YanBingRed: RedRow = {
  hears: ['CheckArm.getList', 'user_arm_change'],
  test: () => {
    const records = getBlock('CheckArm.getList')?.l
    if (!records || !worldPorts.showWeaponDeeds) return false
    // A missing row or grade gives 0, which leaves only levels of 0 or below as reached.
    const shown = tableRows.row('shenbing', WEAPON_ID)?.quality[getUserField('arm')]?.showLv ?? 0
    const levels = getConfig<(typeof checkAchievement)[1]['detail']>('check_achievement_json', '1.detail', [])
    const reached = levels.filter(({ lv }) => lv <= shown)
    // Records are matched to reached levels by position, so both must keep the same order. With
    // levels 1, 5 and 10 and shown at 6, two are reached: a single record lights the row at once,
    // while with two it takes an aw of WAITS in one of them.
    return reached.length > records.length || reached.some((_, at) => records[at]?.aw === WAITS)
  },
}

// What guilds do together

/** Before the battle its start is news, from then on its end. */
export const GuildBattleRed = (activity: 'guildBattle' | 'crossGuildBattle'): RedRow => ({
  feature: 'guildBattle',
  act: activity,
  needs: 'guildId',
  hears: ['on_upDate_guildBattle_time'],
  test: (red) => {
    const event = ActivityManager.getActivity(activity)
    if (!event || isOver(event.awardEnd ?? event.end)) return false
    // The stored time is compared with the phase now running. With start 100 and end 200, storing
    // 100 darkens the row before the battle; from 100 on the phase is 200, so it lights again
    // until 200 is stored.
    const phase = returns(event.start, red) ? event.end : event.start
    red.at(event.awardEnd ?? event.end)
    return getGameSetValue(`${activity}_time`) !== phase
  },
})

/** What the player has taken of an event's rewards. */
const hasTaken = ({ awardNum }: { awardNum?: number[] }, id: number) => !!awardNum?.includes(id)

const rename = { feature: 'welfare', act: 'leagueRename' } as const

/** The page was not opened in this round, or the guild has a name for the player that he has not seen. */
export const LeagueRenameRed: RedRow = {
  ...rename,
  hears: ['user_guild_change', 'league_rename_red_change', 'RedDot.getInfo', 'Activity_Over'],
  test: () => {
    const event = ActivityManager.getActivity('leagueRename')
    if (!event) return false
    // The setting keeps the start of the round whose page was opened, so a round with another
    // start lights the row again, even for a player without a guild.
    if (getGameSetValue('renameopentime') !== event.start) return true
    const guild = getUserField('guildId')
    // The setting is read as unknown, so it is checked to be a list before use.
    const seen = getGameSetValue<unknown>('renameguild', [])
    if (!guild || event.rename || (Array.isArray(seen) && seen.includes(guild))) return false
    // Presence is what counts here: a `pre` that is empty or 0 is still an answer, and the
    // server's state is asked only when the field is absent.
    return 'pre' in event ? !!event.pre : serverBadge('leagueRename.state')
  },
}

/** 0: the player took the name himself; else so many members did. */
export const LeagueRenameTask = (target: number): RedRow => ({
  ...rename,
  needs: 'guildId',
  test: () => {
    const event = ActivityManager.getActivity('leagueRename')
    if (!event || hasTaken(event, target)) return false
    // A missing renameNum becomes NaN, which fails the comparison and leaves the row dark.
    return target ? Number(event.renameNum) >= target : event.rename
  },
})

const assembly = { feature: 'welfare', act: 'leagueAssemble' } as const

export const LeagueAssembleRed: RedRow = {
  ...assembly,
  hears: ['league_assemble_red_change', 'Activity_Over'],
  test: () => {
    const event = ActivityManager.getActivity('leagueAssemble')
    return !!event && getGameSetValue('assembleopentime') !== event.start
  },
}

export const LeagueAssembleTask = ({ id, value }: { id: number; value: number | string }): RedRow => ({
  ...assembly,
  test: () => {
    const event = ActivityManager.getActivity('leagueAssemble')
    // The target may come as a string, so both sides are made numbers before they are compared.
    return !!event && Number(event.members) >= Number(value) && !hasTaken(event, id)
  },
})

const island = { feature: 'heroLand', act: 'heroLand' } as const

export const HeroLandClickRed: RedRow = {
  ...island,
  hears: ['update_heroLand_start'],
  test: (red) => {
    const event = ActivityManager.getActivity('heroLand')
    if (!event || isOver(event.awardEnd ?? event.end) || !returns(event.start, red)) return false
    red.at(event.awardEnd ?? event.end)
    return getGameSetValue('heroLand_start') !== event.start
  },
}

export const HeroLandRewardRed: RedRow = {
  ...island,
  needs: 'guildId',
  hears: ['HeroLand.gInfo', 'HeroLand.uInfo', 'RedDot.getInfo'],
  test: () => {
    if (!ActivityManager.getActivity('heroLand')) return false
    // Both blocks are needed to count awards and challenges, so until both are cached the server's
    // state stands in. After that an unclaimed award is not enough; a challenge must be left too.
    if (!cache.has('HeroLand.gInfo') || !cache.has('HeroLand.uInfo')) return serverBadge('heroLand.state')
    return getUnclaimedHeroLandAwards().length > 0 && getHeroLandChallengeLeft() > 0
  },
}

export const HeroLandTaskRed: RedRow = {
  ...island,
  hears: ['RedDot.getInfo'],
  test: () => !!ActivityManager.getActivity('heroLand') && serverBadge('heroLandTask.state'),
}
