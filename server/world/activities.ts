import type { Counts, Deed } from '../../game/shared/deeds'
import { entrances } from '../../game/shared/entrances'
import type { ActivityRecord } from '../../game/shared/userRecord'
import { competitionPart, turnCompetitions } from '../features/competitions'
import { isRecord } from '../params'
import { Refusal, Status } from '../refusal'
import { Agenda } from './agenda'
import { counted, countedSince } from './counters'
import { type Delta, difference, type Fields, settling } from './delta'
import { type Player, playerHas } from './player'
import { copyOf } from './tracked'
import type { World } from './world'

/** What a player has done in one round of an activity: the fields that his record of it has besides the round's own. */
export interface ActivityPart {
  idx: number
  [field: string]: unknown
}

/** What a player had done when a round began, and in the end what he has done in it. */
interface Mark {
  idx: number
  from: Counts
  done?: Counts
}

declare module './player' {
  interface Player {
    parts: Record<string, ActivityPart>
    marks: Record<string, Mark>
    /** Rounds that only this player has, such as those of his first days. */
    ownRounds: { version: number; list: ActivityRecord[] }
  }
}
playerHas(() => ({ parts: {}, marks: {}, ownRounds: { version: 0, list: [] } }), {
  passing(player, now) {
    const { list } = player.ownRounds
    markRounds(player, list, now)
    const running = list.filter(({ end, awardEnd = end }) => now < awardEnd)
    if (running.length < list.length) setOwnRounds(player, running)
  },
})

declare module './agenda' {
  interface Due {
    /** Rounds begin or end. */
    roundTurns: object
  }
}

/** What a feature has in each player's part of its activity. */
interface Feature {
  /** Fields as they are at first. Views and changes need all of them from the start. */
  start?: Fields
  /** What counts from the round's start to its end; `doneIn` tells how much. */
  deed?: Deed | readonly Deed[]
  /** Where clients read how much that is; of several deeds the first. */
  field?: string
  /** What is reckoned anew each time, from the world's own data. */
  read?(world: World, player: Player, round: ActivityRecord): Fields
}

const features = new Map<string, Feature>()

/** Says what players have in an activity; called once, beside the feature's routes. */
export function activityHas(id: string, feature: Feature): void {
  features.set(id, feature)
}

const deedsOf = (id: string): readonly Deed[] => [features.get(id)?.deed ?? []].flat()

/** Who is too young for a round does not hear of it. */
export const hears = ({ i }: Player, { lv = 0 }: ActivityRecord): boolean =>
  i.activity === 1 || (lv as number) <= i.mlv

/** The rounds of the world and the player's own. */
const roundsOf = ({ activities }: World, player: Player): ActivityRecord[] => [
  ...activities.list.filter((round) => hears(player, round)),
  ...player.ownRounds.list,
]

/** Whether a round runs then, `withAwards` also while it still has some to give. */
export const isRunning = (
  { start, end, awardEnd = end }: ActivityRecord,
  now: number,
  withAwards = false,
): boolean => start <= now && now < (withAwards ? awardEnd : end)

/** The activity's round that runs now, `withAwards` also while it still has some to give. */
export function findRunning(
  { activities, clock }: World,
  id: string,
  withAwards = false,
): ActivityRecord | undefined {
  const now = clock.seconds
  return activities.list.find((round) => round.id === id && isRunning(round, now, withAwards))
}

/** The same for a player: refused when there is none, and when he is too young for it. */
export function runningRound(world: World, player: Player, id: string, withAwards = false): ActivityRecord {
  const round = findRunning(world, id, withAwards)
  if (!round) throw new Refusal(Status.failed, '活动已结束')
  if (!hears(player, round)) throw new Refusal(Status.levelLack, '人物等级不足')
  return round
}

/** All rounds that a player can see, with his part in them. */
export function activitiesOf(world: World, player: Player): ActivityRecord[] {
  return roundsOf(world, player).map((round) => ({ ...round, ...partIn(world, player, round) }))
}

/** The player's part in a round, to be written to; what an earlier round left there goes. */
export function partOf(player: Player, { id, idx }: ActivityRecord): ActivityPart {
  if (player.parts[id]?.idx !== idx) {
    const { start, field = '' } = features.get(id) ?? {}
    player.parts[id] = { ...copyOf(start), idx }
    // What is counted is not kept here.
    delete player.parts[id][field]
  }
  return player.parts[id]!
}

export function setPart(player: Player, round: ActivityRecord, fields: object): void {
  Object.assign(partOf(player, round), fields)
}

export function setOwnRounds(player: Player, list: ActivityRecord[]): void {
  player.ownRounds = { version: player.ownRounds.version + 1, list }
  markRounds(player, list, player.i.nowTime)
}

function partIn(world: World, player: Player, round: ActivityRecord): Fields {
  const { id, idx } = round
  const { start, field, read } = features.get(id) ?? {}
  const { idx: held, ...done } = player.parts[id] ?? {}
  const [deed] = deedsOf(id)
  return {
    ...start,
    ...competitionPart(round),
    ...(deed && field && { [field]: doneIn(player, round, deed) }),
    // Whatever is written there counts, so that tests can say how far somebody is.
    ...(held === idx && done),
    ...read?.(world, player, round),
  }
}

/** How often the player has done something in a round; only what its feature names is known. */
export function doneIn(player: Player, { id, idx, start }: ActivityRecord, deed: Deed): number {
  const mark = player.marks[id]
  if (mark?.idx === idx) return mark.done ? (mark.done[deed] ?? 0) : countedSince(player, mark.from, deed)
  // Who was born into it has done everything in it.
  return player.i.initTime >= start ? counted(player, deed) : 0
}

/** Notes what counts from the start of a round on, and at its end what came of it. */
function markRounds(player: Player, rounds: readonly ActivityRecord[], now: number): void {
  for (const round of rounds) {
    const { id, idx, start, end } = round
    const deeds = deedsOf(id)
    if (!deeds.length || now < start) continue
    const numbers = (of: (deed: Deed) => number) => Object.fromEntries(deeds.map((deed) => [deed, of(deed)]))
    if (player.marks[id]?.idx !== idx) {
      const isBornLater = player.i.initTime >= start
      player.marks[id] = { idx, from: isBornLater ? {} : numbers((deed) => counted(player, deed)) }
    }
    const mark = player.marks[id]!
    if (now >= end) mark.done ??= numbers((deed) => countedSince(player, mark.from, deed))
  }
}

Agenda.on('roundTurns', (_, { world, clock }) => {
  turnCompetitions(world, clock.seconds)
  for (const player of world.players.values()) markRounds(player, world.activities.list, clock.seconds)
})

/** The seven-day events keep their tasks and boxes in blocks of their own; the names of these end so. */
const sevenDays: Record<string, string | undefined> = { sevenDayTask: '', sevenDayTaskAgain: 'Again' }

/** What a player has to do in the seven-day events that he has, and the boxes for it, as his client keeps them. */
export function sevenDayBlocks(world: World, player: Player): [key: string, read: () => Fields][] {
  const find = (id: string) => roundsOf(world, player).find((round) => round.id === id)
  return Object.entries(sevenDays).flatMap(([id, name]): [string, () => Fields][] => {
    if (!find(id)) return []
    const part = (): Fields => {
      const round = find(id)
      return round ? { ...round, ...partIn(world, player, round) } : {}
    }
    const boxes = ({ bl = [], boxActive = 0 }: Fields) => ({ l: bl, boxActive })
    return [
      [`SevenDayTask${name}.getList`, () => ({ l: part().l ?? [] })],
      [`SevenDayBox${name}.getList`, () => boxes(part())],
    ]
  })
}

/**
 * What the client is told of while it holds the list: its version, and the player's part by activity. Where rounds of one
 * activity overlap, its deltas reach the first one only.
 */
export function activityBlock(world: World, player: Player): Fields {
  const parts: Record<string, Fields> = {}
  for (const round of roundsOf(world, player)) {
    const part = partIn(world, player, round)
    const { l, bl, boxActive, ...others } = part
    parts[round.id] ??= sevenDays[round.id] === undefined ? part : others
  }
  return { v: activitiesVersion(world, player), parts }
}

const levels = [...new Set(Object.values(entrances).map(({ lv }) => lv!))]

/** Also another one whenever the player has grown old enough for more. */
const activitiesVersion = ({ activities }: World, { i, ownRounds }: Player): number =>
  activities.version + ownRounds.version + levels.filter((lv) => lv <= i.mlv).length

/**
 * What leads from what the client may have to what is. Rounds come and go with a new version only, which makes the client
 * fetch the list.
 */
export function activityDelta(states: Fields[], now: Fields, isDoubtful: boolean): Delta | undefined {
  const l: Delta = {}
  for (const [id, part] of Object.entries(now.parts as Record<string, Fields>)) {
    const held = states.map((state) => (state.parts as Record<string, Fields>)[id])
    const change = isDoubtful
      ? settling(held.every(isRecord) ? held : [], part)
      : differenceOf(held.at(-1), part)
    if (change) l[`@f_id_@${id}`] = change
  }
  const known = isDoubtful ? states : states.slice(-1)
  const isNew = !known.length || known.some(({ v }) => v !== now.v)
  const delta = { ...(isNew && { '@s.v': now.v }), ...(Object.keys(l).length && { l }) }
  return Object.keys(delta).length ? delta : undefined
}

const differenceOf = (held: Fields | undefined, part: Fields) => held && difference(held, part)
