import type { Counts, Deed } from '../../game/shared/deeds'
import { entrances } from '../../game/shared/entrances'
import type { ActivityRecord } from '../../game/shared/userRecord'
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

/** Those that features write to, by activity; each names its own beside its `activityHas`. */
// biome-ignore lint/suspicious/noEmptyInterface: features fill it
export interface Parts {}

/** What clients read there besides: counted, or reckoned anew each time. */
// biome-ignore lint/suspicious/noEmptyInterface: features fill it
export interface Seen {}

type Own<Id extends string> = Id extends keyof Parts ? Parts[Id] : unknown
export type SeenIn<Id extends string> = Id extends keyof Seen ? Partial<Seen[Id]> : Fields
type Part<Id extends string> = ActivityPart & Own<Id>

/** A round of which the compiler knows whose it is, and so what players do in it. */
export type Round<Id extends string> = ActivityRecord & { id: Id } & (Id extends keyof Seen
    ? Partial<Seen[Id]>
    : unknown)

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
interface Feature<Id extends string = string> {
  /** Fields as they are at first. Views and changes need all of them from the start. */
  start?: Fields & Own<Id>
  /** What counts from the round's start to its end; `doneIn` tells how much. */
  deed?: Deed | readonly Deed[]
  /** Where clients read how much that is; of several deeds the first. */
  field?: Id extends keyof Seen ? keyof Seen[Id] & string : string
  /** What is reckoned anew each time, from the world's own data. */
  read?(world: World, player: Player, round: Round<Id>): SeenIn<Id> & Partial<ActivityRecord>
  /** Fields that the client keeps in blocks of their own, apart from the list of activities. */
  apart?: readonly string[]
}

const features = new Map<string, Feature>()

/** Says what players have in an activity; called once, beside the feature's routes. */
export function activityHas<Id extends string>(id: Id, feature: Feature<Id>): void {
  features.set(id, feature)
}

const commonFields: ((round: ActivityRecord) => Fields)[] = []

/** The same for activities of a kind, whatever else each of them has. */
export function roundsHave(fields: (round: ActivityRecord) => Fields): void {
  commonFields.push(fields)
}

const whenRoundsTurn: ((world: World, now: number) => void)[] = []

/** Told when rounds have begun or ended, before players have their part in it noted. */
export function onRoundsTurn(tell: (world: World, now: number) => void): void {
  whenRoundsTurn.push(tell)
}

const deedsOf = (id: string): readonly Deed[] => [features.get(id)?.deed ?? []].flat()

/** Who is too young for a round does not hear of it. */
export const hears = ({ i }: Player, { lv = 0 }: ActivityRecord): boolean => i.activity === 1 || lv <= i.mlv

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
export function findRunning<Id extends string>(
  { activities, clock }: World,
  id: Id,
  withAwards = false,
): Round<Id> | undefined {
  const now = clock.seconds
  return activities.list.find(
    (round): round is Round<Id> => round.id === id && isRunning(round, now, withAwards),
  )
}

const findAnnounced = <Id extends string>({ activities, clock }: World, id: Id): Round<Id> | undefined =>
  activities.list.find((round): round is Round<Id> => round.id === id && clock.seconds < round.start)

/** What may be looked at: from when a round is announced until its last award is gone. */
export const findKnown = <Id extends string>(world: World, id: Id): Round<Id> | undefined =>
  findRunning(world, id, true) ?? findAnnounced(world, id)

/** The same for a player: refused when there is none, and when he is too young for it. */
export function knownRound<Id extends string>(world: World, player: Player, id: Id): Round<Id> {
  return openTo(player, findKnown(world, id))
}

/** For what can be done only while it runs, `withAwards` also while it still has some to give. */
export function runningRound<Id extends string>(
  world: World,
  player: Player,
  id: Id,
  withAwards = false,
): Round<Id> {
  const round = findRunning(world, id, withAwards)
  if (!round && findAnnounced(world, id)) throw new Refusal(Status.failed, '活动尚未开启')
  return openTo(player, round)
}

function openTo<Id extends string>(player: Player, round: Round<Id> | undefined): Round<Id> {
  if (!round) throw new Refusal(Status.failed, '活动已结束')
  if (!hears(player, round)) throw new Refusal(Status.levelLack, '人物等级不足')
  return round
}

/** All rounds that a player can see, with his part in them. */
export function activitiesOf(world: World, player: Player): ActivityRecord[] {
  return roundsOf(world, player).map((round) => ({ ...round, ...partIn(world, player, round) }))
}

/** The same of one activity. */
export function activityOf<Id extends string>(
  world: World,
  player: Player,
  id: Id,
): (Round<Id> & Own<Id>) | undefined {
  const round = roundsOf(world, player).find((each): each is Round<Id> => each.id === id)
  return round && ({ ...round, ...partIn(world, player, round) } as Round<Id> & Own<Id>)
}

/** The player's part in a round as it is, if he has done anything in it. */
export function partHeld<Id extends string>({ parts }: Player, { id, idx }: Round<Id>): Part<Id> | undefined {
  return parts[id]?.idx === idx ? (parts[id] as Part<Id>) : undefined
}

/** The same to be written to; what an earlier round left there goes. */
export function partOf<Id extends string>(player: Player, round: Round<Id>): Part<Id> {
  const { id, idx } = round
  if (!partHeld(player, round)) {
    const { start, field = '' } = features.get(id) ?? {}
    player.parts[id] = { ...copyOf(start), idx }
    // What is counted is not kept here.
    delete player.parts[id][field]
  }
  return player.parts[id] as Part<Id>
}

export function setPart(player: Player, round: ActivityRecord, fields: object): void {
  Object.assign(partOf(player, round), fields)
}

export function setOwnRounds(player: Player, list: ActivityRecord[]): void {
  player.ownRounds = { version: player.ownRounds.version + 1, list }
  markRounds(player, list, player.i.nowTime)
}

function partIn(world: World, player: Player, round: ActivityRecord): Fields {
  const { id } = round
  const { start, field, read } = features.get(id) ?? {}
  const { idx: _, ...done } = partHeld(player, round) ?? {}
  const [deed] = deedsOf(id)
  return {
    ...start,
    ...Object.assign({}, ...commonFields.map((fields) => fields(round))),
    ...(deed && field && { [field]: doneIn(player, round, deed) }),
    // Whatever is written there counts, so that tests can say how far somebody is.
    ...done,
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
  for (const tell of whenRoundsTurn) tell(world, clock.seconds)
  for (const player of world.players.values()) markRounds(player, world.activities.list, clock.seconds)
})

/**
 * What the client is told of while it holds the list: its version, and the player's part by activity. Where rounds of one
 * activity overlap, its deltas reach the first one only.
 */
export function activityBlock(world: World, player: Player) {
  const parts: Record<string, Fields> = {}
  for (const round of roundsOf(world, player)) {
    const part = partIn(world, player, round)
    for (const field of features.get(round.id)?.apart ?? []) delete part[field]
    parts[round.id] ??= part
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
