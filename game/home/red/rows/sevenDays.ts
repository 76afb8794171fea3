/*
 * Builds the marks of the seven-day events for a day, a group of tasks and the boxes. All three
 * take the event as an argument and share rowOf, which names the cached block whose change calls
 * for a new test.
 */
import { getCache } from '../../../../framework/data/cache'
import { findActivity } from '../../../core/activity/activityList'
import { dayOfEvent, type SevenDays } from '../../../models/tasks/sevenDays'
import { finder } from '../finder'
import type { RedRow } from '../redRow'

/** The two events of seven days: for newcomers, and once more for everybody. */

interface Task {
  day: number
  group: number
  canGet: boolean
}

const rowOf = ({ act, feature }: SevenDays, block: SevenDays['block' | 'boxBlock']) =>
  ({
    feature,
    open: act,
    act,
    later: true,
    hears: [block, 'next_day_change', 'client_task_change'],
  }) as const

export function SevenDayTaskDayRed(event: SevenDays, day: number): RedRow {
  const find = finder<Task>((task) => task.day === day && task.canGet)
  return {
    ...rowOf(event, event.block),
    // A task of a later day may be claimable already, so the day is checked first. On day 1 a
    // finished task of day 2 stays dark here, though SevenDayTaskTypeRed would show it.
    test: () => dayOfEvent(findActivity(event.act)?.start ?? 0) >= day && find(event.tasks()),
  }
}

export function SevenDayTaskTypeRed(event: SevenDays, group: number): RedRow {
  const find = finder<Task>((task) => task.group === group && task.canGet)
  return { ...rowOf(event, event.block), test: () => find(event.tasks()) }
}

export const SevenDayTaskBoxRed = (event: SevenDays): RedRow => ({
  ...rowOf(event, event.boxBlock),
  test: () => {
    // Points default to 0 before the block arrives. With 50 points, an unclaimed box at 50 counts
    // and one at 80 does not.
    const points = getCache(event.boxBlock, 'boxActive', 0)
    return event.boxes().some(({ award, integration }) => !award && integration <= points)
  },
})
