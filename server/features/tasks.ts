import { achievement } from '../../game/shared/growth/rows/achievement'
import { dailyTask, type PeriodTaskRow, weeklyTask } from '../../game/shared/growth/rows/periodTask'
import type { WonRow } from '../../game/shared/tables'
import { checkClaim, Refusal, Status } from '../refusal'
import { counted, countedSince, isCounted } from '../world/counters'
import { give } from '../world/holdings'
import { type Player, playerHas } from '../world/player'

export interface TaskRecord {
  cId: number
  /** Up to the goal; of a box the points of all that was claimed. */
  num: number
  /** 1: its reward was taken. */
  award: 0 | 1
}

declare module '../world/player' {
  interface Player {
    dailyTask: TaskRecord[]
    weeklyTask: TaskRecord[]
  }
}

playerHas(() => ({ dailyTask: [], weeklyTask: [] }), {
  day: () => ({ dailyTask: [] }),
  week: () => ({ weeklyTask: [] }),
})

const newRecord = (cId: number, award: 0 | 1 = 0): TaskRecord => ({ cId, num: 0, award })

interface Period {
  field: 'dailyTask' | 'weeklyTask'
  rows: Record<string, PeriodTaskRow>
}

const periods: Record<'day' | 'week', Period> = {
  day: { field: 'dailyTask', rows: dailyTask },
  week: { field: 'weeklyTask', rows: weeklyTask },
}

/** Deals out what can be done, and writes down how far each task is. Beyond its goal it stands still: kills go on for ever. */
export function countTasks(player: Player): void {
  for (const span of ['day', 'week'] as const) {
    const { field, rows } = periods[span]
    const dealt = Object.values(rows).filter(({ value1 }) => !value1 || isCounted(value1))
    const records = player[field]
    // In its place: an answer under way may carry the list.
    if (dealt.length !== records.length || dealt.some(({ id }, at) => records[at]!.cId !== id)) {
      const held = new Map(records.map(({ cId, award }) => [cId, award]))
      records.splice(0, records.length, ...dealt.map(({ id }) => newRecord(id, held.get(id))))
    }
    const from = player.spans[span] ?? player.counts
    const points = records.reduce((sum, { cId, award }) => sum + award * (rows[cId]!.point ?? 0), 0)
    for (const record of records) {
      const { value, value1 } = rows[record.cId]!
      record.num = value1 ? Math.min(Number(value), countedSince(player, from, value1)) : points
    }
  }
}

export function claimTask(player: Player, span: 'day' | 'week', id: number): WonRow[] {
  countTasks(player)
  const { field, rows } = periods[span]
  const record = player[field].find(({ cId }) => cId === id)
  if (!record) throw new Refusal(Status.badParams, '没有这个任务')
  const { value, awards } = rows[id]!
  // Much can be done before its function is announced, and what was done is paid.
  checkClaim(!!record.award, record.num >= Number(value))
  record.award = 1
  return give(player, awards)
}

export function claimAchievement(player: Player, id: number): WonRow[] {
  const row = achievement[id]
  if (!row) throw new Refusal(Status.badParams, '没有这个成就')
  checkClaim(player.achieved.includes(id), counted(player, row.value1) >= Number(row.value))
  player.achieved.push(id)
  return give(player, row.awards)
}
