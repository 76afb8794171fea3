import type { ArenaEntry, ArenaNews, ArenaRecord, DuelKind } from '../../game/shared/arena'
import type { FightOverPush } from '../../game/shared/fight'
import { freeDuelPeriod, freeDuels } from '../../game/shared/growth/rows/arena'
import { PropId } from '../../game/shared/propIds'
import type { Game } from '../routes/route'
import { areaHas, areaOf, isResident, playersOf } from './areas'
import { playerRow } from './cards'
import { ranked, type Score } from './competitions'
import { count } from './counters'
import { give } from './holdings'
import { type Player, playerHas } from './player'
import type { World } from './world'

/** The arena's ladder: who stands where, and what a duel changes. */

interface Arena extends ArenaRecord {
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

declare module './player' {
  interface Player {
    arena: Arena
  }
}
declare module './areas' {
  interface AreaState {
    arenaNews: ArenaNews[]
  }
}

playerHas(
  ({ now }) => ({
    arena: {
      num: freeDuels,
      nextTime: now,
      win: 0,
      ids: [],
      rank: 0,
      score: 0,
      firstLog: [],
      log: [],
      unseen: 0,
      streak: 0,
      met: [],
    },
  }),
  {
    week({ arena }) {
      Object.assign(arena, { win: 0, ids: [] })
      return {}
    },
    passing({ arena }, now) {
      if (arena.num >= freeDuels || now < arena.nextTime) return
      const grown = Math.floor((now - arena.nextTime) / freeDuelPeriod) + 1
      arena.num = Math.min(freeDuels, arena.num + grown)
      arena.nextTime += grown * freeDuelPeriod
    },
  },
)
areaHas(() => ({ arenaNews: [] }))

const FIRST_SCORE = 1000
/** Those who live there begin so far from each other, by power. */
const APART = 20
const MOST_ENTRIES = 50
/** Only victories within so many seconds are news. */
const QUICK = 10
/** Nobody meets these again at once. */
const MET = 3
/** Rivals are about as strong as the player. */
const FAIR = { least: 0.9, most: 1.1 }

const awardOf = { won: 30, lost: 10 }

/** Whoever has not fought yet begins here. */
export function scoreOf(world: World, player: Player): number {
  const { arena, i } = player
  if (!arena.score) {
    const weaker = isResident(player)
      ? playersOf(world, i.sId).filter((other) => isResident(other) && other.i.fp < i.fp)
      : []
    arena.score = FIRST_SCORE + APART * weaker.length
  }
  return arena.score
}

/** Residents have always fought. */
export function ladderOf(world: World, sId: number): Score[] {
  const known = playersOf(world, sId).filter((player) => isResident(player) || player.arena.log.length)
  return ranked(known, (player) => scoreOf(world, player))
}

/** 0 for who is not known there. */
export function rankOf(world: World, { i }: Player): number {
  return 1 + ladderOf(world, i.sId).findIndex(({ uId }) => uId === i.uId)
}

/** The one whose power is nearest, but for those he has just met. */
export function findRival(
  world: World,
  player: Player,
  fits: (other: Player) => boolean = () => true,
): Player | undefined {
  const { i, arena } = player
  const distance = (other: Player) => Math.abs(Math.log(other.i.fp / Math.max(1, i.fp)))
  const others = playersOf(world, i.sId)
    .filter((other) => other !== player && other.i.fp > 0 && fits(other))
    .sort((a, b) => distance(a) - distance(b))
  const fresh = others.filter((other) => !arena.met.includes(other.i.uId))
  const isFair = ({ i: { fp } }: Player) => fp >= FAIR.least * i.fp && fp <= FAIR.most * i.fp
  return fresh.find(isFair) ?? fresh[0] ?? others[0]
}

export function remember({ arena }: Player, rival: Player, type: DuelKind): void {
  arena.match = { tId: rival.i.uId, type }
  arena.met = [rival.i.uId, ...arena.met.filter((uId) => uId !== rival.i.uId)].slice(0, MET)
}

export interface DuelEnd {
  type: DuelKind
  hasWon: boolean
  seconds: number
}

export type DuelResult = Required<Pick<FightOverPush, 'addScore' | 'awards' | 'tInfo'>>

/** The points of both move, both remember it, and everybody hears of a quick victory. */
export function settleDuel(game: Game, player: Player, rival: Player, end: DuelEnd): DuelResult {
  const { world } = game
  const { hasWon, type } = end
  const [own, other] = [scoreOf(world, player), scoreOf(world, rival)]
  const former = rankOf(world, rival)
  const expected = 1 / (1 + 10 ** ((other - own) / 400))
  const addScore = hasWon ? Math.max(1, Math.round(32 * (1 - expected))) : Math.round(-16 * expected) || 0
  const change = (hasWon ? Math.round(-16 * (1 - expected)) : Math.round(8 * expected)) || 0
  player.arena.score = Math.max(1, own + addScore)
  rival.arena.score = Math.max(1, other + change)

  note(game, player, rival, { win: hasWon ? 1 : 0, atk: 1, fType: type }, addScore)
  note(game, rival, player, { win: hasWon ? 0 : 1, atk: 0, fType: type }, change)
  for (const [one, gained] of [
    [player, addScore],
    [rival, change],
  ] as const)
    if (gained > 0) count(one, 'pvpPoints', gained)
  const [winner, loser] = hasWon ? [player, rival] : [rival, player]
  winner.arena.streak++
  loser.arena.streak = 0
  if (hasWon) {
    player.arena.win++
    count(player, 'pvpWin')
  }
  count(player, 'pvp')
  if (end.seconds <= QUICK) announce(game, winner, loser, end.seconds)

  for (const one of [player, rival]) one.arena.rank = rankOf(world, one)
  const { score, rank } = rival.arena
  const tInfo = { score, rank, sChange: score - other, rChange: former && former - rank }
  const awards = give(player, [{ propId: PropId.anc, num: hasWon ? awardOf.won : awardOf.lost }])
  return { addScore, awards, tInfo }
}

function note(
  { world, clock }: Game,
  { arena }: Player,
  other: Player,
  how: Pick<ArenaEntry, 'win' | 'atk' | 'fType'>,
  change: number,
): void {
  // Clients ask for what is later than the last one they have.
  const time = Math.max(clock.seconds, (arena.log.at(-1)?.time ?? 0) + 1)
  const points = { add: Math.max(0, change), sub: Math.max(0, -change) }
  arena.log = [...arena.log, Object.assign(looksOf(world, other), how, points, { time })].slice(-MOST_ENTRIES)
  if (!how.atk) arena.unseen++
}

function announce({ world, clock, push }: Game, winner: Player, loser: Player, fightTime: number): void {
  const { sId } = winner.i
  const area = areaOf(world, sId)
  const told = { win: winner.i.uNa, lose: loser.i.uNa, kill: winner.arena.streak }
  const news = Object.assign(looksOf(world, winner), told, { fightTime, time: clock.seconds })
  area.arenaNews = [...area.arenaNews, news].slice(-MOST_ENTRIES)
  for (const uId of world.online) if (world.players.get(uId)?.i.sId === sId) push(uId, 'push.arena', news)
}

/** What stays of somebody in an entry, whatever becomes of him. */
function looksOf(world: World, player: Player) {
  const { uId, name, sex, skin, cShow, cardEso, group, position, fashion } = playerRow(world, player)
  return { uId, name, sex, skin, cShow, cardEso, group, position, fashion }
}
