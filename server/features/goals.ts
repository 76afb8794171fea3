/*
 * Shows the goals of a competition round, pays their rewards, sells its offers and counts adverts.
 * What a player has had lies in `player.goals` under the activity's id and holds just for the
 * round whose `idx` it carries. `hadIn` reads it without touching the player, while `keptIn`
 * replaces an outdated record and must come before a write. Apart from adverts, progress is not
 * stored here: `progressOf` works it out from deeds, counters and scores whenever goals are shown
 * or claimed.
 */
import type { Deed } from '../../game/shared/deeds'
import { doubleSoldBy } from '../../game/shared/doubleBuffs'
import {
  type AchievementRow,
  entryFields,
  RushTopTaskType as Kind,
  type TaggedRow,
  tagAchievements,
} from '../../game/shared/goals'
import { param } from '../../game/shared/growth/rows/param'
import { isManaging } from '../../game/shared/guild/roles'
import { PropId } from '../../game/shared/propIds'
import type { AwardRow } from '../../game/shared/tables'
import { DAY } from '../../game/shared/time'
import type { ActivityRecord } from '../../game/shared/userRecord'
import { checkClaim, Refusal, Status } from '../refusal'
import type { Call } from '../routes/route'
import { activityHas, doneIn, runningRound } from '../world/activities'
import { countedSince } from '../world/counters'
import type { Fields } from '../world/delta'
import { give, take } from '../world/holdings'
import { type Player, playerHas } from '../world/player'
import type { World } from '../world/world'
import { competitionOf, competitionScore, designOf } from './competitions'
import { guildOf, matesOf } from './guilds'

/** What a player has had of a round's goals. */
interface Had {
  idx: number
  /** Rewards that he has taken, as "kind:goal". */
  taken: string[]
  /**
   * How many were bought, by the goal's id; `maxTimes` is checked against it.
   */
  bought: Record<number, number>
  /** Adverts that he has watched for his guild. */
  ads: number
}

declare module '../world/player' {
  interface Player {
    goals: Record<string, Had>
  }
}

const nameOf = (kind: Kind, goal: number) => `${kind}:${goal}`
/**
 * Cutting the 0 off leaves the kind with its colon. Were the kind 4, "4:" would match "4:12" but
 * not "41:2", which a bare "4" would also catch.
 */
const isDaily = (taken: string) => taken.startsWith(nameOf(Kind.dailyTask, 0).slice(0, -1))

playerHas(() => ({ goals: {} }), {
  // Each day has its own.
  day({ goals }) {
    // Only the taken marks of daily goals go; other rewards, purchases and adverts last for the
    // round. The records are changed in place, so no fields are handed back.
    for (const had of Object.values(goals)) had.taken = had.taken.filter((each) => !isDaily(each))
    return {}
  },
})

/**
 * Its list and map are shared by all the records that `hadIn` makes up, so nobody may write to
 * them; `keptIn` builds fresh ones for that.
 */
const nothing = { taken: [], bought: {}, ads: 0 }

/**
 * A record with another `idx` belongs to another round and counts as empty.
 */
const hadIn = ({ goals }: Player, { id, idx }: ActivityRecord): Had =>
  goals[id]?.idx === idx ? goals[id] : { idx, ...nothing }

/** To be written to. */
function keptIn(player: Player, round: ActivityRecord): Had {
  const { id, idx } = round
  if (player.goals[id]?.idx !== idx) player.goals[id] = { idx, taken: [], bought: {}, ads: 0 }
  return player.goals[id]!
}

function goalsIn(round: ActivityRecord): TaggedRow[] {
  return tagAchievements(designOf(round)?.achievement)
}

/** Of a guild's goals it counts how many members have reached them. */
const isShared = ({ nums }: AchievementRow): boolean => nums !== undefined

/**
 * Payments are always counted. Goals of the kind `multiLimitTask` name their deed in `type`, and
 * the set drops those named by several goals.
 */
const deedsOf = (rows: TaggedRow[]): Deed[] => [
  'recharge',
  ...new Set(rows.flatMap(({ taskType, type }) => (taskType === Kind.multiLimitTask ? [type as Deed] : []))),
]

/** Says that players see the goals of a competition in their part of it; `more` is what else they see there. */
export function showGoals(id: string, more?: (world: World, player: Player) => Fields): void {
  // No round is at hand when goals are registered, so a record with just `id` and `cId` serves to
  // look up the design.
  const deed = deedsOf(goalsIn({ id, cId: 1 } as ActivityRecord))
  activityHas(id, {
    deed,
    read: (world, player, round) => ({ ...goalPart(world, player, round), ...more?.(world, player) }),
  })
}

/** Every field from the start: later only changes travel. */
function goalPart(world: World, player: Player, round: ActivityRecord): Fields {
  const had = hadIn(player, round)
  const rows = goalsIn(round)
  const multiAchieveNum: Record<string, number> = {}
  const entries: Record<string, object[]> = { l: [], rl: [], adl: [], dl: [], tl: [], bl: [] }
  for (const row of rows) {
    const { taskType: kind, id, type } = row
    if (kind === Kind.multiLimitTask) multiAchieveNum[String(type)] = doneIn(player, round, type as Deed)
    const award = had.taken.includes(nameOf(kind, id)) ? 1 : 0
    // Spreading `false` adds nothing, so `person` appears on guild goals alone, as `buyNum` does
    // on offers.
    const person = isShared(row) && { person: membersWith(world, player, round, row) }
    const buyNum = kind === Kind.limitBuy && { buyNum: had.bought[id] ?? 0 }
    entries[entryFields[kind]]!.push({ id, award, ...person, ...buyNum })
  }
  return {
    achieveNum: competitionScore(world, player, round.id, round.idx),
    rechargeNum: doneIn(player, round, 'recharge'),
    adNum: had.ads,
    dailyNum: spentToday(player, round),
    multiAchieveNum,
    ...entries,
  }
}

function membersWith(world: World, player: Player, round: ActivityRecord, row: TaggedRow): number {
  const guild = guildOf(world, player)
  if (!guild) return 0
  // `value` is what one member must reach, `nums` how many must do so: with 100 and 5, five mates
  // need at least 100 each.
  return matesOf(world, guild).filter((mate) => progressOf(world, mate, round, row) >= row.value).length
}

/** Stamina. What is spent on days after the round is nothing to it, though rewards still wait. */
const spentToday = (player: Player, { end }: ActivityRecord): number =>
  player.i.nextDayTime - DAY < end ? countedSince(player, player.spans.day ?? {}, 'costPhy') : 0

/**
 * Kinds that are not named here are measured by the competition's score.
 */
function progressOf(world: World, player: Player, round: ActivityRecord, row: TaggedRow): number {
  const { taskType: kind, type } = row
  if (kind === Kind.limitRecharge) return doneIn(player, round, 'recharge')
  if (kind === Kind.limitadvertising) return hadIn(player, round).ads
  if (kind === Kind.dailyTask) return spentToday(player, round)
  if (kind === Kind.multiLimitTask) return doneIn(player, round, type as Deed)
  return competitionScore(world, player, round.id, round.idx)
}

function findGoal(round: ActivityRecord, kind: Kind, id: number): TaggedRow {
  const found = goalsIn(round).find((row) => row.taskType === kind && row.id === id)
  if (!found) throw new Refusal(Status.failed, '成就不存在')
  return found
}

/** Until the competition's rewards are gone, those of its goals can be taken too. */
export function claimGoal({ world, player }: Call, activity: string, kind: Kind, id: number): AwardRow[] {
  const round = runningRound(world, player, activity, true)
  const row = findGoal(round, kind, id)
  // A guild goal compares its count of members with `nums`, others compare the player's own
  // progress with `value`. An offer without `nums` is never reached, as it is bought and not
  // claimed.
  const isReached = isShared(row)
    ? membersWith(world, player, round, row) >= row.nums!
    : kind !== Kind.limitBuy && progressOf(world, player, round, row) >= row.value
  const had = keptIn(player, round)
  checkClaim(had.taken.includes(nameOf(kind, id)), isReached)
  const role = guildOf(world, player)?.members[player.i.uId] ?? 0
  if (kind === Kind.limitadvertising && !isManaging(role))
    throw new Refusal(Status.failed, '仅帮主、副帮主、长老可以领取')
  had.taken = [...had.taken, nameOf(kind, id)]
  return give(player, row.awards ?? [])
}

/** What a competition sells for ingots while it runs. */
export function buyOffer({ world, player }: Call, activity: string, id: number, num: number): AwardRow[] {
  const round = runningRound(world, player, activity)
  const { itemId, cost, maxTimes = 0 } = findGoal(round, Kind.limitBuy, id)
  const had = keptIn(player, round)
  const bought = had.bought[id] ?? 0
  // With `maxTimes` 5 and 3 bought, 2 more pass and 3 are refused. A goal without `maxTimes`
  // allows none.
  if (!itemId || !cost || bought + num > maxTimes) throw new Refusal(Status.failed, '已达购买上限')
  // Payment comes before the purchase is noted: should `take` throw, neither the count nor the bag
  // has changed.
  take(player, PropId.gc, cost * num)
  had.bought = { ...had.bought, [id]: bought + num }
  return give(player, [{ propId: itemId, num }])
}

/** An advert counts for the guild of whoever has watched it. */
export function watchAdvert({ world, player }: Call, activity: string): void {
  const round = runningRound(world, player, activity)
  if (!goalsIn(round).some(({ taskType }) => taskType === Kind.limitadvertising))
    throw new Refusal(Status.failed, '成就不存在')
  if (!guildOf(world, player)) throw new Refusal(Status.failed, '尚未加入帮会')
  keptIn(player, round).ads++
}

/** How far the members of the player's guild are, the best first. */
export function memberProgress({ world, player }: Call, activity: string, kind: Kind) {
  const round = world.activities.list.find((each) => each.id === activity)
  const guild = guildOf(world, player)
  if (!round || !competitionOf(activity) || !guild) throw new Refusal(Status.failed, '帮会不存在')
  // `progressOf` looks at neither `id` nor `value`, so zeros do for a row that stands for a whole
  // kind.
  const row: TaggedRow = { taskType: kind, id: 0, value: 0 }
  const members = matesOf(world, guild).map((mate) => ({
    name: mate.i.uNa,
    score: progressOf(world, mate, round, row),
  }))
  members.sort((a, b) => b.score - a.score)
  // Equal scores still get ranks of their own: 50, 50 and 30 become 1, 2 and 3.
  return members.map((member, at) => ({ ...member, rank: at + 1 }))
}

const figure = (name: string) => param[name]!.value

/** Some competitions sell rewards that count twice. */
export function buyDoubles({ world, player }: Call, activity: string): void {
  runningRound(world, player, activity)
  const sold = doubleSoldBy(activity)
  if (!sold) throw new Refusal(Status.failed, '活动未开启')
  // What would wait after this purchase. With 3 waiting, 2 sold at a time and a limit of 5, this
  // one passes and the next is refused.
  const waiting = (player.awardBuff[sold.key] ?? 0) + Number(figure(sold.base))
  if (waiting > Number(figure(sold.limit))) throw new Refusal(Status.failed, '达到激活上限，请先使用')
  // The cost is text, the item before the comma and its price after it: "7,50" takes 50 of item 7.
  const [item = 0, price = 0] = figure(sold.cost).split(',').map(Number)
  take(player, item, price)
  player.awardBuff[sold.key] = waiting
}
