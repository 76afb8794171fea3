import { activityRank, type RushRankRow } from '../../game/shared/growth/rows/activityRank'
import type { ActivityRecord } from '../../game/shared/userRecord'
import { isRecord } from '../params'
import { competitionScore, isCompetition } from './competitions'
import { type Delta, difference, type Fields, settling } from './delta'
import { type Player, playerHas } from './player'
import type { World } from './world'

/** What a player has done in one round of an activity: the fields that his record of it has besides the round's own. */
export interface ActivityPart {
  idx: number
  [field: string]: unknown
}

declare module './player' {
  interface Player {
    parts: Record<string, ActivityPart>
    /** Rounds that only this player has, such as those of his first days. */
    ownRounds: { version: number; list: ActivityRecord[] }
  }
}
playerHas(() => ({ parts: {}, ownRounds: { version: 0, list: [] } }))

/** All rounds that a player can see, with his part in them. */
export function activitiesOf(world: World, player: Player): ActivityRecord[] {
  return [...world.activities.list, ...player.ownRounds.list].map((round) => ({
    ...round,
    ...partIn(world, player, round),
  }))
}

/** Writes into the player's part in a round; what an earlier round left there goes. */
export function setPart(player: Player, { id, idx }: ActivityRecord, fields: object): void {
  if (player.parts[id]?.idx !== idx) player.parts[id] = { idx }
  Object.assign(player.parts[id]!, fields)
}

export function setOwnRounds(player: Player, list: ActivityRecord[]): void {
  player.ownRounds = { version: player.ownRounds.version + 1, list }
}

function partIn(world: World, player: Player, { id, idx }: ActivityRecord): Fields {
  const { idx: held, ...done } = player.parts[id] ?? {}
  return { ...(isCompetition(id) && entry(world, player, id, idx)), ...(held === idx && done) }
}

function entry(world: World, player: Player, id: string, idx: number): Fields {
  const goals = (activityRank[id] as RushRankRow).list[0]!.achievement
  return {
    award: 0,
    achieveNum: competitionScore(world, player, id, idx),
    l: goals.map((goal) => ({ id: goal.id, award: 0 })),
  }
}

/**
 * What the client is told of while it holds the list: its version, and the player's part by activity. Where rounds of one
 * activity overlap, its deltas reach the first one only.
 */
export function activityBlock(world: World, player: Player): Fields {
  const parts: Record<string, Fields> = {}
  for (const round of [...world.activities.list, ...player.ownRounds.list])
    parts[round.id] ??= partIn(world, player, round)
  return { v: activitiesVersion(world, player), parts }
}

export const activitiesVersion = ({ activities }: World, { ownRounds }: Player): number =>
  activities.version + ownRounds.version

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
