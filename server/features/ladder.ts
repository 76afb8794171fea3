import type { ArenaEntry, ArenaNews, ArenaRecord, DuelKind } from '../../game/shared/arena'
import type { FightOverPush } from '../../game/shared/fight'
import { freeDuelPeriod, freeDuels } from '../../game/shared/growth/rows/arena'
import { PropId } from '../../game/shared/propIds'
import type { Game } from '../routes/route'
import { areaHas, areaOf, isResident, playersOf, residentsOf } from '../world/areas'
import { count, counts } from '../world/counters'
import { give } from '../world/holdings'
import { type Player, playerHas } from '../world/player'
import type { World } from '../world/world'
import { playerRow } from './cards'
import { ranked, type Score } from './competitions'

/** Ladders: who stands where, and what a duel changes. */

counts('pvp', 'pvpWin', 'pvpPoints')

/** What a player is on a ladder, and what he remembers of his duels there. */
export interface Standing {
  num: number
  nextTime: number
  /** 0: nobody knows him there. */
  rank: number
  score: number
  log: ArenaEntry[]
  /** Entries that the player has not looked at. */
  unseen: number
  /** Victories in a row. */
  streak: number
  /** Whom he met last. */
  met: number[]
  /** The duel that he has been promised, and not entered yet. */
  match?: { tId: number; type: DuelKind }
}

/** Each server has one, and for some days there is one for all that meet. */
export interface Ladder {
  /** What clients call the place of its duels. */
  name: 'arena' | 'crossArena'
  isOpen(world: World): boolean
  standing(world: World, player: Player): Standing
  /** Where somebody begins. */
  firstScore(world: World, player: Player): number
  /** The areas whose players are on it with those of this one. */
  areas(sId: number): number[]
  /** Whether they are brought together; who is chosen by name can be any of them. */
  mayMeet(player: Player, other: Player): boolean
  news: 'arenaNews' | 'crossArenaNews'
  push: 'push.arena' | 'push.crossArena'
  won?(player: Player): void
}

type Arena = Standing & Pick<ArenaRecord, 'win' | 'ids'>

declare module '../world/player' {
  interface Player {
    arena: Arena
  }
}
declare module '../world/areas' {
  interface AreaState {
    arenaNews: ArenaNews[]
  }
}

export const newStanding = (now: number): Standing => ({
  num: freeDuels,
  nextTime: now,
  rank: 0,
  score: 0,
  log: [],
  unseen: 0,
  streak: 0,
  met: [],
})

playerHas(({ now }) => ({ arena: { ...newStanding(now), win: 0, ids: [] } }), {
  week({ arena }) {
    Object.assign(arena, { win: 0, ids: [] })
    return {}
  },
  passing: ({ arena }, now) => regrow(arena, now),
})
areaHas(() => ({ arenaNews: [] }))

/** Free duels come back one by one. */
export function regrow(standing: Standing, now: number): void {
  if (standing.num >= freeDuels || now < standing.nextTime) return
  const grown = Math.floor((now - standing.nextTime) / freeDuelPeriod) + 1
  standing.num = Math.min(freeDuels, standing.num + grown)
  standing.nextTime += grown * freeDuelPeriod
}

export const FIRST_SCORE = 1000
/** Those who live there begin so far from each other, by power. */
export const APART = 20
const MOST_ENTRIES = 50
/** Only victories within so many seconds are news. */
const QUICK = 10
/** Nobody meets these again at once. */
const MET = 3
/** Rivals are about as strong as the player. */
const FAIR = { least: 0.9, most: 1.1 }

const awardOf = { won: 30, lost: 10 }

/** That of the own server. */
export const arenaLadder: Ladder = {
  name: 'arena',
  isOpen: () => true,
  standing: (_, { arena }) => arena,
  firstScore(world, player) {
    if (!isResident(player)) return FIRST_SCORE
    const weaker = residentsOf(world, player.i.sId).filter(({ i }) => i.fp < player.i.fp)
    return FIRST_SCORE + APART * weaker.length
  },
  areas: (sId) => [sId],
  mayMeet: () => true,
  news: 'arenaNews',
  push: 'push.arena',
  won({ arena }) {
    arena.win++
  },
}

/** Whoever has not fought yet begins somewhere. */
export function scoreOf(world: World, player: Player, ladder = arenaLadder): number {
  const standing = ladder.standing(world, player)
  standing.score ||= ladder.firstScore(world, player)
  return standing.score
}

/** Residents have always fought. */
export function ladderOf(world: World, sId: number, ladder = arenaLadder): Score[] {
  const known = onLadder(world, sId, ladder).filter(
    (player) => isResident(player) || ladder.standing(world, player).log.length,
  )
  return ranked(known, (player) => scoreOf(world, player, ladder))
}

const onLadder = (world: World, sId: number, ladder: Ladder): Player[] =>
  ladder.areas(sId).flatMap((area) => playersOf(world, area))

/** 0 for who is not known there. */
export function rankOf(world: World, { i }: Player, ladder = arenaLadder): number {
  return 1 + ladderOf(world, i.sId, ladder).findIndex(({ uId }) => uId === i.uId)
}

/** Everybody whom the player may fight. */
export const rivalsOf = (world: World, player: Player, ladder = arenaLadder): Player[] =>
  onLadder(world, player.i.sId, ladder).filter((other) => other !== player)

/** The one whose power is nearest, but for those he has just met. */
export function findRival(
  world: World,
  player: Player,
  ladder = arenaLadder,
  fits: (other: Player) => boolean = () => true,
): Player | undefined {
  const { i } = player
  const { met } = ladder.standing(world, player)
  const distance = (other: Player) => Math.abs(Math.log(other.i.fp / Math.max(1, i.fp)))
  const others = rivalsOf(world, player, ladder)
    .filter((other) => other.i.fp > 0 && ladder.mayMeet(player, other) && fits(other))
    .sort((a, b) => distance(a) - distance(b))
  const fresh = others.filter((other) => !met.includes(other.i.uId))
  const isFair = ({ i: { fp } }: Player) => fp >= FAIR.least * i.fp && fp <= FAIR.most * i.fp
  return fresh.find(isFair) ?? fresh[0] ?? others[0]
}

export function remember(standing: Standing, rival: Player, type: DuelKind): void {
  standing.match = { tId: rival.i.uId, type }
  standing.met = [rival.i.uId, ...standing.met.filter((uId) => uId !== rival.i.uId)].slice(0, MET)
}

export interface DuelEnd {
  type: DuelKind
  hasWon: boolean
  seconds: number
}

export type DuelResult = Required<Pick<FightOverPush, 'addScore' | 'awards' | 'tInfo'>>

/** The points of both move, both remember it, and everybody hears of a quick victory. */
export function settleDuel(
  game: Game,
  player: Player,
  rival: Player,
  end: DuelEnd,
  ladder = arenaLadder,
): DuelResult {
  const { world } = game
  const { hasWon, type } = end
  const [own, other] = [scoreOf(world, player, ladder), scoreOf(world, rival, ladder)]
  const [mine, his] = [ladder.standing(world, player), ladder.standing(world, rival)]
  const former = rankOf(world, rival, ladder)
  const expected = 1 / (1 + 10 ** ((other - own) / 400))
  const addScore = hasWon ? Math.max(1, Math.round(32 * (1 - expected))) : Math.round(-16 * expected) || 0
  const change = (hasWon ? Math.round(-16 * (1 - expected)) : Math.round(8 * expected)) || 0
  mine.score = Math.max(1, own + addScore)
  his.score = Math.max(1, other + change)

  note(game, mine, rival, { win: hasWon ? 1 : 0, atk: 1, fType: type }, addScore)
  note(game, his, player, { win: hasWon ? 0 : 1, atk: 0, fType: type }, change)
  for (const [one, gained] of [
    [player, addScore],
    [rival, change],
  ] as const)
    if (gained > 0) count(one, 'pvpPoints', gained)
  const [winner, loser] = hasWon ? [player, rival] : [rival, player]
  const [first, last] = hasWon ? [mine, his] : [his, mine]
  first.streak++
  last.streak = 0
  if (hasWon) {
    ladder.won?.(player)
    count(player, 'pvpWin')
  }
  count(player, 'pvp')
  if (end.seconds <= QUICK)
    announce(game, { winner, loser, kill: first.streak, fightTime: end.seconds }, ladder)

  mine.rank = rankOf(world, player, ladder)
  his.rank = rankOf(world, rival, ladder)
  const { score, rank } = his
  const tInfo = { score, rank, sChange: score - other, rChange: former && former - rank }
  const awards = give(player, [{ propId: PropId.anc, num: hasWon ? awardOf.won : awardOf.lost }])
  return { addScore, awards, tInfo }
}

function note(
  { world, clock }: Game,
  standing: Standing,
  other: Player,
  how: Pick<ArenaEntry, 'win' | 'atk' | 'fType'>,
  change: number,
): void {
  // Clients ask for what is later than the last one they have.
  const time = Math.max(clock.seconds, (standing.log.at(-1)?.time ?? 0) + 1)
  const points = { add: Math.max(0, change), sub: Math.max(0, -change) }
  standing.log = [...standing.log, Object.assign(looksOf(world, other), how, points, { time })].slice(
    -MOST_ENTRIES,
  )
  if (!how.atk) standing.unseen++
}

interface Victory {
  winner: Player
  loser: Player
  kill: number
  fightTime: number
}

function announce(
  { world, clock, push }: Game,
  { winner, loser, kill, fightTime }: Victory,
  ladder: Ladder,
): void {
  const told = { win: winner.i.uNa, lose: loser.i.uNa, kill, fightTime, time: clock.seconds }
  const news: ArenaNews = Object.assign(looksOf(world, winner), told)
  const areas = ladder.areas(winner.i.sId)
  for (const sId of areas) {
    const area = areaOf(world, sId)
    area[ladder.news] = [...area[ladder.news], news].slice(-MOST_ENTRIES)
  }
  for (const uId of world.online)
    if (areas.includes(world.players.get(uId)?.i.sId ?? 0)) push(uId, ladder.push, news)
}

/** What stays of somebody in an entry, whatever becomes of him. */
function looksOf(world: World, player: Player) {
  const { uId, name, sex, skin, cShow, cardEso, group, position, fashion } = playerRow(world, player)
  return { uId, name, sex, skin, cShow, cardEso, group, position, fashion }
}
