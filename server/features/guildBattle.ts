/**
 * Guilds fight for arenas. What a member wins there counts for his guild, and the first one with enough of it has won at
 * once. What happens on an arena stands in `server/fight/events`.
 */

import { isCrossId } from '../../game/shared/entrances'
import {
  arenaIds,
  type BattleId,
  battles,
  PAY_EVERY,
  WINNING_SCORE,
} from '../../game/shared/events/guildBattle'
import { battleMaps, guildPlaces, serverPlaces } from '../../game/shared/growth/rows/guildBattle'
import type { ActivityRecord } from '../../game/shared/userRecord'
import type { Game } from '../routes/route'
import { findRunning } from '../world/activities'
import { Agenda } from '../world/agenda'
import { areaHas, areaOf, isResident } from '../world/areas'
import { type Player, playerHas } from '../world/player'
import type { World } from '../world/world'
import { areasOf, compete, settleCompetition } from './competitions'
import { type Guild, guildOf, guildsOf, matesOf } from './guilds'

declare module '../world/player' {
  interface Player {
    /** What he has won for his guild in the last battle that he was in. */
    battle: { idx: number; score: number }
  }
}
declare module '../world/areas' {
  interface AreaState {
    /** The last rounds that were won before their time. */
    wonBattles: Partial<Record<BattleId, number>>
  }
}
declare module '../world/agenda' {
  interface Due {
    rivalsHold: object
  }
}
playerHas(() => ({ battle: { idx: 0, score: 0 } }))
areaHas(() => ({ wonBattles: {} }))

/** Over before its time. */
export const isDecided = (world: World, sId: number, id: BattleId, idx: number): boolean =>
  areaOf(world, areasOf(id, sId)[0]!).wonBattles[id] === idx

for (const id of battles) {
  compete(id, {
    by: 'guild',
    isLive: true,
    measure: ({ battle }, idx) => (battle.idx === idx ? battle.score : 0),
    hasFought: ({ battle }, idx) => battle.idx === idx,
    isDecided: (world, sId, idx) => isDecided(world, sId, id, idx),
    rewards: (_, claim) =>
      claim === 'own' ? guildPlaces[id] : isCrossId(id) && claim === 'sv' ? serverPlaces : [],
  })
}

/** The battle that can still be won. */
export function openBattle(world: World, sId: number, id: BattleId): ActivityRecord | undefined {
  const round = findRunning(world, id)
  return round && !isDecided(world, sId, id, round.idx) ? round : undefined
}

/** Whoever comes to an arena has part in what his guild gets, though he may never hold it. */
export function joinBattle(player: Player, { idx }: ActivityRecord): void {
  if (player.battle.idx !== idx) player.battle = { idx, score: 0 }
}

export function winPoints(world: World, player: Player, round: ActivityRecord, points: number): void {
  const id = round.id as BattleId
  const { sId } = player.i
  const guild = guildOf(world, player)
  if (!guild || openBattle(world, sId, id) !== round) return
  joinBattle(player, round)
  player.battle.score += points
  const scores = matesOf(world, guild).map(({ battle }) => (battle.idx === round.idx ? battle.score : 0))
  if (scores.reduce((sum, score) => sum + score, 0) < WINNING_SCORE) return
  areaOf(world, areasOf(id, sId)[0]!).wonBattles[id] = round.idx
  settleCompetition(world, sId, round)
}

// Who holds them

/** Scenes of one server are known by it, those of several by the first of them. */
export const arenaKey = (id: BattleId, map: number, sId: number): string =>
  isCrossId(id) ? `${id}_${map}_${areasOf(id, sId)[0]}` : `${sId} ${id}_${map}`

/** The guild that holds an arena: by whoever stands there, or where no player looks, as its rivals have agreed. */
function holderOf(
  { world, fights }: Game,
  round: ActivityRecord,
  map: number,
  sId: number,
): Guild | undefined {
  const scene = fights.find(arenaKey(round.id as BattleId, map, sId))
  if (!scene?.humans().length) return idleHolder(world, round, map, sId, world.clock.seconds)
  const holder = scene.all().find(({ status, player }) => player && status)
  return holder && guildOf(world, holder.player!)
}

/** By the numbers of the arenas, the names of the guilds. */
export function arenaHolders(game: Game, sId: number, id: BattleId): Record<string, string> {
  const round = openBattle(game.world, sId, id)
  const holders = arenaIds.flatMap((map): [number, string][] => {
    const guild = round && holderOf(game, round, map, sId)
    return guild ? [[map, guild.name]] : []
  })
  return Object.fromEntries(holders)
}

const TURN = 60

/** Each in its turn, with a break after the last: so all of them together get half of what wins at most. */
function idleHolder(
  world: World,
  round: ActivityRecord,
  map: number,
  sId: number,
  time: number,
): Guild | undefined {
  const turn = Math.floor((time - round.start) / TURN)
  const length = arenaIds.length + 1
  if (turn % length !== arenaIds.indexOf(map)) return undefined
  const rivals = areasOf(round.id, sId)
    .flatMap((area) => guildsOf(world, area))
    .filter((guild) => matesOf(world, guild).every(isResident))
  return rivals[(turn + Math.floor(turn / length)) % rivals.length]
}

const EVERY = 30

/** Guilds without players fight as well, wherever none can see them. */
Agenda.every(EVERY, 'rivalsHold', (game) => {
  const { world, clock, fights } = game
  const now = clock.seconds
  for (const id of battles) {
    const round = findRunning(world, id)
    if (!round || round.start > now - EVERY) continue
    const peopled = [...world.areaStates].filter(([, { peopled }]) => peopled).map(([sId]) => sId)
    for (const host of new Set(peopled.map((sId) => areasOf(id, sId)[0]!)))
      for (const map of arenaIds) {
        if (fights.find(arenaKey(id, map, host))?.humans().length) continue
        const holder = idleHolder(world, round, map, host, now - 1)
        const [mate] = holder ? matesOf(world, holder) : []
        if (mate) winPoints(world, mate, round, (battleMaps[map]!.grade * EVERY) / PAY_EVERY)
      }
  }
})
