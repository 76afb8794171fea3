/** Tasks and boxes of seven days: for each newcomer from his birth on, and once more for everybody when their week comes. */

import type { Deed } from '../../game/shared/deeds'
import { conditionValue, isMeasured } from '../../game/shared/growth/conditions'
import { dailyDeeds } from '../../game/shared/growth/rows/periodTask'
import {
  repeatedBoxes,
  repeatedTasks,
  SEVEN_DAYS_POINTS,
  type SevenDayBoxRow,
  type SevenDayTaskRow,
  sevendayTask,
  sevendayTaskBox,
} from '../../game/shared/growth/rows/sevendayTask'
import { writtenRows } from '../../game/shared/growth/rows/tables'
import { dayOfSeven } from '../../game/shared/sevenDays'
import type { AwardRow, WonRow } from '../../game/shared/tables'
import { DAY } from '../../game/shared/time'
import type { ActivityRecord } from '../../game/shared/userRecord'
import { dayStart, nextDay } from '../clock'
import { checkClaim, Refusal, Status } from '../refusal'
import type { Call } from '../routes/route'
import {
  activitiesOf,
  activityHas,
  activityOf,
  doneIn,
  isRunning,
  partHeld,
  partOf,
  type Round,
  setOwnRounds,
} from '../world/activities'
import { happens } from '../world/calendar'
import { counts, isCounted } from '../world/counters'
import type { Fields } from '../world/delta'
import { give } from '../world/holdings'
import type { Player } from '../world/player'
import type { World } from '../world/world'

const newcomers = 'sevenDayTask'
const repeated = 'sevenDayTaskAgain'
export type SevenDays = typeof newcomers | typeof repeated

counts('login')

declare module '../world/activities' {
  /** The tasks and the boxes whose rewards were taken. */
  interface Parts extends Record<SevenDays, Record<'l' | 'bl', number[]>> {}
  interface Seen extends Record<SevenDays, { boxActive: number }> {}
}

// What there is to do

const canBeDone = ({ value1 }: SevenDayTaskRow) => isMeasured(value1) || isCounted(value1 as Deed)

let newcomersTasks: SevenDayTaskRow[] | undefined
let repeatedRows: SevenDayTaskRow[] | undefined

/** Asked for when all features have said what they count. */
function tasksOf(id: SevenDays): readonly SevenDayTaskRow[] {
  if (id === newcomers) return (newcomersTasks ??= Object.values(sevendayTask).filter(canBeDone))
  return (repeatedRows ??= repeatedTasks(dailyDeeds.filter(([, deed]) => isCounted(deed))))
}

const boxesOf = (id: SevenDays): readonly SevenDayBoxRow[] =>
  id === newcomers ? Object.values(sevendayTaskBox) : repeatedBoxes

/** The second time only deeds of these days count: what somebody is he was before. */
const isDeed = (id: SevenDays, { value1 }: SevenDayTaskRow) => id === repeated || !isMeasured(value1)

function progress(player: Player, round: Round<SevenDays>, task: SevenDayTaskRow): number {
  if (isDeed(round.id, task)) return doneIn(player, round, task.value1 as Deed)
  return conditionValue(task, player, writtenRows)
}

// As the client has it

function recordOf(player: Player, round: Round<SevenDays>): Fields {
  const { id } = round
  const { l: tasks = [], bl: boxes = [] } = partHeld(player, round) ?? {}
  const l = tasksOf(id).map((task) => {
    // Clients measure by themselves what the player has become. Beyond its goal a task stands still.
    const num = isDeed(id, task) ? Math.min(Number(task.value), progress(player, round, task)) : 0
    return { cId: task.id, num, award: Number(tasks.includes(task.id)) }
  })
  const bl = boxesOf(id).map((box) => ({ cId: box.id, award: Number(boxes.includes(box.id)) }))
  return { l, bl, boxActive: SEVEN_DAYS_POINTS * tasks.length }
}

const endings: Record<SevenDays, string> = { [newcomers]: '', [repeated]: 'Again' }
const both = Object.keys(endings) as SevenDays[]

/** Clients keep what there is to do, and the boxes for it, in blocks of their own. */
export function sevenDayBlocks(world: World, player: Player): [key: string, read: () => Fields][] {
  const tasks = ({ l }: { l?: unknown }) => ({ l })
  const boxes = ({ bl, boxActive }: { bl?: unknown; boxActive?: number }) => ({ l: bl, boxActive })
  return both.flatMap((id): [string, () => Fields][] => {
    const part = (): { l?: unknown; bl?: unknown; boxActive?: number } | undefined =>
      activityOf(world, player, id)
    if (!part()) return []
    const none = { l: [], bl: [], boxActive: 0 }
    return [
      [`SevenDayTask${endings[id]}.getList`, () => tasks(part() ?? none)],
      [`SevenDayBox${endings[id]}.getList`, () => boxes(part() ?? none)],
    ]
  })
}

const deeds: Deed[] = ['login', 'costPhy', 'monster', ...dailyDeeds.map(([, deed]) => deed), 'mainTask']
for (const id of both)
  activityHas(id, {
    start: { l: [], bl: [] },
    deed: deeds,
    read: (_world, player, round) => recordOf(player, round),
    apart: ['l', 'bl', 'boxActive'],
  })

// When

happens({
  id: repeated,
  weeks: [1],
  days: [1],
  at: [0],
  hours: 7 * 24,
  design: () => ({ activity: { taskConfig: tasksOf(repeated), score: repeatedBoxes } }),
})

/** From the player's birth on, with a day of grace at the end. */
export function beginSevenDays(player: Player): void {
  const { initTime: start, zone } = player.i
  const round = { id: newcomers, idx: start, cId: 1, start, end: nextDay(start, zone) + 7 * DAY }
  setOwnRounds(player, [...player.ownRounds.list, round])
}

// Claims

/** The one that runs, be it the player's own or everybody's. */
function roundOf({ world, player, clock }: Call, id: SevenDays): Round<SevenDays> {
  const now = clock.seconds
  const isMeant = (one: ActivityRecord): one is Round<SevenDays> => one.id === id && isRunning(one, now)
  const round = activitiesOf(world, player).find(isMeant)
  if (!round) throw new Refusal(Status.failed, '活动未开启')
  return round
}

const pay = (player: Player, awards: readonly AwardRow[]): WonRow[] =>
  give(
    player,
    awards.map(({ propId, num }) => ({ propId, num })),
  )

export function claimDayTask(call: Call, id: SevenDays, tId: number): WonRow[] {
  const { player, clock } = call
  const round = roundOf(call, id)
  const task = tasksOf(id).find((one) => one.id === tId)
  if (!task) throw new Refusal(Status.badParams, '没有这个任务')
  const today = dayStart(clock.seconds, player.i.zone)
  if (task.day > dayOfSeven(round.start, today)) throw new Refusal(Status.failed, '尚未开启')
  const { l } = partOf(player, round)
  checkClaim(l.includes(tId), progress(player, round, task) >= Number(task.value))
  l.push(tId)
  return pay(player, task.awards)
}

export function openDayBox(call: Call, id: SevenDays, cId: number): WonRow[] {
  const { player } = call
  const round = roundOf(call, id)
  const box = boxesOf(id).find((one) => one.id === cId)
  if (!box) throw new Refusal(Status.badParams, '没有这个宝箱')
  const { l, bl } = partOf(player, round)
  checkClaim(bl.includes(cId), SEVEN_DAYS_POINTS * l.length >= (box.integration ?? box.score ?? 0))
  bl.push(cId)
  return pay(player, box.awards)
}
