/**
 * The war of the sects: twice a day somebody strong comes before each gate, and who of the sect beats him is its first
 * disciple until the next war. What happens at the gates stands in `server/fight/attackers.ts`.
 */

import { HOUR } from '../../game/shared/time'
import { sectWarBosses } from '../../game/shared/world/monsters'
import { allSects } from '../../game/shared/world/sects'
import { warTimes } from '../../game/shared/world/sectWar'
import { dayStart, ZONE } from '../clock'
import type { Game } from '../routes/route'
import { Agenda } from '../world/agenda'
import { areaHas, areaOf, isResident, playersOf, residentsOf } from '../world/areas'
import { isPlanned } from '../world/schedule'
import type { World } from '../world/world'
import { brotherOf, nameBrother } from './sects'

/** Who has come before a gate. */
export interface Attacker {
  /** His row. */
  ms: number
  /** Who of the sect has beaten him: 0 if strangers did, nothing while he stands. */
  winner?: number
  /** What each player has taken from him. */
  damage: Record<string, number>
}

interface War {
  /** When it began. */
  st: number
  isOver: boolean
  /** By the sects at whose gates they stand. */
  attackers: Record<string, Attacker>
  /** Since when everything about the coming war has been as players know it. */
  toldAt: number
}

declare module '../world/areas' {
  interface AreaState {
    /** The last war that has begun. */
    war: War
  }
}
declare module '../world/agenda' {
  interface Due {
    warsTurn: object
    gateWon: { sId: number; sect: number; uId: number }
  }
}
areaHas(() => ({ war: { st: 0, isOver: true, attackers: {}, toldAt: 0 } }))

const HOURS = [13, 21, 24 + 13]
const LENGTH = 1800

/** The war that goes on, or else the next one. */
function warAt(now: number): { st: number; et: number } {
  const midnight = dayStart(now, ZONE)
  const st = HOURS.map((hour) => midnight + hour * HOUR).find((start) => now < start + LENGTH)!
  return { st, et: st + LENGTH }
}

/** While there is war: who stands before which gate. */
export function warOf(world: World, sId: number): War | undefined {
  const { war } = areaOf(world, sId)
  return war.isOver ? undefined : war
}

isPlanned('groupWar', (world, { i }) => {
  if (!world.followsCalendar) return undefined
  const { clock } = world
  const coming = warAt(clock.seconds)
  const isNear = clock.seconds >= coming.st + warTimes.notice
  const war = warOf(world, i.sId)
  const msInfo = Object.fromEntries(
    allSects.map(({ id }) => {
      const attacker = war?.attackers[id]
      const brother = brotherOf(world, i.sId, id)
      const status = isNear && attacker?.winner === undefined ? 1 : 0
      const owner = 'i' in brother ? brother.i.uNa : ''
      return [id, { status, owner, ms: attacker?.ms ?? matchFor(world, i.sId, id) }]
    }),
  )
  return Object.assign(coming, { msInfo })
})

/** He is about as strong as the best of those who can win: players who are there, else all players, else whoever lives there. */
function matchFor(world: World, sId: number, sect: number): number {
  const members = playersOf(world, sId).filter(({ i }) => i.group === sect)
  const players = members.filter((member) => !isResident(member))
  const present = players.filter(({ i }) => world.online.has(i.uId))
  const able = [present, players, members].find(({ length }) => length) ?? []
  const best = Math.max(...able.map(({ i }) => i.lv), 0)
  const [match] = [...sectWarBosses].sort((a, b) => Math.abs(a.lv - best) - Math.abs(b.lv - best))
  return match!.id
}

type Hear = (game: Game, sId: number) => void
const listeners: Hear[] = []

/** The gates hear when attackers come and go; called once, where their file is loaded. */
export function hearOfWars(hear: Hear): void {
  listeners.push(hear)
}

Agenda.every(60, 'warsTurn', (game) => {
  if (!game.world.followsCalendar) return
  for (const [sId, { peopled }] of game.world.areaStates) if (peopled) turn(game, sId)
})

function turn(game: Game, sId: number): void {
  const now = game.clock.seconds
  const area = areaOf(game.world, sId)
  const { st } = warAt(now)
  if (!area.war.isOver && area.war.st !== st) end(game, sId)
  if (area.war.st !== st && st <= now) begin(game, sId, st)
  // Also after a restart, which has emptied all places.
  else if (!area.war.isOver) tellGates(game, sId)
  const isNear = now >= st + warTimes.notice
  const toldAt = st <= now ? st : isNear ? st + warTimes.notice : 0
  if (area.war.toldAt === toldAt) return
  area.war.toldAt = toldAt
  tellPlayers(game, sId)
}

function begin(game: Game, sId: number, st: number): void {
  const { world } = game
  const attackers = allSects.map(({ id }): [number, Attacker] => [
    id,
    { ms: matchFor(world, sId, id), damage: {} },
  ])
  Object.assign(areaOf(world, sId).war, { st, isOver: false, attackers: Object.fromEntries(attackers) })
  tellGates(game, sId)
}

/** Where nobody of the sect has beaten him, its strongest does so when everybody has gone. */
function end(game: Game, sId: number): void {
  const { world } = game
  const { war } = areaOf(world, sId)
  war.isOver = true
  tellGates(game, sId)
  for (const { id } of allSects) {
    const residents = residentsOf(world, sId).filter(({ i }) => i.group === id)
    const [best] = residents.sort((a, b) => b.i.fp - a.i.fp)
    if (best && !war.attackers[id]?.winner) nameBrother(game, sId, id, best.i.uId)
  }
}

/** He falls in the middle of a fight; who is first disciple then is told to all when its last blow has been. */
export function attackerFell(world: World, sId: number, sect: number, uId: number): void {
  const attacker = warOf(world, sId)?.attackers[sect]
  if (!attacker) return
  attacker.winner = uId
  world.agenda.at(world.clock.seconds, 'gateWon', { sId, sect, uId })
}

Agenda.on('gateWon', ({ sId, sect, uId }, game) => {
  if (uId) nameBrother(game, sId, sect, uId)
  tellPlayers(game, sId)
})

function tellGates(game: Game, sId: number): void {
  for (const hear of listeners) hear(game, sId)
}

/** Clients ask for the schedule again. */
function tellPlayers({ world, push }: Game, sId: number): void {
  for (const { i } of playersOf(world, sId)) push(i.uId, 'mp', { gwBoss: 1 })
}
