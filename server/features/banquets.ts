/**
 * Tables at which somebody waits for a guest with a dish like his own: for one whom he has called, or for whoever comes
 * first. What they eat together does both twice as much good. Residents have tables, come to others, and call friends.
 */

import { between, oneOf } from '../../game/shared/chance'
import {
  type Banquet,
  BanquetInviteState,
  BanquetType,
  type CookedDish,
  GuestKind,
} from '../../game/shared/food'
import { cookPrivateBanquet } from '../../game/shared/growth/rows/kitchen'
import { DAY, HOUR } from '../../game/shared/time'
import { roleOf } from '../fight/view'
import type { Game } from '../routes/route'
import { Agenda } from '../world/agenda'
import { areaHas, areaOf, isHere, isResident, residentsOf } from '../world/areas'
import { hasBadges } from '../world/badges'
import { spend } from '../world/holdings'
import { type Player, playerHas } from '../world/player'
import type { World } from '../world/world'
import { eat, newDishId } from './dishes'
import { guildOf } from './guilds'

interface Table extends Banquet {
  /** Whom it is for; 0 for everybody. */
  guest: number
}

declare module '../world/areas' {
  interface AreaState {
    tables: Record<number, Table>
    /** When a resident lays a table with a kind of dish again, after somebody has come to the last one. */
    nextTables: Record<number, number>
  }
}

declare module '../world/player' {
  interface Player {
    /** Residents think of him now and then: since he has been to the hall, while he plays. */
    isExpected: boolean
  }
}

declare module '../world/agenda' {
  interface Due {
    banquetOver: { uId: number; id: number }
    banquetResult: { uId: number }
    residentAnswers: { uId: number; id: number }
    residentCalls: { uId: number }
  }
}

areaHas(() => ({ tables: {}, nextTables: {} }))
playerHas(() => ({ isExpected: false }))

const OPEN = 4 * HOUR
/** Seconds, at least and at most. */
const ANSWER = [30, 90] as const
const PASSER_BY = [60, 240] as const
const FIRST_CALL = 120
const NO_REASON_TO_CALL = 600
const MOST_CALLS = 2
const TABLE_AGAIN = 180
/** Of residents who are called, so many come. */
const COME = 5 / 6

const tablesAround = ({ world }: { world: World }, { i }: Player) => areaOf(world, i.sId).tables

hasBadges((world, player) => ({
  eatFood: { state: player.eaten.some((dish) => dish.new) ? 1 : 0 },
  food: { state: { 1: invitationsOf(world, player).length } },
}))

/** Those for one guest, or with 0 for everybody. */
function tablesFor(world: World, player: Player, wanted: number): Banquet[] {
  return Object.values(tablesAround({ world }, player))
    .filter(({ guest }) => guest === wanted)
    .map(({ guest: _, ...banquet }) => banquet)
}

export const invitationsOf = (world: World, player: Player): Banquet[] =>
  tablesFor(world, player, player.i.uId)

/** All tables at which everybody is welcome. Whoever looks finds one for each kind of dish. */
export function hall(game: Game, player: Player): Banquet[] {
  layTables(game, player)
  if (!player.isExpected) {
    player.isExpected = true
    game.world.agenda.at(game.clock.seconds + FIRST_CALL, 'residentCalls', { uId: player.i.uId })
  }
  return tablesFor(game.world, player, 0)
}

function layTables(game: Game, { i }: Player): void {
  const { tables, nextTables } = areaOf(game.world, i.sId)
  const residents = residentsOf(game.world, i.sId)
  if (!residents.length) return
  const isTheirs = ({ uId, guest }: Table) => !guest && residents.some((one) => one.i.uId === uId)
  const laid = new Set(
    Object.values(tables)
      .filter(isTheirs)
      .map(({ fId }) => fId),
  )
  for (const { id: fId } of Object.values(cookPrivateBanquet)) {
    if (laid.has(fId) || (nextTables[fId] ?? 0) > game.clock.seconds) continue
    const host = residents[(fId * 3 + Math.floor(game.clock.seconds / OPEN)) % residents.length]!
    openBanquet(game, host, dishOf(game, host, fId))
  }
}

/** Residents have what is needed. */
function dishOf({ world }: Game, resident: Player, fId: number): CookedDish {
  return {
    id: newDishId(world, resident),
    fId,
    hp: 2 * resident.i.lv,
    status: BanquetInviteState.DEFAULT,
  }
}

export function openBanquet(
  game: Game,
  host: Player,
  dish: CookedDish,
  guest?: Player,
  tUserType?: GuestKind,
): void {
  const { world, clock } = game
  const { uId } = host.i
  const { id, fId, hp } = dish
  const endTime = clock.seconds + (guest && !isResident(guest) && !isResident(host) ? DAY : OPEN)
  const type = guest ? BanquetType.PERSON : BanquetType.GLOBAL
  const told = { type, endTime, ...(tUserType && { tUserType }) }
  tablesAround(game, host)[id] = {
    id,
    fId,
    hp,
    uId,
    tUid: uId,
    user: roleOf(host),
    guest: guest?.i.uId ?? 0,
    ...told,
  }
  Object.assign(dish, told, guest && { tUser: roleOf(guest) })
  dish.status = guest ? BanquetInviteState.PERSON : BanquetInviteState.PREPARING
  world.agenda.at(endTime, 'banquetOver', { uId, id })
  const answer = guest ? isResident(guest) && ANSWER : !isResident(host) && PASSER_BY
  if (answer) world.agenda.at(clock.seconds + between(answer[0], answer[1]), 'residentAnswers', { uId, id })
}

/** The table is gone, whatever became of it. */
function clear(game: Game, host: Player, id: number): void {
  delete tablesAround(game, host)[id]
  for (const kind of ['banquetOver', 'residentAnswers'] as const)
    game.world.agenda.cancel(kind, (due) => due.uId === host.i.uId && due.id === id)
}

/** Nobody has come, or the host no longer waits. */
export function endBanquet(
  game: Game,
  host: Player,
  id: number,
  status: BanquetInviteState.DEFAULT | BanquetInviteState.REJECT | BanquetInviteState.TIMEOUT,
): void {
  clear(game, host, id)
  const dish = host.cookeds.find((each) => each.id === id)
  if (dish) dish.status = status
}

/** A table that the player may sit down at. */
export function tableFor(game: Game, guest: Player, id: number): Banquet | undefined {
  const table = tablesAround(game, guest)[id]
  if (!table || table.endTime <= game.clock.seconds || table.uId === guest.i.uId) return undefined
  return !table.guest || table.guest === guest.i.uId ? table : undefined
}

/** They eat. What residents have eaten is nobody's business. */
export function join(game: Game, { id, uId, fId, hp }: Banquet, guest: Player, dish: CookedDish): void {
  const { world, clock } = game
  const host = world.players.get(uId)!
  const now = clock.seconds
  clear(game, host, id)
  if (isResident(host)) areaOf(world, host.i.sId).nextTables[fId] = now + TABLE_AGAIN
  const company = (other: Player, health: number) => ({
    tId: other.i.uId,
    tName: other.i.uNa,
    tUser: roleOf(other),
    tHp: 2 * health,
  })
  const own = host.cookeds.find((each) => each.id === id)
  if (own?.paid) spend(host, own.paid.propId, own.paid.num)
  if (own) eat(host, own, now, { type: 1, ...company(guest, dish.hp) })
  if (isResident(guest)) return
  eat(guest, dish, now, { type: 0, ...company(host, hp) })
  // The guest's client waits for it from the moment it has its answer.
  world.agenda.at(now, 'banquetResult', { uId: guest.i.uId })
}

Agenda.on('banquetResult', ({ uId }, { push }) => push(uId, 'food.push.i', {}))

Agenda.on('banquetOver', ({ uId, id }, game) => {
  const host = game.world.players.get(uId)
  if (host) endBanquet(game, host, id, BanquetInviteState.TIMEOUT)
})

Agenda.on('residentAnswers', ({ uId, id }, game) => {
  const host = game.world.players.get(uId)
  const table = host && tablesAround(game, host)[id]
  if (!table) return
  const called = game.world.players.get(table.guest)
  const passersBy = residentsOf(game.world, host.i.sId)
  if (!called && !passersBy.length) return
  if (called && Math.random() >= COME) return endBanquet(game, host, id, BanquetInviteState.REJECT)
  const guest = called ?? oneOf(passersBy, Math.random)
  join(game, table, guest, dishOf(game, guest, table.fId))
})

Agenda.on('residentCalls', ({ uId }, game) => {
  const { world, clock } = game
  const player = world.players.get(uId)
  if (!player) return
  player.isExpected = isHere(world, uId)
  if (!player.isExpected) return
  const hasCalled = callToTable(game, player)
  world.agenda.at(clock.seconds + (hasCalled ? OPEN : NO_REASON_TO_CALL), 'residentCalls', { uId })
})

/** A friend, or else a mate, has cooked what the player has in his pantry too. */
function callToTable(game: Game, player: Player): boolean {
  const { world } = game
  const free = player.cookeds.find(({ status }) => status === BanquetInviteState.DEFAULT)
  if (!free || invitationsOf(world, player).length >= MOST_CALLS) return false
  const residents = residentsOf(world, player.i.sId)
  const friends = residents.filter(({ i }) => player.friends.includes(i.uId))
  const guild = guildOf(world, player)
  const hosts = friends.length ? friends : residents.filter(({ i }) => guild && i.guildId === guild.id)
  if (!hosts.length) return false
  const host = oneOf(hosts, Math.random)
  const kind = friends.length ? GuestKind.friend : GuestKind.mate
  openBanquet(game, host, dishOf(game, host, free.fId), player, kind)
  return true
}
