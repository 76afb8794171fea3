import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { activityLevel } from '../../game/shared/entrances'
import { DAY, HOUR } from '../../game/shared/time'
import type { ActivityRecord } from '../../game/shared/userRecord'
import { dayStart, weekOf, ZONE } from '../clock'
import type { SeenIn } from './activities'
import { Agenda } from './agenda'
import type { Activities } from './blocks'
import { copyOf } from './tracked'
import type { World } from './world'

declare module './agenda' {
  interface Due {
    /** The list of rounds is another one from now on. */
    calendarTurns: object
  }
}

/** An activity that is always there. */
interface Lasting<Id extends string = string> {
  id: Id
  /** What the round itself holds, the same for everybody; `turn` counts the activity's rounds. */
  fields?(turn: number): SeenIn<Id> & Partial<ActivityRecord>
  /** Rows that belong to one round only, by the table that clients read them with. */
  design?(round: ActivityRecord): Record<string, object>
}

interface Repeated<Id extends string = string> extends Lasting<Id> {
  /** Of each four weeks, from 1; all where none are named. */
  weeks?: readonly number[]
  /** 1 is Monday. */
  days: readonly number[]
  /** Hours of the day at which a round begins. */
  at: readonly number[]
  /** How long it lasts, and from its end on: until places are settled, and until awards are gone. */
  hours: number
  settle?: number
  awards?: number
}

type Happening<Id extends string = string> = Lasting<Id> | Repeated<Id>

const WEEK = 7 * DAY
const CYCLE = 4
/** For clients an end that never comes; they reckon with every round's end. */
export const ENDLESS = 9_999_999_999

const happenings = new Map<string, Happening>()

/**
 * Says when there are rounds of an activity; called once, beside the feature's routes. They follow from the time alone, so
 * nothing of them is kept: what players do belongs to the round's `idx`, the second of its start.
 */
export function happens<Id extends string>(what: Happening<Id>): void {
  happenings.set(what.id, what)
  if (!isRepeated(what)) return
  const rounds = roundsIn(what, 0, 2 * CYCLE, ZONE)
  // A player has one part in each activity.
  if (rounds.some(({ start }, at) => at > 0 && start < rounds[at - 1]!.awardEnd!))
    throw new Error(`Rounds of ${what.id} overlap`)
}

const isRepeated = (what: Happening): what is Repeated => 'days' in what

/** All rounds that are announced, run, or still have awards to give. */
export function roundsAt(now: number, zone: number): ActivityRecord[] {
  return [...happenings.values()].flatMap((what) => {
    if (!isRepeated(what)) return lasting(what)
    return roundsAround(what, now, zone).filter(({ open, awardEnd }) => open! <= now && now < awardEnd!)
  })
}

/** When `roundsAt` answers something else next. */
export function nextTurn(now: number, zone: number): number {
  const times = [...happenings.values()]
    .filter(isRepeated)
    .flatMap((what) => roundsAround(what, now, zone))
    .flatMap(({ open, awardEnd }) => [open!, awardEnd!])
  return Math.min(...times.filter((time) => time > now))
}

function roundsAround(what: Repeated, now: number, zone: number): ActivityRecord[] {
  const week = weekOf(now, zone)
  return roundsIn(what, week - CYCLE - 1, week + CYCLE + 1, zone)
}

function roundsIn(what: Repeated, from: number, to: number, zone: number): ActivityRecord[] {
  const { weeks = [1, 2, 3, 4], days, at } = what
  const rounds: ActivityRecord[] = []
  for (let week = from; week < to; week++) {
    const cycle = Math.floor(week / CYCLE)
    const place = weeks.indexOf(week - cycle * CYCLE + 1)
    if (place < 0) continue
    let turn = (cycle * weeks.length + place) * days.length * at.length
    for (const day of days)
      for (const hour of at) {
        const start = mondayOf(week, zone) + (day - 1) * DAY + hour * HOUR
        rounds.push(repeated(what, start, turn++, rounds.at(-1)?.awardEnd, zone))
      }
  }
  return rounds
}

/** The count of weeks began with the Monday before the count of seconds. */
export const mondayOf = (week: number, zone: number) => week * WEEK - 3 * DAY - zone * HOUR

function repeated(
  what: Repeated,
  start: number,
  turn: number,
  formerEnd: number | undefined,
  zone: number,
): ActivityRecord {
  const { id, hours, settle = 0, awards = settle } = what
  const end = start + hours * HOUR
  // Its day announces it, unless the former one still has awards to give.
  const open = Math.min(start, Math.max(dayStart(start, zone), formerEnd ?? 0))
  const times = {
    open,
    start,
    end,
    awardStart: end + Math.round(settle * HOUR),
    awardEnd: end + awards * HOUR,
  }
  return { id, idx: start, cId: 1, ...times, lv: activityLevel(id), ...what.fields?.(turn) }
}

function lasting({ id, fields }: Lasting): ActivityRecord {
  return { id, idx: 1, cId: 1, start: 1, end: ENDLESS, lv: activityLevel(id), ...fields?.(0) }
}

/** Devices keep a design as long as its salt stays the same. */
export function designsOf(rounds: readonly ActivityRecord[]): Activities['configs'] {
  const designs: Activities['configs'] = {}
  for (const round of rounds)
    for (const [table, rows] of Object.entries(happenings.get(round.id)?.design?.(round) ?? {})) {
      const conf = copyOf(rows)
      const salt = bytesToHex(md5(utf8ToBytes(JSON.stringify(conf)))).slice(0, 12)
      designs[table] ??= {}
      designs[table][round.id] = [{ idx: round.idx, salt, conf }]
    }
  return designs
}

/** From now on rounds come and go by themselves. */
export function followCalendar(world: World): void {
  const now = world.clock.seconds
  leaveCalendar(world)
  world.followsCalendar = true
  const next = nextTurn(now, ZONE)
  if (Number.isFinite(next)) world.agenda.at(next, 'calendarTurns', {})
  const rounds = roundsAt(now, ZONE)
  world.setActivities(rounds, designsOf(rounds))
}

/** The rounds that there are stay. */
export function leaveCalendar(world: World): void {
  world.followsCalendar = false
  world.agenda.cancel('calendarTurns', () => true)
}

Agenda.on('calendarTurns', (_, { world }) => followCalendar(world))
