/**
 * What lies in the old tomb. Everybody of an area looks for the same hidden things, or everybody of the areas that meet; what
 * is found waits for the finder's guild, or for all of them.
 */

import { between, oneOf, weighted } from '../../game/shared/chance'
import { tombGem, tombRows } from '../../game/shared/growth/rows/tomb'
import type { WonRow } from '../../game/shared/tables'
import { HOUR } from '../../game/shared/time'
import {
  TOMB_COLUMNS,
  type TombEvent,
  TombFind,
  type TombForm,
  type TombRow,
  TombStatus,
  tombCapacity,
  tombCell,
  tombChambers,
} from '../../game/shared/tomb'
import type { ActivityRecord } from '../../game/shared/userRecord'
import { monsters } from '../../game/shared/world/monsters'
import { dayStart, ZONE } from '../clock'
import { isNamed } from '../fight/coolings'
import { Refusal, Status } from '../refusal'
import type { Game } from '../routes/route'
import { findKnown, findRunning, type Round, runningRound } from '../world/activities'
import { Agenda } from '../world/agenda'
import { areaHas, areaOf, isResident, meetingAreas, playersOf } from '../world/areas'
import { give, take } from '../world/holdings'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import { guildOf } from './guilds'
import { useSearch } from './tombSearches'

interface Tomb {
  /** The round for which it is. */
  idx: number
  /** Still hidden. */
  boxNum: number
  msNum: number
  /** When more is there. */
  ts: number
  /** What was found, by whose it is. */
  events: Record<string, TombEvent[]>
}

declare module '../world/areas' {
  interface AreaState {
    tombs: Partial<Record<TombForm, Tomb>>
    /** Scenes are named by them: they never come back. */
    lastTombEvent: number
  }
}
declare module '../world/agenda' {
  interface Due {
    tombsFill: object
    residentsSearch: object
  }
}
areaHas(() => ({ tombs: {}, lastTombEvent: 0 }))

const BOXES = 40
const BOSSES = 20
const FILLED_EVERY = 4 * HOUR

const forms: readonly TombForm[] = ['tomb', 'crossTomb']

function nextFill(now: number): number {
  const midnight = dayStart(now, ZONE)
  return midnight + FILLED_EVERY * (1 + Math.floor((now - midnight) / FILLED_EVERY))
}

/** Who shares it, the first of them keeping it. */
export const tombAreas = (form: TombForm, sId: number): number[] =>
  form === 'tomb' ? [sId] : meetingAreas(sId)

/** As it lies there in this round; what was left of the last one goes. */
export function tombIn(world: World, sId: number, form: TombForm, { idx }: ActivityRecord): Tomb {
  const { tombs } = areaOf(world, tombAreas(form, sId)[0]!)
  if (tombs[form]?.idx !== idx)
    tombs[form] = { idx, boxNum: BOXES, msNum: BOSSES, ts: nextFill(world.clock.seconds), events: {} }
  return tombs[form]!
}

const ownerOf = (form: TombForm, { i }: Player): string =>
  form === 'crossTomb' ? 'all' : i.guildId ? `guild ${i.guildId}` : `player ${i.uId}`

/** What this player can see of it. */
export function tombEvents(world: World, player: Player, form: TombForm): readonly TombEvent[] {
  const { tombs } = areaOf(world, tombAreas(form, player.i.sId)[0]!)
  const round = findRunning(world, form, true)
  return (round && tombs[form]?.idx === round.idx && tombs[form]!.events[ownerOf(form, player)]) || []
}

export function tombEvent(world: World, player: Player, form: TombForm, id: number): TombEvent {
  const event = tombEvents(world, player, form).find((each) => each.id === id)
  if (!event) throw new Refusal(Status.failed, '该探索记录已不存在')
  return event
}

const isOpen = ({ status }: TombEvent): boolean => status === TombStatus.open

/** The event, for what can be done only while it waits. */
export function openEvent(world: World, player: Player, form: TombForm, id: number): TombEvent {
  const event = tombEvent(world, player, form, id)
  if (!isOpen(event)) throw new Refusal(Status.failed, '已被他人抢先一步')
  return event
}

export function search(game: Game, player: Player, form: TombForm): TombEvent {
  const { world, clock } = game
  const round = runningRound(world, player, form)
  const { boxNum, msNum } = tombIn(world, player.i.sId, form, round)
  if (!boxNum && !msNum) throw new Refusal(Status.failed, '古墓中已无可探索之物')
  if (tombEvents(world, player, form).filter(isOpen).length >= tombCapacity[form])
    throw new Refusal(Status.failed, '探索记录已满')
  useSearch(player, round.idx, clock.seconds)
  return discover(game, player, form, round)
}

/** Somebody comes upon something that he can deal with, and everybody hears that there is less to be found. */
function discover(game: Game, player: Player, form: TombForm, round: Round<TombForm>): TombEvent {
  const { world, clock } = game
  const { i } = player
  const tomb = tombIn(world, i.sId, form, round)
  const type = weighted([tomb.msNum, tomb.boxNum], Math.random) === 0 ? TombFind.boss : TombFind.box
  if (type === TombFind.boss) tomb.msNum--
  else tomb.boxNum--
  const area = areaOf(world, tombAreas(form, i.sId)[0]!)
  const events = (tomb.events[ownerOf(form, player)] ??= [])
  const row = findFor(player, type, round)
  const role = guildOf(world, player)?.members[i.uId] ?? 0
  const event: TombEvent = {
    id: ++area.lastTombEvent,
    pos: freeCell(events.filter(isOpen)),
    type,
    cId: row.id,
    status: TombStatus.open,
    findUser: i.uNa,
    findRole: role,
    guildRole: role,
    user_id: i.uId,
    ts: clock.seconds,
    ...(row.bossId && { hp: monsters[row.bossId]!.hp }),
  }
  events.push(event)
  tellHidden(game, form, i.sId, type, { reduce: 1 })
  return event
}

/** One of the two hardest that he is ready for. */
function findFor({ i }: Player, type: TombFind, { mapType }: Round<TombForm>): TombRow {
  const rows = Object.values(tombRows).filter((row) => row.type === type && row.mapType === mapType)
  const ready = rows.filter(({ lv }) => lv <= i.mlv)
  return oneOf(ready.length ? ready.slice(-2) : rows.slice(0, 1), Math.random)
}

const TRIES = 12

/** Somewhere in a chamber, far from all others: points of the map are not to hide each other. */
function freeCell(taken: readonly TombEvent[]): number {
  const sizes = tombChambers.map(([, , width, height]) => width * height)
  const anywhere = () => {
    const [column, row, width, height] = tombChambers[weighted(sizes, Math.random)]!
    return 1 + between(column, column + width - 1) + TOMB_COLUMNS * between(row, row + height - 1)
  }
  const room = (pos: number) =>
    Math.min(
      ...taken.map((event) => {
        const [x, y] = tombCell(pos)
        const [otherX, otherY] = tombCell(event.pos)
        return Math.hypot(x - otherX, y - otherY)
      }),
    )
  const cells = Array.from({ length: TRIES }, anywhere)
  return cells.reduce((best, cell) => (room(cell) > room(best) ? cell : best))
}

/** A push, since clients count along by themselves. */
function tellHidden(
  { world, push }: Game,
  form: TombForm,
  sId: number,
  type: TombFind,
  change: { add?: number; reduce?: number },
): void {
  const news = { [type === TombFind.boss ? 'tombMs' : 'tombBox']: change }
  const areas = tombAreas(form, sId)
  for (const uId of world.online)
    if (areas.includes(world.players.get(uId)!.i.sId)) push(uId, 'push.tomb', news)
}

export function finish(world: World, event: TombEvent, by: Player | undefined): void {
  event.status = TombStatus.finished
  event.endTime = world.clock.seconds
  event.endUser = by?.i.uId ?? 0
  event.endUserName = by?.i.uNa ?? ''
  if (event.type === TombFind.boss) event.hp = 0
}

/** With a key of the player's own, whoever has found it. */
export function openBox(world: World, player: Player, form: TombForm, id: number): WonRow[] {
  runningRound(world, player, form)
  const event = openEvent(world, player, form, id)
  const row = tombRows[event.cId]!
  if (event.type !== TombFind.box) throw new Refusal(Status.failed, '这里没有宝箱')
  take(player, row.chestCost!, 1)
  finish(world, event, player)
  player.tombGains += gainOf(row)
  return give(player, [...row.awards, tombGem(row, Math.random)])
}

/** What of it counts for the round's ranking. */
export const gainOf = ({ awards, mapType }: TombRow): number =>
  awards.find(({ propId }) => propId === mapType)?.num ?? 0

// By themselves

Agenda.every(FILLED_EVERY, 'tombsFill', (game) => {
  const { world, clock } = game
  for (const [sId, { tombs }] of world.areaStates)
    for (const form of forms) {
      const tomb = tombs[form]
      if (!tomb || findKnown(world, form)?.idx !== tomb.idx) continue
      const [boxes, bosses] = [BOXES - tomb.boxNum, BOSSES - tomb.msNum]
      Object.assign(tomb, { boxNum: BOXES, msNum: BOSSES, ts: nextFill(clock.seconds) })
      if (boxes) tellHidden(game, form, sId, TombFind.box, { add: boxes })
      if (bosses) tellHidden(game, form, sId, TombFind.boss, { add: bosses })
    }
})

/** What neighbours have found is left to others for so long. */
const LEFT = 2 * HOUR

/** They search for their guilds, or for their servers, and end what nobody else has. */
Agenda.every(1800, 'residentsSearch', (game) => {
  const { world, clock } = game
  if (!world.isTalkative) return
  for (const form of forms) {
    const round = findRunning(world, form)
    if (!round) continue
    for (const residents of groupsOf(world, form)) {
      const searcher = oneOf(residents, Math.random)
      const { boxNum, msNum } = tombIn(world, searcher.i.sId, form, round)
      if (boxNum + msNum) discover(game, searcher, form, round)
      const isTheirs = ({ user_id }: TombEvent) => residents.some(({ i }) => i.uId === user_id)
      const isFought = ({ id }: TombEvent) =>
        Object.values(world.scenes).some((scene) => isNamed(scene, `${form}_${id}`))
      const old = tombEvents(world, searcher, form).find(
        (event) => isOpen(event) && event.ts + LEFT <= clock.seconds && isTheirs(event) && !isFought(event),
      )
      if (old) finish(world, old, oneOf(residents, Math.random))
    }
  }
})

/** Those who search together, as far as the game plays them. */
function groupsOf(world: World, form: TombForm): Player[][] {
  const groups = new Map<string, Player[]>()
  for (const sId of world.areaStates.keys())
    for (const player of playersOf(world, sId)) {
      if (!isResident(player) || (form === 'tomb' && !player.i.guildId)) continue
      const key = `${tombAreas(form, sId)[0]} ${ownerOf(form, player)}`
      groups.set(key, [...(groups.get(key) ?? []), player])
    }
  return [...groups.values()]
}
