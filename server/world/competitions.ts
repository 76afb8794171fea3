import { levelGrowth, MAX_LEVEL } from '../../game/shared/levels'
import { Agenda } from './agenda'
import { areaHas, areaOf, playersOf } from './areas'
import { counted } from './counters'
import type { Player } from './player'
import type { World } from './world'

export interface Score {
  uId: number
  score: number
}

declare module './agenda' {
  interface Due {
    competitionBegins: { id: string; idx: number }
    competitionOver: { id: string; idx: number }
  }
}
declare module './areas' {
  interface AreaState {
    /** What players had reached when competitions began, where only what comes later counts. */
    starts: Record<string, { idx: number; scores: Record<string, number> }>
    /** How competitions ended, by their ids: what players reach later does not count. */
    finals: Record<string, { idx: number; scores: Score[] }>
  }
}
areaHas(() => ({ starts: {}, finals: {} }))

interface Competition {
  /** Never goes back where it counts from the start. */
  measure(player: Player): number
  isFromStart?: true
}

const competitions = new Map<string, Competition>([
  ['fpRank', { measure: ({ i }) => i.fp }],
  ['levelRank', { measure: ({ i }) => i.lv }],
  ['expRank', { measure: allExperience, isFromStart: true }],
  ['bcCrossRank', { measure: (player) => counted(player, 'gainBc'), isFromStart: true }],
])

export const isCompetition = (id: string): boolean => competitions.has(id)

const experienceUntil = [0]
for (let lv = 1; lv < MAX_LEVEL; lv++) experienceUntil[lv] = experienceUntil[lv - 1]! + levelGrowth(lv).exp

function allExperience({ i }: Player): number {
  return experienceUntil[i.lv - 1]! + i.exp
}

/** Those who have a score, the best first. */
export function ranked(players: readonly Player[], measure: (player: Player) => number): Score[] {
  const scores = players.map((player) => ({ uId: player.i.uId, score: measure(player) }))
  return scores.filter(({ score }) => score > 0).sort(byScore)
}

export const byScore = (a: Score, b: Score): number => b.score - a.score || a.uId - b.uId

/** Stands of one area; `isOver` keeps them as they are for good. */
export function competitionScores(
  world: World,
  sId: number,
  { id, idx }: { id: string; idx: number },
  isOver: boolean,
): Score[] {
  const { finals } = areaOf(world, sId)
  const known = finals[id]
  if (known?.idx === idx) return known.scores
  const scores = ranked(playersOf(world, sId), (player) => competitionScore(world, player, id, idx))
  if (isOver) finals[id] = { idx, scores }
  return scores
}

/** What a player has reached in a round by now, or had when it ended. */
export function competitionScore(world: World, player: Player, id: string, idx: number): number {
  const { measure, isFromStart } = competitions.get(id)!
  const { uId, sId } = player.i
  const area = world.areaStates.get(sId)
  const final = area?.finals[id]
  if (final?.idx === idx) return final.scores.find((entry) => entry.uId === uId)?.score ?? 0
  if (!isFromStart) return measure(player)
  const start = area?.starts[id]
  // Whoever came to the game later began with nothing.
  return start?.idx === idx ? measure(player) - (start.scores[uId] ?? 0) : 0
}

Agenda.on('competitionBegins', ({ id, idx }, { world }) => {
  const competition = competitions.get(id)
  if (!competition?.isFromStart) return
  for (const [sId, { starts }] of world.areaStates) {
    if (starts[id]?.idx === idx) continue
    const scores = playersOf(world, sId).map((player) => [player.i.uId, competition.measure(player)])
    starts[id] = { idx, scores: Object.fromEntries(scores) }
  }
})

Agenda.on('competitionOver', ({ id, idx }, { world }) => {
  if (!isCompetition(id)) return
  for (const sId of world.areaStates.keys()) competitionScores(world, sId, { id, idx }, true)
})
