import { cardId } from '../../game/shared/growth/ids'
import { skill } from '../../game/shared/growth/rows/skill'
import { guildLevels } from '../../game/shared/guild/levels'
import { PropId } from '../../game/shared/propIds'
import type { AwardRow } from '../../game/shared/tables'
import { HOUR } from '../../game/shared/time'
import { CHEST_CARDS, dailyTimes, dailyTrials, guildChest, guildTrials } from '../../game/shared/trials'
import { badParam, Refusal, Status } from '../refusal'
import { Agenda } from '../world/agenda'
import { areaHas, isResident } from '../world/areas'
import { hasBadges } from '../world/badges'
import { count, counts } from '../world/counters'
import { give, take } from '../world/holdings'
import { type Player, playerHas } from '../world/player'
import type { World } from '../world/world'
import { earn, type Guild, guildHas, guildOf, matesOf } from './guilds'

/** Fights for rewards: how many are left today, how many an advert has brought, and how many were bought. */
interface Attempts {
  num: number
  ad: number
  pay: number
}

/** A boss that a guild has beaten today. */
interface GuildKill {
  bossId: number
  time: number
  /** Who led the guild. */
  first: string
  /** No other guild has hurt him as much. */
  isOwner: boolean
}

export type Claim = Pick<GuildKill, 'bossId' | 'time'>

declare module '../world/player' {
  interface Player {
    /** By the kind of daily boss. */
    dailyFights: Record<string, Attempts>
    guildClaims: Claim[]
  }
}
declare module './guilds' {
  interface Guild {
    kills: GuildKill[]
  }
}
declare module '../world/areas' {
  interface AreaState {
    /** Who has beaten a boss last, by its scene without the group of servers. */
    lastKillers: Record<string, string>
  }
}

const today = () => ({
  dailyFights: Object.fromEntries(
    Object.values(dailyTimes).map(({ id, num }): [number, Attempts] => [id, { num, ad: 0, pay: 0 }]),
  ),
  guildClaims: [],
})
playerHas(today, { day: today })
guildHas(() => ({ kills: [] }), { day: () => ({ kills: [] }) })
areaHas(() => ({ lastKillers: {} }))

counts('dailyBoss')
hasBadges((world, player) => ({
  dailyFb: { state: lowestAwaited(player) },
  guildDaily: { state: unclaimed(world, player).length && claimsLeft(world, player) ? 1 : 0 },
}))

/** Of the bosses whose return the player waits for and could still use. */
function lowestAwaited({ reminders, dailyFights }: Player): number {
  const awaited = (reminders.dailyFb ?? []).flatMap((id) => dailyTrials[id] ?? [])
  const levels = awaited.filter(({ type }) => dailyFights[type]!.num > 0).map(({ lv }) => lv)
  return levels.length ? Math.min(...levels) : 0
}

/** False: none is left, and the fight brings nothing. */
export function useDailyFight(player: Player, kind: number): boolean {
  const fights = player.dailyFights[kind]!
  if (fights.num <= 0) return false
  fights.num--
  count(player, 'dailyBoss')
  return true
}

/** One more fight, for a token or for ingots. */
export function buyDailyFight(player: Player, kind: number, withToken: boolean): void {
  const fights = player.dailyFights[kind]
  const row = dailyTimes[kind]
  if (!fights || !row) throw badParam('type')
  if (fights.pay >= row.pay) throw new Refusal(Status.failed, '今日已无购买次数')
  if (withToken) take(player, PropId.dailyBossItem, 1)
  else take(player, PropId.gc, Number(row.cost.split(',')[fights.pay]))
  fights.pay++
  fights.num++
}

// Guilds

const KILL_EXP = 10
const KILL_FUNDS = 100

const limitOf = ({ lv }: Guild): number => guildLevels[lv]!.factionAtkLimit

declare module '../world/agenda' {
  interface Due {
    residentsHunt: object
  }
}

/** Neighbours fight for their guild also while nobody looks; the last boss of a day is left to players. */
Agenda.every(3 * HOUR, 'residentsHunt', ({ world, clock }) => {
  for (const { guilds } of world.areaStates.values())
    for (const guild of Object.values(guilds)) {
      const [best] = matesOf(world, guild)
        .filter(isResident)
        .sort((a, b) => b.i.lv - a.i.lv)
      const boss = Object.values(guildTrials).findLast(({ lv }) => lv <= (best?.i.lv ?? 0))
      if (!best || !boss || guild.kills.length + 1 >= limitOf(guild)) continue
      const kill = { bossId: boss.bossId, time: clock.seconds, first: best.i.uNa, isOwner: true }
      countGuildKill(world, guild, kill)
    }
})

/** False: the guild has beaten as many as it may in a day, and gets nothing for this one. */
export function countGuildKill(world: World, guild: Guild, kill: GuildKill): boolean {
  if (guild.kills.length >= limitOf(guild)) return false
  guild.kills.push(kill)
  earn(world, guild, KILL_EXP, KILL_FUNDS)
  return true
}

const isSame = (a: Claim, b: Claim): boolean => a.bossId === b.bossId && a.time === b.time

/** What the guild has beaten today, with what of it is the player's. */
export function guildKills(world: World, player: Player) {
  return (guildOf(world, player)?.kills ?? []).map(({ bossId, time, first, isOwner }) => ({
    bossId,
    time,
    first,
    po: isOwner ? [cardOf(player, time)] : [],
    pa: guildChest(guildTrials[bossId]!),
  }))
}

/** Of a martial art that he learns now; which one goes by the hour. */
function cardOf({ i }: Player, time: number): AwardRow {
  const position = 1 + (time % 6)
  const { lv = 1, group = 0 } = i.cards[position] ?? {}
  const row = skill[position]![Math.max(1, lv) - 1]!
  return { propId: cardId(i.group || group, position, i.group ? row.quality : 1), num: CHEST_CARDS }
}

const claimsLeft = (world: World, player: Player): number => {
  const guild = guildOf(world, player)
  return guild ? Math.max(0, limitOf(guild) - player.guildClaims.length) : 0
}

export const unclaimedOf = <T extends Claim>(kills: readonly T[], claimed: readonly Claim[]): T[] =>
  kills.filter((kill) => !claimed.some((each) => isSame(each, kill)))

const unclaimed = (world: World, player: Player): GuildKill[] =>
  unclaimedOf(guildOf(world, player)?.kills ?? [], player.guildClaims)

export function claimGuildKill(world: World, player: Player, claim: Claim): void {
  claimShare(player, claim, guildKills(world, player), player.guildClaims, claimsLeft(world, player))
}

/** Each share is there once, and a member may have only so many of them. */
export function claimShare(
  player: Player,
  claim: Claim,
  kills: readonly (Claim & { po: AwardRow[]; pa: AwardRow[] })[],
  claimed: Claim[],
  left: number,
): void {
  const kill = unclaimedOf(kills, claimed).find((each) => isSame(each, claim))
  if (!kill) throw new Refusal(Status.failed, '奖励不存在或已领取')
  if (!left) throw new Refusal(Status.failed, '领奖次数不足')
  claimed.push({ bossId: kill.bossId, time: kill.time })
  give(player, [...kill.po, ...kill.pa])
}
